/*
 * Keeps the hero's health, experience and protection up to date and tells listeners about each
 * change. OnInit feeds the outside stats into the registry and sets the level, OnEntered then
 * derives health from those stats and creates the character, and RestoreHealth puts back a saved
 * value at the end. In battle, damage, healing and changed stats all write Hp first and call the
 * listeners afterwards. The arena queries share one description of the space around the hero,
 * which is the boss's barrier or else the map tile.
 */
#include "game/battle/core/player_state.h"

#include <algorithm>
#include <cmath>

#include "game/battle/core/battle.h"
#include "game/battle/core/cheat_flags.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/util/math_vek.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/framework/vek_math.h"
#include "game/tables/constants.h"
#include "game/tables/entity.h"
#include "game/tables/stats.h"

namespace game {

namespace {

constexpr int HeroId = 10001;
constexpr int HitFx = 2, ShieldFx = 2002;

const EntityRow* rowOf(const GameStartData& start) {
  const EntityRow* given = start.playerAttributes.PlayerRow;
  return given ? given : CsvAssistant::GetEntityCsv().GetRowByKey(HeroId);
}

}  // namespace

BattlePlayerState::BattlePlayerState(Battle& battle) : Row(rowOf(battle.start)), DeathTask(battle), battle_(battle) {}

float BattlePlayerState::stat(int index) const { return battle_.stats->PlayerGroup.GetStat(index); }
int BattlePlayerState::GetHpCeil() const { return saturated<int>(std::ceil(Hp)); }
float BattlePlayerState::GetColliderRadius() const { return Row->ColliderRadius; }

void BattlePlayerState::OnInit() {
  const PlayerAttributes& attributes = battle_.start.playerAttributes;
  battle_.stats->PlayerEntityId = Row->ID;
  battle_.stats->AddOutsideItems(attributes.Stats);
  battle_.stats->SetUniqueStats(attributes.UniqueStats);
  battle_.stats->RefreshPlayerStats();
  const BattleResumePlayer& before = battle_.start.resume.Player;
  if (battle_.start.isResume) Level = before.Level;
  RefreshExpToNextLevel();
  // Cut to what the level asks for now, in case the saved value is higher. AddExp needs more than
  // that amount, so the hero rises with the next experience gained, not on loading.
  Exp = std::min(before.Exp, float(ExpToNextLevel));
}

void BattlePlayerState::OnEntered() {
  // A resumed battle takes the saved flag, not the stat, so a death save already used up doesn't
  // come back.
  HasDeathSave =
      battle_.start.isResume ? battle_.start.resume.Player.HasDeathSave : stat(StatsGroup::DyingInvincible) > 0;
  MaxHp = saturated<int>(battle_.stats->PlayerGroup.GetMaxHp());
  Hp = float(MaxHp);
  battle_.map->OnLateUpdate(Position);
  battle_.factory->CreateCharacterEntity(Row->ID, Position, EntityBehaviourType::Player);
  OnPlayerCreated();
  // Subscribed after MaxHp is set: OnStatsChanged adds the growth of MaxHp to Hp, and would count
  // growth from 0 as a gain.
  battle_.stats->StatsChanged += Delegate<>::to<&BattlePlayerState::OnStatsChanged>(this);
  battle_.listener.Add("InGame_Event_TriggerPlayerInvincible",
                       Listener::Callback::with({}, [this](const EventArgs&) { SetInvincible(0.5f); }));
}

void BattlePlayerState::RestoreHealth() {
  Hp = std::min(float(battle_.start.resume.Player.Hp), float(MaxHp));
  OnHpChanged();
}

void BattlePlayerState::OnGameOver() { DeathTask.Stop(); }

void BattlePlayerState::SaveResume(BattleResume& saved) const {
  BattleResumePlayer& player = saved.Player;
  // Health is rounded up, so a living hero with 0.3 left is saved with 1 and not as dead.
  player.Hp = GetHpCeil(), player.Exp = Exp, player.Level = Level;
  player.HasDeathSave = HasDeathSave, player.ReviveCount = battle_.reviveCount;
  player.WeaponResumeText = battle_.weapons->SaveWeaponData();
}

void BattlePlayerState::OnLateTick(float dt) {
  // The time runs down only while Invincible is set. It goes back to exactly 0 because
  // SetInvincible takes the larger of old and new.
  if (Invincible && (invincibleTime_ -= dt) <= 0) {
    Invincible = false;
    invincibleTime_ = 0;
    battle_.go->PlayerData().SetInvincibleEffect(false);
    // Clearing the handle in the same step keeps the line below from moving an effect that has
    // ended.
    battle_.view.EndFx(std::exchange(deathSaveEffect_, 0));
  }
  if (deathSaveEffect_) battle_.view.MoveFx(deathSaveEffect_, Position);
  const float percent = stat(StatsGroup::HpAutoRecoverPercent);
  if (IsDead() || percent <= 0 || !battle_.isInGame()) return;
  if ((regenTimer_ += dt) <= Constant::HpRecoverTime) return;
  // Subtracting keeps the surplus of the frame, so uneven frames don't stretch the interval. At
  // most one heal happens per tick.
  regenTimer_ -= Constant::HpRecoverTime;
  Heal(percent, HealSource::Skill);
}

void BattlePlayerState::SetInvincible(float seconds) {
  Invincible = true;
  invincibleTime_ = std::max(invincibleTime_, seconds);
}

void BattlePlayerState::TakeDamage(int damage, int sourceEntityId, DamageSource source) {
  if (IsDead() || HasWon || !battle_.isInGame() || damage <= 0 || Invincible) return;
  // Counted before the cheat returns and before the shield, so both kinds of harmless hit are
  // included.
  ++CountPlayerHit;
  if (const BattleCheatFlags* cheats = BattleManager::Cheats(); cheats && cheats->IsSafe) return;
  // A short pause after a hit, also one that a shield absorbs; otherwise several hits in the same
  // frame would each cost a shield or health.
  SetInvincible(0.1f);
  if (ShieldCount > 0) {
    AddShield(-1);
    OnDamaged(source, 0);
    OnShieldChanged(ShieldCount);
    return;
  }
  const float reduced = stat(source == DamageSource::Collision ? StatsGroup::ApReducePercentCollision
                                                               : StatsGroup::ApReducePercentBullet);
  // The share for this source comes off what the general reduction leaves: if 100 becomes 80 there
  // and the share is 0.25, 60 is applied.
  float applied = battle_.stats->PlayerGroup.GetDamageTaken(damage) * (1 - reduced);
  // A hit that was reduced to nothing still costs 1, but a fraction such as 0.4 stays as it is.
  // The negated test also catches NaN.
  if (!(applied > 0)) applied = 1;
  float left = VekMath::Clamp(Hp - applied, 0.f, float(MaxHp));
  // Works once: a hit that would kill leaves 1 health instead, and the longer invincibility
  // replaces the 0.1 seconds set above.
  if (left == 0 && HasDeathSave) {
    HasDeathSave = false;
    deathSaveEffect_ = battle_.view.ShowFx({.id = ShieldFx, .at = Position});
    SetInvincible(stat(StatsGroup::DyingInvincible));
    left = 1;
  }
  Hp = left;
  LastHurtBy = sourceEntityId;
  OnDamaged(source, applied);
  OnHpChanged();
  battle_.view.ShowFx({.id = HitFx, .at = Position});
  battle_.view.Vibrate(VibrationType::Short);
  // Comes last, so listeners have seen the fatal hit before any attempt at revival starts.
  if (IsDead()) DeathTask.Start();
}

void BattlePlayerState::Heal(float amount, HealSource source) {
  // A dead hero accepts healing from a revival alone; the other sources must not raise Hp above 0,
  // since IsDead depends on nothing else.
  if (battle_.state() != BattleState::InGame || (IsDead() && source != HealSource::Reborn)) return;
  const float part = amount / 100, whole = float(MaxHp), up = stat(StatsGroup::AllRecoverUp);
  float healed = 0;
  switch (source) {
    case HealSource::Skill:
      healed = part * whole * up;
      break;
    case HealSource::Meat:
      // The flat value and both shares are added before the factor: with 10 flat, shares 0.2 and
      // 0.1, MaxHp 200 and factor 1.5, meat heals (10 + 60) * 1.5 = 105.
      healed = (stat(StatsGroup::HpRecoverValue_Meat) + (part + stat(StatsGroup::HpRecoverPercent_Meat)) * whole) * up;
      break;
    case HealSource::LevelUp:
      healed = stat(StatsGroup::HpRecoverPercent_LevelUp) * whole;
      // Ignores `amount`, and leaves without calls or floating text if there is nothing to gain.
      // 99.5 of 100 already counts as full, as displays round up.
      if (healed == 0 || GetHpCeil() == MaxHp) return;
      break;
    case HealSource::Reborn:
      healed = part * whole;
      break;
    case HealSource::Editor:
      return;
  }
  Hp = VekMath::Clamp(Hp + healed, 0.f, whole);
  // Reports the amount before clamping: at 95 of 100, a heal of 20 is announced as 20 though Hp
  // rises by 5.
  OnHealed(source, healed);
  OnHpChanged();
  battle_.view.ShowFloatingText(Position, saturated<int>(healed), FloatingTextType::Healing);
}

void BattlePlayerState::AddShield(int delta) {
  if (delta == 0) return;
  ShieldCount = std::max(ShieldCount + delta, 0);
  battle_.go->PlayerData().SetShieldEffect(ShieldCount);
}

void BattlePlayerState::AddExp(int amount) {
  if (IsDead()) return;
  Exp += stat(StatsGroup::ExpRate) * (20 * float(amount));
  OnExpChanged();
  // One gain can bring several levels: 270 with needs of 100 and then 150 rises twice and leaves
  // 20. The test for a positive need ends the loop where the table asks for nothing; without it
  // the loop would never stop.
  while (Exp > float(ExpToNextLevel) && ExpToNextLevel > 0) {
    Exp -= float(ExpToNextLevel);
    ++Level;
    RefreshExpToNextLevel();
    Heal(0, HealSource::LevelUp);
    OnLevelUp();
  }
}

void BattlePlayerState::RefreshExpToNextLevel() {
  // Levels above 100 go on using the row of level 100.
  const RoleLevelRow* row = CsvAssistant::GetRoleLevelCsv().GetRowByKey(std::min(Level, 100));
  ExpToNextLevel = row ? row->Exp : 0;
  if (ExpToNextLevel <= 0) GLog::LogError("RoleLevel {0} asks for no experience: nobody rises beyond it.", Level);
}

void BattlePlayerState::OnStatsChanged() {
  const int whole = saturated<int>(battle_.stats->PlayerGroup.GetMaxHp());
  if (whole == MaxHp) return;
  const float before = Hp;
  // Growth of MaxHp is also given as health, a loss only caps it: 60 of 100 becomes 80 of 120, and
  // from there 80 of 80 or 60 of 60. A dead hero stays at 0.
  if (!IsDead()) Hp = std::min(Hp + float(std::max(whole - MaxHp, 0)), float(whole));
  MaxHp = whole;
  if (Hp != before) OnHpChanged();
  OnMaxHpChanged();
}

// A hero that has just died gets up again.
void BattlePlayerState::Win() {
  if (std::exchange(HasWon, true)) return;
  if (IsDead()) {
    // Written directly, because Heal does nothing unless the battle is in the InGame state. Unlike
    // NotifyPlayerRevived, this leaves the weapons off.
    Hp = 1;
    OnHpChanged();
    battle_.listener.Broadcast("InGame_Event_PlayerRevive");
  }
  battle_.weapons->SetEnable(false);
}

void BattlePlayerState::NotifyPlayerDead() {
  battle_.weapons->SetEnable(false);
  battle_.listener.Broadcast("InGame_Event_PlayerDead");
}

void BattlePlayerState::NotifyPlayerRevived() {
  battle_.weapons->SetEnable(true);
  battle_.listener.Broadcast("InGame_Event_PlayerRevive");
}

vec2 BattlePlayerState::ClampPosition(vec2 position) const {
  if (!BarrierActive) return battle_.map->CorrectValuablePosInMap(position, false);
  const vec2 from = position - BarrierCenter, room = battle_.map->FenceRoom;
  if (BarrierSize.size() == 1) {
    const float distance = glm::length(from), radius = BarrierSize[0] - room.x;
    // Pulls the point straight back towards the center: with size 50 and room 2 the radius is 48,
    // and a point 60 away is scaled by 48 / 60 = 0.8.
    return distance <= radius ? position : BarrierCenter + from * (radius / distance);
  }
  const vec2 half = vec2(BarrierSize[0], BarrierSize[1]) - room;
  return BarrierCenter + glm::clamp(from, -half, half);
}

// Without an arena, the map tile around the hero stands in for it.
BattlePlayerState::Arena BattlePlayerState::arena() const {
  if (!BarrierActive) return {Position, vec2(battle_.map->WalkableWidth, battle_.map->WalkableHeight) / 2.f, false};
  // A circle has one size, so front and back are both its radius, and callers can read it from
  // half.x.
  return {BarrierCenter, {BarrierSize.front(), BarrierSize.back()}, BarrierSize.size() == 1};
}

// A point exactly on the reduced edge counts as inside a circle but outside a box.
bool BattlePlayerState::IsInBarrier(vec2 position, float margin) const {
  const auto [center, half, round] = arena();
  const vec2 from = glm::abs(position - center);
  if (round) return half.x - margin >= glm::length(from);
  return from.x < half.x - margin && from.y < half.y - margin;
}

bool BattlePlayerState::IsInBarrierInner(vec2 position) const {
  constexpr float margin = 4;
  const auto [center, half, round] = arena();
  const vec2 from = glm::abs(position - center);
  if (round) return glm::length(from) <= half.x - margin;
  return from.x <= half.x - margin && from.y <= half.y - margin;
}

bool BattlePlayerState::IsBeyondFence(vec2 position) const {
  if (!BarrierActive) return false;
  const auto [center, half, round] = arena();
  const vec2 from = glm::abs(position - center);
  if (round) return glm::length(from) > half.x;
  // An axis that the map locks is left out, so only the other one can put a point beyond the box.
  return (from.x > half.x && !battle_.map->LockLR) || (from.y > half.y && !battle_.map->LockUD);
}

vec2 BattlePlayerState::GetRandomPosInBarrier(float minFactor, float maxFactor) const {
  const auto [center, half, round] = arena();
  // Stays 4 units off the edge: half size 24 with factors 0.5 and 1 gives 10 to 20.
  const auto within = [&](float size) { return VekMath::Random((size - 4) * minFactor, (size - 4) * maxFactor); };
  if (round) {
    const float far = within(half.x);  // first, or compilers would choose the order of the two random numbers
    return center + MathVek::GetDirection(MathVek::RandomAngle()) * far;
  }
  // Each axis gets its own distance and sign, so a minimum factor above 0 keeps points away from
  // both center lines of the box, not just from its center.
  const float x = within(half.x) * float(VekMath::RandomSymbol());
  return center + vec2(x, within(half.y) * float(VekMath::RandomSymbol()));
}

}  // namespace game
