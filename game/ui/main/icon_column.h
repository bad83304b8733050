// The icons at the sides of the home page, each for a feature that is open at the moment.
//
//   MainUIButtonBase             one icon; it knows whether it is shown and what a tap on it does
//   MainUIButtonCtrl             puts those that are shown one below the other
//   Vorneth::UI::DropDownListCtrl  around it: a column that folds to its first icon, as the player left it.
//                                One that reaches over the page opens only when he asks
#pragma once

#include "engine/ui/scroll.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"

namespace game {

class MainUIButtonBase : public Component {
 public:
  using Needs = Rect;
  static void describe(Fields<MainUIButtonBase>& f) { f.value(FIELDS(MainUIButtonBase, ShowPriority)); }

  virtual void Init() = 0;
  virtual void DeInit() = 0;
  virtual bool IsShow() = 0;
  virtual int GetPriority() { return ShowPriority; }  // the smallest stands on top
  virtual void OnLanguageChange() {}
  virtual void OnUpdate(float) {}
  virtual void OnRefresh(bool) {}  // whether it is shown now
  virtual float GetRectHeight() { return 124; }
  virtual bool IsShowRedDot() { return false; }

 private:
  int ShowPriority = 0;
};

enum class DropDownType { eSingle, eMultiple };  // folded, or all of it

class MainUIButtonCtrl : public Component {
 public:
  static void describe(Fields<MainUIButtonCtrl>& f);

  void Init();
  void DeInit();
  void OnLanguageChange();
  void OnUpdate(float dt);
  void Add(MainUIButtonBase& icon) { m_buttons.push_back(&icon); }
  void Refresh();

  int GetShowCount() const { return int(shown().size()); }
  bool GetShowRedDot() const;
  float GetSizeX(DropDownType type, int showCount) const;  // of what can be seen …
  float GetSizeY(DropDownType type) const;
  float GetContentSizeX(int showCount) const;  // … and of all that there is

 private:
  std::vector<MainUIButtonBase*> shown() const;
  void RefreshItemPos();

  std::vector<Ref<MainUIButtonBase>> m_buttons;
  int RowCount = 5, ColumnCount = 2;  // icons in a column, and columns that are seen at once, at most
  vec2 ItemSize{0}, Spacing{0};
  vec4 Padding{0};     // left, right, top, bottom
  int Alignment = -1;  // further columns stand on the left, 1: on the right
};

namespace Vorneth::UI {

class DropDownListCtrl : public Component {
 public:
  static void describe(Fields<DropDownListCtrl>& f);
  Ref<Object> centerNode;  // where icons of new features fly to
  Ref<Object> Ground;      // behind several columns, which reach over the page

  void Init();
  void DeInit() { mainUIButtonCtrl->DeInit(); }
  void OnLanguageChange() { mainUIButtonCtrl->OnLanguageChange(); }
  void OnUpdate(float dt);
  void Refresh();

 private:
  bool IsWide() const;  // of several columns when it is open
  DropDownType Type() const;
  void OnArrow();
  void ShowRedDot() { RedDotCtrl->SetValue(Type() == DropDownType::eSingle && mainUIButtonCtrl->GetShowRedDot()); }

  int DropIndex = 0;      // of the column among the player's settings
  vec2 At{0}, WideAt{0};  // how high it hangs, also when it reaches over the page: a share of that, and from there
  Ref<engine::Scroll> Scroll;
  Ref<Rect> DropDownListBg;
  Ref<Image> ArrowImage;
  Ref<ButtonCtrl> ArrowButton;
  Ref<MainUIButtonCtrl> mainUIButtonCtrl;
  Ref<RedNodeCtrl> RedDotCtrl;
  int mShowCount = 0;
  float sinceLook = 0;    // seconds
  bool isOpened = false;  // by the player, since the page came up
};

}  // namespace Vorneth::UI
}  // namespace game
