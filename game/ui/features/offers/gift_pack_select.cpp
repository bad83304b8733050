// An item from the satchel that can be exchanged for one of several things: a tap selects one, the button takes it.
// Open it with the ItemData.
#include "game/features/shop/show_rewards.h"
#include "game/net/requests.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/item.pb.h"
#include "game/tables/gift.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

// One option in the grid. It starts unselected and doesn't change its own mark on a tap: the tap
// goes to the panel, which then updates the marks of all options.
class SelectRewardItemOneCtrl : public Component {
 public:
  static void describe(Fields<SelectRewardItemOneCtrl>& f) {
    f.need(FIELDS(SelectRewardItemOneCtrl, ItemCtrl, SelectedObj));
  }

  void SetData(const DropItemData& item, Delegate<RewardItemCtrl&> onSelect) {
    ItemCtrl->SetData(item);
    ItemCtrl->OnClickAction = std::move(onSelect);
    ShowSelected(false);
  }
  void ShowSelected(bool isSelected) { SelectedObj->setActive(isSelected); }
  // Read back from the displayed item, so the preview of the selection gets the same data as the
  // option.
  const DropItemData& Item() const { return ItemCtrl->RewardData(); }

 private:
  Ref<RewardItemCtrl> ItemCtrl;
  Ref<Object> SelectedObj;
};

class GiftPackSelectRewardPanelCtrl : public UIBase {
 public:
  static void describe(Fields<GiftPackSelectRewardPanelCtrl>& f) {
    f.also<UIBase>().need(
        FIELDS(GiftPackSelectRewardPanelCtrl, ConfirmBtn, CloseButton, GirdRoot, ItemCtrl, SelectedItemCtrl));
  }

  void OnInit() override {
    CloseButton->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    ConfirmBtn->onClick = Delegate<>::to<&GiftPackSelectRewardPanelCtrl::Take>(this);
  }

  // Rebuilds the options on each show. Without an ItemData, or without a table row for its ItemId,
  // gift is null: the grid stays empty and the button is disabled.
  void OnShow() override {
    const ItemData* letter = Data<ItemData>();
    const SelectGiftRow* gift = letter ? CsvAssistant::GetSelectGiftCsv().GetRowByKey(letter->ItemId) : nullptr;
    // The copies and the Refs to them go together, so options_ holds none from an earlier show and
    // the indices start at 0 again.
    destroyChildren(*GirdRoot);
    options_.clear();
    // Both cases give a temporary list, a copy of the row's groups or an empty one, which the loop
    // keeps alive until it ends.
    for (const std::vector<int>& reward : gift ? gift->reward : IntGroups()) {
      const int index = int(options_.size());
      options_.push_back(copy(ItemCtrl->object(), GirdRoot.get()).get<SelectRewardItemOneCtrl>());
      options_.back()->object().setActive(true);
      // A group needs at least two numbers, and further ones are ignored. The index is captured by
      // value, so the third option keeps reporting 2.
      options_.back()->SetData({reward[0], reward[1]},
                               Delegate<RewardItemCtrl&>::with(this, [this, index](auto&) { Selected(index); }));
    }
    Selected(-1);
  }

 private:
  // An index of -1 means no selection: no option is marked, the preview is hidden and the button
  // is off. With three options and index 1, just the second is marked, and its item fills the
  // preview.
  void Selected(int index) {
    selectedIndex_ = index;
    for (int i = 0; i < int(options_.size()); ++i) options_[size_t(i)]->ShowSelected(i == index);
    SelectedItemCtrl->object().setActive(index >= 0);
    if (index >= 0) SelectedItemCtrl->SetData(options_[size_t(index)]->Item());
    ConfirmBtn->SetEnable(index >= 0);
  }

  // The button is enabled only while an option is selected, and options exist only if OnShow found
  // an ItemData, which is why the data are used here without a test.
  void Take() {
    // The panel closes before the rewards appear. The call to showRewards isn't wrapped in
    // whileOpen, so it doesn't depend on the panel.
    const auto taken = [leave = whileOpen([this] { CloseSelf(); })](const Proto::Item::ItemUseResponse& answer) {
      leave();
      showRewards(answer.commondata());
    };
    // The choices were looked up by ItemId, but the request names the item by its RowId. The index
    // is zero-based, in the order of the table's groups.
    NetworkManager::RequestItemUse(int(Data<ItemData>()->RowId), 1, selectedIndex_, taken);
  }

  Ref<ButtonCtrl> ConfirmBtn, CloseButton;
  Ref<Object> GirdRoot;
  Ref<SelectRewardItemOneCtrl> ItemCtrl;  // copied for each
  Ref<RewardItemCtrl> SelectedItemCtrl;
  std::vector<Ref<SelectRewardItemOneCtrl>> options_;
  int selectedIndex_ = -1;
};

AT_START(registerComponent<SelectRewardItemOneCtrl>("SelectRewardItemOneCtrl") &&
         registerComponent<GiftPackSelectRewardPanelCtrl>("GiftPackSelectRewardPanelCtrl"));

}  // namespace
}  // namespace game
