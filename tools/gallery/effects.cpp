// Repeats all effects of the table Fx, and the warnings: ./play --gallery effects. Add the number of an effect to see
// it larger.
#include "game/arena/battle_scene.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/stats.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/wall.h"

namespace game {

namespace {

// Starts every row of the table in a cell of its own and repeats them all in rounds of 3 seconds.
// show must run before the first frame, because it fills all_, in which frame looks up effects by
// id. Each frame updates the battle and moves three of the effects; once wait_ has run out, all
// are ended and started anew.
class EffectsPage final : public Component {
 public:
  void show(const std::string& number) {
    for (const FxRow& row : CsvAssistant::GetFxCsv().GetTable()) {
      all_.push_back({row.ID, wall_.add(std::to_string(row.ID) + " " + row.Desc)});
    }
    wall_.look(number);
    battle_.camera->Boundary = vec2(1000);
    // Sets both the state and the body, so that they agree on the position.
    battle_.player->Position = battle_.go->bodies.at[size_t(battle_.player->PlayerGoIndex)] = {0, 20};
  }

 protected:
  void frame(float dt) override {
    if (dt <= 0) return;
    battle_.Update(dt);
    for (const int trail : {1043, 3131, 3132}) {
      const One& one = *std::ranges::find(all_, trail, &One::id);
      // wait_ falls from 3 to 0, so the angle goes from 360 degrees to 0: one circle of radius 1.5
      // in each round.
      scene_.MoveFx(one.shown, one.at + 1.5f * MathVek::GetDirection(120 * wait_));
    }
    if ((wait_ -= dt) > 0) return;
    wait_ = 3;
    for (One& one : all_) {
      scene_.EndFx(one.shown);
      one.shown = start(one.id, one.at);
    }
  }

 private:
  FxHandle start(int id, vec2 at) {
    constexpr vec2 up(0, 1);
    switch (id) {
      case 1033:
        // Grows from 1 to 4 within 2 seconds, so it is complete before the next round begins.
        return scene_.ShowWarningBox(
            {.at = at - up * 2.f, .start = {1.5f, 1}, .finish = {1.5f, 4}, .angle = 30, .seconds = 2});
      case 1034:
        return scene_.ShowWarningCircle(at, 2, 2);
      case 1038:
        return scene_.ShowWarningHollowCircle(at, 2, 2, 1);
      case 1039:
        return scene_.ShowWarningSector(at - up * 2.f, up, 2, 1);
      default:
        return scene_.ShowFx({.id = id, .at = at});
    }
  }

  struct One {
    int id;
    vec2 at;
    FxHandle shown = 0;
  };
  Wall wall_{{7, 7}, 4};
  BattleScene scene_;
  Battle battle_{{}, scene_};
  std::vector<One> all_;
  float wait_ = 0;
};

void open(std::string number) { create("Effects").add<EffectsPage>().show(number); }

AT_START(addPage({"effects", "all effects and warnings; add the number of one to see it larger", open}));

}  // namespace
}  // namespace game
