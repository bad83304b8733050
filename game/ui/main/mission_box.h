// Gifts along the chapters: each chapter has several, the last one for clearing it. They can only be opened in order.
#pragma once

#include "game/events/subscriptions.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/scroll_int_ctrl.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

struct MissionBoxRow;

class MissionBoxCtrl : public Component {  // the basket on the home page, with the number of gifts to open
 public:
  static void describe(Fields<MissionBoxCtrl>& f);
  void OnInit();
  void OnShow();
  void OnClose();

 private:
  void Refresh();

  Subscriptions heard_;
  Ref<ButtonCtrl> Button_Box;
  Ref<RedNodeCtrl> m_redNode;
  Ref<Clips> m_boxAnimator;
};

class MissionBoxOneCtrl : public Component {  // one gift in the row
 public:
  static void describe(Fields<MissionBoxOneCtrl>& f);
  void Init(const MissionBoxRow& row);

 private:
  Ref<Text> Text_Mission, Text_Time;
};
using ScrollIntLayerBoxCtrl = ScrollIntCtrl<MissionBoxOneCtrl>;

class MissionBoxUIPanel : public UIBase {
 public:
  static void describe(Fields<MissionBoxUIPanel>& f);
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;
  void OnLanguageChange() override;

 private:
  void UpdateOne(int index, MissionBoxOneCtrl* view);
  void UpdateReward(const Event&);
  void Claim();

  Ref<Text> Text_Condition, Text_Got, Text_Target;
  Ref<ButtonCtrl> Button_Close, Button_Get;
  Ref<ScrollIntLayerBoxCtrl> mScrollInt;
  Ref<Object> RewardParent;
  Ref<RewardItemCtrl> copyReward;  // copied for each reward
  int currentId_ = 0;              // the next gift to open
  bool isFirst_ = true;            // the panel has just opened
};

}  // namespace game
