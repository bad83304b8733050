// Gifts along the chapters: several in each, the last one for clearing it. They are opened strictly in order.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/scroll_int_ctrl.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

struct MissionBoxRow;

class MissionBoxCtrl : public Component {  // the basket on the home page, with the number of gifts that wait
 public:
  static void describe(Fields<MissionBoxCtrl>& f);
  void OnInit();
  void OnShow();
  void OnClose();

 private:
  void Refresh(const Event&);

  Ref<ButtonCtrl> Button_Box;
  Ref<RedNodeCtrl> m_redNode;
  Ref<Clips> m_boxAnimator;
};

class MissionBoxOneCtrl : public Component {  // one of them in the row
 public:
  static void describe(Fields<MissionBoxOneCtrl>& f);
  void Init(const MissionBoxRow& row);

 private:
  void frame(float) override;
  Ref<Text> Text_Mission, Text_Time;
  Ref<Object> Waits, Taken;  // one of them: what opens it; that it is open
  int id = 0;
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
  void ShowThings(std::function<void()> whenClosed = {});

  Ref<Text> Text_Got, Text_Target;
  Ref<ButtonCtrl> Button_Close, Button_Get;
  Ref<ScrollIntLayerBoxCtrl> mScrollInt;
  Ref<Object> RewardParent;
  Ref<RewardItemCtrl> copyReward;    // for each
  int currentid = 0;                 // the next one to be opened
  bool bFirst = true;                // since the panel came up
  std::vector<DropItemData> things;  // out of those that he has just opened; a page shows them when no more can be
  bool isWorthPage = false;          // there is more among them than what counters show
};

}  // namespace game
