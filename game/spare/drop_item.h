// A pickup that is visible for a second: an example of SimplePool. The game's pickups are rows that Pickups draws
// instead (game/arena/shots.h).
#pragma once

#include "engine/render/renderer.h"
#include "game/spare/simple_pool.h"

namespace game {

class DropItem : public ItemBase {
 public:
  void CreatInstance(Object& parent) override;
  void Reset() override { renderer->setEnabled(true); }
  void Recycleble() override { renderer->setEnabled(false); }
  void Dispose() override { destroy(renderer->object()); }
  bool IsValid() const { return renderer->isEnabled(); }  // in use

  Object& object() const { return renderer->object(); }
  void Show();  // then returns to its pool

 private:
  Ref<MeshRenderer> renderer;
};

}  // namespace game
