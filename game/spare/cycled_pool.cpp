#include "game/spare/cycled_pool.h"

#include <algorithm>

#include "engine/app/frame.h"
#include "game/framework/glog.h"

namespace game {

bool CycledObject::GiveBackSelf() { return Pool && Pool->GiveBackObject(this); }

CycledPool::CycledPool(CycledPoolConfig with) : config(std::move(with)) {
  for (int i = 0; i < config.InitCount; ++i) enqueue(generate());
}

CycledPool::~CycledPool() {
  if (config.ObjectType == CycledObjectType::eObject) clearAll();  // components are destroyed with the scene
}

CycledObject* CycledPool::generate() {
  CycledObject* made = config.GenerateFunc();
  made->Pool = this;
  made->PoolId = config.PoolId;
  made->ObjectId = ++_objectCounter;
  made->OnObjectGenerate();
  return made;
}

void CycledPool::place(CycledObject* object, Object* parent) {
  if (config.ObjectType != CycledObjectType::eObject) static_cast<CycledMono*>(object)->object().setParent(parent);
}

void CycledPool::enqueue(CycledObject* object) {
  place(object, config.CachedRoot.get());
  CachedQueue.push_back(object);
}

void CycledPool::remove(CycledObject* object) {
  object->OnObjectDestroy();
  if (config.ObjectType == CycledObjectType::eObject) {
    delete object;
  } else {
    destroy(static_cast<CycledMono*>(object)->object());
  }
}

CycledObject* CycledPool::ObtainObject() {
  CycledObject* object = nullptr;
  if (!CachedQueue.empty()) {
    object = CachedQueue.front();
    CachedQueue.pop_front();
  } else if (config.LimitGenerateCount && TotalCount() >= *config.LimitGenerateCount) {
    if (config.GenerateLimitType != PoolGenerateLimitType::eLimitCycle || UsedList.empty()) return nullptr;
    object = UsedList.front();
    UsedList.erase(UsedList.begin());
    object->OnObjectGiveBack();
  } else {
    object = generate();
  }
  place(object, nullptr);
  object->UsedTime = 0;
  object->OnObjectObtain();
  UsedList.push_back(object);
  return object;
}

bool CycledPool::GiveBackObject(CycledObject* object) {
  const auto used = std::find(UsedList.begin(), UsedList.end(), object);
  if (used == UsedList.end()) {
    GLog::LogError("PoolManager == Cannot find usedObject:{0}-{1}", object->PoolId, object->ObjectId);
    return false;
  }
  const bool tooMany = config.GiveBackLimitType == PoolGiveBackLimitType::eLimitRemove && config.LimitGiveBackCount &&
                       *config.LimitGiveBackCount < TotalCount();
  UsedList.erase(used);
  object->OnObjectGiveBack();
  tooMany ? remove(object) : enqueue(object);
  return true;
}

void CycledPool::OnPoolUpdate() {
  const float delta = config.IfIgnoreTimeScale ? now().realDt : now().dt;
  const auto used = UsedList;  // a copy, since objects may return themselves
  for (CycledObject* object : used) {
    if (std::find(UsedList.begin(), UsedList.end(), object) == UsedList.end()) continue;
    object->UsedTime += delta;
    object->OnObjectUpdate(delta);
    if (config.AutoCollectTime > 0 && object->UsedTime >= config.AutoCollectTime) object->GiveBackSelf();
  }
}

void CycledPool::clearAll() {
  for (CycledObject* object : std::exchange(CachedQueue, {})) remove(object);
  for (CycledObject* object : std::exchange(UsedList, {})) remove(object);
}

void CycledPool::CollectAll() {
  if (config.CollectType == PoolCollectType::eClearAll) return clearAll();
  while (!UsedList.empty()) GiveBackObject(UsedList.front());
  if (config.CollectType == PoolCollectType::eRetain) return;
  while (CachedCount() > config.InitCount) {
    remove(CachedQueue.front());
    CachedQueue.pop_front();
  }
}

void CycledMono::tell(void (CycledReceiver::*turn)()) {
  if (!EnableMessage) return;
  for (Component* other : object().components()) {
    if (auto* receiver = dynamic_cast<CycledReceiver*>(other)) (receiver->*turn)();
  }
}

CycledMono& CycledSceneObjectUtil::GetOrCreateCycledMono(Object& object, bool enableMessage) {
  if (auto* own = object.get<CycledMono>()) return *own;
  auto& made = object.add<CycledMono>();
  made.EnableMessage = enableMessage;
  return made;
}

CycledPool* CycledMonoPoolManager::GetPool(int poolId) {
  const auto found = PoolDictionary.find(poolId);
  return found == PoolDictionary.end() ? nullptr : &found->second;
}

CycledPool& CycledMonoPoolManager::CreatePool(int poolId) {
  if (CycledPool* own = GetPool(poolId)) {
    GLog::LogError("PoolManager == CreatePool {0} conflict!", poolId);
    return *own;
  }
  return PoolDictionary.try_emplace(poolId, DoCreatePool(poolId)).first->second;
}

CycledObject* CycledMonoPoolManager::ObtainObject(int poolId) {
  CycledObject* object = GetOrCreatePool(poolId).ObtainObject();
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
  for (auto& [id, pool] : PoolDictionary) pool.CollectAll();
  OnAfterCollectAll();
}

void CycledMonoPoolManager::ShowDebugInfo() const {
  GLog::Log("PoolManager == MonoPoolInfo:{0}:Begin", PoolDictionary.size());
  for (const auto& [id, pool] : PoolDictionary) {
    GLog::Log("PoolManager == In:{0}-{1} of {2}", id, pool.UsedCount(), pool.TotalCount());
  }
  GLog::Log("PoolManager == MonoPoolInfo End");
}

void CycledMonoPoolManager::late(float) {
  for (auto& [id, pool] : PoolDictionary) pool.OnPoolUpdate();
}

}  // namespace game
