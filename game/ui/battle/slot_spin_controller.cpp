#include "game/ui/battle/slot_spin_controller.h"

#include <algorithm>

namespace game {

namespace {

constexpr int LeastBraking = 10, LeastSteps = 6;                          // steps until it stops, with braking; without
constexpr float StepTime = 0.1f, LongestStep = 0.2f, SelectTime = 0.15f;  // seconds

}  // namespace

LotteryUISlotTrainItem& SlotSpinController::at(int slot) const {
  const int count = int(slots_->size());
  return *(*slots_)[size_t((slot % count + count) % count)];
}

void SlotSpinController::Begin(int first, int trainLength) {
  current_ = first;
  trainLength_ = trainLength;
  selected_ = 0;
  elapsed_ = 0;
  phase_ = Phase::Spin;
  for (int i = 0; i < trainLength; ++i) at(first - i).SelectNodeEnter(Effects);
}

void SlotSpinController::RequestStop(int slot) {
  const int count = int(slots_->size()), least = Decelerate ? LeastBraking : LeastSteps;
  brakeSteps_ = stepsLeft_ = least + ((slot - current_ - least) % count + count) % count;
  selected_ = 0;
  phase_ = Phase::Brake;
}

void SlotSpinController::ExitCurrent() { at(current_).SelectNodeExit(Effects); }

void SlotSpinController::stepHead() {
  elapsed_ = 0;
  at(current_ - trainLength_ + 1).SelectNodeExit(Effects);
  current_ = (current_ + 1) % int(slots_->size());
  at(current_).SelectNodeEnter(Effects);
}

void SlotSpinController::select() {
  at(current_ - selected_).SelectNodeSelect();
  ++selected_;
  onSelected_();
}

void SlotSpinController::Step(float dt) {
  elapsed_ += dt;
  const float usual = StepTime / SpeedRatio;
  switch (phase_) {
    case Phase::Spin:
      if (elapsed_ >= usual) stepHead();
      return;
    case Phase::Brake: {
      const float slower = std::min(usual * brakeSteps_ / float(stepsLeft_), LongestStep);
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
