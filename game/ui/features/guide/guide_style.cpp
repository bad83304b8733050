/*
 * Turns the arguments of a style into an offset, a rotation or a text once, when the mark is made.
 * ApplyLayout then places the mark each time the target's area changes, at the fixed place or the
 * target's centre, plus the offset. Bubbles go through PlaceAt, which keeps them on the screen.
 */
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
  // The size depends on the text, so the layout must be current before it is measured.
  layoutNow(rect);
  const vec2 half = vec2(rect.area().z, rect.area().w) / 2.f, least = half + Margin;
  // A bubble of 200 by 80 has least (132, 72), so a place of (50, 50) moves there. The inner max
  // keeps the upper limit from falling below the lower one on a small canvas.
  const vec2 at = glm::clamp(place, least, glm::max(canvasSize() - least, least));
  rect.setAnchored(at);
  const float side = target.y < at.y ? -1 : 1;
  // The tip is hidden when the target is level with the bubble, as it could then point neither up
  // nor down at it.
  Tip->object().setActive(std::abs(target.y - at.y) > half.y);
  Tip->object().setScale({1, -side, 1});
  Tip->setAnchored({std::clamp(target.x - at.x, TipMargin - half.x, half.x - TipMargin), side * half.y});
}

GuideStyle::GuideStyle(const GuideStyleData& data, Object& object)
    : styleRect_(object.rect()), tips_(object.get<GuideTipsUI>()) {
  if (data.StyleKind == GuideStyleKind::BattleHand) {
    place_ = HandPlace;
    ReadOffset(data, 1);
    return;
  }
  ReadOffset(data, 2);
  // Offsets are in design units: on a canvas twice the design width, an x offset of 10 becomes 20.
  offset_ *= canvasSize() / vec2(UIScreenUtil::DesignWidth, UIScreenUtil::DesignHeight);
  const std::string first = data.GetArg(1);
  if (tips_) {
    int text = 0;
    engine::readValue(first, text);
    tips_->SetTips(text);
    if (data.StyleKind == GuideStyleKind::BattleTips) place_ = TipsPlace;
    return;
  }
  for (const auto& [code, degrees] : directions) {
    if (first == code) object.setEuler({0, 0, degrees});
  }
}

void GuideStyle::ReadOffset(const GuideStyleData& data, size_t first) {
  engine::readValue(data.GetArg(first), offset_.x);
  engine::readValue(data.GetArg(first + 1), offset_.y);
}

void GuideStyle::ApplyLayout(const vec4& area) {
  const vec2 target(area.x + area.z / 2, area.y + area.w / 2), place = place_.value_or(target) + offset_;
  tips_ ? tips_->PlaceAt(place, target) : styleRect_->setAnchored(place);
}

}  // namespace game
