#include "game/ui/main/red_dots.h"

#include <algorithm>

#include "game/data/equipment/equip_manager.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/daily_play.h"
#include "game/data/rules/hang_up.h"
#include "game/data/rules/knapsack.h"
#include "game/data/rules/player_rules.h"
#include "game/data/rules/talents.h"
#include "game/features/mail/quorvel_mail_manager.h"
#include "game/features/shop/first_pay.h"
#include "game/features/shop/gift_packs.h"
#include "game/features/shop/month_cards.h"
#include "game/features/shop/shop_manager.h"
#include "game/features/shop/spending.h"
#include "game/features/tasks/achievement_manager.h"
#include "game/features/tasks/carnival_manager.h"

namespace game {

namespace {

int cardsToCollect() {
  const MonthCardManager& cards = MonthCardManager::Instance();
  return cards.CanGetReward(MonthCardType::Card) + cards.CanGetReward(MonthCardType::Card_Super);
}

}  // namespace

const std::vector<RedDot> redDots{
    // Tabs.
    {"Shop", [] { return int(ShopManager::Instance().HasShopRedDot()); }},  // free box, gift or gold
    {"Gear",
     [] { return EquipManager::Instance().HasEquipRedDot(); }},  // EquipRedDotType: something to wear, upgrade or merge
    {"Talents", [] { return int(VornethOutside::TalentRules::HasUnlockable()); }},  // an affordable one

    // Buttons of the home page.
    {"Mail", [] { return QuorvelMailManager::Instance().NeedAttentionCount(); }},          // unread, or with a gift
    {"Daily", [] { return int(DailyPlayManager::Instance().HasAvailablePlay()); }},        // a run is left today
    {"Milestones", [] { return VornethOutside::MissionBoxRules::CountOpenableBoxes(); }},  // gifts of chapters

    // Its icons, by their rows in feature_icons.cpp.
    {"OfflineEarnings", [] { return int(HangUpManager::Instance().IsOverTwoHours()); }},
    {"Carnival", [] { return int(CarnivalManager::Instance().HasRedDot()); }},  // a reward to collect
    {"Task", [] { return int(AchievementManager::HasTaskRedDot()); }},          // a reward to collect
    {"Knapsack", [] { return KnapsackManager::OptionalPropsItemsCount(); }},    // gifts to choose from
    {"Share", [] { return int(PlayerPrefsMgr::ShareRedNode.Get()); }},          // not opened yet
    {"FirstPay", [] { return int(FirstPayManager::Instance().CanReceive()); }},
    {"MonthCard", cardsToCollect},
    {"LevelInvest", [] { return int(PlayerPrefsMgr::LevelInvestRedDot.Get()); }},  // a step waited at the last answer
    {"GiftPack", [] { return int(MonthGiftPackManager::Instance().IsShowMainRedDot()); }},  // one for an advert
    {"IapReward", [] { return int(IapRewardManager::Instance().HasClaimable()); }},
    {"AccumulateGems", [] { return int(AccumulateGemsManager::Instance().HasClaimable()); }},
};

int waitingBehind(std::string_view on) {
  const auto dot = std::ranges::find(redDots, on, &RedDot::on);
  return dot == redDots.end() ? 0 : dot->count();
}

}  // namespace game
