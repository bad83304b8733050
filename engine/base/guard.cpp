/*
 * Rethrows the exception being handled to find its type and logs its text; with none being
 * handled, the bare throw ends the program.
 */
#include "engine/base/guard.h"

#include <exception>

#include "engine/base/log.h"

namespace engine {

void logException() {
  try {
    throw;
  } catch (const std::exception& failure) {
    log(Severity::Exception, failure.what());
  } catch (...) {
    log(Severity::Exception, "unknown failure");
  }
}

}  // namespace engine
