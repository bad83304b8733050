// All tests run in one process, in any order: before each of them the game begins anew.
#include <gtest/gtest.h>

#include "engine/app/run.h"
#include "engine/base/added_content.h"
#include "engine/base/assets.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "game/data/data_center.h"
#include "game/data/neighbours.h"
#include "game/data/server_clock.h"
#include "game/events/event_dispatcher.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_neighbours.h"
#include "game/flow/module_center.h"
#include "game/framework/services.h"
#include "game/net/audience.h"
#include "game/panels/ui_neighbours.h"
#include "tests/game/tables/changes.h"

namespace game {

namespace {

// The connections between subsystems, which tests may replace.
auto connections() {
  return std::tie(neighbours(), services(), uiNeighbours(), guideNeighbours(), battleNeighbours(), audience(),
                  EventManager::Dispatcher());
}

// Starts the game, forgets the last player, and ends the game.
void beginAnew() {
  static const std::tuple<Neighbours, Services, UINeighbours, GuideNeighbours, BattleNeighbours, Audience,
                          EventDispatcher>
      first = connections();
  connections() = first;
  restoreTables();
  GameUtils::TimeMgr::synDeltaTime = 0;
  const auto play = [] {
    ModuleCenter::Instance().Awake();
    DataCenter::Instance().LoadAll();
    neighbours().forgetPlayer();
    ModuleCenter::Instance().Destroy();
    quit();
  };
  run({.headless = true}, Delegate<>::with({}, play));
  connections() = first;  // drops what the modules have set
  deliverLog();
  onLog.clear();
  finishLoading(true);
  setContentFolder("build/content");
  addedContent().clear();
  unloadUnused();  // other tests may have loaded other things under the same names
}

struct Listener : testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override { beginAnew(); }
};
AT_START(testing::UnitTest::GetInstance()->listeners().Append(new Listener));

}  // namespace
}  // namespace game
