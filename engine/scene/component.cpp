/*
 * Switches a component on or off and ties its routines to it, leaving the hooks to Life::turn().
 */
#include "engine/scene/component.h"

#include "engine/base/log.h"
#include "engine/scene/life.h"

namespace engine {

Component::~Component() { Life::strike(*this); }

void Component::setEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  Life::restructured(*object_);
  Life::turn(*this);
}

Run Component::start(Routine routine) {
  if (Life::gone(*this) || !object_->active()) {
    report(Severity::Warning, "a routine can't start on " + object_->name + ", which is inactive");
    return {};
  }
  routines_ = true;
  return startFor(this, std::move(routine));
}

void Component::stopRoutines() {
  // Clearing the flag here means that a second call, or one without routines, does nothing.
  if (std::exchange(routines_, false)) stopRoutinesOf(slot());
}

}  // namespace engine
