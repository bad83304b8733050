// The damage of each weapon, to find weak and overpowered ones. Supplies aren't included.
//
// Levels 1 to 5: an invulnerable hero walks in circles through the first chapter, twice. Each time it has half of the
// table's weapons from the start, besides Glow Darts. With every third level of the hero all weapons rise by one level,
// so they can be compared at each step.
//
// Evolved weapons: beginners, but invulnerable, play the end of a later chapter: two crowds, then half a minute with
// the last boss. Each battle has another six weapons, one of them worn, as players have by then.
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <optional>
#include <stdexcept>

#include "benchmarks/benchmark.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/chapter_plan.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/core/player_state.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/battle/util/math_vek.h"
#include "game/data/equipment/equip_item.h"
#include "game/framework/glog.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/equip.h"
#include "game/tables/mission.h"
#include "game/tables/weapon.h"
#include "tools/beginner/beginner.h"

using namespace game;

namespace {

struct Stage {  // a period in which all weapons have the same level
  std::vector<int> weapons;
  std::vector<double> damage;
  double seconds = 0;
};

class Player : public BattleView {
 public:
  explicit Player(const std::vector<int>& weapons, GameStartData start = {}) : battle_(std::move(start), *this) {
    battle_.player->OnLevelUp += Delegate<>::with({}, [this] { battle_.choices->QueueLevelUpChoice(); });
    battle_.player->SetInvincible(1e6f);
    for (const int id : weapons) learn(id);
    battle_.StartBattle();
    begin();
  }

  void OpenSkillChoice() override {
    if (++choices_ % 3 != 0 || battle_.skills->GetSkill(steps.back().weapons[0]).IsEvolved) return;
    end();
    for (const int id : battle_.skills->GetLearnedWeaponIds()) learn(after(id));
    begin();
  }

  void play() {
    constexpr float frame = 1 / 60.f, turn = 30;  // degrees a second
    while (battle_.state() == BattleState::InGame) {
      battle_.player->MoveInput = MathVek::GetDirection(float(battle_.time()) * turn);
      battle_.Update(frame);
    }
    end();
  }

  std::vector<Stage> steps;
  int level() const { return battle_.player->Level; }

  static int after(int id) {  // the next level; 0: none
    const auto& rows = CsvAssistant::GetWeaponCsv().GetTable();
    const auto next = std::ranges::find_if(rows, [id](const WeaponRow& row) {
      return std::ranges::find(row.limit_skill_active, id) != row.limit_skill_active.end();
    });
    return next == rows.end() ? 0 : next->ID;
  }

 private:
  void learn(int id) {  // skips it if another weapon has already evolved into it
    if (id != 0 && !std::ranges::count(battle_.skills->GetLearnedWeaponIds(), id)) battle_.skills->LearnSkill(id);
  }
  void begin() { steps.push_back({battle_.skills->GetLearnedWeaponIds(), {}, battle_.time()}); }
  void end() {
    Stage& step = steps.back();
    for (const int id : step.weapons) step.damage.push_back(double(battle_.meter->GetWeaponDamage(id)));
    step.seconds = battle_.time() - step.seconds;
  }

  int choices_ = 0;
  Battle battle_;
};

const WeaponRow& rowOf(int weapon) { return *CsvAssistant::GetWeaponCsv().GetRowByKey(weapon); }
bool isEvolved(int weapon) { return rowOf(weapon).Quality >= SkillQuality::Evolved; }
int evolved(int weapon) { return isEvolved(weapon) ? weapon : evolved(Player::after(weapon)); }

class EndOfChapter : public Beginner {  // all weapons are evolved
 public:
  EndOfChapter(int chapter, int held, const std::vector<int>& others) : battle_(startOf(chapter, held, others), *this) {
    Sit(battle_);
    battle_.player->SetInvincible(1e6f);
    battle_.StartBattle();
  }

  // Plays this long with a boss, or until there is one. Returns the time that it took.
  double play(std::optional<double> withBoss) {
    constexpr float frame = 1 / 60.f;
    const double begun = battle_.time();
    while (battle_.state() == BattleState::InGame &&
           (withBoss ? battle_.time() < begun + *withBoss : !battle_.bosses->GetBossHpInfo())) {
      Play();
      battle_.Update(frame);
    }
    return battle_.time() - begun;
  }

  double damageOf(int weapon) const {  // so far, with that of the other hand
    const int other = rowOf(weapon).Params.whole("SecondWeaponId");
    return double(battle_.meter->GetWeaponDamage(weapon) + battle_.meter->GetWeaponDamage(other));
  }

 private:
  static GameStartData startOf(int chapter, int held, const std::vector<int>& others) {
    constexpr int waves = 3;  // the last one is the boss's
    GameStartData start{.missionId = chapter};
    start.playerAttributes = plannedHero(planOf(chapter).quality, planOf(chapter).strength, held);
    start.playerAttributes.SkillIds = {evolved(held)};
    start.resume.Player.LearnedSkills = others;
    start.resume.Counters.WaveIndex = int(CsvAssistant::GetMissionCsv().GetRowByKey(chapter)->WavePool.size()) - waves;
    return start;
  }
  void OpenSkillChoice() override {}
  void OpenLottery(const LotteryPanelData&) override {}

