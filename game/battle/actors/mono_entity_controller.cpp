/*
 * Attaches a controller to a new character and gives it the shared means to move, be pushed back
 * and switch what others may do with it. AttachController picks the class, then Init stores the
 * battle and the slot before the hooks run, because the helpers here read both. The movement
 * helpers work out a step and end in Translate, which hands it to the slot's navigation agent. If
 * Init throws, the controller is dropped and its entity marked for destruction.
 */
#include "game/battle/actors/mono_entity_controller.h"

#include "game/battle/actors/mono_entity_controller_player.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/glog.h"
#include "game/tables/entity.h"

namespace game {

namespace {
constexpr int SpawnAlertFx = 1073;
constexpr float SpawnAlertSeconds = 3, SpawnSeconds = 1.8f;
}  // namespace

void MonoEntityController::Init(Battle& battle, EntityGoData& data, EntityBehaviourType type) {
  battle_ = &battle;
  goData_ = &data;
  behaviourType_ = type;
  // The hero skips this: its entityStats_ stays unset and activeHitBack_ false, so HitBack alone
  // never moves it.
  if (type != EntityBehaviourType::Player) {
    entityStats_ = battle.world.find<CEntityProperty>(data.Entity)->EntityStats;
    activeHitBack_ = row().kind() == EntityKind::Elite;
  }
  OnInitBefore();
  OnInit();
  OnInitAfter();
}

// Strength acts as a speed: 5 over 0.1 s pushes by 0.5 units, straight away from the hero. The
// hook runs even when the push is off, so a derived class can react in its own way.
void MonoEntityController::HitBack(int strength, float deltaTime) {
  const vec2 away = MathVek::normalised(position() - battle().player->Position);
  if (activeHitBack_) Translate(away * (float(strength) * deltaTime));
  OnHitBack(strength, deltaTime);
}

void MonoEntityController::EntityDead() {
  OnEntityDeadBefore();
  OnEntityDead();
}

WeaponStats MonoEntityController::GetWeaponStats(int weaponId) const {
  return battle().stats->GetEntityWeaponStats(entityStats_, weaponId);
}

void MonoEntityController::setStates(int states, bool able) {
  ecs::World& world = battle().world;
  const ecs::Entity entity = data().Entity;
  // Flags and tags say what is forbidden, so enabling clears them and disabling sets them. With
  // nullptr for a tag, only the flag changes.
  const auto change = [&]<class Tag>(EnumEcsState state, int64_t flag, Tag) {
    if ((states & state) == 0) return;
    if constexpr (!std::is_same_v<Tag, std::nullptr_t>) able ? world.remove<Tag>(entity) : world.add<Tag>(entity);
    int64_t& flags = world.find<CId>(entity)->ComponentFlags;
    flags = able ? flags & ~flag : flags | flag;
  };
  // This has to come first: change() uses the entity's CId without checking for null.
  if (!world.alive(entity)) {
    GLog::LogError(
        "Set ecs state " + std::string(able ? "enable" : "disable") + " failed, Can't find Entity by id {0}.",
        data().Index);
    return;
  }
  // Each line acts only if its bit is in states: 5 (Selectable and Hittable) leaves collision as
  // it was.
  change(Selectable, ComponentFlags::CUnselectable, CUnselectable{});
  change(Collision, ComponentFlags::CEnemyNoCollision, nullptr);
  change(Hittable, ComponentFlags::CUnHittable, CUnHittable{});
}

void MonoEntityController::NavmeshEnable(bool value) { battle().go->bodies.on[size_t(data().Index)] = value; }

vec2 MonoEntityController::DOMoveFollowPlayer(float deltaTime, float speedRatio) {
  return DoMoveToPosition(battle().player->Position, deltaTime, speedRatio);
}
vec2 MonoEntityController::DoMoveToPosition(vec2 targetPos, float deltaTime, float speedRatio) {
  return DOMoveDirection(MathVek::normalised(targetPos - position()), deltaTime, speedRatio);
}
vec2 MonoEntityController::DOMoveDirection(vec2 direction, float deltaTime, float speedRatio) {
  const vec2 step = direction * (row().MoveSpeed * deltaTime * speedRatio);
  Translate(step);
  return step;
}
// The step is returned even when it is blocked, so the result doesn't tell whether the character
// moved.
vec2 MonoEntityController::DOMoveDirectionInBlock(vec2 direction, float deltaTime, float speedRatio, float offset) {
  const vec2 step = direction * (row().MoveSpeed * deltaTime * speedRatio), from = position();
  const BattlePlayerState& hero = *battle().player;
  const vec2 middle = hero.BarrierActive ? hero.BarrierCenter : hero.Position;
  // From outside the permitted area, a step counts as leading back if it points at all towards the
  // middle. With the middle at (0, 0) and the character at (10, 0), a step of (-1, 0.5) gives 10
  // and is taken; (0, 1) gives 0 and is taken only if it ends inside.
  const bool leadsBack = !hero.IsInBarrier(from, offset) && glm::dot(step, middle - from) > 0;
  if (leadsBack || hero.IsInBarrier(from + step, offset)) Translate(step);
  return step;
}
void MonoEntityController::Translate(vec2 offset) { battle().go->DoNavAgentMove(data().Index, offset); }

State* MonoEntityController::CreateSpawnState(StateMachine& stateMachine, float scale, int defaultState,
                                              std::function<void()> onSpawn, std::function<void()> onFinish) {
  State* state = stateMachine.CreateState(SpawnState);
  if (!state) return nullptr;
  // The actions run long after this call, so they hold copies of the callbacks. The state machine
  // is held by reference and must outlive the state.
  state->AddEnterAction([=, this] {
    state->Timer = 0;
    if (onSpawn) onSpawn();
    spawnAlert_ = battle().view.ShowFx(
        {.id = SpawnAlertFx, .at = position(), .scale = scale > 0 ? scale : 1, .seconds = SpawnAlertSeconds});
  });
  state->AddUpdateAction([=, this, &stateMachine](float deltaTime) {
    state->Timer += deltaTime;
    battle().view.MoveFx(spawnAlert_, position());  // until it comes out: some don't wait underground
    if (state->Timer <= SpawnSeconds) return;
    // onFinish comes before the change, so that the default state starts with whatever onSpawn
    // switched off already restored.
    if (onFinish) onFinish();
    stateMachine.ChangeState(defaultState);
  });
  return state;
}

void AttachController(Battle& battle, EntityGoData& data, EntityBehaviourType type) {
  if (type == EntityBehaviourType::Player) {
    data.Controller = std::make_unique<MonoEntityControllerPlayer>();
  } else if (const int id = data.Config->ControllerId; id > 0) {
    const auto* known = ClassHelper::Find<MonoEntityController>(id);
    if (!known) return GLog::LogError("Can't find controller: {0}", id);
    data.Controller = known->create();
  }
  // A row without a ControllerId is no error: that character simply has no controller.
  if (!data.Controller) return;
  try {
    data.Controller->Init(battle, data, type);
  } catch (const std::exception& reason) {
    GLog::LogError("Entity {0} is taken away again: {1}.", data.Config->ID, reason.what());
    data.Controller.reset();
    battle.world.find<CId>(data.Entity)->ComponentFlags |= ComponentFlags::CSystemKill;
    battle.world.find<CDestroy>(data.Entity)->Destroy = true;
  }
}

}  // namespace game
