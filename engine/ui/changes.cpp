#include "engine/ui/changes.h"

namespace engine {

Changes changes;

}  // namespace engine
