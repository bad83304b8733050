// What the panel manager and the common widgets ask of subsystems beside and above them.
//
// Each owner fills in its functions with a constant of its own .cpp, before main():
//
//   AT_START(uiNeighbours().tellGuide = [](WindowID window, bool open) { … });
//
// Until it has come, the answers below are those of a game without it.
#pragma once

#include <functional>
#include <vector>

#include "engine/base/at_start.h"
#include "engine/scene/object.h"
#include "game/data/item_data.h"
#include "game/data/neighbours.h"
#include "game/tables/window_id.h"

namespace game {

struct UINeighbours {
  std::function<void(WindowID window, bool open)> tellGuide = [](WindowID, bool) {};  // the tutorial

  // Features that open step by step. One that isn't built yet is neither announced nor taught.
  std::function<bool(SystemType feature)> isFeatureBuilt = [](SystemType) { return true; };

  std::function<vec3()> mainTop = [] { return vec3(0); };  // where the pages of the main screen begin and end
  std::function<vec3()> mainBottom = [] { return vec3(0); };

  std::function<bool()> isInBattle = [] { return false; };
  std::function<bool()> isChallenge = [] { return false; };  // the running battle

  std::function<int(int itemId)> countOf = [](int) { return 0; };           // how many the player has
  std::function<vec3(int itemId)> counterOf = [](int) { return vec3(0); };  // where the currency bar shows that

  std::function<float(int itemId)> hourlyEarnings = [](int) { return 0.f; };  // while he is away
  std::function<float()> earningsBonus = [] { return 0.f; };                  // of the month card, as a share

  // Opens the page of a piece of equipment. False: there is none, and its name and description will do.
  std::function<bool(int equipId)> showEquip = [](int) { return false; };

  // Shows the currencies as they were before the player got these.
  std::function<void(const std::vector<DropItemData>& items)> rollBackCurrency = [](const auto&) {};
};

inline UINeighbours& uiNeighbours() {  // constants of other files fill it, so it has to exist before them
  static UINeighbours only;
  return only;
}

}  // namespace game
