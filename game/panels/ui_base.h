// What all panels have in common. A panel overrides the hooks that it needs; the panel manager calls them.
//
//   OnInit                        once, when its layout has been made
//   OnShow, OnLanguageChange      at each opening; the latter also when the player changes the language
//   OnUpdate                      every frame while it is open, also while the game is paused
//   OnClose                       at each closing
//   OnDestroy                     once, at the end; a panel that its table row keeps is shown again instead
//
// What OnClose drops (receivers, handlers), OnShow sets up. Texts with a key in the layout follow the language alone.
// docs/panels.md shows a whole one, with its layout.
#pragma once

#include <any>

#include "engine/anim/clips.h"
#include "engine/ui/canvas.h"
#include "game/engine.h"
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
  virtual void OnBackButtonClick() {}  // the back key is about to close it
  virtual void OnClose() {}
  virtual void OnDestroy() {}

  WindowID WindowId() const { return m_windowId; }
  bool IsOpen() const { return m_isOpen; }
  int SortingOrder() const { return m_sortingOrder; }
  Canvas* FrontCanvas() const { return m_frontCanvas.get(); }  // its own
  Object* GetRoot();                                           // its only child, which pops
  void CloseSelf();

 protected:
  // For what a request calls back, perhaps late: does `then` only if the panel is open then.
  //
  //   RequestMonthCardData(whileOpen([this] { Refresh(); }));
  template <class F>
  auto whileOpen(F then) {
    return [panel = Ref<UIBase>(this), then = std::move(then)](const auto&... answer) {
      if (panel && panel->IsOpen()) then(answer...);
    };
  }

  template <class T>
  const T* Data() const {  // none when it was opened with something else
    return std::any_cast<T>(&m_data);
  }
  void destroyed() override { Teardown(); }

 private:
  friend class UIManager;
  void Init(WindowID id);
  void SetSortingOrder(int order);
  void InitPopAnimation();
  bool TryPlayPopAnim(bool show);  // false: it has none
  void Teardown();

  WindowID m_windowId = WindowID::Invalid;
  PanelData m_data;
  Ref<Canvas> m_frontCanvas;
  Ref<Object> m_root;
  Ref<Clips> PopAnim;  // a layout may bring its own
  int m_sortingOrder = 0;
  bool m_isOpen = false, m_tornDown = false;
};

}  // namespace game
