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
      : slots_(&slots), onSelected_(std::move(onSelected)) {}

  bool Decelerate = true;  // false: stops without slowing down
  bool Effects = true;     // sparks, and slots that glow after the light has passed
  float SpeedRatio = 1;

  void Begin(int first, int trainLength);
  void RequestStop(int slot);
  void Step(float dt);
  void ExitCurrent();  // turns off the light

 private:
  enum class Phase { Spin, Brake, Select };
  LotteryUISlotTrainItem& at(int slot) const;
  void stepHead();
  void select();

  const Slots* slots_;
  std::function<void()> onSelected_;
  Phase phase_ = Phase::Spin;
  int current_ = 0, target_ = -1;  // slots of the head, and where it begins to brake; −1: nowhere
  int stepsLeft_ = 0;              // until it stops
  int trainLength_ = 1, selected_ = 0;
  float elapsed_ = 0;  // seconds since the last step
};

}  // namespace game
