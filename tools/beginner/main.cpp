// Measures battles of beginners: plays them with the real rules and tables, as fast as possible, on all cores.
//
//   tools/beginner/play                 the first chapter, twenty times
//   tools/beginner/play 3 100           the third one, a hundred times
//   tools/beginner/play 1 5 41          the first one, five times, starting with seed 41
//   tools/beginner/play 1 5 41 idle     the same with a player who never moves and must lose
//   tools/beginner/play 2 20 1 1.25     the second one with 1.25 times the attack and health of a new player
//   tools/beginner/play all 20          the whole game, twenty battles for each number in its tables
//   tools/beginner/play trials 20       a part of that: chapters, growth (what strength is worth), held (weapons),
//                                       trials, gold (runs), bosses or crowds
//
// Without the last number, players are as strong as they should be by that chapter. The same arguments give the same
// battles.
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <map>
#include <numeric>
#include <set>

#include "engine/base/files.h"
#include "engine/base/random.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/chapter_plan.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/core/player_state.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/glog.h"
#include "game/tables/challenge.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/entity.h"
#include "game/tables/equip.h"
#include "game/tables/mission.h"
#include "tools/beginner/beginner.h"
#include "tools/beginner/side_by_side.h"

using namespace game;

namespace {

constexpr int Chapters = PlannedChapters;

struct Match {
  int mission = 1, trial = 0;
  uint64_t seed = 1;
  bool idle = false;
  float power = 1;
  int held = 0;  // weapon that the hero holds; 0: the usual one
};

struct Result {
  bool won, evolved;                   // evolved: a weapon, before the last boss
  double seconds, boss;                // boss: the time with the last boss
  double passed;                       // mean time with each boss before that
  double soon, later;                  // seconds for each card: in the first minute; after it, without bosses
  double crowd, kills, level, health;  // crowd: the most monsters in view; health: the lowest percentage
  double gold, card;                   // card: time of the first choice of cards
  double begun;                        // kills in the first BeginSeconds
  int by;                              // Entity row of the monster that defeated the player
  uint64_t early;                      // a bit for each line learned by level 8
  std::array<float, 40> done;          // by weapon line: its share of all damage
  std::array<float, 40> first;         // the same while it had its first level; 0: it never had
  std::array<float, 40> grown;         // the same once it had evolved
  std::array<float, 12> hurt;          // by wave: percentage of health lost
  std::array<float, 12> left;          // by wave: percentage of health at its start; 0: not reached
  std::array<float, 12> purse;         // by wave: gold at its start
  std::array<float, 12> food, gear;    // by wave: percentage of health regained, by source
  std::array<float, 240> course;       // percentage of health every CourseStep seconds
  size_t steps;                        // entries used in `course`
};
constexpr int CourseStep = 5;  // seconds
constexpr int BeginSeconds = 20;
constexpr double SoonSeconds = 60;
constexpr int SupplyBits = 40;  // lower bits are weapons

GameStartData startOf(const Match& match) {
  GameStartData start;
  const EntityRow& wick = *CsvAssistant::GetEntityCsv().GetRowByKey(10001);
  start.missionId = match.mission;
  start.playerAttributes =
      plannedHero(match.mission <= Chapters ? planOf(match.mission).quality : 0, match.power, match.held);
  if (match.trial > 0) {
    start.mode = GameMode::Challenge;
    start.challengeId = match.trial;
    start.modifiers = ChallengeModifiers::Of(*CsvAssistant::GetChallengeCsv().GetRowByKey(match.trial));
  } else if (match.mission > Chapters) {
    start.mode = GameMode::Daily;
    start.modifiers = ChallengeModifiers::AsStrongAs(wick.Ap * match.power, wick.MaxHp * match.power);
  } else {
    start.killDropPlan = plannedDrops(start.playerAttributes);
  }
  return start;
}

uint64_t linesOf(const BattleSkillManager& skills) {
  uint64_t lines = 0;
  for (const int line : skills.GetLearnedWeaponGroupIds()) lines |= uint64_t(1) << line;
  for (const int id : skills.GetLearnedSupplyIds()) {
    lines |= uint64_t(1) << (SupplyBits + CsvAssistant::GetSupplyCsv().GetRowByKey(id)->Supply_type);
  }
  return lines;
}

// The share of damage that each line does while it has its first level, and once it has evolved.
class Shares {
 public:
  explicit Shares(const Battle& battle) : battle_(battle) {}
  void Look() {
    for (const int weapon : battle_.skills->GetLearnedWeaponIds()) seen_.insert(weapon);
    int64_t all = 0;
    for (const int weapon : seen_) all += damageOf(weapon);
    for (const int weapon : battle_.skills->GetLearnedWeaponIds()) {
      const SkillInfo skill = battle_.skills->GetSkill(weapon);
      if (skill.Level == 1 || skill.IsEvolved) meanwhile_[weapon] += all - all_;
    }
    all_ = all;
  }
  void Tell(Result& result) const {
    for (const auto& [weapon, all] : meanwhile_) {
      const WeaponRow& row = *CsvAssistant::GetWeaponCsv().GetRowByKey(weapon);
      std::array<float, 40>& shares = row.Quality >= SkillQuality::Evolved ? result.grown : result.first;
      if (all > 0) shares[size_t(row.weapon_skill_id)] = float(damageOf(weapon)) / float(all);
    }
  }

