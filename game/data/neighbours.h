// Functions that the player's data need from subsystems above them.
//
// Each owner fills in its functions with a constant in its own .cpp, before main():
//
//   AT_START(neighbours().isGuideDone = [](int step) { return GuideManager::… ; });
//
// Until then, the defaults below answer as if the game had no such subsystem.
#pragma once

#include <functional>
#include <memory>

#include "engine/base/at_start.h"
#include "game/data/item_data.h"
#include "game/protocol/messages.h"
#include "game/protocol/values.h"

namespace game {

enum class SystemType {  // features that unlock step by step; the values are rows of the FunctionCfg table
  None = 1,
  Page_Talent,
  Page_Shop,
  Page_Equip,
  ChapterBoxPurchase,
  Carnival7Days,
  OfflineEarn,
  Page_Shop_DailyStore,
  Page_Challenge,
  QuickOfflineEarns,
  InGameLotteryPanelSkillAnimation,
  LevelInvest,
  PackPush,
  Task,
  MissionBox,
  FirstPayReward,
  DailyPurchase,
  DailyMission,
  DailyMission_Gold,
  Achievement,
  MonthCard
};

struct Neighbours {
  // Sends a request to the game server. `busy` covers the screen meanwhile. The code is 0 if all went well; the changes
  // are then in the player's data already. With another code there may be no answer.
  using Answered = std::function<void(const Message* answer, int code)>;
  std::function<void(std::shared_ptr<Message> request, bool busy, Answered answered)> ask =
      [](std::shared_ptr<Message>, bool, const Answered& answered) { answered(nullptr, NotConnect); };

  std::function<void()> signInSoon = [] {};  // after a request without an answer

  // Limited offers.
  std::function<void(int from, int to)> levelChanges = [](int, int) {};
  std::function<void(int days)> loginDaysChange = [](int) {};

  std::function<void()> refreshUserProperties = [] {};                   // analytics
  std::function<bool(int step)> isGuideDone = [](int) { return true; };  // tutorial
  std::function<int()> extraQuickEarnings = [] { return 0; };            // from month cards
  std::function<bool(int adapter)> isAdapterLoaded = [](int) { return false; };
  bool isAdLoaded() const { return isAdapterLoaded(0); }  // whether any advert is loaded

  // Features.
  std::function<bool(SystemType)> isUnlocked = [](SystemType) { return true; };
  std::function<std::string(SystemType)> lockText = [](SystemType) { return std::string(); };  // what unlocks it

  std::function<void()> forgetPlayer = [] {};  // called when another player signs in: see game/flow/another_player.cpp
};

inline Neighbours& neighbours() {  // constants of other files fill it, so it must exist before them
  static Neighbours only;
  return only;
}

}  // namespace game
