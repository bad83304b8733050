// The choice of a level-up: up to three packets, of which the hero takes one. The battle waits behind it, and the bars
// over it are lifted above.
#pragma once

#include "game/ui/battle/choice_hold.h"
#include "game/ui/battle/skill_item.h"
#include "game/ui/battle/skill_learn_item_ctrl.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class SkillLearnUICtrl : public UIBase {
 public:
  static void describe(Fields<SkillLearnUICtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnUpdate() override;
  void OnClose() override;

 private:
  enum class Phase { Show, Idle, Hide };
  void enter(Phase phase);
  void step();
  void ReadGamepad();
  void RefreshOffers();
  void OnSkillPicked(size_t card);
  void OnRefreshClick();

  Ref<Clips> RootAnimator;
  Ref<Area> ModalMask;  // while it comes and goes
  Ref<Image> ImageBackground;
  Ref<ButtonCtrl> RefreshButton;
  Ref<game::SkillGroup> SkillGroup, SupplyGroup;  // what he has
  std::vector<Ref<SkillLearnItemCtrl>> SkillItemArray;
  float ShowFadeTime = 0.2f, HideFadeTime = 0.13f;

  float dim_ = 0;                  // the background's alpha as the layout has it
  std::vector<int> OfferedSkills;  // by card
  bool HasPicked = false;
  Phase phase_ = Phase::Idle;
  float StateTime = 0;  // seconds of the current phase
  std::optional<ChoiceHold> hold_;
};

}  // namespace game
