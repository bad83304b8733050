#include "engine/app/input.h"

#include <set>
#include <vector>

#include "engine/app/frame.h"

namespace engine {

namespace {

struct Input {
  std::set<int> held, down;  // keys that are down, and those that went down
  std::vector<PointerEvent> pointers;
  std::string text;
};
Input arriving, current;

void latch(float) {
  current = arriving;
  arriving = {.held = current.held};
}
AT_START(fill(Step::Clock, latch));  // before all others, so that no folder's input step comes too early

}  // namespace

bool keyDown(int code) { return current.down.contains(code); }
bool keyHeld(int code) { return current.held.contains(code); }
std::span<const PointerEvent> pointerEvents() { return current.pointers; }
const std::string& typed() { return current.text; }

void feedKey(int code, bool down) {
  if (!down) {
    arriving.held.erase(code);
  } else if (arriving.held.insert(code).second) {
    arriving.down.insert(code);
  }
}

void feedPointer(const PointerEvent& event) { arriving.pointers.push_back(event); }
void feedText(std::string_view text) { arriving.text += text; }
void forgetInput() { arriving = current = {}; }

}  // namespace engine
