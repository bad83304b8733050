/*
 * Decides what follows the hero's fall: a stored revive if there is one, else an offer to buy one,
 * else defeat. Start leads to wake after a delay, and wake to revive, offer or lose; a revive ends
 * later in standUp. While an offer is open, asked_ holds its token, and dropping the token makes
 * later answers void.
 */
#include "game/battle/actors/task_death_handler.h"

#include <algorithm>

#include "game/battle/actors/revived_health.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/weapons/screen_bomb.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/framework/glog.h"
#include "game/tables/constants.h"
#include "game/tables/weapon.h"

namespace game {

static constexpr float StandingUp = 3;  // seconds

void TaskDeathHandler::after(float seconds, void (TaskDeathHandler::*step)()) {
  battle_.after(seconds, [this, step] {
    // Checked when the time is up, not when it is set: a battle that was won or left meanwhile
    // drops the step.
    if (battle_.isInGame() && !battle_.player->HasWon) (this->*step)();
  });
}

void TaskDeathHandler::Add(const TaskItem_Death_Revive& revive) {
  // Keeps the heaviest first and equals in order of arrival: adding 5 to 5, 3 puts it between
  // them.
  const auto after = std::ranges::find_if(revives_, [&](const auto& other) { return other.Weight < revive.Weight; });
  revives_.insert(after, revive);
}

void TaskDeathHandler::Start() {
  constexpr float falling = 1.3f;
  battle_.player->NotifyPlayerDead();
  after(falling, &TaskDeathHandler::wake);
}

void TaskDeathHandler::wake() {
  if (revives_.empty()) return battle_.start.offerRevive ? offer() : lose();
  // A copy, since erase destroys the element before its values are used.
  const TaskItem_Death_Revive first = revives_.front();
  revives_.erase(revives_.begin());
  revive(first.HpPercent, first.reviveWeaponID);
}

// The answer may come at any time, more than once, and even after the battle.
void TaskDeathHandler::offer() {
  asked_ = std::make_shared<const bool>(true);
  // The callbacks hold the token weakly and test it before they touch this object, so they may
  // outlive the offer.
  const auto waits = [asked = std::weak_ptr(asked_)] { return !asked.expired(); };
  const auto buys = [=, this](EReviveType type) {
    if (waits()) return bought(type);
    if (const BattleState now = BattleManager::State(); now != BattleState::InGame) {
      GLog::LogError("BuyRebornDialog SuccessCallback GameState Error {0}", int(now));  // paid for nothing
    }
  };
  const auto declines = [=, this] {
    if (waits()) lose();
  };
  // If no offer could be made, no answer will come, so the battle is lost right away.
  if (!battle_.start.offerRevive(buys, declines)) lose();
}

void TaskDeathHandler::bought(EReviveType type) {
  // Closes the offer first, so a second answer can't revive again.
  asked_.reset();
  ++battle_.reviveCount;
  revive(float(revivedHealth(type)), 0, true);
}

static void blast(Battle& battle) {
  constexpr int Volley = Constant::revive_wave;
  ExplodeScreenBomb(battle);
  if (const WeaponRow* row = CsvAssistant::GetWeaponCsv().GetRowByKey(Volley)) {
    battle.factory->GetWeaponLauncher(Volley).FireBullet(battle, row->Trajectory, row->BulletID,
                                                         battle.stats->GetPlayerWeaponStats(Volley),
                                                         battle.player->Position, true);
  }
}

void TaskDeathHandler::revive(float hpPercent, int weaponId, bool blasts) {
  constexpr int ReviveFx = Constant::revive_fx_id;
  BattlePlayerState& hero = *battle_.player;
  hero.Heal(hpPercent, HealSource::Reborn);
  // Lasts as long as the wait for standUp, during which the hero's body is off and it moves
  // without navigation.
  hero.SetInvincible(StandingUp);
  hero.NotifyPlayerRevived();
  hero.UseNavMove = false;
  battle_.go->bodies.on[size_t(hero.PlayerGoIndex)] = false;
  if (blasts) blast(battle_);  // before the revive makes gear stronger
  battle_.view.ShowFx({.id = ReviveFx, .on = hero.PlayerGoIndex});
  hero.OnRevived(weaponId);
  after(StandingUp, &TaskDeathHandler::standUp);
}

void TaskDeathHandler::standUp() {
  battle_.player->UseNavMove = true;
  battle_.go->bodies.on[size_t(battle_.player->PlayerGoIndex)] = true;
}

void TaskDeathHandler::lose() {
  // A purchase that arrives after this no longer revives.
  asked_.reset();
  battle_.weapons->Clear();
  battle_.GameOver(false, false);
}

}  // namespace game
