// Pages that show parts of the game without playing up to them: ./play --gallery crowd. To add one:
//
//   void open(std::string argument) { … }     called with the tables loaded and an empty scene
//   AT_START(addPage({"crowd", "monsters, bullets and pickups at their limits", open}));
#pragma once

#include <string>
#include <string_view>

#include "engine/base/at_start.h"

struct Page {
  std::string_view name, about;
  void (*open)(std::string argument);  // argument: the text after the page's name; may be empty
};
bool addPage(Page page);
