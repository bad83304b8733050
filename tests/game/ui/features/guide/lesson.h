// A tutorial of one step, usually about a button in the middle of the screen.
#pragma once

#include "game/features/guide/guide_manager.h"
#include "game/features/guide/guide_neighbours.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "tests/game/data/player.h"
#include "tests/game/panels/widgets/finger.h"

namespace game {

class Lesson {
 public:
  // Columns of the guide table and their cells, separated by spaces: "showDelay", "300".
  explicit Lesson(Object& canvas, const std::string& columns = "", const std::string& cells = "",
                  const std::string& target = "button")
      : player{{"guide", "id guideGroup guideTrigger guideTarget " + columns, {"11 1 99:now " + target + " " + cells}}},
        button(show<ButtonCtrl>("UI/Common/Button/Yellow", canvas)) {
    button.onClick = Delegate<>::with({}, [this] { ++clicks; });
    guideNeighbours().track = [this](int, int, std::string_view step) { told += std::string(step) + " "; };
    manager.Init(2);
    manager.InitGuideData();
    manager.RegisterGuideTarget("button", &button.object());
  }
  ~Lesson() {
    UIManager::Instance().Reset(-1);
    manager.Reset(2);
    guideNeighbours() = others_;
    stopAllRoutines();
  }
  void begin() {
    manager.TriggerCustomString("now");
    pass(5);
    told.clear();  // "START SHOW "
  }

  Player player;
  GuideManager& manager = GuideManager::Instance();
  ButtonCtrl& button;
  std::string told;  // events for analytics
  int clicks = 0;    // of the button

 private:
  const GuideNeighbours others_ = guideNeighbours();
};

}  // namespace game
