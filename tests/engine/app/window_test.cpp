// The window and the command line: how a run is begun by hand. The window opens on a video driver without a screen.
#include "engine/app/window.h"

#include <SDL2/SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/options.h"
#include "engine/base/log.h"

using namespace engine;

namespace {

std::string heard;

void push(SDL_Event event) { SDL_PushEvent(&event); }
void pushWindow(uint8_t what) { push({.window = {.type = SDL_WINDOWEVENT, .event = what}}); }
void pushKey(uint32_t type, SDL_Keycode key) { push({.key = {.type = type, .keysym = {.sym = key}}}); }
void pushMouse(uint32_t type, int x, int y) {
  push({.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = x, .y = y}});
}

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
  SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
  SDL_SetWindowSize(window(), 1000, 960);  // twice as wide as the picture in it
  pushWindow(SDL_WINDOWEVENT_MINIMIZED);
  pushWindow(SDL_WINDOWEVENT_HIDDEN);
  pushWindow(SDL_WINDOWEVENT_RESTORED);
  pushMouse(SDL_MOUSEBUTTONDOWN, 500, 480);
  pushMouse(SDL_MOUSEBUTTONUP, 230, 960);
  pushKey(SDL_KEYDOWN, SDLK_LCTRL);
  pushKey(SDL_KEYUP, SDLK_LCTRL);
  pushKey(SDL_KEYDOWN, SDLK_q);
}

}  // namespace

TEST(Windows, BringPointersKeysAndPausesToTheNextFrame) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  EXPECT_EQ(engine::run({.screen = {1080, 1920}}, Delegate<>::to<&begin>()), 0);
  EXPECT_EQ(heard, "leaves returns 0@540,960 2@0,0 control, gone ");
}

TEST(Options, OfTheEngineAreTakenAndOthersLeft) {
  std::vector<std::string> options{"--headless", "--server",  "x",        "--seed", "18446744073709551615",
                                   "--screen",   "1080x2400", "--script", "a b"};
  const Start start = takeOptions(options);
  EXPECT_TRUE(start.headless);
  EXPECT_EQ(start.seed, UINT64_MAX);
  EXPECT_EQ(start.screen, ivec2(1080, 2400));
  EXPECT_EQ(start.script, "a b");
  EXPECT_THAT(options, testing::ElementsAre("--server", "x"));

  const std::vector<std::string> wrong[] = {{"--seed"},           {"--seed", "-1"},    {"--seed", "1x"},
                                            {"--screen", "1080"}, {"--screen", "0x5"}, {"--data", ""},
                                            {"--headless"}};
  for (auto words : wrong) EXPECT_THROW(takeOptions(words), std::invalid_argument) << testing::PrintToString(words);
}
