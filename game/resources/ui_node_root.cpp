#include "game/resources/ui_node_root.h"

#include "engine/ui/canvas.h"

namespace game {

Object& UINodeRoot::made(Ref<Object>& known, const char* name) {
  if (!known) known = &create(name);
  return *known;
}

void UINodeRoot::DestroyEffectParent() {
  if (m_effectParent) destroy(*m_effectParent);
}
void UINodeRoot::ResetEffectParent() {
  DestroyEffectParent();
  GetEffectParent();
}

Object& UINodeRoot::GetCoinFlyRoot() {
  if (m_coinFlyRoot) return *m_coinFlyRoot;
  Object& screen = create("CoinFlyCanvas");
  screen.add<Canvas>().order = 9999;
  Object& corner = create("CoinFly", &screen);
  corner.rect()->setAnchors({0, 0}, {0, 0});
  corner.rect()->setSizeDelta({0, 0});
  m_coinFlyRoot = &corner;
  return corner;
}

}  // namespace game
