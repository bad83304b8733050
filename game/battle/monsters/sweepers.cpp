// Queen Pineapple and Madame Pearl, two bosses that sweep from side to side at the top of their arena and fire down
// into it. The second one fires more at once, and also sprays.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"
#include "game/tables/entity.h"

namespace game {

namespace {

// Moves and attacks independently: OnUpdate slides the body between left_ and right_, while Fight
// only waits and fires from wherever it is at that moment. Fight first works out the line, puts
// the body on it and lays three thorns, then loops over the attacks. Until Fight has set speed_ it
// is 0, so OnUpdate does not move the body.
class Sweeper : public ActingMonster {
  Act Fight() override {
    enum { Quick, Wide, Spray };
    constexpr float fromEdge = 5;
    const bool sprays = row().ControllerId == 30037;
    const WeaponData fence = GetWeaponData("WeaponId1"), quick = GetWeaponData("WeaponId2");
    // Only the spraying boss has its fourth weapon looked up; for the other, spray is a stand-by
    // that is never fired.
    const WeaponData wide = GetWeaponData("WeaponId3"), spray = sprays ? GetWeaponData("WeaponId4") : quick;
    WeightRandomCount attacks(2);
    attacks.Add(Quick, 10), attacks.Add(Wide, 10);
    if (sprays) attacks.Add(Spray, 10);

    const BattlePlayerState& hero = *battle().player;
    const vec2 middle = hero.BarrierActive ? hero.BarrierCenter : position();
    const std::vector<float>& half = row().BlockRange1;
    // front() and back() below need at least one value. The first is half the width and the last
    // half the height, so a single value makes a square.
    if (half.empty()) throw std::invalid_argument("it has no BlockRange1");
    // Half a width of 12 around x = 0 gives a line from -7 to 7.
    left_ = middle.x - half.front() + fromEdge, right_ = middle.x + half.front() - fromEdge;
    speed_ = float(GetParam("MoveSpeedRatio")) * row().MoveSpeed;
    goesRight_ = chance().pick(0, 2) == 0;
    const float top = middle.y + half.back() - fromEdge;
    at() = {position().x, top};
    co_await NextStep();
    NavmeshEnable(false);                              // so that nobody pushes it off its line
    constexpr float warned = 1, thorns[] = {5, 7, 9};  // thorns: distances below it
    for (const float below : thorns) {
      battle().view.ShowWarningCircle({middle.x, top - below}, ReachOf(fence), warned);
    }
    co_await Wait(warned);
    // The same spots as the circles, one second later.
    for (const float below : thorns) Fire(fence, {middle.x, top - below});

    constexpr float down = 180;
    for (;;) {
      co_await Wait(chance().range(1, 2));
      switch (attacks.GetRandom()) {
        case Quick:
          // The spraying boss fires 7 * 3 = 21 shots in 2.8 seconds, the other 10 in 3.5.
          for (int i = 0; i < (sprays ? 7 : 10); ++i) {
            co_await Wait(sprays ? 0.4f : 0.35f);
            FireFan(quick, position(), down, sprays ? 3 : 1, 15);
          }
          break;
        case Wide:
          for (int i = 0; i < 3; ++i) {
            co_await Wait(0.5f);
            // Seven shots have six gaps of 15 degrees, so they span 90, from 135 to 225.
            FireFan(wide, position(), down, 7, 15);
          }
          break;
        case Spray:
          for (int i = 0; i < 20; ++i) {
            co_await Wait(0.1f);
            FireFan(spray, position(), down + float(chance().pick(-45, 45)), 1, 0);
          }
          break;
      }
    }
  }

  void OnUpdate(float deltaTime) override {  // moves whatever else it does, even while it dies
    ActingMonster::OnUpdate(deltaTime);
    at().x += (goesRight_ ? speed_ : -speed_) * deltaTime;
    // Sets the direction instead of reversing it, so a body still past the edge on the next step
    // does not turn back outwards.
    if (at().x > right_) goesRight_ = false;
    if (at().x < left_) goesRight_ = true;
  }
  // A reference into the battle's own list of positions: writing to it moves the body.
  vec2& at() { return battle().go->bodies.at[size_t(data().Index)]; }

  float left_ = 0, right_ = 0, speed_ = 0;
  bool goesRight_ = false;
};
// One class serves both; Fight tells them apart by ControllerId.
AT_START(registerController<Sweeper>(30036, "Death") && registerController<Sweeper>(30037, "Death"));

}  // namespace

}  // namespace game
