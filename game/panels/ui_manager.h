// Opens, orders and closes all panels.
//
//   UIManager::Instance().OpenUI(WindowID::MailContentPanel, mail);
//
// A row of the PanelUI table says what a window is: its layout, whether it pops, whether it is kept when it closes,
// whether the back key closes it. Each panel has a canvas of its own; the next one opens 20 above the highest, unless
// its row gives it a fixed order.
//
//   ui_manager.cpp    opening and closing
//   pop_queue.cpp     pop-ups that wait for their turn
//   overlays.cpp      what several callers show together: the currency bar, the mask, the busy panel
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
  std::function<void()> OnDropped;  // it has left the queue and won't open
};

class UIManager : public SingleClass<UIManager> {
 public:
  static bool IsBuilt(WindowID id);               // else nothing may lead to it
  bool OpenUI(WindowID id, PanelData data = {});  // false, and a line in the log, when it can't or is open
  bool CloseUI(WindowID id);                      // false when it was not open
  UIBase* TryGetUI(WindowID id) const;            // none unless it is open
  template <class T>
  T* TryGetUI(WindowID id) const {
    return dynamic_cast<T*>(TryGetUI(id));
  }
  const std::vector<WindowID>& OpenWindowIds() const { return m_openWindowIds; }  // whose row has no Notui, in order
  void CloseAll();  // but the screen transition; pop-ups stay in their queues
  bool Back();      // the back key: closes the newest panel that allows it

  // Pop-ups of a scene open one after the other, the smallest PopWindowPriority first, once its own window is open.
  // Those of the main screen are served at the end of each frame, the others when somebody asks.
  void TryOpenPopDelay(PopRequest request);
  void TryOpenPopDelayFirst(PopRequest request);  // before those of equal priority
  bool TryOpenFirstPop(UIScene scene);
  bool HasPopRequest(UIScene scene) const;
  void RemovePopRequests(UIScene scene, WindowID id);
  void ClearPopQueues();

  // Counted: they go with the last hide, and each further show lifts them above all that is open by then.
  void ShowCurrency() { Show(m_currency); }
  void HideCurrency() { Hide(m_currency); }
  void ShowExpBar() { Show(m_expBar); }
  void HideExpBar() { Hide(m_expBar); }
  void ShowBossHp() { Show(m_bossHp); }
  void HideBossHp() { Hide(m_bossHp); }
  void ShowChallengeInfo() { Show(m_challengeInfo); }
  void HideChallengeInfo() { Hide(m_challengeInfo); }

  void SetMask(bool show);  // counted too; better hold a ScreenHold
  void SetNetDoing(bool show, NetDoingType type = NetDoingType::netdoing_http);

  void ShowPopCommon(PopCommonData data);
  void ShowPopListCommon(PopCommonData data);  // the same as another window, so that both can be open
  void ShowRewards(CommonRewardData data);     // after those that are being shown
  void ShowRewardsQueued(UIScene scene, CommonRewardData data);
  void ShowMaterialNeeded(std::function<void()> onJump, int missingCount, const std::vector<int>& itemIds);
  void DelayOpenPurchaseDiamondUIPop(float seconds, std::function<void()> onClose = {});

  static constexpr float GetPlaneDistance(int sortingOrder) { return 200 - 10 * float(sortingOrder); }

  void Awake() override;
  void Reset(int moduleType) override;
  void OnUpdate(float) override;
  void LateUpdate(float) override { TryOpenFirstPop(UIScene::eMain); }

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

  std::map<WindowID, Ref<UIBase>> m_closedPanels;  // kept, to be shown again
  std::vector<Ref<UIBase>> m_shownPanels;          // in the order of their opening
  std::vector<WindowID> m_openWindowIds;
  std::vector<WindowOrder> m_orderStack;  // of open panels whose row gives no order

  std::map<UIScene, std::deque<PopRequest>> m_popQueues;
  std::optional<PopRequest> m_currentPop;  // that is on the screen
  std::deque<CommonRewardData> m_nextRewards;

  OverlayWindow m_currency{WindowID::Currency}, m_expBar{WindowID::InGameExpBar}, m_bossHp{WindowID::InGameBossHp},
      m_challengeInfo{WindowID::InGameChallengeInfo};
  int m_maskCount = 0, m_netDoingCount = 0;
  int m_closings = 0;  // how often all has been closed
};

// Covers the screen for as long as it lives: so that nothing can be touched, or with the busy panel.
class ScreenHold {
 public:
  ScreenHold();
  explicit ScreenHold(NetDoingType type);
  ScreenHold(ScreenHold&& other) noexcept : m_busy(other.m_busy), m_closings(std::exchange(other.m_closings, -1)) {}
  ScreenHold& operator=(ScreenHold&&) = delete;
  ~ScreenHold();

 private:
  bool m_busy;
  int m_closings;  // with CloseAll() it ends before its time; −1: moved away
};

}  // namespace game
