// A talent on the track: grey until it is learned, with an arrow while it can be.
#pragma once

#include "game/data/rules/talents.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"

namespace game {

class TalentItemCtrl : public Component {
 public:
  static void describe(Fields<TalentItemCtrl>& f);
  Calls<TalentItemCtrl&> OnClickEvent;

  void SetData(const TalentItemData* talent);  // none: nothing is seen
  const TalentItemData* TalentData() const { return talent; }
  bool IsNext() const;                                     // of its kind to be learned
  void PlayUnlock();                                       // colour spreads over it, then a gleam runs across
  void PlayUnlockCardAni(std::function<void()> onFinish);  // a flash, then its new look; nothing plays it yet

 protected:
  void created() override;

 private:
  void SetMaterialProp(float gray, float flow);

  Ref<ButtonCtrl> ButtonTalent;
  Ref<Image> Skill_Icon, Skill_Bg;
  Ref<Text> Text_Value;
  Ref<RedNodeCtrl> RedCtrl;
  Ref<Object> NextMark;  // light behind the one that comes next
  Ref<Object> CardEffect, Stars;
  const TalentItemData* talent = nullptr;
};

}  // namespace game
