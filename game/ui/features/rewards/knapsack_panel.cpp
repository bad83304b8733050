// The content of the satchel. A tap explains an item; for some gifts, the player chooses one of several items.
#include "game/data/rules/items.h"
#include "game/data/rules/knapsack.h"
#include "game/net/audience.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/infinity_scroll_group.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

class KnapsackPanelCtrl : public UIBase {
 public:
  static void describe(Fields<KnapsackPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(KnapsackPanelCtrl, CloseButton, CloseMask, List, CellTemplate, WarningText));
  }

  void OnInit() override {
    CloseButton->onClick = CloseMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    List->RegUpdateCallback<RewardItemCtrl>(Delegate<int, RewardItemCtrl*>::to<&KnapsackPanelCtrl::CreateItems>(this));
  }
  void OnShow() override {
    constexpr int Seen = 32;  // more than are visible at once
    // Starts with no items; Refresh() sets the real number, so opening and later changes take the
    // same path.
    List->Init(Seen, 0, CellTemplate.get());
    Refresh();
    hearWhileOpen(audience().changed, [this](auto&, int) { Refresh(); });
  }

 private:
  void Refresh() {
    // Must be replaced before the list is told its new size, because CreateItems() reads from it
    // by index.
    items_ = KnapsackManager::SortedKnapsackItems();
    WarningText->setActive(items_.empty());
    List->SetItemCount(int(items_.size()));
    // Needed even if the number of items is the same, since a count or the order may have changed.
    List->RefreshAll();
  }

  void CreateItems(int index, RewardItemCtrl* cell) {
    const ItemData& item = items_[size_t(index)];
    const bool isChoice = GetItemType(item.ItemId) == ItemType::ePackChoose;
    cell->SetData({item.ItemId, item.Count});
    cell->RedNodeCtrl->SetType(RedNodeType::eWarning);
    // Marks the gifts that wait for a choice. It is set for the other items too, as a reused cell
    // may still carry the mark.
    cell->RedNodeCtrl->SetValue(isChoice);
    // Copies the item, not the reference, so a tap still finds its item after Refresh() has
    // replaced the list.
    cell->OnClickAction = Delegate<RewardItemCtrl&>::with(this, [=](RewardItemCtrl& tapped) {
      isChoice ? void(UIManager::Instance().OpenUI(WindowID::GiftPackSelectRewardUIPanel, item))
               : CommonPropsInfoManager::ShowReward(tapped);
    });
  }

  Ref<ButtonCtrl> CloseButton, CloseMask;
  Ref<InfinityScrollGroup> List;
  Ref<Object> CellTemplate, WarningText;
  std::vector<ItemData> items_;
};

AT_START(registerComponent<KnapsackPanelCtrl>("KnapsackPanelCtrl"));

}  // namespace
}  // namespace game
