// How a chapter goes for beginners: plays it some times with the real rules and tables, as fast as it goes.
//
//   tools/beginner/play                 the first chapter, twenty times
//   tools/beginner/play 3 100           the third one, a hundred times
//   tools/beginner/play 1 5 41          the first one, five times, beginning with chance 41
//   tools/beginner/play 1 5 41 idle     the same by somebody who never moves: he has to lose
//   tools/beginner/play 2 20 1 1.25     the second one with 1.25 times the attack and health of a new player
//
// The same numbers give the same battles.
#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "engine/base/files.h"
#include "engine/base/random.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/framework/glog.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/entity.h"
#include "tools/beginner/beginner.h"

using namespace game;

namespace {

struct Result {
  bool won;
  double seconds, crowd, kills, level, health;  // the most at once in view; the lowest percentage
  std::string by;                               // whom he lost to
};

Result play(int chapter, uint64_t seed, bool idle, float power) {
  constexpr double patience = 1200;
  chance() = Random(seed);
  Beginner player;
  GameStartData start;
  start.missionId = chapter;
  const EntityRow& wick = *CsvAssistant::GetEntityCsv().GetRowByKey(10001);
  start.playerAttributes.Stats = {{StatsGroup::Ap, wick.Ap * (power - 1)},
                                  {StatsGroup::MaxHp, wick.MaxHp * (power - 1)}};
  Battle battle(start, player);
  player.Sit(battle);
  battle.player->OnLevelUp += Delegate<>::with({}, [&] { battle.choices->QueueLevelUpChoice(); });
  battle.StartBattle();

  Result result{.health = 100};
  while (battle.state() == BattleState::InGame && battle.time() < patience) {
    if (!idle) player.Play();
    battle.Update(1 / 60.f);
    result.health = std::min(result.health, 100.0 * battle.player->GetHpRatio());
    int inView = 0;
    battle.go->eachAlive([&](const EntityGoData& one) { inView += battle.camera->ContainInScreen(one.Position()); });
    result.crowd = std::max(result.crowd, double(inView - 1));
  }
  result.won = battle.over.finished;
  result.seconds = battle.time();
  result.kills = battle.killCount;
  result.level = battle.player->Level;
  const EntityRow* by = CsvAssistant::GetEntityCsv().GetRowByKey(battle.player->LastHurtBy);
  if (battle.player->IsDead() && by) result.by = by->Desc;
  return result;
}

void print(const char* name, const std::vector<Result>& results, double Result::*value) {
  std::vector<double> all;
  for (const Result& result : results) all.push_back(result.*value);
  std::ranges::sort(all);
  fmt::print("{:<22}{:>8.0f}{:>8.0f}{:>8.0f}\n", name, all.front(), all[all.size() / 2], all.back());
}

}  // namespace

int main(int count, char** words) {
  const auto number = [&](int place, int usual) { return place < count ? std::atoi(words[place]) : usual; };
  const int chapter = number(1, 1), times = std::max(number(2, 20), 1), first = number(3, 1);
  const bool idle = count > 4 && std::string_view(words[4]) == "idle";
  const float power = count > 4 && !idle ? float(std::atof(words[4])) : 1;
  setContentFolder("build/content");
  GLog::Instance().enabled(false);
  CsvAssistant::Step();

  std::vector<Result> results;
  for (int i = 0; i < times; ++i) {
    results.push_back(play(chapter, uint64_t(first + i), idle, power));
    const Result& last = results.back();
    fmt::print("{:>4}  {:<5}{:>5.0f} s, level {:>2.0f}, {:>5.0f} kills, {:>3.0f} in view, {:>3.0f} % health  {}\n",
               first + i, last.won ? "won" : "lost", last.seconds, last.level, last.kills, last.crowd, last.health,
               last.by);
  }
  const auto won = std::ranges::count(results, true, &Result::won);
  fmt::print("\nChapter {}: {} of {} won\n\n{:<22}{:>8}{:>8}{:>8}\n", chapter, won, times, "", "least", "middle",
             "most");
  print("seconds", results, &Result::seconds);
  print("hero level", results, &Result::level);
  print("kills", results, &Result::kills);
  print("most at once in view", results, &Result::crowd);
  print("lowest health, %", results, &Result::health);

  std::map<std::string, int> fallen;
  for (const Result& result : results) ++fallen[result.by];
  fallen.erase("");
  for (const auto& [by, often] : fallen) fmt::print("{:<22}{:>8}\n", "lost to " + by, often);
}
