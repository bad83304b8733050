// Battles: start, report and payment, revival.
//
// The game plays battles alone, often offline, and reports them later. So the time proves nothing, and the server can
// only check how much a battle can bring. It pays that much and logs the rest, which comes from a changed table.
#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "game/protocol/mission.pb.h"
#include "game/tables/challenge.h"
#include "game/tables/choices.h"
#include "game/tables/constants.h"
#include "game/tables/drop.h"
#include "game/tables/mission.h"
#include "game/tables/weapon.h"
#include "server/drops.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

using namespace Proto::Mission;

namespace {

enum Mode : uint32_t { InChapter = 1, InTrial = 2, InGoldRun = 3 };

constexpr Name Running{"running"};  // by mode: 1 while a paid battle hasn't been reported
constexpr Name Revives{"revives"};  // in the current battle
constexpr int64_t ChapterSparks = Constant::VitalityCostMainMission, MostKills = 20000;
constexpr int64_t DailyGold = 500, DailyMeat = 50, DailyPatterns = 10, DailyPieces = 2;

int kindOfDrop(int64_t item) {
  const BattleItemRow* row = CsvAssistant::GetBattleItemCsv().GetRowByKey(int(item));
  return row ? row->item_type : 0;
}

void charge(Player& player, uint32_t mode) {
  need(mode >= InChapter && mode <= InGoldRun);
  if (mode == InChapter) {  // never refused, since the battle already runs
    player.pay(Sparks, std::min<int64_t>(player[Item(Sparks)], ChapterSparks));
  }
  if (mode == InGoldRun) startGoldRun(player);
}

void start(Player& player, const MissionStartRequest& request, MissionStartResponse& answer) {
  charge(player, request.battletype());
  player[Running(request.battletype())] = 1;
  player[Revives] = 0;
  player.tellSparks = true;
  if (request.battletype() == InGoldRun) write(player, *answer.mutable_dailyplaydto());
}

// What a battle has collected, besides its chapter's own reward.
struct Haul {
  int64_t gold = 0;
  std::vector<Count> drops;                  // from its monsters
  int64_t plannedGold = 0, plannedMeat = 0;  // numbers of drops, not amounts of gold
  std::vector<Count> planned;                // patterns and equipment
};

// "items" in the drop report are pairs of item and count; "coinCnt" and "meatCnt" are numbers of drops.
void readReport(const std::string& text, Haul& haul) {
  if (text.empty()) return;
  need(text.size() <= 4096);
  const auto report = nlohmann::json::parse(text, nullptr, false);
  need(report.is_object());
  const auto number = [](const nlohmann::json& value) {
    need(value.is_number_unsigned() && value.get<uint64_t>() <= 0x7FFFFFFF);
    return value.get<int64_t>();
  };
  const auto member = [&](const char* name) { return report.contains(name) ? number(report[name]) : 0; };
  haul.plannedGold = member("coinCnt");
  haul.plannedMeat = member("meatCnt");
  if (!report.contains("items")) return;
  need(report["items"].is_array());
  for (const auto& pair : report["items"]) {
    need(pair.is_array() && pair.size() == 2);
    const Count drop{int(number(pair[0])), number(pair[1])};
    if (drop.item == Gold) haul.gold += drop.count;
    if (drop.item != Gold) haul.planned.push_back(drop);
  }
}

// Takes what is paid of a reported amount from what is still possible.
int64_t payable(int64_t& left, int64_t reported, int item) {
  const int64_t paid = std::min(left, reported);
  if (paid < reported) {
    const std::string text = fmt::format(
        "A battle brought {} of item {}, and {} are paid. The limits are in server/battles.cpp.", reported, item, paid);
    std::fprintf(stderr, "%s\n", text.c_str());
  }
  left -= paid;
  return paid;
}

Haul readHaul(Player& player, const MissionCompleteDto& report) {
  Haul haul;
  readReport(report.extar(), haul);
  for (const auto& reward : report.rewards()) {
    if (reward.configid() == Gold) haul.gold += reward.count();
    if (reward.configid() != Gold) haul.drops.push_back({int(reward.configid()), reward.count()});
  }
  int64_t mostGold = 20 * finishGold(player);
  haul.gold = payable(mostGold, haul.gold, Gold);
  return haul;
}

// Pays the planned drops and subtracts them from today's rest, as the game does.
void payPlanned(Player& player, const Haul& haul) {
  PlannedDrops left = plannedDrops(player);
  player[GoldDropped] += std::min(haul.plannedGold, left.gold);
  player[MeatDropped] += std::min(haul.plannedMeat, left.meat);
  for (const Count& drop : haul.planned) {
    if (kindOfDrop(drop.item) == BattleItemType::Scroll) {
      const int64_t paid = payable(left.patterns, drop.count, drop.item);
      player[PatternsDropped] += paid;
      player.give(drop.item, paid);
      continue;
    }
    const Numbers& pieces = player.all(PlannedPiece);
    const auto piece = std::find_if(pieces.begin(), pieces.end(), [&](auto& p) { return p.second.now == drop.item; });
    int64_t planned = piece != pieces.end();
    if (planned) player[PlannedPiece(piece->first)] = 0;
    player.give(drop.item, payable(planned, drop.count, drop.item));
  }
}

// The report has no elites and bosses. This counts those of all finished waves; the last wave counts only after a
// victory.
int64_t largeKills(const MissionRow& mission, uint32_t reached, bool won) {
  int64_t kills = 0;
  for (const int id : mission.WavePool) {
    if (uint32_t(id) == reached && !won) break;
    const WaveRow* wave = CsvAssistant::GetWaveCsv().GetRowByKey(id);
    if (wave) kills += !wave->ElitePoll.empty() + int64_t(wave->BossPool.empty() ? 0 : wave->BossPool[0].size());
  }
  return kills;
}

void payChapter(Player& player, const MissionCompleteDto& report, const MissionRow& mission) {
  const Haul haul = readHaul(player, report);
  player.give(Gold, haul.gold);
  int64_t pieces = mission.EquipLimit, patterns = mission.ScrollLimit, others = 0;
  for (const Count& drop : haul.drops) {
    const int kind = kindOfDrop(drop.item);
    int64_t& left = kind == BattleItemType::Equipment ? pieces : kind == BattleItemType::Scroll ? patterns : others;
    player.give(drop.item, payable(left, drop.count, drop.item));
  }
  payPlanned(player, haul);
  for (const auto& reward : mission.FinishReward) {
    player.give(reward[0], report.iswin() ? reward[1] : reward[1] * Constant::mission_fail_reward / 100);
  }
  player.count(Deed::LargeKill, largeKills(mission, report.waveid(), report.iswin()));
}

void endChapter(Player& player, const MissionCompleteDto& report) {
  const int64_t chapter = report.chapterid();
  const MissionRow* mission = CsvAssistant::GetMissionCsv().GetRowByKey(int(chapter));
  need(mission && chapter >= 1 && chapter <= player[Chapter]);
  const std::vector<int>& waves = mission->WavePool;
  need(report.waveid() == 0 || std::count(waves.begin(), waves.end(), int(report.waveid())));

  payChapter(player, report, *mission);
  if (chapter != player[Chapter]) return;
  player[BestWave] = std::max<int64_t>(player[BestWave], report.waveid());
  player[BestSeconds] = std::max<int64_t>(player[BestSeconds], report.survivalseconds());
  if (!report.iswin()) return;
  writeAfterVictory(player);
  ++player[Chapter];
  player[BestWave] = player[BestSeconds] = 0;
}

void endTrial(Player& player, const MissionCompleteDto& report) {
  const ChallengeRow* trial = CsvAssistant::GetChallengeCsv().GetRowByKey(int(report.chapterid()));
  need(trial && isOpen(player, *trial));
  if (!report.iswin()) return;
  player[TrialsWon(trial->MissionID)] |= 1 << trial->Level;
  player.count(Deed::Trial);
}

void endGoldRun(Player& player, const MissionCompleteDto& report) {
  const Haul haul = readHaul(player, report);
  player.give(Gold, haul.gold);
  player[LastRunGold] = haul.gold;
  player.count(Deed::GoldRun);
}

void complete(Player& player, const MissionCompleteRequest& request, MissionCompleteResponse&) {
  const MissionCompleteDto& report = request.missioncompletedto();
  int64_t& running = player[Running(report.battletype())];
  if (!running) charge(player, report.battletype());  // the request for its start was lost
  running = 0;

  if (report.battletype() == InChapter) endChapter(player, report);
  if (report.battletype() == InTrial) endTrial(player, report);
  if (report.battletype() == InGoldRun) endGoldRun(player, report);
  for (const uint32_t skill : report.breaklist()) {
    const WeaponRow* row = CsvAssistant::GetWeaponCsv().GetRowByKey(int(skill));
    if (row && row->Quality > 1) player[Evolved(skill)] = 1;
  }
  player.count(Deed::Battle);
  if (report.iswin()) player.count(Deed::Win);
  player.count(Deed::Kill, std::min<int64_t>(report.killmonstercnt(), MostKills));
}

void reborn(Player& player, const MissionRebornRequest& request, MissionRebornResponse& answer) {
  const bool trial = request.battletype() == InTrial;
  const int64_t used = player[Revives];
  need(!trial || used < Constant::diamond_revive_challenge_times);
  if (request.isad()) {
    player.watch(request.battletype() == InGoldRun ? Advert::GoldRunRevive : Advert::Revive);
  } else if (request.isusecoin()) {
    player.pay(Candle, trial ? Constant::coin_revive_challenge[used] : Constant::coin_revive_cost);
  } else {
    player.pay(Diamonds, trial ? Constant::diamond_revive_challenge_cost[used] : Constant::diamond_revive_cost);
  }
  answer.set_reborncnt(uint32_t(++player[Revives]));
}

}  // namespace