  Battle battle_;
};

std::vector<Figure> compareEvolved(const Options& options) {
  const int chapter = options.at("chapter");
  std::vector<int> held, others;  // held ones come with gear, at their first level; the others are found in battle
  for (const WeaponRow& row : CsvAssistant::GetWeaponCsv().GetTable()) {
    if (SkillLevel(row.ID) != 1 || isEvolved(row.ID) || Player::after(row.ID) == 0) continue;
    if (!row.limit_skill_active.empty()) {
      held.push_back(row.ID);
    } else if (!std::ranges::count(others, evolved(row.ID))) {
      others.push_back(evolved(row.ID));
    }
  }

  struct Sum {
    double share = 0, crowd = 0, boss = 0;
    int battles = 0;
  };
  std::map<int, Sum> sums;
  for (size_t first = 0; first < others.size(); ++first) {
    std::vector<int> weapons;
    for (const size_t next : {0, 1, 3, 5, 9}) weapons.push_back(others[(first + next) % others.size()]);
    for (const int own : held) {
      engine::chance() = engine::Random(uint64_t(options.at("seed")));
      EndOfChapter battle(chapter, own, weapons);
      weapons.push_back(evolved(own));
      const double crowdSeconds = battle.play({});
      std::map<int, double> before;
      for (const int weapon : weapons) before[weapon] = battle.damageOf(weapon);
      const double bossSeconds = battle.play(30);
      double all = 0;
      for (const int weapon : weapons) all += battle.damageOf(weapon);
      for (const int weapon : weapons) {
        Sum& sum = sums[weapon];
        sum.share += battle.damageOf(weapon) / all;
        sum.crowd += before[weapon] / crowdSeconds;
        sum.boss += (battle.damageOf(weapon) - before[weapon]) / bossSeconds;
        ++sum.battles;
      }
      weapons.pop_back();
    }
  }

  std::vector<Figure> figures;
  for (const auto& [weapon, sum] : sums) {
    figures.push_back({rowOf(weapon).Desc, 100 * sum.share / sum.battles,
                       fmt::format("% of all damage; a second, in thousands: {:4.0f} to crowds, {:3.0f} to the boss",
                                   sum.crowd / sum.battles / 1000, sum.boss / sum.battles / 1000)});
  }
  std::ranges::sort(figures, std::greater(), &Figure::value);
  figures.push_back({"widest gap", figures.front().value / figures.back().value, "times"});
  return figures;
}

std::vector<Figure> run(const Options& options) {
  engine::setContentFolder("build/content");
  GLog::Instance().enabled(false);
  CsvAssistant::Step();
  engine::chance() = engine::Random(uint64_t(options.at("seed")));
  std::array<std::vector<int>, 2> lots;  // all at once would leave no monsters for short-ranged ones
  size_t next = 0;
  for (const WeaponRow& row : CsvAssistant::GetWeaponCsv().GetTable()) {
    if (SkillLevel(row.ID) == 1 && Player::after(row.ID) != 0) lots[next++ % lots.size()].push_back(row.ID);
  }
  std::vector<Figure> figures;
  for (const std::vector<int>& lot : lots) {
    Player player(lot);
    player.play();
    if (player.steps.size() < 6)
      throw std::runtime_error(fmt::format("The hero has only come to level {}.", player.level()));
    for (const Stage& step : player.steps) {
      if (isEvolved(step.weapons.front())) break;  // by now they are stronger than the first chapter
      double all = 0;
      for (const double damage : step.damage) all += damage;
      for (size_t i = 0; i < step.weapons.size(); ++i) {
        figures.push_back({rowOf(step.weapons[i]).Desc, step.damage[i] / step.seconds,
                           fmt::format("damage a second, {:.0f} % of all", 100 * step.damage[i] / all)});
      }
    }
  }
  std::ranges::copy(compareEvolved(options), std::back_inserter(figures));
  return figures;
}

// The damage of a worn weapon at each quality that adds an effect, without the attack that it gives. This uses the last
// chapter, so that there is always a monster to hit.
std::vector<Figure> runWorn(const Options& options) {
  engine::setContentFolder("build/content");
  GLog::Instance().enabled(false);
  CsvAssistant::Step();
  std::vector<Figure> figures;
  for (const EquipCfgRow& piece : CsvAssistant::GetEquipCfgCsv().GetTable()) {
    if (piece.part != eWeapon || (piece.quality > 1 && piece.QualityId == 0)) continue;
    engine::chance() = engine::Random(uint64_t(options.at("seed")));
    GameStartData start{.missionId = options.at("chapter")};
    start.playerAttributes.SkillIds = piece.weapon_skill_id;
    for (const JsonObject& unique : piece.Uniq_value) {
      start.playerAttributes.UniqueStats[unique.whole("Id")] = StatsGroup::JsonToStatsItems(unique);
    }
    Player player({}, std::move(start));
    player.play();
    for (size_t level = 0; level < player.steps.size(); ++level) {
      const Stage& step = player.steps[level];
      figures.push_back(
          {fmt::format("{}, level {}", piece.name, level + 1), step.damage[0] / step.seconds, "damage a second"});
    }
  }
  return figures;
}

const Listed worn{{
    .name = "worn_weapons",
    .about = "what the weapon that the hero wears does by its quality",
    .options = {{"seed", 1}, {"chapter", 12}},
    .run = runWorn,
}};

const Listed listed{{
    .name = "weapons",
    .about = "what weapons do in the first chapter by their level, and evolved ones at the end of a later one",
    .options = {{"seed", 1}, {"chapter", 8}},
    .limits = {{"widest gap", 3}},
    .run = run,
}};

}  // namespace
