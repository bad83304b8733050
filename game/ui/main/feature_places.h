// The position of each feature's tab or icon on the main screen, so that things can fly there.
#pragma once

#include "engine/scene/object.h"
#include "game/data/neighbours.h"
#include "game/engine.h"

namespace game::GameUtils::UI {

void SetFeaturePlace(SystemType feature, Ref<Object> object);
vec3 GetFeaturePlace(SystemType feature);       // in UI coordinates; the last known one if the object is gone
SystemType GetFeatureHost(SystemType feature);  // the feature that leads to it; itself if it has its own tab or icon

inline Ref<Object> activePoints;  // target for the points of tasks and of the first week

}  // namespace game::GameUtils::UI
