// Parents in the scene for what has no place of its own. Each is made when it is first asked for.
#pragma once

#include "engine/scene/object.h"
#include "game/engine.h"
#include "game/framework/singleton.h"

namespace game {

class UINodeRoot : public CInstance<UINodeRoot> {
 public:
  Object& GetSoundParent() { return made(m_soundParent, "SoundParent"); }
  Object& GetSoundNode() { return made(m_soundNode, "SoundNode"); }

  Object& GetEffectParent() { return made(m_effectParent, "EffectParent"); }
  void ResetEffectParent();  // a new one, without what was below the old one
  void DestroyEffectParent();

  // Above all panels. Places below it are those of the UI: what stands at (0, 0) is in the lower left corner.
  Object& GetCoinFlyRoot();

 private:
  static Object& made(Ref<Object>& known, const char* name);
  Ref<Object> m_soundParent, m_soundNode, m_effectParent, m_coinFlyRoot;
};

}  // namespace game
