// Places to look at what the game shows, without playing one's way there: ./play --gallery crowd. To add one:
//
//   void open(std::string argument) { … }     the tables are read, the tree is empty
//   AT_START(addPage({"crowd", "monsters, bullets and pickups at their limits", open}));
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/at_start.h"

struct Page {
  std::string_view name, about;
  void (*open)(std::string argument);  // what stands behind its name, or nothing
};
bool addPage(Page page);
const std::vector<Page>& pages();
