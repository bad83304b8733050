// For tools that draw one picture and end. Its file is the first of the words behind the program's name.
#pragma once

#include <cstdio>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/app/options.h"
#include "engine/app/routine.h"
#include "engine/render/picture.h"

inline std::vector<std::string> words;  // without the engine's options
inline bool fine = true;                // set to false by whoever finds a fault: the program then fails

inline void takePicture() {  // the last that a routine does
  fine = engine::savePicture(words[0]) && fine;
  engine::quit();
}

// What main() does: reads the options, takes those of the tool itself, and draws. `missing` is asked for too few words.
inline int drawPicture(
    int count, char** given, size_t least, const char* missing, engine::Routine (*draw)(),
    void (*takeOwn)() = [] {}) try {
  words.assign(given + 1, given + count);
  engine::Start start = engine::takeOptions(words);
  start.headless = true;
  takeOwn();
  if (words.size() < least) throw std::invalid_argument(missing);
  const auto begin = [draw] { engine::start(draw()); };
  return engine::run(start, engine::Delegate<>::with({}, begin)) == 0 && fine ? 0 : 1;
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 1;
}
