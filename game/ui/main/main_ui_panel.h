// The main screen: five pages, one of which is visible, above the tabs that change them. It opens with the battle page.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/panels/ui_base.h"
#include "game/ui/main/main_down_ctrl.h"

namespace game {

class MainUIPanel : public UIBase {
 public:
  static void describe(Fields<MainUIPanel>& f);
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;
  void OnUpdate() override;
  void OnLanguageChange() override;
  void OnDestroy() override;

  void GoToTab(int index);
  void UpdateRedNode();
  bool OnBackKey();  // returns whether it has closed something on the page
  int GetCurrentPage() const { return current_; }
  MainUIPageBase* GetUIMainBase(int index) const {
    return size_t(index) < tabs_.size() ? tabs_[size_t(index)].Page() : nullptr;
  }
  vec3 GetTopPosition() const { return TopHolder ? TopHolder->object().worldPosition() : vec3(0); }
  vec3 GetBottomPosition() const { return BottomHolder ? BottomHolder->object().worldPosition() : vec3(0); }

 private:
  void TurnPage(int by);  // to the next unlocked page in this direction
  void OnTabClick(int index);
  void OnEvent(const Event& event);
  void PlayButtons(int from, int to, bool atEnd);
  void MoveFront(bool atOnce);

  Ref<MainDownCtrl> mDownCtrl;
  Ref<Rect> mButtonFront;  // the background of the selected tab
  Ref<Rect> m_pageParent;
  Ref<Rect> TopHolder, BottomHolder;  // mark the upper and lower edge of the pages
  std::vector<MainPageTab> tabs_;
  int current_ = 2;
};

}  // namespace game
