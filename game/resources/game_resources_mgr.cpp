/*
 * Lends effects from a pool and takes them back. Pull names a copy after its id and shows it under
 * the effect parent; Push reads the id from that name to return the copy. An effect can end
 * through a component that counts down on it, or through an entry in effectLives_ that OnUpdate
 * advances, and both ways lead to Push. Init resets the effect parent, and Reset destroys it and
 * forgets the entries.
 */
#include "game/resources/game_resources_mgr.h"

#include "engine/anim/skeleton.h"
#include "engine/scene/template.h"
#include "game/framework/game_tools.h"
#include "game/framework/glog.h"
#include "game/framework/numbers.h"
#include "game/resources/pool_manager.h"
#include "game/resources/resource_manager.h"
#include "game/resources/ui_node_root.h"
#include "game/tables/resources.h"

namespace game {

namespace {

constexpr int MostIdle = 50;  // idle copies of each effect

// The pool's factory for effects: the id leads to a table row, and the row's path to a layout. If
// either is missing, that is logged and the result is null.
Object* makeEffect(int id) {
  const ResourcesRow* row = CsvAssistant::GetResourcesCsv().GetRowByKey(id);
  if (!row) {
    GLog::LogError("GameLauncher.RegisterLRUObjectPool.Effect {0} isn't in the table Fx.", id);
    return nullptr;
  }
  const Asset<Template> layout = ResourceManager::Load<Template>(row->Path);
  if (!layout) GLog::LogError("PoolManager fx: id{0} path:{1} is null.", id, row->Path);
  return layout ? &instantiate(*layout) : nullptr;
}

// The same as AutoDespawn, but after one cycle of an animation.
class SkeletonAutoDespawn : public Component {
 public:
  static void describe(Fields<SkeletonAutoDespawn>& f) {
    f.maybe(FIELDS(SkeletonAutoDespawn, SkeletonAnim)).value(FIELDS(SkeletonAutoDespawn, Anim));
  }

 protected:
  // The time is set here and not once at creation, because a pooled object is used again after
  // left_ has run out. Without a skeleton this component never returns the object.
  void enabled() override {
    if (!SkeletonAnim) return;
    SkeletonAnim->set(0, Anim, false);
    left_ = SkeletonAnim->duration(Anim);
  }
  void frame(float dt) override {
    if (SkeletonAnim && (left_ -= dt) <= 0) GameResourcesMgr::Instance().Push(&object());
  }

 private:
  Ref<Skeleton> SkeletonAnim;
  std::string Anim;
  float left_ = 0;
};

AT_START(registerComponent<AutoDespawn>("AutoDespawn") && registerComponent<SkeletonAutoDespawn>("SkeletonAutoDespawn"),
         PoolManager::Instance().RegisterLRUObjectPool(PoolId::Effect, makeEffect, 0, MostIdle));

}  // namespace

void AutoDespawn::frame(float dt) {
  if ((despawnTime_ -= dt) <= 0) GameResourcesMgr::Instance().Push(&object());
}

bool GameResourcesMgr::Init(int moduleType) {
  UINodeRoot::Instance().ResetEffectParent();
  return ModuleBase::Init(moduleType);
}

void GameResourcesMgr::Reset(int moduleType) {
  UINodeRoot::Instance().DestroyEffectParent();
  // The entries are dropped without Push, so no later update tries to return effects from before
  // the reset.
  effectLives_.clear();
  ModuleBase::Reset(moduleType);
}

Object* GameResourcesMgr::Pull(int id) {
  Object* effect = PoolManager::Instance().PullLRUObject(PoolId::Effect, id);
  if (!effect) return nullptr;
  // Push depends on this name, so nothing may rename the effect while it is in use.
  effect->name = Utils::GetString(id);
  GameTools::SetParentNormal(*effect, UINodeRoot::Instance().GetEffectParent());
  effect->setActive(true);
  return effect;
}

void GameResourcesMgr::Push(Object* effect) {
  if (!effect) return;
  // Without this, an old entry could run out after the copy has been lent again, and take it from
  // its new user.
  std::erase_if(effectLives_, [=](const EffectLifeCtrl& life) { return life.gameObject == Ref(effect); });
  int id = 0;
  if (!GameTools::TryParseToInt(effect->name, id))
    GLog::LogError("EffectMgr.Push name:[{0}] is no number.", effect->name);
  PoolManager::Instance().PushLRUObject(PoolId::Effect, id, effect);
}

// ---- effects with a lifetime

Object* GameResourcesMgr::live(Object* effect, float seconds, bool ofMap) {
  // Null from Pull gets no entry and is passed on to the caller.
  if (effect) effectLives_.push_back({.gameObject = effect, .maxTime = seconds, .ofMap = ofMap});
  return effect;
}

Object* GameResourcesMgr::PullEffectLife(int id, float seconds) { return live(Pull(id), seconds, false); }
Object* GameResourcesMgr::PullEffectMapLife(int id, float seconds) { return live(Pull(id), seconds, true); }
Object* GameResourcesMgr::PullEffectLife(int id, vec3 position, float seconds) {
  Object* effect = PullEffectLife(id, seconds);
  if (effect) effect->setWorldPosition(position);
  return effect;
}

void GameResourcesMgr::PushIf(const std::function<bool(EffectLifeCtrl&)>& over) {
  std::erase_if(effectLives_, [](const EffectLifeCtrl& life) { return !life.gameObject; });
  // Push erases from effectLives_, which would invalidate the loop above it, so ended effects are
  // collected first and pushed afterwards.
  std::vector<Ref<Object>> ended;
  for (EffectLifeCtrl& life : effectLives_) {
    if (over(life)) ended.push_back(life.gameObject);
  }
  for (const Ref<Object>& effect : ended) Push(effect.get());
}

void GameResourcesMgr::PushAllMapLives() {
  // Time left plays no part here; entries that aren't of the map stay and keep their time.
  PushIf([](const EffectLifeCtrl& life) { return life.ofMap; });
}

void GameResourcesMgr::OnUpdate(float dt) {
  // The test also advances the time, so PushIf must call it just once for each entry. With maxTime
  // 1 and steps of 0.25, an effect that starts at 0 survives the fourth update, at exactly 1, and
  // ends at the fifth.
  PushIf([=](EffectLifeCtrl& life) { return (life.time += dt) > life.maxTime; });
}

}  // namespace game
