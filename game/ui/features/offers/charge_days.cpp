/*
 * Fills a row with pooled copies of one box, in the order of the pack's ChargeRewardList. Each
 * SetData call on the row first hands the boxes back to the pool and then draws them again, so it
 * can be repeated whenever the data change. A box keeps a copy of its entry, because a later tap
 * decides by it whether to claim the reward or just show what it is.
 */
#include "game/ui/features/offers/charge_days.h"

#include "engine/anim/clips.h"
#include "game/tables/gift.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

class DayChargeRewardItemOneCtrl : public Component {
 public:
  static void describe(Fields<DayChargeRewardItemOneCtrl>& f) {
    f.need(FIELDS(DayChargeRewardItemOneCtrl, tick, m_boxAnimator, reward, dayTxt));
  }

  void SetData(const DailyChargeRewardData& box) {
    data_ = box;
    reward->SetData(box.GetReward());
    dayTxt->set(std::to_string(box.tableRow->Need_Times));
    // The tick and the animation follow two separate flags: isGetReward sets the tick, while
    // catIsGetReward plays "CanGet" and also lets OnClick claim.
    tick->setActive(box.isGetReward);
    m_boxAnimator->play(box.catIsGetReward ? "CanGet" : "Idle");
  }

 protected:
  void created() override {
    reward->OnClickAction = Delegate<RewardItemCtrl&>::to<&DayChargeRewardItemOneCtrl::OnClick>(this);
  }

 private:
  void OnClick(RewardItemCtrl& cell) {
    if (!data_.catIsGetReward) return CommonPropsInfoManager::ShowReward(cell);
    MonthGiftPackManager::Instance().RequestGiftPackChargeDaysReward(data_.tableRow->ID);
  }

  Ref<Object> tick;
  Ref<Clips> m_boxAnimator;
  Ref<RewardItemCtrl> reward;
  Ref<Text> dayTxt;
  DailyChargeRewardData data_;
};

AT_START(registerComponent<DayChargeRewardItemOneCtrl>("DayChargeRewardItemOneCtrl") &&
         registerComponent<DayChargeRewardCtrl>("DayChargeRewardCtrl"));

void DayChargeRewardCtrl::describe(Fields<DayChargeRewardCtrl>& f) {
  f.need(FIELDS(DayChargeRewardCtrl, Box, RewardBoxConntent));
}

void DayChargeRewardCtrl::SetData(const GiftPackGroupData& giftPack) {
  // The pool is made by the first call and kept, so later calls reuse its boxes.
  if (!pool_) {
    pool_ = &LocalSceneObjectPool::Create(object());
    pool_->CreateCache<DayChargeRewardItemOneCtrl>(Box->object());
  }
  pool_->Collect<DayChargeRewardItemOneCtrl>();
  for (const DailyChargeRewardData& box : giftPack.ChargeRewardList) {
    DayChargeRewardItemOneCtrl& shown = *pool_->DeQueue<DayChargeRewardItemOneCtrl>();
    shown.object().setParent(RewardBoxConntent.get());
    shown.SetData(box);
  }
}

}  // namespace game
