// Widgets about parcels that no page has. What waits in one is told by its badge; parcels in a season are on offer as
// game/ui/features/shop shows them.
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

class ModelIconCtrl : public Component {  // the two pieces that a parcel of the winter season features
 public:
  static void describe(Fields<ModelIconCtrl>& f) { f.need(FIELDS(ModelIconCtrl, LIcon, RIcon)); }
  void InitWithID(int box);

 private:
  Ref<Image> LIcon, RIcon;
};

}  // namespace game
