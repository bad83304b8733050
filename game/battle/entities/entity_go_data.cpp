/*
 * Shows and sounds what happens to the character in a slot, and takes it from its death to the
 * release of the slot. All attached effects go through wear(), which keeps one handle for each
 * effect, 0 while it isn't shown. OnDeath() switches the body off and clears effects before it
 * tells the waves and the battle, and can start a timer that ends in GoManager::Push(). Push() in
 * turn calls DeInit(), which readies the record for its next character.
 */
#include "game/battle/entities/entity_go_data.h"

#include "game/battle/actors/mono_entity_controller.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/framework/glog.h"
#include "game/tables/constants.h"
#include "game/tables/entity.h"

namespace game {

namespace {

constexpr int AnchorFxId = 1028;
// Two thirds of a second plus a sixtieth, about 0.683 s. The slot stays taken that long, because
// the dissolve still refers to it by its number.
constexpr float DissolveSeconds = 1 / 1.5f + 1 / 60.f;

}  // namespace

EntityGoData::EntityGoData(Battle& battle, int index) : Index(index), battle_(&battle) {}
EntityGoData::EntityGoData(EntityGoData&&) noexcept = default;
EntityGoData::~EntityGoData() = default;

vec2 EntityGoData::Position() const { return battle_->go->bodies.at[size_t(Index)]; }

void EntityGoData::FaceTowards(vec2 target) {
  const float x = Position().x;
  // A target at the same x keeps the present facing.
  if (Controller && target.x != x) SetFacing(target.x > x);
}

void EntityGoData::PlayHitFeedback(const Hit& hit) {
  if (Index == battle_->player->PlayerGoIndex) return;
  BattleView& view = battle_->view;
  const vec2 at = Position();
  const EntityKind kind = Config->kind();
  // Walls and roadblocks still flash, sound and show the damage, but get no hit effect and don't
  // squash.
  if (kind != EntityKind::Wall && kind != EntityKind::Roadblock) {
    if (hit.fxId != 0) view.ShowFx({.id = hit.fxId, .at = at});
    view.Squash(Index);
  }
  if (hit.soundId != 0) view.PlaySoundAt(hit.soundId, at);
  if (Controller) Controller->TakeDamage(hit.colour);
  view.Flash(Index, hit.colour);
  view.ShowFloatingText(at, hit.damage, hit.text);
}

void EntityGoData::wear(FxHandle& worn, bool on, const Fx& fx) {
  if (on && !worn) worn = battle_->view.ShowFx(fx);
  // The handle is zeroed as it is ended, so a later call with on set starts a new effect.
  if (!on) battle_->view.EndFx(std::exchange(worn, 0));
}

void EntityGoData::SetSlowEffect(bool on) {
  wear(slowFx_, on, {.id = Constant::DecelerationFxID, .at = vec2(0, -0.2f * Scale), .on = Index});
}
void EntityGoData::SetShieldEffect(int amount) {
  wear(shieldFx_, amount > 0, {.id = Constant::ShieldFxID, .on = Index});
}
void EntityGoData::SetInvincibleEffect(bool on) {
  wear(invincibleFx_, on, {.id = Constant::InvincibleFxID, .on = Index});
}
void EntityGoData::ChangeBuffEffect(bool add) {
  // Buffs overlap, so they are counted: after two additions and one removal the count is 1 and the
  // effect stays; the next removal ends it.
  buffCount_ += add ? 1 : -1;
  wear(buffFx_, buffCount_ > 0, {.id = Constant::StimulateFxID, .at = vec2(0, 0.2f * Scale), .on = Index});
}

void EntityGoData::AttachAnchorEffect() {
  if (Config->FxOffset.size() < 2) return;
  // This also sets the buff count back to 0, so the anchor replaces the buff, slow and shield
  // effects.
  ClearEffects();
  const FxPlace place = CsvAssistant::GetFxOffsetPosAndScale(*Config);
  const vec2 beside(place.position.x, place.position.z);
  wear(anchorFx_, true, {.id = AnchorFxId, .at = beside * Scale, .scale = place.scale.x, .on = Index});
}

void EntityGoData::ClearEffects() {
  buffCount_ = 0;
  for (FxHandle* worn : {&anchorFx_, &buffFx_, &slowFx_, &shieldFx_}) wear(*worn, false, {});
}

void EntityGoData::OnDeath(bool isKill) {
  // Off at once, so that a dissolving body no longer blocks others.
  battle_->go->bodies.on[size_t(Index)] = false;
  ClearEffects();
  if (Controller) {
    Controller->EntityDead();
  } else if (Config->DeathSoundId > 0) {
    battle_->view.PlaySoundAt(Config->DeathSoundId, Position());
  }
  // If a controller clears this flag, the slot isn't released from here and stays taken until
  // something else pushes it.
  if (!Controller || Controller->UseShaderManagerDeathCollect) {
    battle_->view.Dissolve(Index);
    ReturnToPool(DissolveSeconds);
  }
  --battle_->go->EnemyCount;
  battle_->waves->OnMonsterDead(*this);
  battle_->killCount += isKill;
  ++battle_->endCount;
  battle_->EnemyKilled(Config->ID, Index, Position());
}

void EntityGoData::ReturnToPool(float seconds) {
  // The slot may be released and reused before the time is up. The entity noted now then differs
  // from the slot's, and the new character is left alone.
  battle_->after(seconds, [this, gone = Entity] {
    if (Entity == gone) battle_->go->Push(Index);
  });
}

void EntityGoData::DeInit() {
  IsAlive = false;
  Entity = {};
  // The member is emptied before the controller's DeInit() runs; the controller itself is
  // destroyed at the end of this statement.
  if (Controller) std::exchange(Controller, nullptr)->DeInit();
  ClearEffects();
  SetInvincibleEffect(false);
  battle_->go->bodies.on[size_t(Index)] = false;
}

}  // namespace game
