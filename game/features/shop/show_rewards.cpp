/*
 * Both functions end at the rewards panel: one whenever the server's changes contain a reward, the
 * other only when flying the gains leaves something over.
 */
#include "game/features/shop/show_rewards.h"

#include "game/data/shop_records.h"
#include "game/panels/ui_manager.h"
#include "game/protocol/common.pb.h"

namespace game {

void showRewards(const Proto::Common::CommonData& changes, CommonRewardType type) {
  std::vector<DropItemData> rewards = toDropItems(changes.reward());
  if (!rewards.empty()) UIManager::Instance().ShowRewards({.Rewards = std::move(rewards), .Type = type});
}

void showGains(const std::vector<DropItemData>& gains, ItemFlyAmount amount, std::optional<vec3> from) {
  // NoCurrencyFly keeps currencies from flying a second time from the panel.
  if (ItemFlyMgr::Instance().FlyAll(gains, amount, from).empty()) return;
  UIManager::Instance().ShowRewards({.Rewards = gains, .NoCurrencyFly = true});
}

}  // namespace game
