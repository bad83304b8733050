/*
 * Turns a share from 0 to 1, or a count and its maximum, into the size of a fill, a text and the
 * position of a cover. In the counting bar, SetMax() and SetCurrent() go through Refresh(), which
 * derives the share and passes it to the inherited SetValue(). Its animations write through the
 * same setters, so they leave the same state behind as a direct call. The bar made of images works
 * alike, with UpdateSliderFill() after each change.
 */
#include "game/panels/widgets/progress_ctrl.h"

#include <cmath>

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
  fill_ = fill ? fill->rect() : nullptr;
  // Applies a value that was set before the fill was known; until then SetValue() only stores it.
  SetValue(value_);
}

void TipsProgressCtrl::SetValue(float value) {
  value_ = std::clamp(value, 0.f, 1.f);
  if (!fill_) return;
  fill_->setPivot({0, 0.5f});
  fill_->setAnchors({0, 0}, {value_, 1});
  fill_->setAnchored({0, 0});
  // Must come before the area is read, or the height that an earlier call cut off would be taken
  // for the bar's height.
  fill_->setSizeDelta({0, 0});
  // The bar has round ends. A fill that is narrower than one is as high as the bar is there, or it would stick out.
  const vec2 size(fill_->area().z, fill_->area().w);
  // With a height of 20 and a width of 10, lacks is 0.5 and the fill becomes 20 * sqrt(0.75),
  // about 17.3 high. At width 0 its height is 0, and from a width of 20 on it is full.
  const float lacks = std::max(1 - size.x / std::max(size.y, 1.f), 0.f);
  fill_->setSizeDelta({0, size.y * (std::sqrt(1 - lacks * lacks) - 1)});
}

// ---- with a count

void ProgressTextCtrl::created() {
  TipsProgressCtrl::created();
  const Object* text = object().find("Slider/Text");
  text_ = text ? text->get<Text>() : nullptr;
}

void ProgressTextCtrl::SetMax(int max) {
  // Keeps max_ above 0, because Refresh() divides by it.
  if (max < 1) return;
  max_ = max;
  Refresh();
}

// The count isn't limited to the maximum: 12 of 10 shows "12/10" with a full bar. Listeners are
// called even if the count stays the same.
void ProgressTextCtrl::SetCurrent(int current) {
  current_ = current;
  Refresh();
  OnValueChanged(current_, max_);
}

// The bar catches up at the next SetMax() or SetCurrent(), which derive the share from current_
// again.
void ProgressTextCtrl::SetCurrentCount(int count) {
  if (count < 0) return;
  current_ = count;
  ShowCount();
}

void ProgressTextCtrl::Refresh() {
  SetValue(float(current_) / float(max_));
  ShowCount();
}

void ProgressTextCtrl::ShowCount() { SetText(Utils::FormatString("{0}/{1}", current_, max_)); }

void ProgressTextCtrl::SetText(std::string_view text) {
  if (text_) text_->set(text);
}

void ProgressTextCtrl::PlayTextScale(float scale, float duration) {
  if (text_) sequence().append(scaleTo(&text_->object(), scale, duration)).real().target(this);
}

Sequence ProgressTextCtrl::PlayCount(int target, float duration, std::function<void()> onFinish) {
  // At least one step, or a target equal to the current count would divide by zero.
  const int steps = std::max(std::abs(target - current_), 1);
  const float step = std::clamp(duration / float(steps), 0.f, LongestStep);
  PlayTextScale(TextScale, TextScaleTime);
  const auto write = [this](int count) { SetCurrent(count); };
  const auto finish = [this, onFinish = std::move(onFinish)] {
    if (onFinish) onFinish();
    PlayTextScale(1, TextScaleTime);
  };
  return sequence()
      .append(tween<int>([this] { return current_; }, write, target, step * float(steps)))
      .insertCall(step * float(steps - 1), Delegate<>::with(this, finish))
      .real()
      .target(this);
}

// Leaves current_ alone, so the next SetMax() or SetCurrent() replaces this share.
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
  // SetValue() uses the frame and the fill without a check, so both are required.
  f.need(FIELDS(ProgressCtrl, fgparent, fg)).maybe(FIELDS(ProgressCtrl, Text_Value, PercentRoot));
}

void ProgressCtrl::SetValue(float value) {
  value_ = std::clamp(value, 0.f, 1.f);
  const vec4 frame = fgparent->area();
  fg->setWidth(frame.z * value);
  fg->setHeight(frame.w);
  // The label is offset by the fill's width: in a frame of 200, a value of 0.25 puts it 50 to the
  // right of the fill's anchored position.
  if (PercentRoot) PercentRoot->setAnchored(fg->anchored() + vec2(frame.z * value, 0));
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
  // Both ends are read once; moving the markers later doesn't change the path of the cover.
  maskCoverStartPos_ = MaskSliderCoverStartRect->object().position();
  maskCoverEndPos_ = MaskSliderCoverEndRect->object().position();
}

void ProgressbarCtrl::SetCurrentValue(int value) {
  currentValue_ = value;
  UpdateSliderFill();
}
void ProgressbarCtrl::SetMaxValue(int value) {
  maxValue_ = value;
  UpdateSliderFill();
}

// A maximum below 1 counts as full, which also avoids the division by zero.
float ProgressbarCtrl::CurrentPercent() const {
  return maxValue_ < 1 ? 1 : std::clamp(float(currentValue_) / float(maxValue_), 0.f, 1.f);
}
// Rounds down to a whole value: 0.37 of 10 becomes 3, and the images then show 0.3.
void ProgressbarCtrl::SetCurrentPercent(float percent) { SetCurrentValue(int(float(maxValue_) * percent)); }

void ProgressbarCtrl::UpdateSliderFill() {
  const float share = CurrentPercent();
  for (const Ref<Image>& image : FillImage) image->fill = share;
  if (MaskSliderCoverRect && MaskSliderCoverEndRect) {
    // Between a start at 0 and an end at 200, 3 of 4 puts the cover at 150.
    const vec3 place = maskCoverStartPos_ + (maskCoverEndPos_ - maskCoverStartPos_) * share;
    MaskSliderCoverRect->object().setPosition(place);
  }
}

}  // namespace game
