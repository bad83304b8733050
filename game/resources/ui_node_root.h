// Parents for objects that have no place of their own in the scene. Each is created when it is first needed.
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
  void ResetEffectParent();  // creates a new one, without the old one's children
  void DestroyEffectParent();

  // Above all panels, in UI coordinates: (0, 0) is the lower left corner.
  Object& GetCoinFlyRoot();

 private:
  static Object& made(Ref<Object>& known, const char* name);
  Ref<Object> m_soundParent, m_soundNode, m_effectParent, m_coinFlyRoot;
};

}  // namespace game
