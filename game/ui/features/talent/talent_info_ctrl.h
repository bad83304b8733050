// The effect and the cost of a talent, in a panel above its card, with the button to learn it.
#pragma once

#include "game/data/rules/talents.h"
#include "game/panels/price_ctrl.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

class TalentInfoCtrl : public Component {
 public:
  static void describe(Fields<TalentInfoCtrl>& f);
  Calls<const TalentItemData*> OnLearned;

  void ShowInfo(const TalentItemData& talent, vec3 place);  // above this place, in the middle of the screen
  void Hide(bool atOnce = false);
  const TalentItemData* Shown() const { return talent_; }
  void OnLanguageChange();

 protected:
  void created() override;

 private:
  void RefreshUpgradeButton();
  void OnUpgradeClick();

  Ref<Text> TextName, TextAttribute, TextDesc, TextUnlock;
  Ref<ButtonCtrl> ButtonUnlock;
  Ref<PriceCtrl> Price;
  Ref<Clips> Animator;
  const TalentItemData* talent_ = nullptr;  // null while it is hidden
  Run hiding_;
};

}  // namespace game
