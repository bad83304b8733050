// A light that runs around a ring of slots, slows down and stops at a given slot. A light that covers several slots is
// a train: when its head has stopped, the slots behind it are selected one after the other.
#pragma once

#include <functional>
#include <vector>

#include "game/ui/battle/lottery_ui_slot_train_item.h"

namespace game {

class SlotSpinController {
 public:
  using Slots = std::vector<Ref<LotteryUISlotTrainItem>>;
  SlotSpinController(const Slots& slots, std::function<void()> onSelected)
      : Slots_(&slots), OnSelected(std::move(onSelected)) {}

  bool Decelerate = true;  // false: stops without slowing down
  bool Effects = true;     // sparks, and slots that glow after the light has passed
  float SpeedRatio = 3;

  void Begin(int first, int trainLength);
  void RequestStop(int slot);
  void Step(float dt);
  void ExitCurrent();  // turns off the light

 private:
  enum class Phase { Spin, Brake, Select };
  LotteryUISlotTrainItem& at(int slot) const;
  void stepHead();
  void select();

  const Slots* Slots_;
  std::function<void()> OnSelected;
  Phase phase_ = Phase::Spin;
  int Current = 0;                    // slot of the head
  int BrakeSteps = 0, StepsLeft = 0;  // until it stops: in total, and remaining
  int TrainLength = 1, Selected = 0;
  float Elapsed = 0;  // seconds since the last step
};

}  // namespace game
