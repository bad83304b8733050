// The tabs at the bottom of the main screen: which are locked, and which have a red dot. Their panel changes the pages.
#pragma once

#include "engine/base/curve.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"
#include "game/ui/main/main_page.h"

namespace game {

class MainDownItemCtrl : public Component {  // one tab
 public:
  static void describe(Fields<MainDownItemCtrl>& f);
  Ref<RedNodeCtrl> m_redCtrl;
  Ref<Object> m_lockNode, m_unlockNode;  // visible while the tab is locked, or not
  Ref<Text> Text_Button;
  Ref<ButtonCtrl> Button;
};

class MainDownCtrl : public Component {
 public:
  static void describe(Fields<MainDownCtrl>& f);
  void OnInit();
  void OnShow();
  void OnClose();
  void UpdateUI();  // updates the locks

  MainDownItemCtrl& Item(int tab) const { return *m_itemList[size_t(tab)]; }
  int Count() const { return int(m_itemList.size()); }
  bool GetLock(int tab) const { return locked_[size_t(tab)]; }
  void SetRedCount(int tab, int count);  // a locked tab shows 0

  void RefreshShopRedDot();
  void RefreshTalentRedDot();
  void RefreshEquipRedDot();

  // Makes the tab of a newly unlocked feature pulse.
  void PlaySystemUnlockAni(SystemType system, float duration, std::function<void()> onFinish = {});

 protected:
  void frame(float dt) override;

 private:
  void SetLock(int tab, bool lock);
  Routine RecordPositions();
  Routine Pulse(Ref<Object> button, SystemType system, float duration, std::function<void()> onFinish);

  std::vector<Ref<MainDownItemCtrl>> m_itemList;
  Curve AnimCurve;  // scale over the animation's time
  std::vector<char> locked_;
  float sinceLook_ = 0;  // seconds
};

}  // namespace game
