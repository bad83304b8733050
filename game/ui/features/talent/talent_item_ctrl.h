// A talent on the track: grey until it is learned, with an arrow if it can be learned.
#pragma once

#include "game/data/rules/talents.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"

namespace game {

class TalentItemCtrl : public Component {
 public:
  static void describe(Fields<TalentItemCtrl>& f);
  Calls<TalentItemCtrl&> OnClickEvent;

  void SetData(const TalentItemData* talent);  // null hides the card
  const TalentItemData* TalentData() const { return talent; }
  bool IsNext() const;                                     // the next one to learn in its series
  void PlayUnlock();                                       // the card gains its colour, and a gleam moves across it
  void PlayUnlockCardAni(std::function<void()> onFinish);  // a flash, then the new look; unused

 protected:
  void created() override;

 private:
  void SetMaterialProp(float gray, float flow);

  Ref<ButtonCtrl> ButtonTalent;
  Ref<Image> Skill_Icon, Skill_Bg;
  Ref<Text> Text_Value;
  Ref<RedNodeCtrl> RedCtrl;
  Ref<Object> NextMark;  // light behind the next talent
  Ref<Object> CardEffect, Stars;
  const TalentItemData* talent = nullptr;
};

}  // namespace game
