#include "game/panels/widgets/progress_ctrl.h"

#include "game/framework/format.h"

namespace game {

namespace {

constexpr float TextScale = 1.4f, TextScaleTime = 0.15f, LongestStep = 0.15f;

AT_START(registerComponent<MaskProgressCtrl>("MaskProgressCtrl") &&
         registerComponent<TipsProgressCtrl>("TipsProgressCtrl") &&
         registerComponent<ProgressTextCtrl>("ProgressTextCtrl") && registerComponent<ProgressCtrl>("ProgressCtrl") &&
         registerComponent<ProgressbarCtrl>("ProgressbarCtrl"));

}  // namespace

// ---- a growing fill

void TipsProgressCtrl::created() {
  const Object* fill = object().find("Slider/Fill");
  m_fill = fill ? fill->rect() : nullptr;
  SetValue(m_value);
}

void TipsProgressCtrl::SetValue(float value) {
  m_value = std::clamp(value, 0.f, 1.f);
  if (!m_fill) return;
  m_fill->setPivot({0, 0.5f});
  m_fill->setAnchors({0, 0}, {m_value, 1});
  m_fill->setAnchored({0, 0});
  m_fill->setSizeDelta({0, 0});
}

// ---- with a count

void ProgressTextCtrl::created() {
  TipsProgressCtrl::created();
  const Object* text = object().find("Slider/Text");
  m_text = text ? text->get<Text>() : nullptr;
}

void ProgressTextCtrl::setMax(int max) {
  if (max < 1) return;
  m_max = max;
  Refresh();
}

void ProgressTextCtrl::setCurrent(int current) {
  m_current = current;
  Refresh();
  OnValueChanged(m_current, m_max);
}

void ProgressTextCtrl::setCurrentcount(int count) {
  if (count < 0) return;
  m_current = count;
  ShowCount();
}

void ProgressTextCtrl::Refresh() {
  SetValue(float(m_current) / float(m_max));
  ShowCount();
}

void ProgressTextCtrl::ShowCount() { SetText(Utils::FormatString("{0}/{1}", m_current, m_max)); }

void ProgressTextCtrl::SetText(std::string_view text) {
  if (m_text) m_text->set(text);
}

void ProgressTextCtrl::PlayTextScale(float scale, float duration) {
  if (m_text) sequence().append(scaleTo(&m_text->object(), scale, duration)).real().target(this);
}

Sequence ProgressTextCtrl::PlayCount(int target, float duration, std::function<void()> onFinish) {
  const int steps = std::max(std::abs(target - m_current), 1);
  const float time = std::clamp(duration / float(steps), 0.f, LongestStep) * float(steps);
  PlayTextScale(TextScale, TextScaleTime);
  const auto write = [this](int count) {
    if (count != m_current) setCurrent(count);
  };
  const auto finish = [this, onFinish = std::move(onFinish)] {
    if (onFinish) onFinish();
    PlayTextScale(1, TextScaleTime);
  };
  return sequence()
      .append(tween<int>([this] { return m_current; }, write, target, time))
      .call(Delegate<>::with(this, finish))
      .real()
      .target(this);
}

void ProgressTextCtrl::PlayPercent(float target, float duration) {
  const auto value = [this] { return Value(); };
  sequence()
      .append(tween<float>(
          value, [this](float share) { SetValue(share); }, target, duration))
      .real()
      .target(this);
}

// ---- with a label at the end of the fill

void ProgressCtrl::describe(Fields<ProgressCtrl>& f) {
  f.need(FIELDS(ProgressCtrl, fgparent, fg)).maybe(FIELDS(ProgressCtrl, Text_Value, PercentRoot));
}

void ProgressCtrl::SetValue(float value) {
  m_value = std::clamp(value, 0.f, 1.f);
  const vec4 frame = fgparent->area();
  fg->setWidth(frame.z * m_value);
  fg->setHeight(frame.w);
  if (PercentRoot) PercentRoot->setAnchored(fg->anchored() + vec2(frame.z * m_value, 0));
}

void ProgressCtrl::SetText(std::string_view text) {
  if (Text_Value) Text_Value->set(text);
}

// ---- clipped images

void ProgressbarCtrl::describe(Fields<ProgressbarCtrl>& f) {
  f.maybe(FIELDS(ProgressbarCtrl, FillImage, MaskSliderCoverRect, MaskSliderCoverStartRect, MaskSliderCoverEndRect));
}

void ProgressbarCtrl::created() {
  if (!MaskSliderCoverRect || !MaskSliderCoverStartRect || !MaskSliderCoverEndRect) return;
  _maskCoverStartPos = MaskSliderCoverStartRect->object().position();
  _maskCoverEndPos = MaskSliderCoverEndRect->object().position();
}

void ProgressbarCtrl::SetCurrentValue(int value) {
  _currentValue = value;
  UpdateSliderFill();
}
void ProgressbarCtrl::SetMaxValue(int value) {
  _maxValue = value;
  UpdateSliderFill();
}

float ProgressbarCtrl::CurrentPercent() const {
  return _maxValue < 1 ? 1 : std::clamp(float(_currentValue) / float(_maxValue), 0.f, 1.f);
}
void ProgressbarCtrl::SetCurrentPercent(float percent) { SetCurrentValue(int(float(_maxValue) * percent)); }

void ProgressbarCtrl::UpdateSliderFill() {
  const float share = CurrentPercent();
  for (const Ref<Image>& image : FillImage) image->fill = share;
  if (MaskSliderCoverRect && MaskSliderCoverEndRect) {
    const vec3 place = _maskCoverStartPos + (_maskCoverEndPos - _maskCoverStartPos) * share;
    MaskSliderCoverRect->object().setPosition(place);
  }
}

}  // namespace game
