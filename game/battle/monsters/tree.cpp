// Grandmother Bark, a tree that fights sitting until all bosses together have lost enough health, or until nobody has
// hurt it for long. Then it gets up and walks, and its attacks get stronger: roots from the ground under the hero,
// whirling leaves, and a push if the hero is near.
#include <cmath>

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// Fights in two phases told apart by stands_, which picks the animation of each Move pair and sets
// the reach, number and pace of the attacks. Fight loops: pause, check whether to get up, then
// push a near hero or let skills pick between roots and leaves. It gets up once and never sits
// down again. Attacks are Acts that Fight awaits, some of them running side by side through
// Together.
struct Move {  // an animation
  const char *sitting, *standing;
};
constexpr Move Rest{"Skill01_2", "Move"}, Fall{"Death11", "Death01"}, Heave{"Skill14", "Skill04"};
constexpr Move Plunge{"Skill12_1", "Skill02_1"}, Press{"Skill12_2", "Skill02_2"}, PullOut{"Skill12_3", "Skill02_3"};
constexpr Move Shove{"Skill13", "Skill03"};
constexpr vec2 sides[] = {{6, 0}, {-5.4f, 0}};  // where its pushes strike

class WalkingTree : public ActingMonster {
  Act Fight() override {
    const WeaponData root = GetWeaponData("WeaponId1"), leaf = GetWeaponData("WeaponId2");
    const WeaponData push = GetWeaponData("WeaponId3");
    // The phase is the ending of the parameter names: "1" reads CallId1 and CallCount1. If DoCall
    // is 0 or less, these are not read at all.
    const auto crowdOf = [this](const std::string& phase) {
      if (GetParam("DoCall") <= 0) return Crowd{0, 0, -1, false};
      const int id = int(GetParam("CallId" + phase)), count = int(GetParam("CallCount" + phase));
      return Crowd{id, count, int(GetParam("CallMaxCount")), false};
    };
    enum { Spiking, Whirling };
    WeightRandomCount skills(WeightRandomCount::AnyCount, 2);
    Crowd crowd = crowdOf("1"), others = crowdOf("2");
    int leaves = leaf.row->Trajectory;
    deadAnimationName_ = Fall.sitting;
    co_await NextStep();  // by now all bosses exist
    const auto all = battle().bosses->GetBossHpInfo();
    // With changeHp 0.5 and 1001 health in total this is 501, so it gets up at 500 or less.
    // Without boss data it is 0, and only being ignored makes it rise.
    const float getsUpBelow = all ? std::ceil(float(GetParam("changeHp")) * float(all->totalMaxHp)) : 0;

    for (float rested = 0;;) {
      // The sitting whirl hands its animation's length over as rest: 1.2 seconds leave a pause of
      // 0.8. It counts for one pause only.
      co_await Pause(2 - rested);
      rested = 0;
      const auto now = battle().bosses->GetBossHpInfo();
      if (!stands_ && (IsIgnored() || (now && float(now->remainingHp) < getsUpBelow))) {
        PlayAnimation("Skill01_1", false);
        co_await AnimationEnd();
        stands_ = true;
        deadAnimationName_ = Fall.standing;
        crowd = others;
        // Half as many again, rounded up: 5 become 8, and 6 become 9.
        leaves = (3 * leaves + 1) / 2;
        Play(Rest, true);
        continue;
      }
      // Nearness goes first; skills is not asked for a push, so pushes do not count among its
      // picks.
      if (glm::distance(battle().player->Position, position()) < (stands_ ? 10 : 7.5f)) {
        co_await Push(push);
      } else if (skills.GetRandom() == Whirling) {
        co_await Whirl(leaf, leaves);
        if (!stands_) rested = GetAnimationTime(Heave.sitting);
      } else {
        co_await Together(Together(Spike(root), HoldOn()), Call(crowd, 2));
      }
    }
  }

  void Play(Move move, bool loop) { PlayAnimation(stands_ ? move.standing : move.sitting, loop); }
  void PlayOnce(Move move) {
    Play(move, false);
    // Queues the resting loop, so the tree does not stay in the last pose.
    AddAnimation(stands_ ? Rest.standing : Rest.sitting, true, 0);
  }

