// The damage of each weapon, to find weak and overpowered ones.
//
// An invulnerable hero walks in circles through the first chapter, twice. Each time it has half of the table's weapons
// from the start, besides Glow Darts. With every third level of the hero all weapons rise by one level until they have
// evolved, so they can be compared at each step. A weapon that can't evolve keeps its last level. Supplies aren't
// included.
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <stdexcept>

#include "benchmarks/benchmark.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/core/player_state.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/battle/util/math_vek.h"
#include "game/data/equipment/equip_item.h"
#include "game/framework/glog.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/equip.h"
#include "game/tables/weapon.h"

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
    if (player.steps.size() < 6) throw std::runtime_error(fmt::format("He has only come to level {}.", player.level()));
    for (const Stage& step : player.steps) {
      double all = 0;
      for (const double damage : step.damage) all += damage;
      for (size_t i = 0; i < step.weapons.size(); ++i) {
        const std::string name = CsvAssistant::GetWeaponCsv().GetRowByKey(step.weapons[i])->Desc;
        figures.push_back({name, step.damage[i] / step.seconds,
                           fmt::format("damage a second, {:.0f} % of all", 100 * step.damage[i] / all)});
      }
    }
  }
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
    .about = "what weapons do in the first chapter, from their first level until they have evolved",
    .options = {{"seed", 1}},
    .run = run,
}};

}  // namespace
