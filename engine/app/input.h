// Keys, gamepads, pointers and typed text of this frame.
//
// Everything that arrives between two frames, from the window or from a script, is delivered in the next one, in order.
#pragma once

#include <span>
#include <string>

#include "engine/base/maths.h"

namespace engine {

// Letters have their lower-case ASCII codes; button n of a gamepad is Gamepad + n.
namespace keys {
constexpr int Enter = 13, Space = 32;
constexpr int Back = 27;  // Escape, or the back key of a phone
constexpr int Up = 273, Down = 274, Right = 275, Left = 276, PageUp = 280, PageDown = 281;
constexpr int LeftControl = 306, Gamepad = 330;
constexpr int PadA = Gamepad, PadB = Gamepad + 1, PadLeftShoulder = Gamepad + 4, PadRightShoulder = Gamepad + 5,
              PadStart = Gamepad + 7;
constexpr int PadUp = Gamepad + 11, PadDown = Gamepad + 12, PadLeft = Gamepad + 13, PadRight = Gamepad + 14;
}  // namespace keys
bool keyDown(int code);  // it went down in this frame
bool keyHeld(int code);
void takeKey(int code);  // later calls of keyDown() in this frame return false
vec2 stick();            // of the gamepad: length up to 1, 0 near the middle

enum class Device { Pointer, Keys, Gamepad };
Device lastUsed();  // the back key doesn't count, since phones have one

// For engine/ui, which turns them into touches.
struct PointerEvent {
  enum class Kind { Down, Move, Up, Wheel };
  Kind kind = Kind::Move;
  int pointer = 0;   // 0: mouse; from 1: fingers; from ScriptedPointer: a script's; or PressedByKey
  vec2 at{0};        // pixels of the screen, from its lower left corner
  float turned = 0;  // notches of the wheel, positive away from the player
};
constexpr int ScriptedPointer = 100, PressedByKey = -1;
std::span<const PointerEvent> pointerEvents();
const std::string& typed();  // UTF-8; "\b" deletes one character

// For sources of input.
void feedKey(int code, bool down);
void feedStick(vec2 way);
void feedPointer(const PointerEvent& event);
void feedText(std::string_view text);
void forgetInput();

}  // namespace engine
