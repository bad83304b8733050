// Parents for objects that have no place of their own in the scene. Each is created when it is first needed.
#pragma once

#include "engine/scene/object.h"
#include "game/engine.h"
#include "game/framework/singleton.h"

namespace game {

class UINodeRoot : public CInstance<UINodeRoot> {
 public:
  Object& GetSoundParent() { return made(soundParent_, "SoundParent"); }
  Object& GetSoundNode() { return made(soundNode_, "SoundNode"); }

  Object& GetEffectParent() { return made(effectParent_, "EffectParent"); }
  void ResetEffectParent();  // creates a new one, without the old one's children
  void DestroyEffectParent();

  // Above all panels, in UI coordinates: (0, 0) is the lower left corner.
  Object& GetCoinFlyRoot();

 private:
  static Object& made(Ref<Object>& known, const char* name);
  Ref<Object> soundParent_, soundNode_, effectParent_, coinFlyRoot_;
};

}  // namespace game
