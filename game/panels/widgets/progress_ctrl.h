// Progress bars. Animations run in real time.
//
//   TipsProgressCtrl     a fill that grows to its parent's size: a child "Slider/Fill". MaskProgressCtrl is the same
//   ProgressTextCtrl     also shows "3/10" ("Slider/Text"), and can count up
//   ProgressCtrl         with a label that moves with the end of the fill
//   ProgressbarCtrl      made of images that are partly filled
#pragma once

#include "engine/anim/sequence.h"
#include "engine/text/text.h"
#include "game/engine.h"

namespace game {

class TipsProgressCtrl : public Component {
 public:
  using Needs = Rect;
  float Value() const { return value_; }
  void SetValue(float value);                                       // 0 … 1
  void SetFillX(float width) { object().rect()->setWidth(width); }  // width of the whole bar

 protected:
  void created() override;

 private:
  Ref<Rect> fill_;
  float value_ = 0;
};
class MaskProgressCtrl : public TipsProgressCtrl {};

class ProgressTextCtrl : public TipsProgressCtrl {
 public:
  Calls<int, int> OnValueChanged;  // current, max

  int max() const { return max_; }
  void SetMax(int max);  // must be above 0
  int current() const { return current_; }
  void SetCurrent(int current);
  void SetCurrentCount(int count);  // only changes the number, without the bar and without callbacks
  void SetText(std::string_view text);

  void PlayTextScale(float scale, float duration);
  Sequence PlayCount(int target, float duration, std::function<void()> onFinish = {});  // up or down to the target
  void PlayPercent(float target, float duration);                                       // only the bar

 protected:
  void created() override;

 private:
  void Refresh();
  void ShowCount();
  Ref<Text> text_;
  int current_ = 0, max_ = 10;
};

class ProgressCtrl : public Component {
 public:
  static void describe(Fields<ProgressCtrl>& f);
  void SetValue(float value);
  void SetText(std::string_view text);
  float Percent() const { return value_; }

 private:
  Ref<Text> Text_Value;
  Ref<Rect> fgparent, fg, PercentRoot;  // the frame, the fill and the label at its end
  float value_ = 0;
};

class ProgressbarCtrl : public Component {
 public:
  static void describe(Fields<ProgressbarCtrl>& f);
  int CurrentValue() const { return currentValue_; }
  int MaxValue() const { return maxValue_; }
  void SetCurrentValue(int value);
  void SetMaxValue(int value);
  float CurrentPercent() const;
  void SetCurrentPercent(float percent);

 protected:
  void created() override;

 private:
  void UpdateSliderFill();

  std::vector<Ref<Image>> FillImage;
  Ref<Rect> MaskSliderCoverRect, MaskSliderCoverStartRect, MaskSliderCoverEndRect;  // a cover that slides away
  vec3 maskCoverStartPos_{0}, maskCoverEndPos_{0};
  int currentValue_ = 0, maxValue_ = 1;
};

}  // namespace game
