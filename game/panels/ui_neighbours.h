// Functions that the panel manager and the common widgets need from other subsystems.
//
// Each owner fills in its functions with a constant in its own .cpp, before main():
//
//   AT_START(uiNeighbours().tellGuide = [](WindowID window, bool open) { … });
//
// Until then, the defaults below answer as if the game had no such subsystem.
#pragma once

#include <functional>
#include <vector>

#include "engine/base/at_start.h"
#include "game/data/item_data.h"
#include "game/data/neighbours.h"
#include "game/tables/window_id.h"

namespace game {

struct UINeighbours {
  std::function<void(WindowID window, bool open)> tellGuide = [](WindowID, bool) {};  // informs the tutorial

  std::function<vec3()> mainTop = [] { return vec3(0); };  // the upper edge of the main screen's pages
  std::function<vec3()> mainBottom = [] { return vec3(0); };

  std::function<bool()> isInBattle = [] { return false; };
  std::function<bool()> isChallenge = [] { return false; };  // whether the running battle is a trial

  std::function<int(int itemId)> countOf = [](int) { return 0; };           // the number that the player owns
  std::function<vec3(int itemId)> counterOf = [](int) { return vec3(0); };  // where its counter is in the currency bar

  std::function<float(int itemId)> hourlyEarnings = [](int) { return 0.f; };  // while the player is away
  std::function<float()> earningsBonus = [] { return 0.f; };                  // from the month card, as a share

  // Opens the page for a piece of equipment. False: there is none, so show its name and description instead.
  std::function<bool(int equipId)> showEquip = [](int) { return false; };

  // Shows the amounts from before the player received these items.
  std::function<void(const std::vector<DropItemData>& items)> rollBackCurrency = [](const auto&) {};
};

inline UINeighbours& uiNeighbours() {  // constants of other files fill it, so it must exist before them
  static UINeighbours only;
  return only;
}

}  // namespace game
