// The icons at the sides of the home page, one for each feature that is available at the moment.
//
//   MainUIButtonBase             one icon: whether it is visible, and what a tap opens
//   MainUIButtonCtrl             arranges the visible icons below each other
//   Vorneth::UI::DropDownListCtrl  contains it: a column that folds to its first icon and remembers its state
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
  virtual int GetPriority() { return ShowPriority; }  // the lowest is at the top
  virtual void OnLanguageChange() {}
  virtual void OnUpdate(float) {}
  virtual void OnRefresh(bool) {}  // called with its visibility
  virtual float GetRectHeight() { return 124; }
  virtual bool IsShowRedDot() { return false; }

 private:
  int ShowPriority = 0;
};

enum class DropDownType { eSingle, eMultiple };  // folded, or open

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
  float GetSizeX(DropDownType type, int showCount) const;  // width of the visible part …
  float GetSizeY(DropDownType type) const;
  float GetContentSizeX(int showCount) const;  // … and of the whole content

 private:
  std::vector<MainUIButtonBase*> shown() const;
  void RefreshItemPos();

  std::vector<Ref<MainUIButtonBase>> m_buttons;
  int RowCount = 5, ColumnCount = 2;  // maximum number of icons in a column, and of visible columns
  vec2 ItemSize{0}, Spacing{0};       // the former is also the size of the folded column
  vec4 Padding{0};                    // left, right, top, bottom
  int Alignment = -1;                 // side on which further columns are added; −1: left, 1: right
};

namespace Vorneth::UI {

class DropDownListCtrl : public Component {
 public:
  static void describe(Fields<DropDownListCtrl>& f);
  Ref<Object> centerNode;  // target for the icons of new features

  void Init();
  void DeInit() { mainUIButtonCtrl->DeInit(); }
  void OnLanguageChange() { mainUIButtonCtrl->OnLanguageChange(); }
  void OnUpdate(float dt);
  void Refresh();

 private:
  DropDownType Type() const;
  void OnArrow();
  void ShowRedDot() { RedDotCtrl->SetValue(Type() == DropDownType::eSingle && mainUIButtonCtrl->GetShowRedDot()); }

  int DropIndex = 0;  // index of the column in the player's settings
  Ref<engine::Scroll> Scroll;
  Ref<Rect> DropDownListBg;
  Ref<Image> ArrowImage;
  Ref<ButtonCtrl> ArrowButton;
  Ref<MainUIButtonCtrl> mainUIButtonCtrl;
  Ref<RedNodeCtrl> RedDotCtrl;
  int showCount_ = 0;
  float sinceLook_ = 0;  // seconds
};

}  // namespace Vorneth::UI
}  // namespace game
