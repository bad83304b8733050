// A pool with limits: if too many objects are in use, it can refuse another one or take back the oldest. It can also
// take objects back after some time, and shrink to its initial size. The game's pages take their rows from a
// LocalSceneObjectPool instead, and battles their effects from FxManager.
//
// The pool calls its objects' hooks whenever they are created, handed out, returned or destroyed. Objects are either
// components, which wait below a separate root while idle, or plain objects.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "engine/scene/object.h"
#include "game/engine.h"

namespace game {

enum class CycledObjectType { eObject, eSceneScript };                     // plain objects, or CycledMono components
enum class PoolGenerateLimitType { eNoLimit, eLimitReject, eLimitCycle };  // at the limit: null, or the oldest in use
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
  float UsedTime = 0;  // seconds since it was handed out; 0 while idle
};

struct CycledPoolConfig {
  CycledObjectType ObjectType = CycledObjectType::eObject;
  int PoolId = 0;
  std::function<CycledObject*()> GenerateFunc;  // the pool owns plain objects
  std::optional<int> InitCount;                 // created at once, and kept by eClearToInit
  PoolGenerateLimitType GenerateLimitType = PoolGenerateLimitType::eNoLimit;
  std::optional<int> LimitGenerateCount;
  PoolGiveBackLimitType GiveBackLimitType = PoolGiveBackLimitType::eNoLimit;
  std::optional<int> LimitGiveBackCount;  // if the pool has more objects, returned ones are destroyed
  PoolCollectType CollectType = PoolCollectType::eClearAll;
  float AutoCollectTime = 0;  // seconds of use; 0: unlimited
  bool IfIgnoreTimeScale = false;
  Ref<Object> CachedRoot;  // for components
};

class CycledPool {
 public:
  explicit CycledPool(CycledPoolConfig config);
  CycledPool(const CycledPool&) = delete;
  ~CycledPool();

  CycledObject* ObtainObject();  // null at the limit
  bool GiveBackObject(CycledObject* object);
  void CollectAll();
  void OnPoolUpdate();  // call it once a frame

  int CachedCount() const { return int(cachedQueue_.size()); }
  int UsedCount() const { return int(usedList_.size()); }
  int TotalCount() const { return CachedCount() + UsedCount(); }

 private:
  CycledObject* generate();
  void enqueue(CycledObject* object);
  void remove(CycledObject* object);
  void clearAll();
  void place(CycledObject* object, Object* parent);

  CycledPoolConfig config_;
  std::deque<CycledObject*> cachedQueue_;  // idle the longest first
  std::vector<CycledObject*> usedList_;    // in use the longest first
  int objectCounter_ = 0;
};

// A component that can be pooled. CycledReceiver components on the same object are notified too.
struct CycledReceiver {
  virtual ~CycledReceiver() = default;
  virtual void OnCycledGenerate() {}
  virtual void OnCycledDestroy() {}
  virtual void OnCycledObtain() {}
  virtual void OnCycledGiveBack() {}
};
class CycledMono : public Component, public CycledObject {
 public:
  bool EnableMessage = true;  // false: they aren't notified
  void OnObjectGenerate() override { tell(&CycledReceiver::OnCycledGenerate); }
  void OnObjectDestroy() override { tell(&CycledReceiver::OnCycledDestroy); }
  void OnObjectObtain() override { tell(&CycledReceiver::OnCycledObtain); }
  void OnObjectGiveBack() override { tell(&CycledReceiver::OnCycledGiveBack); }

 private:
  void tell(void (CycledReceiver::*turn)());
};

// Returns the object's own component, or adds one.
namespace CycledSceneObjectUtil {
CycledMono& GetOrCreateCycledMono(Object& object, bool enableMessage = true);
inline CycledMono& CreateCycledMono(Object& object, bool enableMessage = true) {
  return GetOrCreateCycledMono(object, enableMessage);
}
}  // namespace CycledSceneObjectUtil

// One pool for each id. Derived classes define what an id means.
class CycledMonoPoolManager : public Component {
 public:
  bool IfHavePool(int poolId) const { return poolDictionary_.contains(poolId); }
  CycledPool* GetPool(int poolId);  // null until it was created
  CycledPool& CreatePool(int poolId);
  CycledPool& GetOrCreatePool(int poolId) { return IfHavePool(poolId) ? *GetPool(poolId) : CreatePool(poolId); }
  CycledObject* ObtainObject(int poolId);
  bool TryObtainObject(int poolId, CycledObject*& object) { return (object = ObtainObject(poolId)) != nullptr; }
  bool GiveBackObject(CycledObject* object);
  void CollectAll();
  void ShowDebugInfo() const;  // logs how many of each are in use

  virtual bool IsPoolIdValid(int) const { return true; }

 protected:
  virtual CycledPoolConfig DoCreatePool(int poolId) = 0;
  virtual void OnObtainObject(CycledObject&) {}
  virtual void OnGiveBackObject(CycledObject&) {}  // called before an object is returned
  virtual void OnBeforeCollect() {}
  virtual void OnAfterCollectAll() {}
  void late(float) override;

 private:
  std::map<int, CycledPool> poolDictionary_;
};

}  // namespace game
