// Rewards for days with a purchase: a row of boxes, one for each day.
#pragma once

#include "game/features/shop/gift_packs.h"
#include "game/resources/local_scene_object_pool.h"

namespace game {

class DayChargeRewardItemOneCtrl;

class DayChargeRewardCtrl : public Component {
 public:
  static void describe(Fields<DayChargeRewardCtrl>& f);
  void SetData(const GiftPackGroupData& giftPack);

 private:
  Ref<DayChargeRewardItemOneCtrl> Box;  // copied for each
  Ref<Object> RewardBoxConntent;
  Ref<LocalSceneObjectPool> pool_;
};

}  // namespace game
