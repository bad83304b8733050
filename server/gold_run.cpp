// The daily gold run: a few free plays a day, more for diamonds, and its gold again for an advert.
#include "game/protocol/mission.pb.h"
#include "game/tables/challenge.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

using namespace Proto::Mission;

namespace {

constexpr Name Played{"runs played", Lasts::Day}, Bought{"runs bought", Lasts::Day};

// The first row of the table holds all settings, so the table must not be empty.
const DailyConfigRow& config() { return CsvAssistant::GetDailyConfigCsv().GetTable().front(); }

// With 2 free plays, 1 bought and 2 played, 1 is left.
int64_t playsLeft(Player& player) { return config().FreeCnt + player[Bought] - player[Played]; }

void getGoldRun(Player& player, const MissionGetInfoRequest&, MissionGetInfoResponse& answer) {
  write(player, *answer.add_dailyplays());
}

void buy(Player& player, const MissionDailyPlayBuyCountRequest& request, MissionDailyPlayBuyCountResponse& answer) {
  // Limits the purchases of a day. Each one costs the same and adds one play.
  need(request.dailyconfigid() == uint32_t(config().ID) && player[Bought] < config().BuyCnt);
  player.pay(Diamonds, config().BuyDiamonds);
  ++player[Bought];
  write(player, *answer.mutable_dailyplaydto());
}

void goldAgain(Player& player, const MissionDailyPlayAdCoinsRequest&, MissionDailyPlayAdCoinsResponse&) {
  // Checked before the advert is counted, so that none is used up when there is no gold to repeat.
  need(player[LastRunGold] > 0);
  player.watch(Advert::GoldRun);
  player.give(Gold, player[LastRunGold]);
  // Without this, the gold of one run could be paid again for every further advert.
  player[LastRunGold] = 0;
}

}  // namespace

void startGoldRun(Player& player) {
  need(playsLeft(player) > 0);
  player.pay(Sparks, config().CostLifeValue);
  // The play counts from the start of the run, whatever its outcome.
  ++player[Played];
}

void write(Player& player, DailyPlayDto& record) {
  record.set_dailyconfigid(uint32_t(config().ID));
  record.set_challengecnt(uint32_t(playsLeft(player)));
  // The purchases still possible today, not those already made.
  record.set_buycnt(uint32_t(config().BuyCnt - player[Bought]));
  record.set_refreshtime(uint64_t((player[Today] + 1) * ADay));
  record.set_configcostlifevalue(uint32_t(config().CostLifeValue));
  record.set_confgbuycostdiamonds(uint32_t(config().BuyDiamonds));
}

Rules goldRunRules() { return {rule<getGoldRun>(), rule<buy>(), rule<goldAgain>()}; }

}  // namespace server
