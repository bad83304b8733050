// The content of the present: each skill flies from its slot in the ring to a card.
#pragma once

#include "game/panels/widgets/button_ctrl.h"
#include "game/ui/battle/lottery_ui_slot_train.h"
#include "game/ui/battle/skill_item.h"

namespace game {

class LotteryUISlotResultItem : public Component {
 public:
  static void describe(Fields<LotteryUISlotResultItem>& f);
  void Reset() { SlotItem->object().setActive(false); }
  void ShowSkill(const SkillInfo& skill, vec3 from);

 private:
  Ref<Clips> Animator;
  Ref<game::SkillItem> SkillItem;
  Ref<LotteryUISlotTrainItem> SlotItem;  // the slot that flies
};

class LotteryUISlotResult : public Component {
 public:
  static void describe(Fields<LotteryUISlotResult>& f);
  void Reset();
  void ShowResult(const std::vector<LotteryResult>& results);

 private:
  Ref<Image> BackgroundImage;
  std::vector<Ref<LotteryUISlotResultItem>> ResultItems;
  Ref<ButtonCtrl> ButtonClose;
};

}  // namespace game
