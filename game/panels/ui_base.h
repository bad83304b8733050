// The base of all panels. Override the hooks that the panel needs; the panel manager calls them.
//
//   OnInit                        once, when its layout has been created
//   OnShow, OnLanguageChange      each time it opens; the latter also when the language changes
//   OnUpdate                      every frame while it is open, also while the game is paused
//   OnClose                       each time it closes
//   OnDestroy                     once, at the end; until then, a panel that its table row keeps is reused
//
// Whatever OnClose removes, OnShow must add again. Texts with a key in the layout follow the
// language automatically. docs/panels.md shows a complete panel with its layout.
#pragma once

#include <any>

#include "engine/anim/clips.h"
#include "engine/ui/canvas.h"
#include "game/engine.h"
#include "game/events/subscriptions.h"
#include "game/tables/window_id.h"

namespace game {

using PanelData = std::any;  // what a panel is opened with

class UIBase : public Component {
 public:
  static void describe(Fields<UIBase>& f);

  virtual void OnInit() {}
  virtual void OnShow() {}
  virtual void OnLanguageChange() {}
  virtual void OnUpdate() {}
  virtual void OnOrderChange(int) {}
  virtual bool StepBack() { return false; }  // the back key: returns whether it has closed something on the panel …
  virtual void OnBackButtonClick() {}        // … otherwise called before the key closes the panel
  virtual void OnClose() {}
  virtual void OnDestroy() {}

  WindowID WindowId() const { return windowId_; }
  bool IsOpen() const { return isOpen_; }
  int SortingOrder() const { return sortingOrder_; }
  Canvas* FrontCanvas() const { return frontCanvas_.get(); }  // the panel's own canvas
  Object* GetRoot();                                          // its only child, which the pop animation scales
  void CloseSelf();

 protected:
  // For callbacks of requests: only calls `then` if the panel is still open.
  //
  //   RequestMonthCardData(whileOpen([this] { Refresh(); }));
  template <class F>
  auto whileOpen(F then) {
    return [panel = Ref<UIBase>(this), then = std::move(then)](const auto&... answer) {
      if (panel && panel->IsOpen()) then(answer...);
    };
  }

  // For OnShow: adds a callback that ends when the panel closes. For what it takes, see Subscriptions::add.
  template <class... A>
  void hearWhileOpen(A&&... what) {
    heard_.add(std::forward<A>(what)...);
  }

  template <class T>
  const T* Data() const {  // null if it was opened with data of another type
    return std::any_cast<T>(&data_);
  }
  void destroyed() override { Teardown(); }

 private:
  friend class UIManager;
  void Init(WindowID id);
  void SetSortingOrder(int order);
  void InitPopAnimation();
  bool TryPlayPopAnim(bool show);  // false: it has no animation
  void Teardown();

  WindowID windowId_ = WindowID::Invalid;
  PanelData data_;
  Subscriptions heard_;
  Ref<Canvas> frontCanvas_;
  Ref<Object> root_;
  Ref<Clips> PopAnim;  // the layout's own, if it has one
  int sortingOrder_ = 0;
  bool isOpen_ = false, tornDown_ = false;
};

}  // namespace game
