// Effects outside battles, by their numbers in the Resources table; FxManager has those of battles. Effects are reused:
// take one with Pull and return it with Push, or set how long it lasts.
//
//   GameResourcesMgr::Instance().PullEffectLife(row->ResourceId, position, 0.8f);
//
// An effect's name is its number, by which it returns to its pool.
#pragma once

#include "engine/scene/object.h"
#include "game/engine.h"
#include "game/framework/singleton.h"

namespace game {

class GameResourcesMgr : public SingleClass<GameResourcesMgr> {
 public:
  Object* Pull(int id);  // active, below the effect parent; null if there is no such effect
  template <class T>
  T* Pull(int id) {
    Object* effect = Pull(id);
    return effect ? effect->get<T>() : nullptr;
  }
  void Push(Object* effect);

  Object* PullEffectLife(int id, float seconds);  // in game time
  Object* PullEffectLife(int id, vec3 position, float seconds);
  Object* PullEffectMapLife(int id, float seconds);  // also ends when the map is removed
  void PushAllMapLives();

  bool Init(int moduleType) override;
  void OnUpdate(float dt) override;
  void Reset(int moduleType) override;

 private:
  struct EffectLifeCtrl {
    Ref<Object> gameObject;
    float maxTime, time = 0;
    bool ofMap;
  };
  Object* live(Object* effect, float seconds, bool ofMap);
  void PushIf(const std::function<bool(EffectLifeCtrl&)>& over);
  std::vector<EffectLifeCtrl> effectLives_;
};

// Returns its object to the effects, a while after it was activated.
class AutoDespawn : public Component {
 public:
  static void describe(Fields<AutoDespawn>& f) { f.value(FIELDS(AutoDespawn, DespawnTime)); }
  void SetDespawnTime(float seconds) { DespawnTime = despawnTime_ = seconds; }

 protected:
  void enabled() override { despawnTime_ = DespawnTime; }
  void frame(float dt) override;

 private:
  float DespawnTime = 2;
  float despawnTime_ = 0;  // seconds left
};

}  // namespace game
