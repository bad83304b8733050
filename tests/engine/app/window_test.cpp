// The window and the command line, which start a run by hand. The window uses a video driver without a screen.
#include "engine/app/window.h"

#include <SDL2/SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/options.h"
#include "engine/app/routine.h"
#include "engine/base/log.h"
#include "tests/heard.h"

using namespace engine;

namespace {

void push(SDL_Event event) { SDL_PushEvent(&event); }
// The fields that are not named in these events are zero.
void pushWindow(uint8_t what) { push({.window = {.type = SDL_WINDOWEVENT, .event = what}}); }
void pushKey(uint32_t type, SDL_Keycode key) { push({.key = {.type = type, .keysym = {.sym = key}}}); }
void pushMouse(uint32_t type, int x, int y) {
  push({.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = x, .y = y}});
}

// Runs in the Update phase of each frame and writes down what has arrived: kind and place of each
// pointer event, then the control key. "gone" means that the key went down and up again before
// this frame and is still reported as pressed.
void listen(float) {
  for (const PointerEvent& event : pointerEvents()) {
    heard += std::to_string(int(event.kind)) + "@" + std::to_string(int(event.at.x)) + "," +
             std::to_string(int(event.at.y)) + " ";
  }
  if (keyDown(keys::LeftControl)) heard += keyHeld(keys::LeftControl) ? "control " : "control, gone ";
  if (keyDown('q')) quit();
}

void begin() {
  hang(Phase::Update, Delegate<float>::to<&listen>());
  onPause += Delegate<bool>::with({}, [](bool away) { heard += away ? "leaves " : "returns "; });
  // Drops what SDL has queued while the window was opened, so that only the events pushed below
  // are heard.
  SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
  SDL_SetWindowSize(window(), 1000, 960);  // twice as wide as the picture in it
  // Minimized and hidden both mean that the player is away, but onPause may tell it only once.
  pushWindow(SDL_WINDOWEVENT_MINIMIZED);
  pushWindow(SDL_WINDOWEVENT_HIDDEN);
  pushWindow(SDL_WINDOWEVENT_RESTORED);
  // The picture of 1080x1920 is shown at half size, 540 wide, with a margin of (1000 - 540) / 2 =
  // 230 on each side. So 500,480 becomes (500 - 230) * 2 = 540 and 960. The next one, at 230,960,
  // is the lower left corner and becomes 0,0, as the game counts y from below.
  pushMouse(SDL_MOUSEBUTTONDOWN, 500, 480);
  pushMouse(SDL_MOUSEBUTTONUP, 230, 960);
  pushKey(SDL_KEYDOWN, SDLK_LCTRL);
  pushKey(SDL_KEYUP, SDLK_LCTRL);
  pushKey(SDL_KEYDOWN, SDLK_q);
}

}  // namespace

TEST(Windows, BringPointersKeysAndPausesToTheNextFrame) {
  heard.clear();
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  EXPECT_EQ(engine::run({.screen = {1080, 1920}}, Delegate<>::to<&begin>()), 0);
  EXPECT_EQ(heard, "leaves returns 0@540,960 2@0,0 control, gone ");
}

