#include "game/ui/battle/slot_spin_controller.h"

#include <algorithm>

namespace game {

namespace {

constexpr int LeastBraking = 10, LeastSteps = 6;                          // steps until it stops, with braking; without
constexpr float StepTime = 0.1f, LongestStep = 0.2f, SelectTime = 0.15f;  // seconds

}  // namespace

LotteryUISlotTrainItem& SlotSpinController::at(int slot) const {
  const int count = int(Slots_->size());
  return *(*Slots_)[size_t((slot % count + count) % count)];
}

void SlotSpinController::Begin(int first, int trainLength) {
  Current = first;
  TrainLength = trainLength;
  Selected = 0;
  Elapsed = 0;
  phase_ = Phase::Spin;
  for (int i = 0; i < trainLength; ++i) at(first - i).SelectNodeEnter(Effects);
}

void SlotSpinController::RequestStop(int slot) {
  const int count = int(Slots_->size()), least = Decelerate ? LeastBraking : LeastSteps;
  BrakeSteps = StepsLeft = least + ((slot - Current - least) % count + count) % count;
  Selected = 0;
  phase_ = Phase::Brake;
}

void SlotSpinController::ExitCurrent() { at(Current).SelectNodeExit(Effects); }

void SlotSpinController::stepHead() {
  Elapsed = 0;
  at(Current - TrainLength + 1).SelectNodeExit(Effects);
  Current = (Current + 1) % int(Slots_->size());
  at(Current).SelectNodeEnter(Effects);
}

void SlotSpinController::select() {
  at(Current - Selected).SelectNodeSelect();
  ++Selected;
  OnSelected();
}

void SlotSpinController::Step(float dt) {
  Elapsed += dt;
  const float usual = StepTime / SpeedRatio;
  switch (phase_) {
    case Phase::Spin:
      if (Elapsed >= usual) stepHead();
      return;
    case Phase::Brake: {
      const float slower = std::min(usual * BrakeSteps / float(StepsLeft), LongestStep);
      if (Elapsed < (Decelerate ? slower : usual)) return;
      stepHead();
      if (--StepsLeft > 0) return;
      phase_ = Phase::Select;
      return select();
    }
    case Phase::Select:
      if (Elapsed < SelectTime || Selected >= TrainLength) return;
      Elapsed = 0;
      select();
  }
}

}  // namespace game
