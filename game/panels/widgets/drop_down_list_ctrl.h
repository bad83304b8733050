// A menu that opens below its header: <DropDownListCtrl/> with a column of buttons in a frame that clips them.
//
//   menu->Init(buttons);
//   menu->OnItemClick = Delegate<int>::to<&SettingPanel::ChooseLanguage>(this);
#pragma once

#include "engine/anim/sequence.h"
#include "engine/ui/layout.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

class DropDownListCtrl : public Component {
 public:
  static void describe(Fields<DropDownListCtrl>& f);
  Calls<int> OnItemClick;

  void Init(const std::vector<Ref<ButtonCtrl>>& items);
  bool IsOpen() const { return open_; }
  void Open(bool value);
  ButtonCtrl& Header() const { return *ButtonDropDown; }

 protected:
  void created() override;
  void enabled() override { Open(false); }

 private:
  void ClickItem(int i);

  Ref<ButtonCtrl> ButtonDropDown;
  std::vector<Ref<ButtonCtrl>> buttonItemList_;
  Ref<Rect> DefaultRect;  // the frame; as large as the header while the menu is closed
  Ref<Column> LayoutGroup;
  vec2 defaultSize_{0};
  bool open_ = false;
  Sequence growing_;
};

}  // namespace game