namespace {

// Two gamepads: one is there, one comes late and is pulled out while it steers.
Routine playWithPads() {
  // Plugs in a virtual pad and returns its index, needed to pull it out, and its handle, needed to
  // steer it. The text is kept as a bare pointer until the pad shakes, so it must live as long as
  // the pad; string literals do.
  const auto attach = [](const char* shakes) {
    SDL_VirtualJoystickDesc pad{.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION,
                                .type = SDL_JOYSTICK_TYPE_GAMECONTROLLER,
                                .naxes = SDL_CONTROLLER_AXIS_MAX,
                                .nbuttons = SDL_CONTROLLER_BUTTON_MAX,
                                .userdata = const_cast<char*>(shakes)};
    // SDL calls this with strength 0 to end the shaking, which is not noted. Returning 0 reports
    // success.
    pad.Rumble = [](void* what, uint16_t strength, uint16_t) {
      if (strength > 0) heard += static_cast<const char*>(what);
      return 0;
    };
    const int index = SDL_JoystickAttachVirtualEx(&pad);
    return std::pair(index, SDL_JoystickOpen(index));
  };
  // Writes the stick in hundredths, whether the left button of the cross is held, and whether a
  // gamepad was used last.
  const auto say = [](const char* what) {
    heard += what + std::string(" ") + std::to_string(std::lround(stick().x * 100)) + "," +
             std::to_string(std::lround(stick().y * 100)) + (keyHeld(keys::PadLeft) ? " left" : "") +
             (lastUsed() == Device::Gamepad ? " pad; " : "; ");
  };
  // A tenth of a second, 6 frames, gives the events time to pass through SDL and the input.
  const auto settle = [] { return realSeconds(0.1f); };
  SDL_Joystick* first = attach("first shakes; ").second;
  co_await settle();
  say("still");
  // SDL counts this axis downwards, so its negative end must arrive as 100 upwards.
  SDL_JoystickSetVirtualAxis(first, SDL_CONTROLLER_AXIS_LEFTY, -32767);
  co_await settle();
  say("up");
  const auto [index, late] = attach("late shakes; ");
  // About 6 % of the full way. This must not take the stick from the first pad.
  SDL_JoystickSetVirtualAxis(late, SDL_CONTROLLER_AXIS_LEFTX, 2000);  // it only trembles
  co_await settle();
  say("still up");
  SDL_JoystickSetVirtualButton(late, SDL_CONTROLLER_BUTTON_DPAD_LEFT, 1);
  co_await settle();
  say("cross");
  // The button has made the late pad the one in use, so only that one may shake.
  vibrate(1, 0.1f);
  // Added only now, so that it hears nothing but the loss of the pad. Losing the pad in use has to
  // count like losing the focus, and the stick must read 0,0 afterwards although the first pad
  // still points up.
  onFocus += Delegate<bool>::with({}, [](bool focused) { heard += focused ? "" : "pauses "; });
  SDL_JoystickClose(late);
  SDL_JoystickDetachVirtual(index);
  co_await settle();
  say("gone");
  quit();
}

}  // namespace

TEST(Gamepads, SteerComeAndGo) {
  heard.clear();
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");  // no window has the focus here
  EXPECT_EQ(engine::run({.screen = {1080, 1920}}, Delegate<>::with({}, [] { start(playWithPads()); })), 0);
  EXPECT_EQ(heard,
            "still 0,0; up 0,100 pad; still up 0,100 pad; cross 0,100 left pad; late shakes; pauses gone 0,0 pad; ");
}

TEST(Options, OfTheEngineAreTakenAndOthersLeft) {
  std::vector<std::string> options{"--headless", "--server",  "x",        "--seed", "18446744073709551615",
                                   "--screen",   "1080x2400", "--script", "a b"};
  // Takes the options it knows, with their values, out of the list; what remains keeps its order.
  // The seed given is the greatest number of 64 bits.
  const Start start = takeOptions(options);
  EXPECT_TRUE(start.headless);
  EXPECT_EQ(start.seed, UINT64_MAX);
  EXPECT_EQ(start.screen, ivec2(1080, 2400));
  EXPECT_EQ(start.script, "a b");
  EXPECT_THAT(options, testing::ElementsAre("--server", "x"));

  // A missing value, a sign, trailing letters, a size without height or width and an empty path
  // are refused. So is --headless alone, which is accepted above beside --script.
  const std::vector<std::string> wrong[] = {{"--seed"},           {"--seed", "-1"},    {"--seed", "1x"},
                                            {"--screen", "1080"}, {"--screen", "0x5"}, {"--data", ""},
                                            {"--headless"}};
  // Each list is copied, because takeOptions() changes the one it gets.
  for (auto words : wrong) EXPECT_THROW(takeOptions(words), std::invalid_argument) << testing::PrintToString(words);
}
