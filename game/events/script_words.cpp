// The command for scripts that pushes an event:
//
//   push 1016 500            # an event by its number (event_type.h) with its values
#include "engine/app/script.h"
#include "engine/base/strings.h"
#include "game/events/event_dispatcher.h"

namespace game {

namespace {

Routine push(int eventID, std::optional<Rest> written) {
  const std::string line = written ? written->text : "";
  std::vector<EventValue> values;
  for (const std::string_view value : split(line, ' ')) {
    if (!value.empty()) values.push_back(EventValue::SetAny(value));
  }
  EventManager::Dispatcher().PushEventForDebug(eventID, values, int(values.size()), true);
  co_return;
}

AT_START(word("push", push));

}  // namespace
}  // namespace game
