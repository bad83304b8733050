// What weapons do to those in their way: is one of them weak, or mad?
//
// A player whom nothing can hurt walks in circles through the first chapter. He has all these weapons from the start,
// and with every third level of his all of them rise, until they have evolved: so they can be compared at each step.
// Supplies are left out.
#include <fmt/format.h>

#include <algorithm>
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
#include "game/framework/glog.h"
#include "game/tables/csv_assistant.h"

using namespace game;

namespace {

struct Stage {  // the time in which all weapons have the same level
  std::vector<int> weapons;
  std::vector<double> damage;
  double seconds = 0;
};

class Player : public BattleView {
 public:
  explicit Player(const std::vector<int>& weapons) : battle_({}, *this) {
    battle_.player->OnLevelUp += Delegate<>::with({}, [this] { battle_.choices->QueueLevelUpChoice(); });
    battle_.player->SetInvincible(1e6f);
    for (const int id : weapons) battle_.skills->LearnSkill(id);
    battle_.StartBattle();
    begin();
  }

  void OpenSkillChoice() override {
    if (++choices_ % 3 != 0 || battle_.skills->GetSkill(steps.back().weapons[0]).IsEvolved) return;
    end();
    for (const int id : battle_.skills->GetLearnedWeaponIds()) battle_.skills->LearnSkill(after(id));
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

 private:
  static int after(int id) {
    const auto& rows = CsvAssistant::GetWeaponCsv().GetTable();
    const auto next = std::ranges::find_if(rows, [id](const WeaponRow& row) {
      return std::ranges::find(row.limit_skill_active, id) != row.limit_skill_active.end();
    });
    if (next == rows.end()) throw std::runtime_error(fmt::format("Nothing comes after weapon {}.", id));
    return next->ID;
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
  // Beside Glow Darts, which he brings along, those that others bring, and those that are found in the first chapter.
  Player player({10041, 10151, 10341, 10021, 10031, 10071, 10091, 10101, 10121, 10131, 10171});
  player.play();
  if (player.steps.size() < 6) throw std::runtime_error(fmt::format("He has only come to level {}.", player.level()));

  std::vector<Figure> figures;
  for (const Stage& step : player.steps) {
    double all = 0;
    for (const double damage : step.damage) all += damage;
    for (size_t i = 0; i < step.weapons.size(); ++i) {
      figures.push_back({CsvAssistant::GetWeaponCsv().GetRowByKey(step.weapons[i])->Desc, step.damage[i] / step.seconds,
                         fmt::format("damage a second, {:.0f} % of all", 100 * step.damage[i] / all)});
    }
  }
  return figures;
}

const Listed listed{{
    .name = "weapons",
    .about = "what weapons do in the first chapter, from their first level until they have evolved",
    .options = {{"seed", 1}},
    .run = run,
}};

}  // namespace
