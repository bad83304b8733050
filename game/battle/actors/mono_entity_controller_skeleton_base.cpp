/*
 * Runs a monster as a state machine and adds the states such monsters share: a spawn state for a
 * boss, dying and fading for one with its own figure. OnInitBefore creates these, the derived
 * OnInit adds its own, and OnInitAfter enters the first, which must exist by then.
 * OnEntityDeadBefore then switches to dying, or empties the machine when there is no figure.
 * Remove ends both the states and the entity.
 */
#include "game/battle/actors/mono_entity_controller_skeleton_base.h"

#include <stdexcept>

#include "game/battle/core/battle.h"
#include "game/battle/entities/go2ecs.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/util/game_assistant.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/framework/class_name.h"
#include "game/framework/glog.h"
#include "game/tables/entity.h"
#include "game/tables/resources.h"
#include "game/tables/weapon.h"

namespace game {

void MonoEntityControllerSkeletonBase::OnInitBefore() {
  if (row().SpinId > 0) {
    // The states of createDeath show the death instead, so Remove has to release the slot.
    UseShaderManagerDeathCollect = false;
    const ResourcesRow* figure = CsvAssistant::GetResourcesCsv().GetRowByKey(row().SpinId);
    motion_.emplace(figure ? figure->Path : "", battle().view.CreateModel(data().Index, row()));
    createDeath();
  }
  if (row().kind() != EntityKind::Boss) return;
  CreateSpawnState(
      stateMachine_, row().FxSpawnAlertScale, GetDefaultStateID(), [this] { Hide(true); }, [this] { Hide(false); });
}

void MonoEntityControllerSkeletonBase::OnInitAfter() {
  ChangeState(row().kind() == EntityKind::Boss ? SpawnState : GetDefaultStateID());
}

void MonoEntityControllerSkeletonBase::createDeath() {
  State& dying = CreateState(STATE_DEAD);
  dying.AddEnterAction([this, &dying] {
    // Nothing the monster was doing may go on or be switched to while it dies.
    stateMachine_.RemoveStatesWithout({STATE_DEAD, STATE_DEAD_FADE});
    dying.Timer = 0;
    // Without the animation there is nothing to wait for, so the monster goes at once.
    if (!motion_->has(deadAnimationName_)) {
      GLog::LogError("{0}.deadState has no animation:[{1}]", className(typeid(*this)), deadAnimationName_);
      return Remove();
    }
    dying.Duration = lying_.seconds > 0 ? lying_.seconds : GetAnimationTime(deadAnimationName_);
    motion_->picture->SetVisible(true);  // it may have been hidden
    // An attack may have left another speed behind.
    SetAnimationSpeed(1);
    PlayAnimation(deadAnimationName_, false);
  });
  dying.AddUpdateAction([this, &dying](float deltaTime) {
    dying.Timer += deltaTime;
    // Light falls from 1 to 0.5 during greying and stays there: with greying at 0.3, it is 0.75
    // after 0.15 s.
    const float light = 1 - std::min(dying.Timer / lying_.greying, 1.f) / 2;
    tint_ = {light, light, light, 1};
    motion_->picture->SetColour(tint_);
    if (dying.Timer > dying.Duration) lying_.fades ? ChangeState(STATE_DEAD_FADE) : Remove();
  });
  State& fading = CreateState(STATE_DEAD_FADE);
  // The timer counts down from 1 and serves as the opacity too, so fading takes one second. Only
  // alpha changes; the grey reached before stays.
  fading.AddEnterAction([&fading] { fading.Timer = 1; });
  fading.AddUpdateAction([this, &fading](float deltaTime) {
    fading.Timer -= deltaTime;
    tint_.a = std::max(fading.Timer, 0.f);
    motion_->picture->SetColour(tint_);
    if (fading.Timer <= 0) Remove();
  });
}

void MonoEntityControllerSkeletonBase::OnEntityDeadBefore() {
  if (row().DeathSoundId > 0) battle().view.PlaySound(row().DeathSoundId);
  // GetWeaponData collected these ids; handing them over here is what ends the dead monster's
  // bullets.
  std::vector<int>& removed = battle().weapons->RemovedWeaponIds;
  removed.insert(removed.end(), deathRemoveWeaponList_.begin(), deathRemoveWeaponList_.end());
  motion_ ? ChangeState(STATE_DEAD) : stateMachine_.Clear();
}

void MonoEntityControllerSkeletonBase::Remove() {
  stateMachine_.Clear();
  battle().go2ecs->DestroyEntityByGoIndex(data().Index);
  if (!UseShaderManagerDeathCollect) data().ReturnToPool(0.01f);
}

void MonoEntityControllerSkeletonBase::OnUpdate(float deltaTime) {
  // The figure goes first, so the states see animation time and events that already include this
  // step.
  if (motion_) motion_->step(deltaTime);
  stateMachine_.Update(deltaTime);
}

void MonoEntityControllerSkeletonBase::PlayAnimation(std::string_view name, bool loop) {
  if (motion_) motion_->play(name, loop);
}
void MonoEntityControllerSkeletonBase::AddAnimation(std::string_view name, bool loop, float delay) {
  if (motion_) motion_->queue(name, loop, delay);
}
float MonoEntityControllerSkeletonBase::GetAnimationTime(std::string_view name) const {
  if (motion_ && motion_->has(name)) return motion_->length(name);
  GLog::LogError("{0}.GetAnimationTime[{1}] has no animation.", className(typeid(*this)), name);
  return 0;
}
void MonoEntityControllerSkeletonBase::SetAnimationSpeed(float value) {
  if (motion_) motion_->setSpeed(value);
}
void MonoEntityControllerSkeletonBase::TurnFigure(float degrees) {
  if (motion_) motion_->picture->Turn(degrees);
}
// Places are given for a figure that faces right, so x is mirrored otherwise: (0.5, 1) at scale 2,
// facing left, adds (-1, 2). Without a figure, the result is the monster's own position.
vec2 MonoEntityControllerSkeletonBase::GetPartPosition(std::string_view part) const {
  const vec2 place = motion_ ? motion_->placeOf(part) * data().Scale : vec2(0);
  return position() + vec2(data().FacingRight ? place.x : -place.x, place.y);
}

void MonoEntityControllerSkeletonBase::Hide(bool value) {
  if (motion_) motion_->picture->SetVisible(!value);
  NavmeshEnable(!value);
  value ? SetEcsStateDisable(CommonState) : SetEcsStateEnable(CommonState);
}

// Call it from OnInit: there the exception reaches AttachController, which takes the monster away.
// Update has no such catch.
double MonoEntityControllerSkeletonBase::GetParam(std::string_view name) const {
  const JsonObject::Member* param = row().ControllerParam.find(name);
  if (!param) throw std::invalid_argument("its ControllerParam has no " + std::string(name));
  return param->number;
}

MonoEntityControllerSkeletonBase::WeaponData MonoEntityControllerSkeletonBase::GetWeaponData(int id) {
  const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(id);
  if (!weapon) throw std::invalid_argument("there is no weapon " + std::to_string(id));
  // Noted only once the weapon is known to exist; asking twice notes it twice.
  deathRemoveWeaponList_.push_back(id);
  return {weapon, GetWeaponStats(id)};
}

}  // namespace game
