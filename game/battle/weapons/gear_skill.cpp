/*
 * Runs the boosts that gear puts on the hero, and the helpers with which gear hears of kills,
 * fires and rests. Boosts change the hero's stats only in give; end, step and OnDeInit all lead
 * there. OnUpdate has to keep running, as it counts down both rest_ and the time of the boosts.
 */
#include "game/battle/weapons/gear_skill.h"

#include <algorithm>

#include "game/battle/entities/go_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/weapons/supplies.h"

namespace game {

static bool isSame(const StatsItem& one, const StatsItem& other) {
  return one.Index == other.Index && one.Value == other.Value;
}

void GearSkill::Boost::give(std::vector<StatsItem> changes, float seconds) {
  left_ = seconds;
  // left_ is set before this, so giving the same again still restarts the time.
  if (std::ranges::equal(changes, given_, isSame)) return;
  // The look changes only between nothing and something given.
  if (look_ == Shown && changes.empty() != given_.empty()) {
    gear_.battle().go->PlayerData().ChangeBuffEffect(given_.empty());
  }
  StatsRegistry& stats = *gear_.battle().stats;
  RemoveModifiers(stats, handles_);
  for (const StatsItem& change : changes) handles_.push_back(stats.AddPlayerModifier(change.Index, change.Value));
  given_ = std::move(changes);
  stats.RefreshPlayerStats();
}

void GearSkill::Boost::step(float dt) {
  // Infinity minus dt stays infinite, so a boost given without seconds doesn't end here.
  if (isOn() && (left_ -= dt) <= 0) end();
}

void GearSkill::hearKills(std::function<void(vec2)> answer) {
  hear(battle().EnemyKilled, [answer = std::move(answer)](int, int, vec2 at) { answer(at); });
}

void GearSkill::fire(vec2 at) {
  creator_.FireBullet(battle(), config().Trajectory, whole("BulletId"), group_, at, true);
}

bool GearSkill::isRested(float seconds) {
  if (rest_ > 0) return false;
  rest_ = seconds;
  return true;
}

void GearSkill::OnUpdate(float dt) {
  rest_ -= dt;
  for (Boost* boost : boosts_) boost->step(dt);
}

void GearSkill::OnDeInit() {
  for (Boost* boost : boosts_) boost->end();
}

}  // namespace game
