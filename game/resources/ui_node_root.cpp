/*
 * Creates parent objects on demand and remembers them, so that later calls return the same ones.
 */
#include "game/resources/ui_node_root.h"

#include "engine/ui/canvas.h"

namespace game {

Object& UINodeRoot::made(Ref<Object>& known, const char* name) {
  // Also true once the object has been destroyed, so the next call creates a new one.
  if (!known) known = &create(name);
  return *known;
}

void UINodeRoot::DestroyEffectParent() {
  if (effectParent_) destroy(*effectParent_);
}
void UINodeRoot::ResetEffectParent() {
  // The old one has to go first, or GetEffectParent would return it again.
  DestroyEffectParent();
  GetEffectParent();
}

Object& UINodeRoot::GetCoinFlyRoot() {
  if (coinFlyRoot_) return *coinFlyRoot_;
  Object& screen = create("CoinFlyCanvas");
  screen.add<Canvas>().order = 9999;
  Object& corner = create("CoinFly", &screen);
  corner.rect()->setAnchors({0, 0}, {0, 0});
  corner.rect()->setSizeDelta({0, 0});
  coinFlyRoot_ = &corner;
  return corner;
}

}  // namespace game
