// A pickup that is visible for a second: an example of SimplePool. The game's pickups are rows that Pickups draws
// instead (game/arena/shots.h).
#pragma once

#include "engine/render/renderer.h"
#include "game/spare/simple_pool.h"

namespace game {

class DropItem : public ItemBase {
 public:
  void CreateInstance(Object& parent) override;
  void Reset() override { renderer_->setEnabled(true); }
  void Recyclable() override { renderer_->setEnabled(false); }
  void Dispose() override { destroy(renderer_->object()); }
  bool IsValid() const { return renderer_->isEnabled(); }  // in use

  Object& object() const { return renderer_->object(); }
  void Show();  // then returns to its pool

 private:
  Ref<MeshRenderer> renderer_;
};

}  // namespace game
