// Where each feature has its tab or icon on the main screen, so that things can fly there.
#pragma once

#include "engine/scene/object.h"
#include "game/data/neighbours.h"
#include "game/engine.h"

namespace game::GameUtils::UI {

void SetFeaturePlace(SystemType feature, Ref<Object> object);
vec3 GetFeaturePlace(SystemType feature);       // in the UI's world; where it was last, once that object has gone
SystemType GetFeatureHost(SystemType feature);  // in which it lives, when it has no place of its own; else itself

inline Ref<Object> activePoints;  // where those of tasks and of the first week fly to

}  // namespace game::GameUtils::UI
