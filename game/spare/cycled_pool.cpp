/*
 * Reuses objects instead of making new ones each time. A pool moves them between a queue of idle
 * ones and a list of used ones, oldest first. The manager finds the pool for an id, and for a
 * returned object by the PoolId written into it when it was made. Its late() lets the pools age
 * their used objects and take back those whose time is up.
 */
#include "game/spare/cycled_pool.h"

#include <algorithm>

#include "engine/app/frame.h"
#include "game/framework/glog.h"

namespace game {

// Goes straight to the pool, so the manager's OnGiveBackObject isn't called on this path.
bool CycledObject::GiveBackSelf() { return Pool && Pool->GiveBackObject(this); }

CycledPool::CycledPool(CycledPoolConfig with) : config_(std::move(with)) {
  for (int i = 0; i < config_.InitCount.value_or(0); ++i) enqueue(generate());
}

CycledPool::~CycledPool() {
  if (config_.ObjectType == CycledObjectType::eObject) clearAll();  // components are destroyed with the scene
}

CycledObject* CycledPool::generate() {
  CycledObject* made = config_.GenerateFunc();
  // The object keeps this address, so a pool must stay where it is once it has made one.
  made->Pool = this;
  made->PoolId = config_.PoolId;
  made->ObjectId = ++objectCounter_;
  made->OnObjectGenerate();
  return made;
}

void CycledPool::place(CycledObject* object, Object* parent) {
  // Only components have a place in the scene. The cast needs GenerateFunc to return a CycledMono
  // for every type but eObject.
  if (config_.ObjectType != CycledObjectType::eObject) static_cast<CycledMono*>(object)->object().setParent(parent);
}

void CycledPool::enqueue(CycledObject* object) {
  place(object, config_.CachedRoot.get());
  cachedQueue_.push_back(object);
}

void CycledPool::remove(CycledObject* object) {
  object->OnObjectDestroy();
  if (config_.ObjectType == CycledObjectType::eObject) {
    // The pool owns plain objects, so GenerateFunc must make them with new.
    delete object;
  } else {
    destroy(static_cast<CycledMono*>(object)->object());
  }
}

CycledObject* CycledPool::ObtainObject() {
  CycledObject* object = nullptr;
  if (!cachedQueue_.empty()) {
    object = cachedQueue_.front();
    cachedQueue_.pop_front();
  } else if (config_.LimitGenerateCount && TotalCount() >= *config_.LimitGenerateCount) {
    // At the limit, eLimitCycle takes the object that has been in use longest: with A, B and C in
    // use, the next call returns A and leaves B, C, A. Otherwise the caller gets null.
    if (config_.GenerateLimitType != PoolGenerateLimitType::eLimitCycle || usedList_.empty()) return nullptr;
    object = usedList_.front();
    usedList_.erase(usedList_.begin());
    object->UsedTime = 0;
    // Ends the old use before OnObjectObtain starts the new one.
    object->OnObjectGiveBack();
  } else {
    object = generate();
  }
  place(object, nullptr);
  object->OnObjectObtain();
  usedList_.push_back(object);
  return object;
}

bool CycledPool::GiveBackObject(CycledObject* object) {
  const auto used = std::find(usedList_.begin(), usedList_.end(), object);
  if (used == usedList_.end()) {
    GLog::LogError("PoolManager == Cannot find usedObject:{0}-{1}", object->PoolId, object->ObjectId);
    return false;
  }
  // Counted while the object is still listed as used: with a limit of 10 it is destroyed if there
  // are 11 in all, but kept if there are 10.
  const bool tooMany = config_.GiveBackLimitType == PoolGiveBackLimitType::eLimitRemove && config_.LimitGiveBackCount &&
                       *config_.LimitGiveBackCount < TotalCount();
  // Comes before the callback, so that a second return from within it fails instead of queueing
  // the object twice.
  usedList_.erase(used);
  object->UsedTime = 0;
  object->OnObjectGiveBack();
  tooMany ? remove(object) : enqueue(object);
  return true;
}

void CycledPool::OnPoolUpdate() {
  const float delta = config_.IfIgnoreTimeScale ? now().realDt : now().dt;
  const auto used = usedList_;  // a copy, since objects may return themselves
  for (CycledObject* object : used) {
    // An earlier object's update may have returned or destroyed this one, so its address is looked
    // up before it is touched.
    if (std::find(usedList_.begin(), usedList_.end(), object) == usedList_.end()) continue;
    object->UsedTime += delta;
    object->OnObjectUpdate(delta);
    if (config_.AutoCollectTime > 0 && object->UsedTime >= config_.AutoCollectTime) object->GiveBackSelf();
  }
}

void CycledPool::clearAll() {
  // The member is emptied first, so callbacks during the removal can't change the list being
  // walked.
  for (CycledObject* object : std::exchange(cachedQueue_, {})) remove(object);
  for (CycledObject* object : std::exchange(usedList_, {})) remove(object);
}

void CycledPool::CollectAll() {
  // Without InitCount there is no number to shrink to, so only eRetain keeps objects then. This
  // also protects the dereference below.
  const bool isKept = config_.CollectType == PoolCollectType::eRetain || config_.InitCount;
  if (config_.CollectType == PoolCollectType::eClearAll || !isKept) return clearAll();
  while (!usedList_.empty()) GiveBackObject(usedList_.front());
  if (config_.CollectType == PoolCollectType::eRetain) return;
  // With an InitCount of 5 and 8 idle objects, the three at the front go.
  while (CachedCount() > *config_.InitCount) {
    remove(cachedQueue_.front());
    cachedQueue_.pop_front();
  }
}

void CycledMono::tell(void (CycledReceiver::*turn)()) {
  if (!EnableMessage) return;
  for (Component* other : object().components()) {
    if (auto* receiver = dynamic_cast<CycledReceiver*>(other)) (receiver->*turn)();
  }
}

CycledMono& CycledSceneObjectUtil::GetOrCreateCycledMono(Object& object, bool enableMessage) {
  // An existing component keeps its own EnableMessage; the argument counts only for a new one.
  if (auto* own = object.get<CycledMono>()) return *own;
  auto& made = object.add<CycledMono>();
  made.EnableMessage = enableMessage;
  return made;
}

CycledPool* CycledMonoPoolManager::GetPool(int poolId) {
  const auto found = poolDictionary_.find(poolId);
  return found == poolDictionary_.end() ? nullptr : &found->second;
}

CycledPool& CycledMonoPoolManager::CreatePool(int poolId) {
  if (CycledPool* own = GetPool(poolId)) {
    GLog::LogError("PoolManager == CreatePool {0} conflict!", poolId);
    return *own;
  }
  return poolDictionary_.try_emplace(poolId, DoCreatePool(poolId)).first->second;
}

CycledObject* CycledMonoPoolManager::ObtainObject(int poolId) {
  CycledObject* object = GetOrCreatePool(poolId).ObtainObject();
  // At a pool's limit there may be no object, and then the hook is skipped.
  if (object) OnObtainObject(*object);
  return object;
}

bool CycledMonoPoolManager::GiveBackObject(CycledObject* object) {
  CycledPool* const pool = GetPool(object->PoolId);
  if (!pool) {
    GLog::LogError("PoolManager == GiveBack cannot find PoolId:{0}", object->PoolId);
    return false;
  }
  OnGiveBackObject(*object);
  return pool->GiveBackObject(object);
}

void CycledMonoPoolManager::CollectAll() {
  OnBeforeCollect();
  for (auto& [id, pool] : poolDictionary_) pool.CollectAll();
  OnAfterCollectAll();
}

void CycledMonoPoolManager::ShowDebugInfo() const {
  GLog::Log("PoolManager == MonoPoolInfo:{0}:Begin", poolDictionary_.size());
  for (const auto& [id, pool] : poolDictionary_) {
    GLog::Log("PoolManager == In:{0}-{1} of {2}", id, pool.UsedCount(), pool.TotalCount());
  }
  GLog::Log("PoolManager == MonoPoolInfo End");
}

void CycledMonoPoolManager::late(float) {
  for (auto& [id, pool] : poolDictionary_) pool.OnPoolUpdate();
}

}  // namespace game
