#include "game/ui/features/guide/guide_style.h"

#include "engine/ui/canvas.h"
#include "game/panels/ui_screen_util.h"

namespace game {

namespace {

constexpr std::pair<std::string_view, float> directions[] = {{"1", 0}, {"2", 180}, {"3", 90}, {"4", 270}};  // degrees
constexpr vec2 HandPlace(0, 50), TipsPlace(50, 50);
constexpr float Margin = 32, TipMargin = 76;  // to the edge of the screen, and of the bubble

AT_START(registerComponent<GuideTipsUI>("GuideTipsUI"));

}  // namespace

void GuideTipsUI::describe(Fields<GuideTipsUI>& f) { f.need(FIELDS(GuideTipsUI, TextTips, Tip)); }

void GuideTipsUI::PlaceAt(vec2 place, vec2 target) {
  Rect& rect = *object().rect();
  layoutNow(rect);
  const vec2 half = vec2(rect.area().z, rect.area().w) / 2.f, least = half + Margin;
  const vec2 at = glm::clamp(place, least, glm::max(canvasSize() - least, least));
  rect.setAnchored(at);
  const float side = target.y < at.y ? -1 : 1;
  Tip->object().setActive(std::abs(target.y - at.y) > half.y);
  Tip->object().setScale({1, -side, 1});
  Tip->setAnchored({std::clamp(target.x - at.x, TipMargin - half.x, half.x - TipMargin), side * half.y});
}

GuideStyle::GuideStyle(const GuideStyleData& data, Object& object)
    : StyleRect(object.rect()), Tips(object.get<GuideTipsUI>()) {
  if (data.StyleKind == GuideStyleKind::BattleHand) {
    Place = HandPlace;
    ReadOffset(data, 1);
    return;
  }
  ReadOffset(data, 2);
  Offset *= canvasSize() / vec2(UIScreenUtil::DesignWidth, UIScreenUtil::DesignHeight);
  const std::string first = data.GetArg(1);
  if (Tips) {
    int text = 0;
    engine::readValue(first, text);
    Tips->SetTips(text);
    if (data.StyleKind == GuideStyleKind::BattleTips) Place = TipsPlace;
    return;
  }
  for (const auto& [code, degrees] : directions) {
    if (first == code) object.setEuler({0, 0, degrees});
  }
}

void GuideStyle::ReadOffset(const GuideStyleData& data, size_t first) {
  engine::readValue(data.GetArg(first), Offset.x);
  engine::readValue(data.GetArg(first + 1), Offset.y);
}

void GuideStyle::ApplyLayout(const vec4& area) {
  const vec2 target(area.x + area.z / 2, area.y + area.w / 2), place = Place.value_or(target) + Offset;
  Tips ? Tips->PlaceAt(place, target) : StyleRect->setAnchored(place);
}

}  // namespace game