  Act Pause(float seconds) { return stands_ ? Together(Sit(seconds), WalkTo(AnotherPlace())) : Sit(seconds); }
  Act Sit(float seconds) { co_await Wait(seconds); }

  Act Spike(const WeaponData& root) {  // where the hero was half a second before
    const int count = stands_ ? 5 : 3;
    const float interval = stands_ ? 0.8f / 1.5f : 0.8f;
    for (int i = 0; i < count; ++i) {
      // This wait and the half second of warning below add up to interval, which must therefore
      // not drop below 0.5. Sitting waits 0.3 seconds here, standing about 0.03.
      co_await Wait(interval - 0.5f);
      const vec2 at = battle().player->Position - vec2(0, 1.1f);
      battle().view.ShowWarningHollowCircle(at, 0.5f, 1.5f, 1);
      co_await Wait(0.5f);
      Fire(root, at);
    }
    PlayOnce(PullOut);
  }
  Act HoldOn() {
    constexpr int rootSound = 201;
    Play(Plunge, false);
    co_await AnimationEnd();
    battle().view.PlaySound(rootSound);
    Play(Press, false);
  }

  Act Whirl(const WeaponData& leaf, int count) {
    constexpr float spread = 13, swing = 10;
    constexpr int leafSound = 220;
    PlayOnce(Heave);
    co_await Wait(stands_ ? 0.32f : 0.48f);
    for (int i = 0; i < count; ++i) {
      battle().view.PlaySound(leafSound);
      const float z = chance().range(-spread, spread), x = chance().range(-spread, spread);
      const vec2 beside(x, z);
      // Targets lie in a square reaching 13 to each side of the hero.
      const vec2 to = battle().player->Position + beside, way = MathVek::normalised(to - position());
      // Even leaves swing out to the right of their way and odd ones to the left. For a target
      // straight above, the middle points lie 10 to the right or left of the tree.
      const vec2 side = i % 2 == 0 ? vec2(way.y, -way.x) : vec2(-way.y, way.x);
      Fire(leaf, position(), BulletParam_Bezier{.Target = to, .Middle = position() + swing * side});
    }
    co_await AnimationEnd();
  }

  Act Push(const WeaponData& push) { return stands_ ? Together(Strike(push, 3), Follow(INFINITY)) : Strike(push, 1); }
  Act Strike(const WeaponData& push, int times) {  // sitting: to both sides; standing: only to the hero's
    Play(Shove, true);
    for (int i = 0; i < times; ++i) {
      co_await Wait(0.1f);
      // Settled before the warning and kept for the shot, so a hero who changes sides meanwhile
      // does not move the blow away from its sign. One strike takes 0.1 + 0.6 + 0.3 = 1 second.
      const bool right = ToPlayer().x > 0;
      const auto strikes = [=, this](vec2 side) { return !stands_ || right == (side.x > 0); };
      BattleView& view = battle().view;
      std::vector<std::pair<FxHandle, vec2>> signs;  // they move with the tree
      for (const vec2 side : sides) {
        if (strikes(side)) signs.emplace_back(view.ShowWarningSector(position() + side, side, 0.2f, 3), side);
      }
      for (float left = 0.6f; left > 0;) {
        for (const auto& [sign, side] : signs) view.MoveFx(sign, position() + side / 2.f);
        left -= co_await NextStep();
      }
      // The position is read again here, because a standing tree has walked on during the warning.
      for (const vec2 side : sides) {
        if (strikes(side)) Fire(push, position() + side);
      }
      co_await Wait(0.3f);
    }
    Play(Rest, true);
  }

  bool stands_ = false;
};
// Lists both animations of every Move pair, plus Skill01_1 for getting up.
AT_START(registerController<WalkingTree>(30054,
                                         "Death11 Death01 Skill01_1 Skill01_2 Skill12_1 Skill12_2 Skill12_3 "
                                         "Skill13 Skill14 Move Skill02_1 Skill02_2 Skill02_3 Skill03 Skill04"));

}  // namespace

}  // namespace game
