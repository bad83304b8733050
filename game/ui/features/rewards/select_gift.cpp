// A gift from which the player can choose one item. A tap on an item shows its details. Open it with a SelectGiftData.
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/tables/gift.h"
#include "game/ui/features/rewards/gift_data.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

// Each valid option of the gift becomes a cell; a tap opens the details, from which the choice
// comes back through OnSelect.
class SelectGiftPanel : public UIBase {
 public:
  static void describe(Fields<SelectGiftPanel>& f) {
    f.also<UIBase>().need(FIELDS(SelectGiftPanel, ContentText, CloseBtn, Button_Mask, RewardRoot, RewardOne));
  }

  void OnInit() override {
    CloseBtn->onClick = Button_Mask->onClick = Delegate<>::with(this, [this] {
      // Reports leaving by the close button or the mask. A choice closes the panel in Look()
      // without this call.
      if (data_.OnClose) data_.OnClose();
      CloseSelf();
    });
  }

  void OnShow() override {
    if (const auto* given = Data<SelectGiftData>()) data_ = *given;
    destroyChildren(*RewardRoot);
    const SelectGiftRow* gift = CsvAssistant::GetSelectGiftCsv().GetRowByKey(data_.GiftId);
    // An unknown gift has no row, and the list stays empty.
    for (int i = 0; gift && i < int(gift->reward.size()); ++i) {
      const std::vector<int>& option = gift->reward[size_t(i)];
      // An option needs an id and a count. A shorter one is skipped but keeps its index: if the
      // second of three is too short, the third still reports 2, its place in the table.
      if (option.size() < 2) continue;
      RewardItemCtrl& cell = *copy(RewardOne->object(), RewardRoot.get()).get<RewardItemCtrl>();
      cell.object().setActive(true);
      cell.SetData({option[0], option[1]});
      cell.OnClickAction =
          Delegate<RewardItemCtrl&>::with(this, [this, i](RewardItemCtrl& tapped) { Look(tapped, i); });
    }
  }

  void OnLanguageChange() override { ContentText->set(say("SelectGift_Desc", "1")); }

 private:
  void Look(const RewardItemCtrl& option, int index) {
    ShopEquipDetailArgs details{.EquipId = option.RewardData().DropId};
    // Without OnSelect, the details open just for viewing.
    if (data_.OnSelect) {
      details.Mode = ShopEquipDetailMode::Select;
      details.OnSelect = whileOpen([this, index] {
        // Reports the choice while data_ is still in place, then closes.
        data_.OnSelect(index);
        CloseSelf();
      });
    }
    UIManager::Instance().OpenUI(WindowID::ShopEquipDetailPanel, std::move(details));
  }

  Ref<Text> ContentText;
  Ref<ButtonCtrl> CloseBtn, Button_Mask;
  Ref<Object> RewardRoot;
  Ref<RewardItemCtrl> RewardOne;  // copied for each
  SelectGiftData data_;
};

AT_START(registerComponent<SelectGiftPanel>("SelectGiftPanel"));

}  // namespace
}  // namespace game
