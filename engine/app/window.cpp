/*
 * Connects the engine with SDL: it opens the window, hands drawing to the Painter given to
 * paintWith(), and turns SDL's events into the engine's own input. takeWindowEvents() empties the
 * queue through take(), which sends keys, text, pointers and gamepads to the feed functions, and
 * window changes to setBackground() and onFocus. Pointer positions go through viewIn(), which fits
 * the run's screen into the window and centres it. window() has to succeed before the window is
 * shown, hidden or measured, since these functions share `opened`.
 */
#include "engine/app/window.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cstdlib>
#include <vector>

#include "engine/app/input.h"
#include "engine/app/run.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"

namespace engine {

namespace {

Painter painter;
SDL_Window* opened = nullptr;
// While false, window() replaces a window kept from an earlier run.
bool isOfThisRun = false;

constexpr SDL_FingerID NoFinger = -1;
std::vector<SDL_FingerID> fingers;  // on the screen; the index is the pointer number - 1

// As large as the desktop allows, with room for a title bar.
ivec2 firstSize() {
  // These values stay if SDL can't tell the size of the desktop.
  SDL_Rect desktop{0, 0, 1920, 1080};
  SDL_GetDisplayUsableBounds(0, &desktop);
  const vec2 screen = started().screen, room = vec2(desktop.w, float(desktop.h) * 0.95f);
  // The smaller factor wins, which keeps the proportions: a screen of 1080 by 1920 on a desktop of
  // 1920 by 1080 has room for 1920 by 1026 and becomes about 577 by 1026.
  return screen * std::min(room.x / screen.x, room.y / screen.y);
}

int codeOf(const SDL_Keysym& pressed) {
  // Letters and digits go by their position: Russian keyboards have no W, and French ones have it elsewhere.
  if (pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z) {
    return 'a' + pressed.scancode - SDL_SCANCODE_A;
  }
  // SDL places 0 after 9, so 0 isn't in this range and goes by its symbol below.
  if (pressed.scancode >= SDL_SCANCODE_1 && pressed.scancode <= SDL_SCANCODE_9) {
    return '1' + pressed.scancode - SDL_SCANCODE_1;
  }
  switch (const SDL_Keycode key = pressed.sym) {
    case SDLK_AC_BACK:
      return keys::Back;
    case SDLK_LCTRL:
      return keys::LeftControl;
    case SDLK_UP:
      return keys::Up;
    case SDLK_DOWN:
      return keys::Down;
    case SDLK_RIGHT:
      return keys::Right;
    case SDLK_LEFT:
      return keys::Left;
    case SDLK_PAGEUP:
      return keys::PageUp;
    case SDLK_PAGEDOWN:
      return keys::PageDown;
    case SDLK_KP_ENTER:
      return keys::Enter;
    default:
      // Characters keep their ASCII code, Escape being 27. SDL's codes for keys without a
      // character lie far above 128; those not named here become 0.
      return key < 128 ? key : 0;
  }
}

// Gamepads: any of them can steer, even if it is connected later.

int codeOfButton(int button) {  // numbered as on most gamepads under Linux
  constexpr std::pair<int, int> codes[] = {{SDL_CONTROLLER_BUTTON_A, keys::PadA},
                                           {SDL_CONTROLLER_BUTTON_B, keys::PadB},
                                           {SDL_CONTROLLER_BUTTON_X, keys::Gamepad + 2},
                                           {SDL_CONTROLLER_BUTTON_Y, keys::Gamepad + 3},
                                           {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, keys::PadLeftShoulder},
                                           {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, keys::PadRightShoulder},
                                           {SDL_CONTROLLER_BUTTON_BACK, keys::Gamepad + 6},
                                           {SDL_CONTROLLER_BUTTON_START, keys::PadStart},
                                           {SDL_CONTROLLER_BUTTON_DPAD_UP, keys::PadUp},
                                           {SDL_CONTROLLER_BUTTON_DPAD_DOWN, keys::PadDown},
                                           {SDL_CONTROLLER_BUTTON_DPAD_LEFT, keys::PadLeft},
                                           {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, keys::PadRight}};
  const auto* found = std::ranges::find(codes, button, &std::pair<int, int>::first);
  return found == std::end(codes) ? 0 : found->second;
}

SDL_JoystickID steeringPad = -1;  // the one whose stick was pushed last
SDL_JoystickID lastPad = -1;      // the one that was used last, which vibrates

void moveStick(SDL_JoystickID which) {
  SDL_GameController* pad = SDL_GameControllerFromInstanceID(which);
  const auto axis = [&](SDL_GameControllerAxis one) { return float(SDL_GameControllerGetAxis(pad, one)) / 32767; };
  // SDL counts downwards as positive; the minus makes up positive.
  const vec2 way(axis(SDL_CONTROLLER_AXIS_LEFTX), -axis(SDL_CONTROLLER_AXIS_LEFTY));
  constexpr float Pushed = 0.5f;
  // A pad takes over once its stick is pushed more than halfway. From then on its small movements
  // count too, so that the return to the middle is fed.
  if (glm::length(way) > Pushed) steeringPad = lastPad = which;
  if (which == steeringPad) feedStick(way);  // sticks of the others may tremble
}

void loseGamepad(SDL_JoystickID which) {
  SDL_GameControllerClose(SDL_GameControllerFromInstanceID(which));
  // The codes don't tell pads apart, so buttons held on another pad are released as well.
  for (int code = keys::Gamepad; code <= keys::PadRight; ++code) feedKey(code, false);  // releases those still held
  feedStick(vec2(0));
  if (lastUsed() == Device::Gamepad) guarded([] { onFocus(false); });  // as if the player had left the window
}

vec2 windowSize() {
  ivec2 size;
  SDL_GetWindowSize(opened, &size.x, &size.y);
  return size;
}

void feedAt(PointerEvent::Kind kind, int pointer, vec2 at, float turned = 0) {
  const View view = viewIn(windowSize());
  // Turns a window position, with y going down, into screen pixels with y going up. For a screen
  // of 1080 by 1920 in a window of 540 by 960, the point (135, 240) is the part (0.25, 0.25) and
  // becomes (270, 1440). Points in the bars beside the view fall outside the screen's range.
  const vec2 part = (at - view.at) / view.size;
  feedPointer({kind, pointer, vec2(part.x, 1 - part.y) * vec2(started().screen), turned});
}

int numberOf(SDL_FingerID finger) {  // the lowest free number, from 1
  auto at = std::ranges::find(fingers, finger);
  // With fingers 1 and 2 down, lifting 1 frees its number for the next finger, while 2 keeps its
  // own. Number 0 is left to the mouse.
  if (at == fingers.end()) at = std::ranges::find(fingers, NoFinger);
  if (at == fingers.end()) at = fingers.insert(at, finger);
  *at = finger;
  return int(at - fingers.begin()) + 1;
}

void feedFinger(PointerEvent::Kind kind, const SDL_TouchFingerEvent& event) {
  const int number = numberOf(event.fingerId);
  // SDL gives finger positions as shares of the window, from 0 to 1.
  feedAt(kind, number, vec2(event.x, event.y) * windowSize());
  // Comes after the event, which still needs the number. The place is marked free, since erasing
  // it would renumber the fingers behind it.
  if (kind == PointerEvent::Kind::Up) fingers[size_t(number) - 1] = NoFinger;
}

void changed(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_HIDDEN:
    case SDL_WINDOWEVENT_MINIMIZED:
      return setBackground(true);
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
      return setBackground(false);
    case SDL_WINDOWEVENT_FOCUS_GAINED:
    case SDL_WINDOWEVENT_FOCUS_LOST:
      guarded([&] { onFocus(event.event == SDL_WINDOWEVENT_FOCUS_GAINED); });
  }
}

void fillScreen() {  // switches full screen on and off
  const bool full = SDL_GetWindowFlags(opened) & SDL_WINDOW_FULLSCREEN_DESKTOP;
  SDL_SetWindowFullscreen(opened, full ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void take(const SDL_Event& event) {
  using Kind = PointerEvent::Kind;
  switch (event.type) {
    case SDL_QUIT:
      return quit();
    case SDL_WINDOWEVENT:
      return changed(event.window);
    case SDL_KEYDOWN:
      if (event.key.keysym.sym == SDLK_F11) {
        // A held key repeats; without this test the window would flip back and forth.
        if (!event.key.repeat) fillScreen();
        return;
      }
      // SDL's text input leaves out backspace, so it is added here; the key itself is fed as well.
      if (event.key.keysym.sym == SDLK_BACKSPACE) feedText("\b");
      return feedKey(codeOf(event.key.keysym), true);
    case SDL_KEYUP:
      return feedKey(codeOf(event.key.keysym), false);
    case SDL_TEXTINPUT:
      return feedText(event.text.text);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return feedAt(event.type == SDL_MOUSEBUTTONDOWN ? Kind::Down : Kind::Up, 0, {event.button.x, event.button.y});
    case SDL_MOUSEMOTION:
      return feedAt(Kind::Move, 0, {event.motion.x, event.motion.y});
    case SDL_MOUSEWHEEL:
      return feedAt(Kind::Wheel, 0, {event.wheel.mouseX, event.wheel.mouseY}, event.wheel.preciseY);
    case SDL_FINGERDOWN:
      return feedFinger(Kind::Down, event.tfinger);
    case SDL_FINGERMOTION:
      return feedFinger(Kind::Move, event.tfinger);
    case SDL_FINGERUP:
      return feedFinger(Kind::Up, event.tfinger);
    case SDL_CONTROLLERDEVICEADDED:
      // Here `which` is the index of a device, while in the other gamepad events it is the
      // instance id of an opened pad.
      SDL_GameControllerOpen(event.cdevice.which);
      return;
    case SDL_CONTROLLERDEVICEREMOVED:
      return loseGamepad(event.cdevice.which);
    case SDL_CONTROLLERAXISMOTION:
      return moveStick(event.caxis.which);
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
      lastPad = event.cbutton.which;
      return feedKey(codeOfButton(event.cbutton.button), event.type == SDL_CONTROLLERBUTTONDOWN);
  }
}

// Without a screen, SDL falls back to an invisible driver. That is only fine if SDL_VIDEODRIVER asks for it.
bool nobodyLooks() {
  return !std::getenv("SDL_VIDEODRIVER") && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
}

SDL_Window* openWindow() {
  const bool headless = started().headless;
  // The hint has to come before SDL_Init, which chooses the video driver.
  if (headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // else a finger would also act as a mouse
  if (SDL_Init(headless ? SDL_INIT_VIDEO : SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) != 0) return nullptr;
  if (!headless && nobodyLooks()) {
    SDL_SetError("there is no screen");
    return nullptr;
  }
  uint32_t flags = headless ? SDL_WINDOW_HIDDEN : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  if (painter.prepare) flags |= painter.prepare();
  const ivec2 size = headless ? started().screen : firstSize();
  SDL_Window* made =
      SDL_CreateWindow(started().title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
  constexpr int least = 240;  // pixels; below that nothing is readable
  if (made && !headless) SDL_SetWindowMinimumSize(made, least, least);
  return made;
}

}  // namespace

bool paintWith(Painter with) {
  painter = with;
  return true;
}

SDL_Window* window() {
  // Reuses a window only within one run. After a failure `opened` is null, so the next call tries
  // again.
  if (std::exchange(isOfThisRun, true) && opened) return opened;
  SDL_Window* const before = std::exchange(opened, openWindow());
  if (!opened) {
    log(Severity::Error, std::string("no window can be opened: ") + SDL_GetError());
  } else if (painter.open) {
    painter.open(opened);
  }
  if (before) SDL_DestroyWindow(before);  // last, since what the graphics card holds needs a window
  return opened;
}

void leaveWindow() { isOfThisRun = false; }

void showWindow() {
  SDL_ShowWindow(opened);
  if (SDL_GetWindowFlags(opened) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(opened);
  SDL_RaiseWindow(opened);
}

void hideWindow() {
  SDL_HideWindow(opened);
  SDL_FlushEvent(SDL_WINDOWEVENT);  // drops the "hidden" event, so that the game isn't paused as it ends
}

void vibrate(float strength, float seconds) {
  if (lastUsed() != Device::Gamepad) return;
  // `strength` has to lie between 0 and 1: 0.5 gives 32767 of 65535, and larger values don't fit
  // into 16 bits. The duration goes to SDL in milliseconds, 0.25 s being 250.
  const auto force = uint16_t(strength * 0xFFFF);
  SDL_GameControllerRumble(SDL_GameControllerFromInstanceID(lastPad), force, force, uint32_t(seconds * 1000));
}

View viewIn(vec2 window) {
  const vec2 screen = started().screen;
  // A window of 1000 by 1000 and a screen of 1080 by 1920 give 562.5 by 1000, rounded up to 563 by
  // 1000, with 218.5 left free on either side. The outer min keeps the rounding from exceeding the
  // window.
  const vec2 size = glm::min(glm::ceil(screen * std::min(window.x / screen.x, window.y / screen.y)), window);
  return {(window - size) / 2.f, size};
}

void takeWindowEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) take(event);
}

// False without a painter, which makes restUntilNext() use 1/60 s instead of the display's rate.
bool drawPicture() { return painter.picture && painter.picture(opened); }

double pictureLength() {
  constexpr int usual = 60;
  SDL_DisplayMode mode{};
  SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(opened), &mode);
  // SDL reports 0 for an unknown rate, and a failed query leaves the 0 set above.
  return 1. / (mode.refresh_rate > 0 ? mode.refresh_rate : usual);
}

}  // namespace engine
