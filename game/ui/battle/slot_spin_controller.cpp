/*
 * Moves the light one slot at a time, driven by Step. Begin lights the train and lets it spin
 * without end; RequestStop, called after it, sets the slot where braking begins. When the head
 * stops, the slots are selected from the head backwards, with a callback for each.
 */
#include "game/ui/battle/slot_spin_controller.h"

#include <algorithm>

namespace game {

namespace {

constexpr int BrakeSteps = 40;
constexpr float StepTime = 0.1f, LongestStep = 0.33f, SelectTime = 0.4f;  // seconds

}  // namespace

LotteryUISlotTrainItem& SlotSpinController::at(int slot) const {
  const int count = int(slots_->size());
  // Wraps negative numbers too: of 24 slots, -1 is slot 23.
  return *(*slots_)[size_t((slot % count + count) % count)];
}

void SlotSpinController::Begin(int first, int trainLength) {
  current_ = first;
  trainLength_ = trainLength;
  target_ = -1;
  selected_ = 0;
  elapsed_ = 0;
  phase_ = Phase::Spin;
  for (int i = 0; i < trainLength; ++i) at(first - i).SelectNodeEnter(Effects);
}

void SlotSpinController::RequestStop(int slot) {
  const int count = int(slots_->size());
  // The step that starts the braking comes on top of the 40. To stop at 5 of 24 slots, braking
  // begins at 12, as 12 + 41 = 53 is slot 5 again.
  target_ = ((slot - BrakeSteps - 1) % count + count) % count;
  stepsLeft_ = BrakeSteps;
  selected_ = 0;
  if (phase_ == Phase::Select) phase_ = Phase::Spin;
}

void SlotSpinController::ExitCurrent() { at(current_).SelectNodeExit(Effects); }

void SlotSpinController::stepHead() {
  elapsed_ = 0;
  // The tail goes out first: if the train fills the ring, it is also the next head and must end up
  // lit.
  at(current_ - trainLength_ + 1).SelectNodeExit(Effects);
  current_ = (current_ + 1) % int(slots_->size());
  at(current_).SelectNodeEnter(Effects);
}

void SlotSpinController::select() {
  at(current_ - selected_).SelectNodeSelect();
  // Counted before the callback, which may call RequestStop and so reset the count. The phase is
  // set before select for the same reason.
  ++selected_;
  onSelected_();
}

void SlotSpinController::Step(float dt) {
  elapsed_ += dt;
  const float usual = StepTime / SpeedRatio;
  switch (phase_) {
    case Phase::Spin:
      if (elapsed_ < usual) return;
      if (current_ == target_) phase_ = Phase::Brake;
      return stepHead();
    case Phase::Brake: {
      // At 0.1 seconds a step, 20 steps before the end take 0.2 each, and the last 12 reach the
      // limit of 0.33.
      const float slower = std::min(usual * BrakeSteps / float(stepsLeft_), LongestStep);
      if (elapsed_ < (Decelerate ? slower : usual)) return;
      stepHead();
      if (--stepsLeft_ > 0) return;
      phase_ = Phase::Select;
      return select();
    }
    case Phase::Select:
      if (elapsed_ < SelectTime || selected_ >= trainLength_) return;
      elapsed_ = 0;
      select();
  }
}

}  // namespace game
