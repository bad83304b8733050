// How battles go for beginners: plays them with the real rules and tables, as fast as they go, on all cores.
//
//   tools/beginner/play                 the first chapter, twenty times
//   tools/beginner/play 3 100           the third one, a hundred times
//   tools/beginner/play 1 5 41          the first one, five times, beginning with chance 41
//   tools/beginner/play 1 5 41 idle     the same by somebody who never moves: he has to lose
//   tools/beginner/play 2 20 1 1.25     the second one with 1.25 times the attack and health of a new player
//   tools/beginner/play all 20          the whole game in one table, twenty battles for each number
//
// Without a last number players are as strong as they should be by that chapter. The same numbers give the same
// battles.
#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "engine/base/files.h"
#include "engine/base/random.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/framework/glog.h"
#include "game/tables/challenge.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/entity.h"
#include "game/tables/mission.h"
#include "tools/beginner/beginner.h"
#include "tools/beginner/side_by_side.h"

using namespace game;

namespace {

// What chapters are made for: times the attack and health of a new player, and how long they should last.
struct Plan {
  float strength;
  int seconds;
};
constexpr Plan plans[] = {{1, 287},    {1.25f, 337}, {1.6f, 375}, {2.1f, 373}, {2.7f, 404},  {3.5f, 411},
                          {4.5f, 435}, {5.8f, 434},  {7.5f, 464}, {9.6f, 495}, {12.3f, 522}, {15.8f, 516}};
constexpr int Chapters = int(std::size(plans));

struct Match {
  int mission = 1, trial = 0;
  uint64_t seed = 1;
  bool idle = false;
  float power = 1;
};

struct Result {
  bool won, evolved;                   // before the last boss came
  double seconds, boss;                // the latter is the last boss's share of them
  double crowd, kills, level, health;  // the most at once in view; the lowest percentage
  int by;                              // Entity row of whom he lost to
};

GameStartData startOf(const Match& match) {
  GameStartData start;
  const EntityRow& wick = *CsvAssistant::GetEntityCsv().GetRowByKey(10001);
  start.missionId = match.mission;
  start.playerAttributes.Stats = {{StatsGroup::Ap, wick.Ap * (match.power - 1)},
                                  {StatsGroup::MaxHp, wick.MaxHp * (match.power - 1)}};
  if (match.trial > 0) {
    start.mode = GameMode::Challenge;
    start.challengeId = match.trial;
    start.modifiers = ChallengeModifiers::Of(*CsvAssistant::GetchallengeCsv().GetRowByKey(match.trial));
  } else if (match.mission > Chapters) {
    start.mode = GameMode::Daily;
    start.modifiers = ChallengeModifiers::AsStrongAs(wick.Ap * match.power, wick.MaxHp * match.power);
  }
  return start;
}

Result play(const Match& match) {
  constexpr double patience = 1200, frame = 1 / 60.0;
  chance() = Random(match.seed);
  Beginner player;
  Battle battle(startOf(match), player);
  player.Sit(battle);
  battle.player->OnLevelUp += Delegate<>::with({}, [&] { battle.choices->QueueLevelUpChoice(); });
  Result result{.health = 100};
  battle.skills->WeaponEvolved += Delegate<int>::with({}, [&](int) { result.evolved |= !battle.waves->IsLastWave; });
  battle.StartBattle();

  while (battle.state() == BattleState::InGame && battle.time() < patience) {
    if (!match.idle) player.Play();
    battle.Update(float(frame));
    result.health = std::min(result.health, 100.0 * battle.player->GetHpRatio());
    if (battle.waves->IsLastWave && battle.bosses->GetBossHpInfo()) result.boss += frame;
    int inView = 0;
    battle.go->eachAlive([&](const EntityGoData& one) { inView += battle.camera->ContainInScreen(one.Position()); });
    result.crowd = std::max(result.crowd, double(inView - 1));
  }
  result.won = battle.over.finished;
  result.seconds = battle.time();
  result.kills = battle.killCount;
  result.level = battle.player->Level;
  if (battle.player->IsDead()) result.by = battle.player->LastHurtBy;
  return result;
}

// ---- one chapter

using Results = std::vector<Result>;

std::vector<double> sorted(const Results& results, double Result::*value) {
  std::vector<double> all;
  for (const Result& result : results) all.push_back(result.*value);
  std::ranges::sort(all);
  return all;
}

void print(const char* name, const Results& results, double Result::*value) {
  const std::vector<double> all = sorted(results, value);
  fmt::print("{:<22}{:>8.0f}{:>8.0f}{:>8.0f}\n", name, all.front(), all[all.size() / 2], all.back());
}

std::string nameOf(int entity) {
  const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(entity);
  return row ? row->Desc : "";
}

void showChapter(const std::vector<Match>& matches) {
  const Results results = sideBySide<Result>(matches, play);
  for (size_t i = 0; i < results.size(); ++i) {
    const Result& one = results[i];
    fmt::print("{:>4}  {:<5}{:>5.0f} s, level {:>2.0f}, {:>5.0f} kills, {:>3.0f} in view, {:>3.0f} % health  {}\n",
               matches[i].seed, one.won ? "won" : "lost", one.seconds, one.level, one.kills, one.crowd, one.health,
               nameOf(one.by));
  }
  fmt::print("\nChapter {}: {} of {} won\n\n{:<22}{:>8}{:>8}{:>8}\n", matches[0].mission,
             std::ranges::count(results, true, &Result::won), results.size(), "", "least", "middle", "most");
  print("seconds", results, &Result::seconds);
  print("of the last boss", results, &Result::boss);
  print("hero level", results, &Result::level);
  print("kills", results, &Result::kills);
  print("most at once in view", results, &Result::crowd);
  print("lowest health, %", results, &Result::health);

  std::map<std::string, int> fallen;
  for (const Result& result : results) ++fallen[nameOf(result.by)];
  fallen.erase("");
  for (const auto& [by, often] : fallen) fmt::print("{:<22}{:>8}\n", "lost to " + by, often);
}

// ---- the whole game

double percent(const Results& results, bool Result::*what) {
  return results.empty() ? 0 : 100.0 * double(std::ranges::count(results, true, what)) / double(results.size());
}

double middle(const Results& results, double Result::*value) {
  return results.empty() ? 0 : sorted(results, value)[results.size() / 2];
}

const std::string& chapterName(int mission) { return CsvAssistant::GetMissionCsv().GetRowByKey(mission)->Desc; }

void showAll(int times) {
  std::vector<Match> matches;
  const auto add = [&](Match match) {
    for (match.seed = 1; match.seed <= uint64_t(times); ++match.seed) matches.push_back(match);
  };
  for (int i = 0; i < Chapters; ++i) {
    add({.mission = i + 1, .power = plans[i].strength});
    add({.mission = i + 1, .idle = true, .power = plans[i].strength});
  }
  const std::vector<challengeRow>& trials = CsvAssistant::GetchallengeCsv().GetTable();
  for (const challengeRow& trial : trials) {
    add({.mission = trial.MissionID, .trial = trial.ChallengeID, .power = plans[trial.MissionID - 1].strength});
  }
  const std::vector<int>& goldRuns = CsvAssistant::GetDailyConfigCsv().GetRowByKey(1)->DailyMissionID;
  for (const int mission : goldRuns) add({.mission = mission});

  const Results results = sideBySide<Result>(matches, play);
  auto next = results.begin();
  const auto take = [&] {
    const Results taken(next, next + times);
    next += times;
    return taken;
  };

  fmt::print("{:<24}{:>9}{:>7}{:>10}{:>9}{:>9}{:>11}{:>9}\n", "Chapter", "strength", "won", "idle won", "seconds",
             "planned", "last boss", "evolved");
  for (int i = 0; i < Chapters; ++i) {
    const Results careful = take(), idle = take();
    Results won;
    std::ranges::copy_if(careful, std::back_inserter(won), &Result::won);
    fmt::print("{:>2} {:<21}{:>9}{:>5.0f} %{:>8.0f} %{:>9.0f}{:>9}{:>9.0f} s{:>7.0f} %\n", i + 1, chapterName(i + 1),
               plans[i].strength, percent(careful, &Result::won), percent(idle, &Result::won),
               middle(won, &Result::seconds), plans[i].seconds, middle(won, &Result::boss),
               percent(won, &Result::evolved));
  }
  fmt::print("\n{:<24}{:>9}{:>9}{:>9}", "Trials won", "first", "second", "third");
  for (const challengeRow& trial : trials) {
    if (trial.Level == 1) fmt::print("\n{:>2} {:<21}", trial.MissionID, chapterName(trial.MissionID));
    fmt::print("{:>7.0f} %", percent(take(), &Result::won));
  }
  fmt::print("\n\n{:<24}", "Gold runs won");
  for (size_t i = 0; i < goldRuns.size(); ++i) fmt::print("{:>7.0f} %", percent(take(), &Result::won));
  fmt::print("\n\nSeconds, last boss and evolved (a weapon, before that boss) are those of won battles.\n");
}

}  // namespace

int main(int count, char** words) {
  const auto number = [&](int place, int usual) { return place < count ? std::atoi(words[place]) : usual; };
  const int times = std::max(number(2, 20), 1);
  setContentFolder("build/content");
  GLog::Instance().enabled(false);
  CsvAssistant::Step();
  if (count > 1 && std::string_view(words[1]) == "all") {
    showAll(times);
    return 0;
  }

  Match match{.mission = number(1, 1), .seed = uint64_t(number(3, 1))};
  match.idle = count > 4 && std::string_view(words[4]) == "idle";
  match.power = count > 4 && !match.idle ? float(std::atof(words[4]))
                                         : plans[std::clamp(match.mission, 1, Chapters) - 1].strength;
  std::vector<Match> matches;
  for (int i = 0; i < times; ++i, ++match.seed) matches.push_back(match);
  showChapter(matches);
}
