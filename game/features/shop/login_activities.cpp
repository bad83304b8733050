/*
 * Keeps the entry for the timed equipment box up to date from the activity list that the server
 * sends.
 */
#include "game/features/shop/login_activities.h"

#include "game/data/server_clock.h"
#include "game/framework/saturate.h"
#include "game/net/audience.h"
#include "game/protocol/activity.pb.h"
#include "game/protocol/super_equip.pb.h"

namespace game {

namespace {

void takeOffers(const Proto::Activity::ActivityGetListResponse& answer) {
  TimeLimitEquipBoxManager::Instance().UpdateActivities(answer.superequipdto());
}

AT_START(audience().activities += Delegate<const Proto::Activity::ActivityGetListResponse&>::to<&takeOffers>());

}  // namespace

void TimeLimitEquipBoxManager::UpdateActivities(const Repeated<Proto::SuperEquip::SuperEquipDto>& all) {
  // An empty list leaves the former entry in place. Otherwise the first activity replaces it, or,
  // if that one has already ended, no entry remains.
  if (all.empty()) return;
  activities.clear();
  const auto& first = all[0];
  const auto end = saturated<int64_t>(first.endtimestamp());
  if (end <= GameUtils::TimeMgr::FakeServeUTC()) return;
  activities.push_back({saturated<int>(first.activityid()), saturated<int64_t>(first.starttimestamp()), end,
                        "UI/LoginActivity/LoginActivity_TimeLimitSEquipUpBox"});
}

}  // namespace game
