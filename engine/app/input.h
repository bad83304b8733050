// Keys, gamepads, pointers and typed text of this frame.
//
// What arrives between two frames, from the window or from a script, is seen by the next one, all of it and in order.
#pragma once

#include <span>
#include <string>

#include "engine/base/maths.h"

namespace engine {

// Letters have the codes of lower-case ASCII, the button n of a gamepad Gamepad + n.
namespace keys {
constexpr int Enter = 13, Space = 32;
constexpr int Back = 27;  // Escape, or the back key of a phone
constexpr int Up = 273, Down = 274, Right = 275, Left = 276, PageUp = 280, PageDown = 281;
constexpr int LeftControl = 306, Gamepad = 330;
constexpr int PadA = Gamepad, PadB = Gamepad + 1, PadLeftShoulder = Gamepad + 4, PadRightShoulder = Gamepad + 5,
              PadStart = Gamepad + 7;
constexpr int PadUp = Gamepad + 11, PadDown = Gamepad + 12, PadLeft = Gamepad + 13, PadRight = Gamepad + 14;
}  // namespace keys
bool keyDown(int code);  // went down in this frame
bool keyHeld(int code);
void takeKey(int code);  // whoever asks later in this frame hears that it didn't go down
vec2 stick();            // of the gamepad: up to 1 long, 0 near its middle

enum class Device { Pointer, Keys, Gamepad };
Device lastUsed();  // by the player. The back key says nothing: phones have one

// For engine/ui, which turns them into touches of its elements.
struct PointerEvent {
  enum class Kind { Down, Move, Up, Wheel };
  Kind kind = Kind::Move;
  int pointer = 0;   // 0 the mouse, from 1 on fingers, from ScriptedPointer on those of a script, or PressedByKey
  vec2 at{0};        // pixels of the screen, from its lower left corner
  float turned = 0;  // the wheel, by so many notches away from the player
};
constexpr int ScriptedPointer = 100, PressedByKey = -1;
std::span<const PointerEvent> pointerEvents();
const std::string& typed();  // UTF-8; "\b" takes back one character

// For whoever brings input.
void feedKey(int code, bool down);
void feedStick(vec2 way);
void feedPointer(const PointerEvent& event);
void feedText(std::string_view text);
void forgetInput();

}  // namespace engine
