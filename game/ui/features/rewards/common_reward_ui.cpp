// The player's new rewards: the items appear one by one, and currencies fly to their counters when the panel closes.
// UIManager::ShowRewards() opens it with a CommonRewardData.
#include "engine/ui/layout.h"
#include "game/data/rules/items.h"
#include "game/localisation/language_manager.h"
#include "game/panels/item_fly.h"
#include "game/panels/pop_data.h"
#include "game/panels/ui_base.h"
#include "game/panels/ui_neighbours.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"

namespace game {

namespace {

constexpr float FromItemToItem = 0.1f;  // seconds
constexpr float TitleGap = 42;          // above the items

class CommonRewardUICtrl : public UIBase {
 public:
  static void describe(Fields<CommonRewardUICtrl>& f) {
    f.also<UIBase>().need(FIELDS(CommonRewardUICtrl, rewardOne, rewardRoot, m_closeCtrl, RewardsTitle));
  }
  void OnInit() override {
    rewardOne->object().setActive(false);
    m_closeCtrl->OnClose = Delegate<>::to<&UIBase::CloseSelf>(this);
  }
  void OnShow() override {
    const CommonRewardData* given = Data<CommonRewardData>();
    // A copy, as it is needed until the panel closes. Without data the list is empty, and only the
    // title appears.
    data_ = given ? *given : CommonRewardData();
    // Belongs together with FlyAll() in OnClose(). Both follow the same flag, so the counters are
    // rolled back only if a flight comes later.
    if (!data_.NoCurrencyFly) uiNeighbours().rollBackCurrency(data_.Rewards);
    m_closeCtrl->Show(false);
    destroyChildren(*rewardRoot);
    for (const DropItemData& reward : data_.Rewards) {
      if (ItemKindUtil::IsPortraitItem(reward.DropId)) continue;
      // All cells are created before Arrange() measures them, but stay hidden until PopIn() shows
      // them in turn.
      AddContent(*rewardRoot, *rewardOne, reward).SetRootVisible(false);
    }
    Arrange();
    popRoutine_ = start(PopIn());
  }
  void OnLanguageChange() override {
    switch (data_.Type) {
      case CommonRewardType::eItemBack:
        return RewardsTitle->set(say("RewardTitle_eItemBack"));
      case CommonRewardType::eGooglePoint:
        return RewardsTitle->set(say("RewardTitle_eGooglePoint"));
      case CommonRewardType::eTower:
        return RewardsTitle->set(say("Tower_First_Reward", data_.TitleValue));
      default:
        return RewardsTitle->set(say("RewardTitle_eCommon"));
    }
  }
  void OnClose() override {
    popRoutine_.stop();
    // Emptied before the calls below: if the callback opens this panel again, its new data isn't
    // erased afterwards.
    const CommonRewardData shown = std::exchange(data_, {});
    if (!shown.NoCurrencyFly) ItemFlyMgr::Instance().FlyAll(shown.Rewards, ItemFlyAmount::ePile);
    if (shown.OnClose) shown.OnClose();
  }

 private:
  // Places the title above the items. If there are more than fit, the first rows are visible.
  void Arrange() {
    Rect &items = *rewardRoot->rect(), &view = *rewardRoot->parent()->rect();
    // The new cells count towards the height only after this.
    layoutNow(items);
    const float all = items.area().w, seen = std::min(all, view.area().w);
    // Moves the items down by half of what doesn't fit, so their top meets the top of the view.
    // With items 900 high in a view of 600, they move to -150 and the title to 300 + 42 = 342.
    // With 400, they stay at 0 and the title is at 242.
    items.setAnchoredY((seen - all) / 2);
    RewardsTitle->object().rect()->setAnchoredY(seen / 2 + TitleGap);
  }

  Routine PopIn() {
    for (RewardItemCtrl* cell : rewardRoot->allBelow<RewardItemCtrl>()) {
      cell->SetRootVisible(true);
      cell->PlayScaleAnim();
      SoundManager::Instance().PlayUI(Const::Sound::UICommon_RewardShow);
      // Waits after the last item too, so ten items delay the closing by about a second. With no
      // items, the panel can be closed at once.
      co_await realSeconds(FromItemToItem);
    }
    m_closeCtrl->Show(true);
  }

  Ref<RewardItemCtrl> rewardOne;  // copied for each
  Ref<Object> rewardRoot;
  Ref<TapToCloseCtrl> m_closeCtrl;
  Ref<Text> RewardsTitle;
  CommonRewardData data_;
  Run popRoutine_;
};

AT_START(registerComponent<CommonRewardUICtrl>("CommonRewardUICtrl"));

}  // namespace
}  // namespace game
