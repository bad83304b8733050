// Choosing a chapter: a row of cards, one of which always stands in the middle; behind the last chapter one more that
// says that the story goes on.
#pragma once

#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/button_ctrl.h"
#include "game/ui/widgets/scroll_int_ctrl.h"

namespace game {

class MissionSelectOneCtrl : public Component {  // a card
 public:
  static void describe(Fields<MissionSelectOneCtrl>& f);
  void Init(int chapter);

 private:
  void SetLock(bool locked);

  Ref<Image> Image_Icon;
  Ref<Object> LockMask, LockIcon;
};
using ScrollIntMissionCtrl = ScrollIntCtrl<MissionSelectOneCtrl>;

class MissionSelectUIPanel : public UIBase {
 public:
  static void describe(Fields<MissionSelectUIPanel>& f);
  void OnInit() override;
  void OnShow() override;
  void OnClose() override { mScrollInt->DeInit(); }
  void OnLanguageChange() override { RefreshUI(); }

 private:
  void UpdateOne(int index, MissionSelectOneCtrl* view);
  void OnBeginDrag();
  void OnScrollEnd(int index, MissionSelectOneCtrl* view);
  void RefreshUI();
  void Choose();

  Ref<Text> Text_Title, Text_Info, Text_Lock;
  Ref<ButtonCtrl> Button_Close, Button_Select;
  Ref<ScrollIntMissionCtrl> mScrollInt;
  Ref<Clips> m_titleAni, m_selectAni;
  Ref<Object> infoNode, lockNode, unlockNode;
  std::vector<int> chapters;
  int currentid = 0;  // in the middle
};

}  // namespace game
