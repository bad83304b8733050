// The sections of the shop, one below the other: on the shop page, and in the window above a battle.
//
// Each section has its own class, on the root of its layout in UI/MainUI/StoreUI/…, which its entry in ShopManager
// names. It shows the data of ShopManager and keeps no copy. The height of its object can change at any time.
//
//   class ShopDiamondBoxCtrl : public ShopItemCtrl { void OnShowView() override; … };
#pragma once

#include "game/events/subscriptions.h"
#include "game/features/shop/shop_manager.h"
#include "game/framework/sequence_pool.h"
#include "game/panels/widgets/scroll_rect_base.h"

namespace game {

class ShopItemCtrl : public Component {
 public:
  virtual void OnInit() {}             // once
  virtual void OnShowView() {}         // when the shop opens, and when the server has sent new data
  virtual void OnLanguageRefresh() {}  // after OnShowView, and when the language changes
  virtual void OnPurchaseReady() {}    // the store's prices are available
  virtual void UpdateUI() {}           // every frame while it is visible
  virtual void OnCloseView() {}        // also before it is shown again
};

class ShopStack : public Component {  // on the scroll view; its content is a column
 public:
  using Needs = ScrollRectBase;
  using Items = std::vector<const ShopPopItem*> (*)();  // returns the sections to show, in order
  void Show(Items wanted);                              // starts at the top
  void UpdateUI();
  void LanguageChange();
  void Close();
  void ScrollTo(const std::string& section);  // to the top if the section isn't visible

 private:
  void Refresh();
  void CloseSections();
  void BeginOn(Object& wanted);  // sets the start position for keys
  ShopItemCtrl* Create(const ShopPopItem& item);

  ScrollRectBase& scroll() const { return *object().get<ScrollRectBase>(); }

  Items wanted_ = nullptr;
  std::map<std::string, Ref<ShopItemCtrl>> sections_;  // including hidden ones
  std::vector<Ref<ShopItemCtrl>> shown_;
  SequencePool fades_;
  Subscriptions heard_;
  bool isStale_ = false, isSeen_ = false;  // isSeen: it was visible for a frame
};

}  // namespace game
