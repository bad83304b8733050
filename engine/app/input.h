// Keys, pointers and typed text of this frame.
//
// What arrives between two frames, from the window or from a script, is seen by the next one, all of it and in order.
#pragma once

#include <span>
#include <string>

#include "engine/base/maths.h"

namespace engine {

// Letters have the codes of lower-case ASCII, the button n of a gamepad Gamepad + n.
namespace keys {
constexpr int Back = 27;  // Escape, or the back key of a phone
constexpr int Up = 273, Down = 274, Right = 275, Left = 276;
constexpr int LeftControl = 306, Gamepad = 330;
}  // namespace keys
bool keyDown(int code);  // went down in this frame
bool keyHeld(int code);

// For engine/ui, which turns them into touches of its elements.
struct PointerEvent {
  enum class Kind { Down, Move, Up, Wheel };
  Kind kind = Kind::Move;
  int pointer = 0;   // 0 the mouse, from 1 on fingers, from ScriptedPointer on those of a script
  vec2 at{0};        // pixels of the screen, from its lower left corner
  float turned = 0;  // the wheel, by so many notches away from the player
};
constexpr int ScriptedPointer = 100;
std::span<const PointerEvent> pointerEvents();
const std::string& typed();  // UTF-8; "\b" takes back one character

// For whoever brings input.
void feedKey(int code, bool down);
void feedPointer(const PointerEvent& event);
void feedText(std::string_view text);
void forgetInput();

}  // namespace engine
