// A talent: a lantern on the path, or a great flower beside it. It is dark until it is learned, and has an arrow if it
// can be learned.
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
  const TalentItemData* TalentData() const { return talent_; }
  bool IsNext() const;                                     // the next one to learn in its series
  void PlayUnlock();                                       // the lantern is lit, and a gleam moves across it
  void PlayUnlockCardAni(std::function<void()> onFinish);  // a flash, then the new look; unused

 protected:
  void created() override;

 private:
  void SetMaterialProp(float gray, float flow);

  Ref<ButtonCtrl> ButtonTalent;
  Ref<Image> Skill_Icon, Skill_Bg, Plinth;
  Ref<Text> Text_Value;
  Ref<RedNodeCtrl> RedCtrl;
  Ref<Object> NextMark;  // light behind the next talent
  Ref<Object> Light;     // around a lit one
  Ref<Object> CardEffect, Stars, Ring;
  const TalentItemData* talent_ = nullptr;
};

}  // namespace game
