// Widgets for parcels. The game uses badges to show new parcels, and game/ui/features/shop shows seasonal ones.
#pragma once

#include "engine/anim/clips.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"

namespace game {

class UIMainBoxCtrl : public Component {  // a parcel that wiggles while something is in it
 public:
  static void describe(Fields<UIMainBoxCtrl>& f) { f.need(FIELDS(UIMainBoxCtrl, mAnimator, mRedCtrl, Button_Box)); }
  void UpdateCount(int count);

 private:
  Ref<Clips> mAnimator;
  Ref<RedNodeCtrl> mRedCtrl;
  Ref<ButtonCtrl> Button_Box;
};

class ModelIconCtrl : public Component {  // the two featured pieces of the winter season's parcel
 public:
  static void describe(Fields<ModelIconCtrl>& f) { f.need(FIELDS(ModelIconCtrl, LIcon, RIcon)); }
  void InitWithID(int box);

 private:
  Ref<Image> LIcon, RIcon;
};

}  // namespace game
