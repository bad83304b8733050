// Nothing uses this yet: rows of a page come from a LocalSceneObjectPool, a battle's effects from FxManager.
//
// A pool that keeps house: it can refuse or take back its oldest object when too many are out, give objects back by
// itself after a time of use, and shrink to what it began with.
//
// The pool calls the hooks of its objects at each turn of their life. Objects are either components, which wait below a
// root of their own while they are idle, or plain ones.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/object.h"
#include "game/engine.h"

namespace game {

enum class CycledObjectType { eObject, eSceneScript };                     // plain, or a CycledMono
enum class PoolGenerateLimitType { eNoLimit, eLimitReject, eLimitCycle };  // at the limit: none, or the oldest in use
enum class PoolGiveBackLimitType { eNoLimit, eLimitRemove };
enum class PoolCollectType { eClearAll, eClearToInit, eRetain };

class CycledPool;

class CycledObject {
 public:
  virtual ~CycledObject() = default;
  virtual void OnObjectGenerate() {}
  virtual void OnObjectDestroy() {}
  virtual void OnObjectObtain() {}
  virtual void OnObjectGiveBack() {}
  virtual void OnObjectUpdate(float) {}
  bool GiveBackSelf();

  CycledPool* Pool = nullptr;
  int PoolId = 0, ObjectId = 0;
  float UsedTime = 0;  // seconds since it was handed out
};

struct CycledPoolConfig {
  CycledObjectType ObjectType = CycledObjectType::eObject;
  int PoolId = 0;
  std::function<CycledObject*()> GenerateFunc;  // the pool owns plain ones
  int InitCount = 0;                            // made at once, and kept by eClearToInit
  PoolGenerateLimitType GenerateLimitType = PoolGenerateLimitType::eNoLimit;
  std::optional<int> LimitGenerateCount;
  PoolGiveBackLimitType GiveBackLimitType = PoolGiveBackLimitType::eNoLimit;
  std::optional<int> LimitGiveBackCount;  // with more in all, a returned object is destroyed
  PoolCollectType CollectType = PoolCollectType::eClearAll;
  float AutoCollectTime = 0;  // seconds of use; 0: for ever
  bool IfIgnoreTimeScale = false;
  Ref<Object> CachedRoot;  // of components
};

class CycledPool {
 public:
  explicit CycledPool(CycledPoolConfig config);
  CycledPool(const CycledPool&) = delete;
  ~CycledPool();

  CycledObject* ObtainObject();  // none at the limit
  bool GiveBackObject(CycledObject* object);
  void CollectAll();
  void OnPoolUpdate();  // once a frame

  int CachedCount() const { return int(CachedQueue.size()); }
  int UsedCount() const { return int(UsedList.size()); }
  int TotalCount() const { return CachedCount() + UsedCount(); }

 private:
  CycledObject* generate();
  void enqueue(CycledObject* object);
  void remove(CycledObject* object);
  void clearAll();
  void place(CycledObject* object, Object* parent);

  CycledPoolConfig config;
  std::deque<CycledObject*> CachedQueue;  // the longest idle first
  std::vector<CycledObject*> UsedList;    // the longest in use first
  int _objectCounter = 0;
};

// A component that can be pooled. Others on its object that are a CycledReceiver are told of its turns.
struct CycledReceiver {
  virtual ~CycledReceiver() = default;
  virtual void OnCycledGenerate() {}
  virtual void OnCycledDestroy() {}
  virtual void OnCycledObtain() {}
  virtual void OnCycledGiveBack() {}
};
class CycledMono : public Component, public CycledObject {
 public:
  bool EnableMessage = true;  // false: they are told nothing
  void OnObjectGenerate() override { tell(&CycledReceiver::OnCycledGenerate); }
  void OnObjectDestroy() override { tell(&CycledReceiver::OnCycledDestroy); }
  void OnObjectObtain() override { tell(&CycledReceiver::OnCycledObtain); }
  void OnObjectGiveBack() override { tell(&CycledReceiver::OnCycledGiveBack); }

 private:
  void tell(void (CycledReceiver::*turn)());
};

// The object's own, or a new one.
namespace CycledSceneObjectUtil {
CycledMono& GetOrCreateCycledMono(Object& object, bool enableMessage = true);
inline CycledMono& CreateCycledMono(Object& object, bool enableMessage = true) {
  return GetOrCreateCycledMono(object, enableMessage);
}
}  // namespace CycledSceneObjectUtil

// One pool for each id; what an id means is for the class that derives from it.
class CycledMonoPoolManager : public Component {
 public:
  bool IfHavePool(int poolId) const { return PoolDictionary.contains(poolId); }
  CycledPool* GetPool(int poolId);  // none before it has been made
  CycledPool& CreatePool(int poolId);
  CycledPool& GetOrCreatePool(int poolId) { return IfHavePool(poolId) ? *GetPool(poolId) : CreatePool(poolId); }
  CycledObject* ObtainObject(int poolId);
  bool TryObtainObject(int poolId, CycledObject*& object) { return (object = ObtainObject(poolId)) != nullptr; }
  bool GiveBackObject(CycledObject* object);
  void CollectAll();
  void ShowDebugInfo() const;  // to the log: how many are out of each

  virtual bool IsPoolIdValid(int) const { return true; }

 protected:
  virtual CycledPoolConfig DoCreatePool(int poolId) = 0;
  virtual void OnObtainObject(CycledObject&) {}
  virtual void OnGiveBackObject(CycledObject&) {}  // before it goes
  virtual void OnBeforeCollect() {}
  virtual void OnAfterCollectAll() {}
  void late(float) override;

 private:
  std::map<int, CycledPool> PoolDictionary;
};

}  // namespace game