int64_t finishGold(Player& player) {
  const MissionCsv& missions = CsvAssistant::GetMissionCsv();
  const MissionRow* row = missions.GetRowByKey(int(player[Chapter]));
  if (!row) row = missions.GetRowByKey(int(player[Chapter] - 1));  // all chapters are cleared
  for (const auto& reward : row->FinishReward) {
    if (reward[0] == Gold) return reward[1];
  }
  return 0;
}

PlannedDrops plannedDrops(Player& player) {
  PlannedDrops left{
      DailyGold - player[GoldDropped], DailyMeat - player[MeatDropped], DailyPatterns - player[PatternsDropped], {}};
  for (const auto& [place, piece] : player.all(PlannedPiece)) {
    if (piece.now) left.pieces.push_back(int(piece.now));
  }
  return left;
}

// Only fills empty places, so that a battle reported after midnight still finds its pieces.
void planDrops(Player& player) {
  int group = 2100 + int(player[Chapter]);                      // equipment of the chapter
  if (!CsvAssistant::GetDropCsv().GetRowByKey(group)) --group;  // all chapters are cleared
  for (int place = 0; place < DailyPieces; ++place) {
    int64_t& piece = player[PlannedPiece(place)];
    if (!piece) piece = draw(player.server.dice, group).item;
  }
}

Rules battleRules() { return {rule<start>(), rule<complete>(true), rule<reborn>()}; }

}  // namespace server
