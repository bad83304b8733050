// Opens, sorts and closes all panels.
//
//   UIManager::Instance().OpenUI(WindowID::MailContentPanel, mail);
//
// The PanelUI table defines each window: its layout, whether it pops in, whether it is kept when it closes, whether the
// back key closes it. Each panel has its own canvas. A new one gets the highest order plus 20, unless its row has a
// fixed order.
//
//   ui_manager.cpp    opening and closing
//   pop_queue.cpp     pop-ups that wait in a queue
//   overlays.cpp      panels with several callers: the currency bar, the mask, the busy panel
//   pop_data.cpp      shortcuts to the common pop-ups
#pragma once

#include <deque>
#include <map>

#include "game/framework/singleton.h"
#include "game/panels/pop_data.h"
#include "game/panels/ui_base.h"

namespace game {

struct Event;
struct PanelUIRow;

enum class UIScene { eLogin, eMain, eBattle };

struct PopRequest {  // a pop-up in the queue
  UIScene Scene = UIScene::eMain;
  WindowID WindowId = WindowID::Invalid;
  PanelData Data;
  std::function<void(const PopRequest&)> OnOpen, OnClose;
  std::function<void()> OnDropped;  // called if it was removed from the queue and won't open
};

class UIManager : public SingleClass<UIManager> {
 public:
  bool OpenUI(WindowID id, PanelData data = {});  // false, and logged, if it is open or can't be opened
  bool CloseUI(WindowID id);                      // false if it wasn't open
  UIBase* TryGetUI(WindowID id) const;            // null if it isn't open
  template <class T>
  T* TryGetUI(WindowID id) const {
    return dynamic_cast<T*>(TryGetUI(id));
  }
  const std::vector<WindowID>& OpenWindowIds() const { return openWindowIds_; }  // in order, without rows with Notui
  void CloseAll();  // except the screen transition; queued pop-ups stay
  // The back key: closes the newest panel that supports it, or only what is open on that panel, unless `whole`.
  bool Back(bool whole = false);

  // Queues a pop-up. Pop-ups open one after the other, lowest PopWindowPriority first, while the scene's main window is
  // open. The manager opens those of the main screen itself; for other scenes, call TryOpenFirstPop.
  void TryOpenPopDelay(PopRequest request);
  void TryOpenPopDelayFirst(PopRequest request);  // before others with the same priority
  bool TryOpenFirstPop(UIScene scene);
  bool HasPopRequest(UIScene scene) const;
  void RemovePopRequests(UIScene scene, WindowID id);
  void ClearPopQueues();

  // These calls are counted: the panel closes with the last hide. Each further show raises it above all open panels.
  void ShowCurrency() { Show(currency_); }
  void HideCurrency() { Hide(currency_); }
  void ShowExpBar() { Show(expBar_); }
  void HideExpBar() { Hide(expBar_); }
  void ShowBossHp() { Show(bossHp_); }
  void HideBossHp() { Hide(bossHp_); }
  void ShowChallengeInfo() { Show(challengeInfo_); }
  void HideChallengeInfo() { Hide(challengeInfo_); }

  void SetMask(bool show);  // also counted; prefer a ScreenHold
  void SetNetDoing(bool show, NetDoingType type = NetDoingType::netdoing_http);

  void ShowPopCommon(PopCommonData data);
  void ShowPopListCommon(PopCommonData data);  // the same in another window, so that both can be open
  void ShowRewards(CommonRewardData data);     // after rewards that are being shown
  void ShowRewardsQueued(UIScene scene, CommonRewardData data);
  void ShowMaterialNeeded(std::function<void()> onJump, int missingCount, const std::vector<int>& itemIds);
  void DelayOpenPurchaseDiamondUIPop(float seconds, std::function<void()> onClose = {});

  static constexpr float GetPlaneDistance(int sortingOrder) { return 200 - 10 * float(sortingOrder); }

  void Awake() override;
  void Reset(int moduleType) override;
  void OnUpdate(float) override;
  void LateUpdate(float) override;

 private:
  friend class ScreenHold;
  struct WindowOrder {
    WindowID WindowId;
    int SortingOrder;
  };
  struct OverlayWindow {
    WindowID WindowId;
    int ShowCount = 0, BaseOrder = 0;
  };

  static const PanelUIRow* rowOf(WindowID id);
  bool Open(WindowID id, PanelData data);
  UIBase* Create(const PanelUIRow& row);
  int OrderOf(const PanelUIRow& row) const;
  int MaxOrder() const;
  void PushWindowOrder(WindowID id);
  void PopWindowOrder(WindowID id);
  void SetWindowOrder(WindowID id, int order);
  void OnLanguageChange(const Event&);

  void CheckClosePop(WindowID id);
  void ShowNextRewards();

  void Show(OverlayWindow& overlay);
  void Hide(OverlayWindow& overlay);
  void Lift(const OverlayWindow& overlay, int order);

  std::map<WindowID, Ref<UIBase>> closedPanels_;  // kept for the next opening
  std::vector<Ref<UIBase>> shownPanels_;          // in the order of opening
  std::vector<WindowID> openWindowIds_;
  std::vector<WindowOrder> orderStack_;  // open panels without a fixed order

  std::map<UIScene, std::deque<PopRequest>> popQueues_;
  std::optional<PopRequest> currentPop_;  // the open one
  std::deque<CommonRewardData> nextRewards_;

  OverlayWindow currency_{WindowID::Currency}, expBar_{WindowID::InGameExpBar}, bossHp_{WindowID::InGameBossHp},
      challengeInfo_{WindowID::InGameChallengeInfo};
  int maskCount_ = 0, netDoingCount_ = 0;
  int closings_ = 0;  // number of calls of CloseAll
};

// Blocks the screen for as long as it lives, invisibly or with the busy panel.
class ScreenHold {
 public:
  ScreenHold();
  explicit ScreenHold(NetDoingType type);
  ScreenHold(ScreenHold&& other) noexcept : busy_(other.busy_), closings_(std::exchange(other.closings_, -1)) {}
  ScreenHold& operator=(ScreenHold&&) = delete;
  ~ScreenHold();

 private:
  bool busy_;
  int closings_;  // at its creation: CloseAll() ends it early; −1: moved from
};

}  // namespace game