 private:
  int64_t damageOf(int weapon) const {  // with that of the other hand
    const int other = CsvAssistant::GetWeaponCsv().GetRowByKey(weapon)->Params.whole("SecondWeaponId");
    return battle_.meter->GetWeaponDamage(weapon) + battle_.meter->GetWeaponDamage(other);
  }

  const Battle& battle_;
  std::set<int> seen_;
  std::map<int, int64_t> meanwhile_;
  int64_t all_ = 0;
};

Result play(const Match& match) {
  constexpr double patience = 1200, frame = 1 / 60.0;
  constexpr int serious = 8;  // level; by then the hero has half of its lines
  chance() = Random(match.seed);
  Beginner player;
  Battle battle(startOf(match), player);
  player.Sit(battle);
  battle.player->OnLevelUp += Delegate<>::with({}, [&] { battle.choices->QueueLevelUpChoice(); });
  Result result{.health = 100};
  battle.skills->WeaponEvolved += Delegate<int>::with({}, [&](int) { result.evolved |= !battle.waves->IsLastWave; });
  const std::vector<int>& waves = battle.mission.WavePool;
  const auto wave = [&] {
    return size_t(std::ranges::find(waves, battle.waves->CurrentWaveId()) - waves.begin()) % result.hurt.size();
  };
  battle.player->OnDamaged += Delegate<DamageSource, float>::with(
      {}, [&](DamageSource, float hurt) { result.hurt[wave()] += 100 * hurt / float(battle.player->MaxHp); });
  float before = 0;
  battle.player->OnHpChanged += Delegate<>::with({}, [&] { before = battle.player->Hp; });
  battle.player->OnHealed += Delegate<HealSource, float>::with({}, [&](HealSource source, float) {
    const float healed = 100 * (battle.player->Hp - before) / float(battle.player->MaxHp);
    (source == HealSource::Meat ? result.food : result.gear)[wave()] += healed;
  });
  Shares shares(battle);
  double fights = 0, atFirst = 0;  // seconds with bosses before the last one; the level after the first minute
  std::set<size_t> met;            // the waves of these bosses
  battle.StartBattle();
  before = battle.player->Hp;

  while (battle.state() == BattleState::InGame && battle.time() < patience) {
    if (!match.idle) player.Play();
    battle.Update(float(frame));
    shares.Look();
    if (battle.time() < BeginSeconds) result.begun = battle.killCount;
    if (result.card == 0 && battle.player->Level > 1) result.card = battle.time();
    result.health = std::min(result.health, 100.0 * battle.player->GetHpRatio());
    if (battle.time() >= double(result.steps * CourseStep) && result.steps < result.course.size()) {
      result.course[result.steps++] = 100 * battle.player->GetHpRatio();
    }
    if (float& left = result.left[wave()]; left == 0) {
      left = 100 * battle.player->GetHpRatio();
      result.purse[wave()] = battle.rewards->GetGoldTotal();
    }
    if (result.early == 0 && battle.player->Level > serious) result.early = linesOf(*battle.skills);
    if (battle.time() < SoonSeconds) atFirst = battle.player->Level;
    if (battle.bosses->GetBossHpInfo()) {
      (battle.waves->IsLastWave ? result.boss : fights) += frame;
      if (!battle.waves->IsLastWave) met.insert(wave());
    }
    int inView = 0;
    battle.go->EachAlive([&](const EntityGoData& one) { inView += battle.camera->ContainInScreen(one.Position()); });
    result.crowd = std::max(result.crowd, double(inView - 1));
  }
  if (battle.state() == BattleState::InGame) {
    fmt::print(stderr, "Chapter {}, trial {}, seed {}, strength {}{} does not end in {} s: wave {}\n", match.mission,
               match.trial, match.seed, match.power, match.idle ? ", idle," : "", patience,
               battle.waves->CurrentWaveId());
  }
  result.won = battle.over.finished;
  result.seconds = battle.time();
  result.kills = battle.killCount;
  result.level = battle.player->Level;
  result.passed = fights / double(std::max(met.size(), size_t(1)));
  result.soon = std::min(result.seconds, SoonSeconds) / std::max(atFirst - 1, 1.0);
  result.later = (result.seconds - SoonSeconds - fights - result.boss) / std::max(result.level - atFirst, 1.0);
  result.gold = battle.rewards->GetGoldTotal();
  for (const auto [weapon, share] : battle.skills->GetDpsShares()) {
    result.done[size_t(CsvAssistant::GetWeaponCsv().GetRowByKey(weapon)->weapon_skill_id)] = share;
  }
  shares.Tell(result);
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

// Shows the average health every half minute, and where it rises most in 90 seconds.
void showCourse(const Results& results) {
  constexpr size_t shown = 30 / CourseStep, stretch = 90 / CourseStep;
  size_t steps = 0;
  for (const Result& result : results) steps = std::max(steps, result.steps);
  std::vector<float> course(steps);  // lost battles count as 0, won ones keep their last value
  for (const Result& result : results) {
    for (size_t i = 0; i < steps; ++i) {
      const float health = i < result.steps ? result.course[i] : result.won ? result.course[result.steps - 1] : 0;
      course[i] += health / float(results.size());
    }
  }
  fmt::print("\nHealth, each 30 s:");
  for (size_t i = 0; i < steps; i += shown) fmt::print(" {:.0f}", course[i]);
  size_t from = 0;
  float most = 0;
  for (size_t i = 0; i + stretch < steps; ++i) {
    if (const float more = course[i + stretch] - course[i]; more > most) most = more, from = i;
  }
  if (most >= 1) fmt::print("\nRises most, by {:.0f} %, in the 90 s from {} s on", most, from * CourseStep);
  fmt::print("\n");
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
  print("of each before it", results, &Result::passed);
  print("first card after", results, &Result::card);
  print("a card, at first", results, &Result::soon);
  print("a card, later", results, &Result::later);
  print("hero level", results, &Result::level);
  print("kills", results, &Result::kills);
  print("kills at first", results, &Result::begun);
  print("most at once in view", results, &Result::crowd);
  print("lowest health, %", results, &Result::health);

  const std::vector<int>& starts = CsvAssistant::GetMissionCsv().GetRowByKey(matches[0].mission)->TimePart;
  fmt::print("\n{:<22}{:>8}{:>14}{:>13}{:>14}{:>9}{:>11}\n", "Health lost from", "middle", "worst tenth", "left then",
             "back by food", "by gear", "gold then");
  for (size_t wave = 0; wave < starts.size(); ++wave) {
    std::vector<float> all, left;
    float food = 0, gear = 0, gold = 0;
    for (const Result& result : results) {
      if (result.left[wave] == 0) continue;
      all.push_back(result.hurt[wave]);
      left.push_back(result.left[wave]);
      food += result.food[wave], gear += result.gear[wave], gold += result.purse[wave];
    }
    if (all.empty()) break;
    std::ranges::sort(all);
    std::ranges::sort(left);
    fmt::print("{:>6} s{:>20.0f} %{:>12.0f} %{:>11.0f} %{:>12.0f} %{:>7.0f} %{:>11.0f}\n", starts[wave],
               all[all.size() / 2], all[all.size() * 9 / 10], left[left.size() / 2], food / float(all.size()),
               gear / float(all.size()), gold / float(all.size()));
  }
  showCourse(results);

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

// Plays the same number of battles for each row of a table. Add all rows first; the battles then run together.
class Series {
 public:
  explicit Series(int times) : times_(times) {}
  void add(Match match) {
    for (match.seed = 1; match.seed <= uint64_t(times_); ++match.seed) matches_.push_back(match);
  }
  Results take() {  // in the order of add()
    if (results_.empty()) results_ = sideBySide<Result>(matches_, play);
    const auto from = results_.begin() + std::exchange(taken_, taken_ + times_);
    return {from, from + times_};
  }

 private:
  const int times_;
  std::vector<Match> matches_;
  Results results_;
  int taken_ = 0;
};

// Prints how many battles were won with this skill learned early, and its share of the damage.
void printSkill(const std::string& name, const Results& all, int bit) {
  Results those;
  std::ranges::copy_if(all, std::back_inserter(those), [=](const Result& one) { return one.early >> bit & 1; });
  fmt::print("{:<24}{:>9}{:>7.0f} %", name, those.size(), percent(those, &Result::won));
  double done = 0;
  for (const Result& one : those) done += bit < SupplyBits ? 100 * one.done[size_t(bit)] : 0;
  fmt::print("{:>11}", done > 0 ? fmt::format("{:.0f} %", done / double(those.size())) : "");
  for (const auto shares : {&Result::first, &Result::grown}) {
    std::vector<float> each;
    for (const Result& one : all) {
      if (bit < SupplyBits && (one.*shares)[size_t(bit)] > 0) each.push_back((one.*shares)[size_t(bit)]);
    }
    std::ranges::sort(each);
    fmt::print("{:>15}", each.empty() ? "" : fmt::format("{:.0f} %", 100 * each[each.size() / 2]));
  }
  fmt::print("\n");
}

void showSkills(const Results& all) {
  fmt::print("\n{:<24}{:>9}{:>9}{:>11}{:>15}{:>15}\n", "Had early", "battles", "won", "damage", "at level 1",
             "evolved");
  std::map<int, std::string> lines;
  for (const WeaponRow& row : CsvAssistant::GetWeaponCsv().GetTable()) {
    if (row.weapon_skill_id > 0 && row.weapon_skill_id < SupplyBits) lines.emplace(row.weapon_skill_id, row.Desc);
  }
  for (const SupplyRow& row : CsvAssistant::GetSupplyCsv().GetTable()) {
    if (row.Supply_type > 0 && row.Supply_type < 64 - SupplyBits) lines.emplace(SupplyBits + row.Supply_type, row.Desc);
  }
  for (const auto& [bit, name] : lines) {
    if (std::ranges::any_of(all, [bit](const Result& one) { return one.early >> bit & 1; })) printSkill(name, all, bit);
  }
}

// Prints where the hero loses health: before its first boss, to that one, until the last one, and to the last one.
void printLosses(int mission, const Results& results) {
  const std::vector<int>& waves = CsvAssistant::GetMissionCsv().GetRowByKey(mission)->WavePool;
  std::vector<size_t> bosses;
  for (size_t i = 0; i < waves.size(); ++i) {
    if (!CsvAssistant::GetWaveCsv().GetRowByKey(waves[i])->BossPool.empty()) bosses.push_back(i);
  }
  fmt::print("{:>2} {:<21}", mission, chapterName(mission));
  if (bosses.empty()) return fmt::print("\n");
  const size_t first = bosses.front(), last = bosses.back();
  const std::pair<size_t, size_t> parts[] = {
      {0, first}, {first, first + (first < last)}, {first + 1, last}, {last, last + 1}};
  for (const auto& [from, to] : parts) {
    std::vector<float> lost;  // in battles that got there
    for (const Result& one : results) {
      if (from < to && one.left[from] > 0)
        lost.push_back(std::accumulate(one.hurt.begin() + from, one.hurt.begin() + to, 0.f));
    }
    std::ranges::sort(lost);
    fmt::print("{:>13}", lost.empty() ? "" : fmt::format("{:.0f} %", lost[lost.size() / 2]));
  }
  fmt::print("\n");
}

void showChapters(int times) {
  Series series(times);
  for (int i = 0; i < Chapters; ++i) {
    series.add({.mission = i + 1, .power = planOf(i + 1).strength});
    series.add({.mission = i + 1, .idle = true, .power = planOf(i + 1).strength});
  }
  Results all;
  std::vector<Results> chapters;
  fmt::print("{:<24}{:>9}{:>7}{:>10}{:>13}{:>9}{:>9}{:>9}{:>11}{:>9}{:>9}{:>7}\n", "Chapter", "strength", "won",
             "idle won", "first kills", "seconds", "planned", "bosses", "last boss", "evolved", "a card", "later");
  for (int i = 0; i < Chapters; ++i) {
    const Results careful = series.take(), idle = series.take();
    all.insert(all.end(), careful.begin(), careful.end());
    chapters.push_back(careful);
    Results won;
    std::ranges::copy_if(careful, std::back_inserter(won), &Result::won);
    fmt::print(
        "{:>2} {:<21}{:>9}{:>5.0f} %{:>8.0f} %{:>13.0f}{:>9.0f}{:>9}"
        "{:>7.0f} s{:>9.0f} s{:>7.0f} %{:>7.1f} s{:>5.1f} s\n",
        i + 1, chapterName(i + 1), planOf(i + 1).strength, percent(careful, &Result::won), percent(idle, &Result::won),
        middle(careful, &Result::begun), middle(won, &Result::seconds), planOf(i + 1).seconds,
        middle(won, &Result::passed), middle(won, &Result::boss), percent(won, &Result::evolved),
        middle(won, &Result::soon), middle(won, &Result::later));
  }
  fmt::print(
      "First kills: in {} s. The rest is of won battles. Bosses: each one before the last. Evolved: a weapon, before "
      "the last boss.\nA card: seconds for each in the first minute; later: the same, without bosses.\n",
      BeginSeconds);

  fmt::print("\n{:<24}{:>13}{:>13}{:>13}{:>13}\n", "Health lost, median", "at first", "to a boss", "between",
             "to the last");
  for (int i = 0; i < Chapters; ++i) printLosses(i + 1, chapters[size_t(i)]);

  showSkills(all);
}

// How much more often a chapter is won by a hero who is stronger than planned, and less often by a weaker one.
void showGrowth(int times) {
  constexpr float factors[] = {0.7f, 0.8f, 0.9f, 1, 1.1f, 1.2f};
  Series series(times);
  for (int i = 1; i <= Chapters; ++i) {
    for (const float factor : factors) series.add({.mission = i, .power = factor * planOf(i).strength});
  }
  fmt::print("{:<24}", "Won, strength");
  for (const float factor : factors) fmt::print("{:>6} x", factor);
  for (int i = 1; i <= Chapters; ++i) {
    fmt::print("\n{:>2} {:<21}", i, chapterName(i));
    for (size_t n = 0; n < std::size(factors); ++n) fmt::print("{:>6.0f} %", percent(series.take(), &Result::won));
  }
  fmt::print("\n");
}

void showHeld(int times) {
  constexpr int chapters[] = {2, 6, 10};  // the first one with gear, and later ones
  constexpr int held[] = {10111, 10011, 10041, 10151, 10341, 10351};
  Series series(times);
  for (const int weapon : held) {
    for (const int mission : chapters) {
      series.add({.mission = mission, .power = planOf(mission).strength, .held = weapon});
    }
  }
  fmt::print("{:<24}", "Held in chapter");
  for (const int mission : chapters) fmt::print("{:>6}, won   damage", mission);
  for (const int weapon : held) {
    const WeaponRow& row = *CsvAssistant::GetWeaponCsv().GetRowByKey(weapon);
    fmt::print("\n{:<24}", row.Desc);
    for (size_t i = 0; i < std::size(chapters); ++i) {
      const Results all = series.take();
      double done = 0;
      for (const Result& one : all) done += 100 * one.done[size_t(row.weapon_skill_id)] / double(times);
      fmt::print("{:>9.0f} %{:>7.0f} %", percent(all, &Result::won), done);
    }
  }
  fmt::print("\n");
}

void showTrials(int times) {
  Series series(times);
  const std::vector<ChallengeRow>& trials = CsvAssistant::GetChallengeCsv().GetTable();
  for (const ChallengeRow& trial : trials) {
    series.add({.mission = trial.MissionID, .trial = trial.ChallengeID, .power = planOf(trial.MissionID).strength});
  }
  fmt::print("{:<24}{:>9}{:>9}{:>9}", "Trials won", "first", "second", "third");
  for (const ChallengeRow& trial : trials) {
    if (trial.Level == 1) fmt::print("\n{:>2} {:<21}", trial.MissionID, chapterName(trial.MissionID));
    fmt::print("{:>7.0f} %", percent(series.take(), &Result::won));
  }
  fmt::print("\n");
}

void showGoldRuns(int times) {
  Series series(times);
  const std::vector<int>& runs = CsvAssistant::GetDailyConfigCsv().GetRowByKey(1)->DailyMissionID;
  for (const int mission : runs) series.add({.mission = mission});
  fmt::print("{:<24}{:>9}{:>9}{:>9}\n", "Gold run", "won", "gold", "seconds");
  for (const int mission : runs) {
    const Results all = series.take();
    fmt::print("{:<24}{:>7.0f} %{:>9.0f}{:>9.0f}\n", chapterName(mission), percent(all, &Result::won),
               middle(all, &Result::gold), middle(all, &Result::seconds));
  }
}

// ---- bosses

struct Stand {
  int mission, wave;  // wave: its index in the chapter
  uint64_t seed;
};

// The percentage of health lost by staying next to a wave's boss for ten seconds. The hero has extra health to survive
// it.
float standBeside(const Stand& stand) {
  constexpr float seconds = 10, frame = 1 / 60.f, plenty = 1000;
  chance() = Random(stand.seed);
  GameStartData start = startOf({.mission = stand.mission, .power = planOf(stand.mission).strength});
  const float health = CsvAssistant::GetEntityCsv().GetRowByKey(10001)->MaxHp * planOf(stand.mission).strength;
  start.playerAttributes.Stats.push_back({StatsGroup::MaxHp, plenty * health});
  start.resume.Counters.WaveIndex = stand.wave;
  Beginner player;
  Battle battle(start, player);
  player.Sit(battle);
  float lost = 0;
  battle.player->OnDamaged += Delegate<DamageSource, float>::with({}, [&](DamageSource, float hurt) { lost += hurt; });
  battle.StartBattle();
  for (float left = seconds; left > 0;) {
    if (battle.bosses->GetBossHpInfo()) left -= frame;
    battle.world.each<CBoss, Translation>([&](Translation& boss) {
      battle.player->MoveInput = MathVek::normalised(boss.Value - battle.player->Position);
    });
    battle.Update(frame);
  }
  return 100 * lost / health;
}

void showBosses(int times) {
  std::vector<Stand> stands;
  std::vector<std::string> names;
  for (int mission = 1; mission <= Chapters; ++mission) {
    const std::vector<int>& waves = CsvAssistant::GetMissionCsv().GetRowByKey(mission)->WavePool;
    for (int i = 0; i < int(waves.size()); ++i) {
      const IntGroups& bosses = CsvAssistant::GetWaveCsv().GetRowByKey(waves[size_t(i)])->BossPool;
      if (bosses.empty()) continue;
      names.push_back(fmt::format("{:>2} {}", mission, nameOf(bosses[0][0])));
      for (int seed = 1; seed <= times; ++seed) stands.push_back({mission, i, uint64_t(seed)});
    }
  }
  const std::vector<float> lost = sideBySide<float>(stands, standBeside);
  fmt::print("{:<24}{:>9}\n", "10 s beside a boss", "health");
  for (size_t i = 0; i < names.size(); ++i) {
    const auto first = lost.begin() + ptrdiff_t(i) * times;
    fmt::print("{:<24}{:>7.0f} %\n", names[i], std::accumulate(first, first + times, 0.f) / float(times));
  }
}

// ---- crowds

using Waves = std::array<float, 12>;

// By wave, the percentage of health lost by not moving for ten seconds in the middle of it. The hero has extra health
// to survive it.
Waves standStill(const Match& match) {
  constexpr float frame = 1 / 60.f, plenty = 1000;
  constexpr double from = 12, until = from + 10;  // seconds since the wave began
  chance() = Random(match.seed);
  GameStartData start = startOf(match);
  const float health = CsvAssistant::GetEntityCsv().GetRowByKey(10001)->MaxHp * match.power;
  start.playerAttributes.Stats.push_back({StatsGroup::MaxHp, plenty * health});
  Beginner player;
  Battle battle(start, player);
  player.Sit(battle);
  Waves lost{};
  size_t wave = 0;
  double began = 0;
  const auto stands = [&] {
    const double seconds = battle.time() - began;
    return seconds >= from && seconds < until && !battle.bosses->GetBossHpInfo();
  };
  battle.player->OnLevelUp += Delegate<>::with({}, [&] { battle.choices->QueueLevelUpChoice(); });
  battle.player->OnDamaged += Delegate<DamageSource, float>::with(
      {}, [&](DamageSource, float hurt) { lost[wave] += stands() ? 100 * hurt / health : 0; });
  battle.StartBattle();
  while (battle.state() == BattleState::InGame) {
    const std::vector<int>& waves = battle.mission.WavePool;
    const auto now = size_t(std::ranges::find(waves, battle.waves->CurrentWaveId()) - waves.begin()) % lost.size();
    if (now != wave) wave = now, began = battle.time();
    stands() ? void(battle.player->MoveInput = vec2(0)) : player.Play();
    battle.Update(frame);
  }
  return lost;
}

void showCrowds(int times) {
  std::vector<Match> matches;
  for (int mission = 1; mission <= Chapters; ++mission) {
    for (int seed = 1; seed <= times; ++seed) {
      matches.push_back({.mission = mission, .seed = uint64_t(seed), .power = planOf(mission).strength});
    }
  }
  const std::vector<Waves> all = sideBySide<Waves>(matches, standStill);
  fmt::print("Health lost by standing still for 10 s, by wave\n");
  for (auto those = all.begin(); those != all.end(); those += times) {
    fmt::print("{:>2} {:<21}", (those - all.begin()) / times + 1, chapterName(int(those - all.begin()) / times + 1));
    for (size_t wave = 0; wave < those->size(); ++wave) {
      float sum = 0;
      for (auto one = those; one != those + times; ++one) sum += (*one)[wave];
      fmt::print("{:>4.0f} %", sum / float(times));
    }
    fmt::print("\n");
  }
}

struct Part {
  std::string_view name;
  void (*show)(int times);
};
constexpr Part parts[] = {{"chapters", showChapters}, {"growth", showGrowth}, {"held", showHeld},
                          {"trials", showTrials},     {"gold", showGoldRuns}, {"bosses", showBosses},
                          {"crowds", showCrowds}};

}  // namespace

int main(int count, char** words) {
  const auto number = [&](int place, int usual) { return place < count ? std::atoi(words[place]) : usual; };
  const int times = std::max(number(2, 20), 1);
  setContentFolder("build/content");
  GLog::Instance().enabled(false);
  CsvAssistant::Step();
  const std::string_view what = count > 1 ? words[1] : "";
  bool shown = false;
  for (const auto& [name, show] : parts) {
    if (what != name && what != "all") continue;
    if (std::exchange(shown, true)) fmt::print("\n");
    show(times);
    std::fflush(stdout);
  }
  if (shown) return 0;

  Match match{.mission = number(1, 1), .seed = uint64_t(number(3, 1))};
  match.idle = count > 4 && std::string_view(words[4]) == "idle";
  match.power =
      count > 4 && !match.idle ? float(std::atof(words[4])) : planOf(std::clamp(match.mission, 1, Chapters)).strength;
  std::vector<Match> matches;
  for (int i = 0; i < times; ++i, ++match.seed) matches.push_back(match);
  showChapter(matches);
}
