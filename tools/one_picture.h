// For tools that draw one picture and exit. The first argument of the program is the name of its file.
#pragma once

#include <cstdio>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/app/options.h"
#include "engine/app/routine.h"
#include "engine/render/picture.h"

inline std::vector<std::string> words;  // the arguments, without the engine's options
inline bool fine = true;                // set it to false to make the program fail
inline bool taken = false;              // whether the picture is saved

inline void takePicture() { taken = engine::savePicture(words[0]); }  // call it last in the routine

inline engine::Routine drawAndQuit(engine::Routine (*draw)()) {
  const engine::Run drawing = engine::start(draw());
  co_await engine::done(drawing);  // also if it throws
  engine::quit();
}

// The main() of such a tool: reads the engine's options and the tool's own, then draws. `missing`: error text if there
// are fewer than `least` arguments.
inline int drawPicture(
    int count, char** given, size_t least, const char* missing, engine::Routine (*draw)(),
    void (*takeOwn)() = [] {}) try {
  words.assign(given + 1, given + count);
  engine::Start start = engine::takeOptions(words);
  start.headless = true;
  takeOwn();
  if (words.size() < least) throw std::invalid_argument(missing);
  const auto begin = [draw] { engine::start(drawAndQuit(draw)); };
  return engine::run(start, engine::Delegate<>::with({}, begin)) == 0 && taken && fine ? 0 : 1;
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 1;
}
