#include "engine/app/input.h"

#include <set>
#include <vector>

#include "engine/app/frame.h"

namespace engine {

namespace {

struct Input {
  std::set<int> held, down;  // keys that are down; keys that went down in this frame
  vec2 stick{0};
  Device used = Device::Pointer;
  int moves = 0;  // pointer moves since another device was used
  std::vector<PointerEvent> pointers;
  std::string text;
};
Input arriving, current;

void latch(float) {
  current = arriving;
  arriving = {.held = current.held, .stick = current.stick, .used = current.used, .moves = current.moves};
}
AT_START(fill(Step::Clock, latch));  // in the first step, so that input is ready before any folder's step needs it

}  // namespace

bool keyDown(int code) { return current.down.contains(code); }
bool keyHeld(int code) { return current.held.contains(code); }
void takeKey(int code) { current.down.erase(code); }
vec2 stick() { return current.stick; }
Device lastUsed() { return current.used; }
std::span<const PointerEvent> pointerEvents() { return current.pointers; }
const std::string& typed() { return current.text; }

void feedKey(int code, bool down) {
  if (!down) {
    arriving.held.erase(code);
  } else if (arriving.held.insert(code).second) {
    arriving.down.insert(code);
    arriving.moves = 0;
    if (code >= keys::Gamepad) {
      arriving.used = Device::Gamepad;
    } else if (code != keys::Back && code != 0) {
      arriving.used = Device::Keys;
    }
  }
}

void feedStick(vec2 way) {
  constexpr float Rest = 0.3f;  // worn sticks don't return exactly to the middle
  const float length = glm::length(way);
  arriving.stick = length < Rest ? vec2(0) : way / std::max(length, 1.f);
  if (length >= Rest) arriving.used = Device::Gamepad;
}

void feedPointer(const PointerEvent& event) {
  arriving.pointers.push_back(event);
  constexpr int Stray = 3;  // such moves occur when a window moves below a resting mouse
  if (event.pointer == PressedByKey) return;
  if (event.kind != PointerEvent::Kind::Move || ++arriving.moves > Stray) arriving.used = Device::Pointer;
}
void feedText(std::string_view text) { arriving.text += text; }
void forgetInput() { arriving = current = {}; }

}  // namespace engine
