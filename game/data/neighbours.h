// What the player's data ask of subsystems that stand above them.
//
// Each owner fills in its functions with a constant of its own .cpp, before main():
//
//   AT_START(neighbours().isGuideDone = [](int step) { return GuideManager::… ; });
//
// Until it has come, the answers below are those of a game without it.
#pragma once

#include <functional>
#include <memory>

#include "engine/base/at_start.h"
#include "game/data/item_data.h"
#include "game/protocol/messages.h"
#include "game/protocol/values.h"

namespace game {

enum class SystemType {  // features that open step by step, by their rows in the FunctionCfg table
  None = 1,
  Page_Talent,
  Page_Shop,
  Page_Equip,
  ChapterBoxPurchase,
  Carnival7Days,
  OfflineEarn,
  Page_Shop_DailyStore,
  Page_Challenge,
  QuickOffineEarns,
  InGameLotteryPanelSkilAnimation,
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
  // Sends a request to the game server; busy: the screen is covered meanwhile. The answer comes with a code of 0 when
  // all went well, and its changes are in the player's data by then. With another code there may be no answer.
  using Answered = std::function<void(const Message* answer, int code)>;
  std::function<void(std::shared_ptr<Message> request, bool busy, Answered answered)> ask =
      [](std::shared_ptr<Message>, bool, const Answered& answered) { answered(nullptr, NotConnect); };

  // Limited offers.
  std::function<void(int from, int to)> levelChanges = [](int, int) {};
  std::function<void(int days)> loginDaysChange = [](int) {};

  std::function<void()> refreshUserProperties = [] {};                   // analytics
  std::function<bool(int step)> isGuideDone = [](int) { return true; };  // tutorial
  std::function<int()> extraQuickEarnings = [] { return 0; };            // month cards
  std::function<bool(int adapter)> isAdapterLoaded = [](int) { return false; };
  bool isAdLoaded() const { return isAdapterLoaded(0); }  // any

  // Features.
  std::function<bool(SystemType)> isUnlocked = [](SystemType) { return true; };
  std::function<std::string(SystemType)> lockText = [](SystemType) { return std::string(); };  // what opens it

  std::function<void()> forgetPlayer = [] {};  // another one signs in: see game/flow/another_player.cpp
};

inline Neighbours& neighbours() {  // constants of other files fill it, so it has to exist before them
  static Neighbours only;
  return only;
}

}  // namespace game
