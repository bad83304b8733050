// What each weapon of the first chapter does to those in its way: is one of them weak, or mad?
//
// A player whom nothing can hurt walks in circles through the chapter. At each level he takes all cards that bring his
// weapons on, so that every one of them evolves before level 20. Seven don't fit into one battle, so he plays two.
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
#include "game/battle/weapons/weapon_manager.h"
#include "game/tables/csv_assistant.h"

using namespace game;

namespace {

struct Stage {  // of a weapon: one of its rows
  double seconds = 0, damage = 0, ofAll = 0;
};
using Stages = std::map<int, Stage>;

class Player : public BattleView {
 public:
  Player(std::vector<int> lines, Stages& stages) : lines_(std::move(lines)), stages_(stages), battle_({}, *this) {
    battle_.player->OnLevelUp += Delegate<>::with({}, [this] { battle_.choices->QueueLevelUpChoice(); });
    battle_.player->SetInvincible(1e6f);
    battle_.StartBattle();
  }

  void OpenSkillChoice() override {
    for (int draws = 0; draws < 100; ++draws) {
      bool isHelped = false;
      for (const int id : battle_.skills->GetLevelUpLearnableSkills(3)) {
        if (!isWanted(id)) continue;
        battle_.skills->LearnSkill(id);
        isHelped = true;
      }
      if (isHelped) return;
    }
  }

  void play() {
    constexpr float frame = 1 / 60.f, turn = 20;  // degrees a second
    while (battle_.state() == BattleState::InGame) {
      battle_.player->MoveInput = MathVek::GetDirection(float(battle_.time()) * turn);
      battle_.Update(frame);
      count(frame);
      if (battle_.player->Level <= 20) levelAt20_ = battle_.skills->GetLearnedWeaponIds();
    }
    if (battle_.player->Level < 20) throw std::runtime_error("He has only come to a low level.");
    for (const int id : levelAt20_) {
      if (!battle_.skills->GetSkill(id).IsEvolved) throw std::runtime_error(fmt::format("{} has not evolved.", id));
    }
  }

 private:
  bool isWanted(int id) const {
    if (const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(id)) {
      return std::ranges::find(lines_, weapon->weapon_skill_id) != lines_.end();
    }
    const SupplyRow* supply = CsvAssistant::GetSupplyCsv().GetRowByKey(id);
    return SkillLevel(id) == 1 &&
           battle_.skills->IsPartnerOfWeapons(supply->Supply_type, battle_.skills->GetLearnedWeaponIds());
  }

  void count(double seconds) {
    double all = 0;
    const std::vector<int> held = battle_.skills->GetLearnedWeaponIds();
    for (const int id : held) {
      Stage& stage = stages_[id];
      const auto damage = double(battle_.meter->GetWeaponDamage(id));
      all += damage - damage_[id];
      stage.seconds += seconds, stage.damage += damage - damage_[id];
      damage_[id] = damage;
    }
    for (const int id : held) stages_[id].ofAll += all;
  }

  const std::vector<int> lines_;
  Stages& stages_;
  std::map<int, double> damage_;
  std::vector<int> levelAt20_;
  Battle battle_;
};

std::vector<Figure> run(const Options& options) {
  engine::setContentFolder("build/content");
  CsvAssistant::Step();
  engine::chance() = engine::Random(uint64_t(options.at("seed")));
  Stages stages;
  for (const auto& lines : {std::vector{2, 3, 7, 9, 10, 11}, {2, 7, 9, 10, 11, 17}}) Player(lines, stages).play();

  std::vector<Figure> figures;
  for (const auto& [id, stage] : stages) {
    const double share = stage.ofAll > 0 ? 100 * stage.damage / stage.ofAll : 0;
    figures.push_back({CsvAssistant::GetWeaponCsv().GetRowByKey(id)->Desc, stage.damage / stage.seconds,
                       fmt::format("damage a second, {:.0f} % of all, in {:.0f} s", share, stage.seconds)});
  }
  return figures;
}

const Listed listed{{
    .name = "weapons",
    .about = "what the first chapter's weapons do, from their first level until they have evolved",
    .options = {{"seed", 1}},
    .run = run,
}};

}  // namespace
