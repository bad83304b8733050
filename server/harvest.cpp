// The night harvest: gold, experience and items that pile up while nobody plays, for at most sixteen hours.
//
// Nothing is stored while it grows. Its random items depend only on the account and the starting time, so the player
// receives exactly what the list showed.
#include "game/protocol/hangup.pb.h"
#include "game/tables/constants.h"
#include "game/tables/talent.h"
#include "server/drops.h"
#include "server/rules.h"
#include "server/server.h"
#include "server/totals.h"

namespace server {

using namespace Proto::HangUp;

namespace {

// While this is 0, `since` uses the time when the account was created.
constexpr Name HarvestSince{"harvest since"};
constexpr Name HarvestPaid{"harvest paid"};  // by day: see Player::grown()
constexpr Name QuickTaken{"quick harvests", Lasts::Day};
constexpr int64_t Longest = Constant::idle_time_max, QuickSeconds = Constant::quick_idle_time,
                  QuickSparks = Constant::quick_idle_cost_power, QuickADay = Constant::quick_idle_times;

// Computes what a span of time yields without giving it to the player, so the list can be shown as
// well as paid.
std::vector<Count> harvest(Player& player, int64_t seconds, Random& finds) {
  const std::vector<OfflineEarnCfgRow>& rows = CsvAssistant::GetOfflineEarnCfgCsv().GetTable();
  // Chapter 3 uses the third row. Chapters below 1 use the first row, and those beyond the table
  // the last.
  const OfflineEarnCfgRow& row = rows[size_t(std::clamp<int64_t>(player[Chapter], 1, int64_t(rows.size())) - 1)];
  // Hours, raised by the player's bonus: 7200 seconds with a bonus of 0.5 give 3.
  const double rate = (1 + privilege(player, Privilege::Harvest)) * double(seconds) / 3600;
  std::map<int, int64_t> found{{Gold, int64_t(row.hour_gold * rate)}, {Experience, int64_t(row.hour_exp * rate)}};
  // One round of draws for each full `row.time`: 3700 seconds at 600 make 6 rounds. The bonus
  // doesn't add any. `max` prevents a division by zero.
  for (int64_t n = seconds / std::max(row.time, 1); n > 0; --n) {
    for (const int group : row.reward_id) {
      const Count find = draw(finds, group);
      found[find.item] += find.count;
    }
  }
  std::vector<Count> list;
  for (const auto& [item, count] : found) {
    // Draws that found nothing also left an entry, with a count of 0.
    if (count > 0) list.push_back({item, count});
  }
  return list;
}

int64_t since(Player& player) {
  int64_t& taken = player[HarvestSince];
  const int64_t began = taken ? taken : player[Created];
  if (began <= player.time) return began;
  return taken = player.time;  // the clock was put back, so it starts again now
}

// Only `takeHarvest` sets `pays`, and only after it has computed its list, which depends on this
// value too.
int64_t grown(Player& player, bool pays = false) { return player.grown(HarvestPaid, since(player), player.time, pays); }

std::vector<Count> piledUp(Player& player) {
  // The seed stays the same until the next harvest is taken, so each call repeats the same draws.
  // With the chapter's row unchanged, waiting longer only adds finds to those already shown.
  Random finds(uint64_t(player.id * 31 + since(player)));
  return harvest(player, std::min(grown(player), Longest), finds);
}

void getHarvest(Player& player, const HangUpGetInfoRequest&, HangUpGetInfoResponse& answer) {
  write(player, *answer.mutable_hangupdto());
}

void takeHarvest(Player& player, const HangUpReceiveRequest&, HangUpReceiveResponse& answer) {
  const std::vector<Count> list = piledUp(player);
  // Refusing an empty harvest also keeps the starting time, so the time waited so far isn't lost.
  need(!list.empty());
  for (const Count& find : list) player.give(find.item, find.count);
  grown(player, true);
  // Must come after `piledUp`, as it changes both the length of the harvest and the seed of its
  // finds.
  player[HarvestSince] = player.time;
  player.count(Deed::Harvest);
  write(player, *answer.mutable_hangupdto());
}

void quick(Player& player, const HangUpQuickRequest& request, HangUpQuickResponse& answer) {
  if (request.isad()) {
    // An advert takes the place of the sparks and doesn't use up one of the day's quick harvests.
    player.watch(Advert::QuickHarvest);
  } else {
    need(player[QuickTaken] < QuickADay + int64_t(privilege(player, Privilege::QuickHarvests)));
    player.pay(Sparks, QuickSparks);
    ++player[QuickTaken];
  }
  // Uses the server's dice, as no list was shown beforehand. `HarvestSince` stays as it is, so the
  // night harvest goes on growing.
  for (const Count& find : harvest(player, QuickSeconds, player.server.dice)) player.give(find.item, find.count);
  player.count(Deed::QuickHarvest);
  write(player, *answer.mutable_hangupdto());
}

}  // namespace

void write(Player& player, HangUpDto& record) {
  // Counted back from now by the grown time, so the span the game sees is the one that `piledUp`
  // pays for, before its limit.
  record.set_timestamp(uint64_t(player.time - grown(player)));
  list(piledUp(player), *record.mutable_rewards());
  record.set_quickcount(uint32_t(player[QuickTaken]));
  record.set_quicktotalcount(uint32_t(QuickADay + int64_t(privilege(player, Privilege::QuickHarvests))));
  record.set_resettimestamp(uint64_t((player[Today] + 1) * ADay));
  record.set_nowtimestamp(uint64_t(player.time));  // the game sets its clock by this
}

Rules harvestRules() { return {rule<getHarvest>(), rule<takeHarvest>(), rule<quick>()}; }

}  // namespace server
