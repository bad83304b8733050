// Daily packs, one of them free for an advert, and a ladder of gifts for days with a purchase.
#include "game/protocol/gift_pack.pb.h"
#include "game/tables/gift.h"
#include "game/tables/shop.h"
#include "server/rules.h"
#include "server/server.h"
#include "server/totals.h"

namespace server {

using namespace Proto::Common;
using namespace Proto::GiftPack;

namespace {

constexpr Name PackTaken{"pack taken", Lasts::Day};      // by product
constexpr Name BoughtToday{"bought today", Lasts::Day};  // 1 after any purchase for money
constexpr Name PurchaseDays{"purchase days"};            // in this round of the ladder
constexpr Name Turn{"ladder turn"};                      // the round, from 0
constexpr Name LadderPaid{"ladder paid"};                // by step

// Products 301 to 399 are daily packs; 300 and 400 are not.
bool isPack(int product) { return product > 300 && product < 400; }

// The table counts rounds from 1, so turn 0 looks for Turn_Round 1. A round that the table lacks
// gives an empty list, by which nextLadder() notices the end.
std::vector<const DailyChargeRewardRow*> ladder(int64_t turn) {
  std::vector<const DailyChargeRewardRow*> steps;
  for (const DailyChargeRewardRow& row : CsvAssistant::GetDailyChargeRewardCsv().GetTable()) {
    if (row.Turn_Round == turn + 1) steps.push_back(&row);
  }
  return steps;
}

// Once all gifts of a ladder are collected, the next ladder begins; after the last one, the first.
void nextLadder(Player& player) {
  const auto steps = ladder(player[Turn]);
  const auto paid = [&](const DailyChargeRewardRow* step) { return player[LadderPaid(step->ID)] != 0; };
  if (!std::all_of(steps.begin(), steps.end(), paid)) return;
  // With two rounds in the table, Turn goes from 1 to 2, ladder(2) finds no round 3, and Turn
  // returns to 0.
  if (ladder(++player[Turn]).empty()) player[Turn] = 0;
  // These marks don't end with the day, so a ladder that comes round again would still look
  // collected.
  for (const DailyChargeRewardRow* step : ladder(player[Turn])) player[LadderPaid(step->ID)] = 0;
  player[PurchaseDays] = 0;
}

void getPacks(Player& player, const GiftPackGetInfoRequest&, GiftPackGetInfoResponse& answer) {
  write(player, *answer.mutable_dailygiftpackdto());
}

void takeFree(Player& player, const GiftPackAdRequest& request, GiftPackAdResponse& answer) {
  const ShopRow* pack = CsvAssistant::GetShopCsv().GetRowByKey(int(request.shopid()));
  // A pack without a store id is the free one; the others must be bought.
  need(pack && isPack(pack->ID) && pack->IapId.empty());
  need(!player[PackTaken(pack->ID)], RewardAlreadyGot);
  player.watch(Advert::DayPack);
  player[PackTaken(pack->ID)] = 1;
  player.give(pack->Reward);
  write(player, *answer.mutable_dailygiftpackdto());
}

void takeStep(Player& player, const GiftPackChargeDaysRewardRequest& request,
              GiftPackChargeDaysRewardResponse& answer) {
  const DailyChargeRewardRow* step = CsvAssistant::GetDailyChargeRewardCsv().GetRowByKey(int(request.configid()));
  // Purchase days aren't used up: with 3 of them, the steps that need 1, 2 and 3 can be taken in
  // any order.
  need(step && step->Turn_Round == player[Turn] + 1 && player[PurchaseDays] >= step->Need_Times);
  need(!player[LadderPaid(step->ID)], RewardAlreadyGot);
  player[LadderPaid(step->ID)] = 1;
  player.give(step->Rewards);
  write(player, *answer.mutable_dailygiftpackdto());
}

}  // namespace

void buyPack(Player& player, int product) {
  if (isPack(product)) player[PackTaken(product)] = 1;
  // Three purchases in one day add a single purchase day.
  if (player[BoughtToday]) return;
  player[BoughtToday] = 1;
  // This comes before the count, since it may set PurchaseDays to 0; the current purchase is then
  // day 1 of the new ladder. A finished ladder stays in view until the next purchase that counts.
  nextLadder(player);
  ++player[PurchaseDays];
}

void write(Player& player, DailyGiftPackDto& record) {
  // The start of the next day, when the packs can be taken again.
  record.set_tm(uint64_t((player[Today] + 1) * ADay));
  record.set_chargeturnid(uint32_t(player[Turn] + 1));
  record.set_chargedays(uint32_t(player[PurchaseDays]));
  for (const DailyChargeRewardRow* step : ladder(player[Turn])) {
    if (player[LadderPaid(step->ID)]) record.add_chargerewardlog(uint32_t(step->ID));
  }
  for (const ShopRow& pack : CsvAssistant::GetShopCsv().GetTable()) {
    if (!isPack(pack.ID)) continue;
    // This includes the free pack, because takeFree() sets the same number as a purchase.
    if (player[PackTaken(pack.ID)]) record.add_buyshopids(uint32_t(pack.ID));
    GiftPackConfigDto& offer = *record.add_config();
    offer.set_shopid(uint32_t(pack.ID));
    offer.set_iapid(pack.IapId);
    list(pack.Reward, *offer.mutable_rewards());
  }
}

Rules packRules() { return {rule<getPacks>(), rule<takeFree>(), rule<takeStep>()}; }

}  // namespace server
