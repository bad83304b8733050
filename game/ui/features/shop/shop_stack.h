// The sections of the shop, one below the other: on the shop page, and in the window above a battle.
//
// A section is a class of its own on the first node of its layout, UI/MainUI/StoreUI/… as its entry in ShopManager has
// it. It shows what ShopManager knows and keeps no copy. Its height is its object's, and may change at any time.
//
//   class ShopDiamondBoxCtrl : public ShopItemCtrl { void OnShowView() override; … };
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/features/shop/shop_manager.h"
#include "game/framework/sequence_pool.h"
#include "game/panels/widgets/scroll_rect_base.h"

namespace game {

class ShopItemCtrl : public Component {
 public:
  virtual void OnInit() {}             // once
  virtual void OnShowView() {}         // when the shop opens, and when the server has said something new
  virtual void OnLanguageRefresh() {}  // right after that, and when the language changes
  virtual void OnPurchaseReady() {}    // the store has its prices now
  virtual void UpdateUI() {}           // every frame while it is shown
  virtual void OnCloseView() {}        // before it is shown anew, too
};

class ShopStack : public Component {  // on the scroll view, whose content is a column
 public:
  using Needs = ScrollRectBase;
  using Items = std::vector<const ShopPopItem*> (*)();  // what is wanted now, in order
  void Show(Items wanted);                              // from the top
  void UpdateUI();
  void LanguageChange();
  void Close();
  void ScrollTo(const std::string& section);  // to the top when it isn't shown

 private:
  void OnNews(const Event&) { isStale = true; }  // several come at once, and not all managers have taken them yet
  void OnPurchaseReady(const Event&);
  void Refresh();
  void CloseSections();
  void BeginOn(Object& wanted);  // by keys
  ShopItemCtrl* Create(const ShopPopItem& item);

  ScrollRectBase& scroll() const { return *object().get<ScrollRectBase>(); }

  Items wanted = nullptr;
  std::map<std::string, Ref<ShopItemCtrl>> sections;  // all that were ever shown
  std::vector<Ref<ShopItemCtrl>> shown;
  SequencePool fades;
  bool isStale = false, isSeen = false;  // the latter: for a frame at least
};

}  // namespace game
