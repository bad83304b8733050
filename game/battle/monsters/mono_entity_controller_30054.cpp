// A tree that fights sitting, until all bosses together have lost enough health. Then it gets up and walks, and what it
// did before comes thicker: roots out of the ground below the hero, whirling leaves, and a push for whoever is near.
#include <cmath>

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// What differs between the two ways of fighting. The acts read it through phase_, so one set of
// code serves both.
struct Phase {
  bool walks;
  float near;  // he is pushed from so close
  int roots;
  // Must not be less than 0.5, since Roots spends that much of it on the warning.
  float betweenRoots;
  int pushes;
  const char *rests, *plunges, *presses, *pullsOut, *heaves, *shoves, *dies;  // animations
};
constexpr Phase Sitting{false,       7.5f,        3,           0.8f,      1,         "Skill01_2",
                        "Skill12_1", "Skill12_2", "Skill12_3", "Skill14", "Skill13", "Death11"};
constexpr Phase Standing{true,        10,          5,           0.8f / 1.5f, 3,         "Move",
                         "Skill02_1", "Skill02_2", "Skill02_3", "Skill04",   "Skill03", "Death01"};

// Fight rests, checks whether to get up, then picks one attack by distance and chance. The acts
// take weapons by reference, which holds because Fight awaits them while its locals live.
class MonoEntityController30054 : public ActingMonster {
  Act Fight() override {
    const WeaponData root = GetWeaponData("WeaponId1"), leaf = GetWeaponData("WeaponId2");
    const WeaponData push = GetWeaponData("WeaponId3");
    // Without DoCall the crowd is empty, with a count of 0 and a limit of -1, so the loop can use
    // the same Call either way.
    const auto crowdOf = [this](const std::string& phase) {
      if (GetParam("DoCall") <= 0) return Crowd{0, 0, -1, false};
      const int id = int(GetParam("CallId" + phase)), count = int(GetParam("CallCount" + phase));
      return Crowd{id, count, int(GetParam("CallMaxCount")), false};
    };
    Crowd crowd = crowdOf("1"), others = crowdOf("2");
    int leaves = leaf.row->Trajectory;
    enter(Sitting);
    co_await NextStep();  // by now all bosses are there
    const auto all = battle().bosses->GetBossHpInfo();
    // Rounded up and compared with less than: a share of 0.5 of 1001 gives 501, so it gets up at
    // 500. Without health info the limit is 0.
    const float getsUpBelow = all ? std::ceil(float(GetParam("changeHp")) * float(all->totalMaxHp)) : 0;

    for (float rested = 0;;) {
      // Time already spent on heaving while sitting counts as rest: after an animation of 1.2
      // seconds only 0.8 remain.
      co_await Rest(2 - rested);
      rested = 0;
      const auto now = battle().bosses->GetBossHpInfo();
      // Looked at only between attacks, so none is cut short, and only while sitting, so it gets
      // up once.
      if (!phase_->walks && now && float(now->remainingHp) < getsUpBelow) {
        PlayAnimation("Skill01_1", false);
        co_await AnimationEnd();
        enter(Standing);
        crowd = others;
        // Half as many again, with halves rounded up: 3 become 5, 4 become 6.
        leaves = (3 * leaves + 1) / 2;
        continue;
      }
      if (glm::distance(battle().player->Position, position()) < phase_->near) {
        co_await Push(push);
      } else if (chance().pick(0, 2) == 1) {
        co_await Heave(leaf, leaves);
        if (!phase_->walks) rested = GetAnimationTime(phase_->heaves);
      } else {
        co_await Together(Together(Roots(root), Press()), Call(crowd, 2));
      }
    }
  }

  // Must run before any act, as they all read phase_.
  void enter(const Phase& phase) {
    phase_ = &phase;
    m_deadAnimationName = phase.dies;
    PlayAnimation(phase.rests, true);
  }

  Act Rest(float seconds) {
    if (phase_->walks) return Together(Pause(seconds), WalkTo(AnotherPlace()));
    return Pause(seconds);
  }
  Act Pause(float seconds) { co_await Wait(seconds); }

  Act Roots(const WeaponData& root) {  // where he was half a second before
    for (int i = 0; i < phase_->roots; ++i) {
      // Together with the warning this makes one interval: 0.3 and 0.5 seconds when sitting, about
      // 0.03 and 0.5 when standing.
      co_await Wait(phase_->betweenRoots - 0.5f);
      const vec2 at = battle().player->Position - vec2(0, 1.1f);
      battle().view.ShowWarningHollowCircle(at, 0.5f, 1.5f, 1);
      co_await Wait(0.5f);
      Fire(root, at);
    }
    PlayAnimation(phase_->pullsOut, false);
    AddAnimation(phase_->rests, true, 0);
  }
  Act Press() {
    constexpr int rootSound = 201;
    PlayAnimation(phase_->plunges, false);
    co_await AnimationEnd();
    battle().view.PlaySound(rootSound);
    PlayAnimation(phase_->presses, false);
  }

  Act Heave(const WeaponData& leaf, int count) {
    constexpr float spread = 13, swing = 10;
    constexpr int leafSound = 220;
    PlayAnimation(phase_->heaves, false);
    AddAnimation(phase_->rests, true, 0);
    co_await Wait(0.6f * phase_->betweenRoots);
    battle().view.PlaySound(leafSound);
    for (int i = 0; i < count; ++i) {
      const vec2 beside(chance().range(-spread, spread), chance().range(-spread, spread));
      const vec2 to = battle().player->Position + beside, way = MathVek::normalised(to - position());
      // At right angles to the way, on alternating sides, so that the leaves curve in from both.
      // For a way of (1, 0), even ones bend through (0, -10) from the tree and odd ones through
      // (0, 10).
      const vec2 side = i % 2 == 0 ? vec2(way.y, -way.x) : vec2(-way.y, way.x);
      Fire(leaf, position(), BulletParam_Bezier{.Target = to, .Middle = position() + swing * side});
    }
    co_await AnimationEnd();
  }

  Act Push(const WeaponData& push) {
    PlayAnimation(phase_->shoves, true);
    // Following has no end of its own; the shoving ends it.
    if (phase_->walks) return Together(Shove(push), Follow(INFINITY));
    return Shove(push);
  }
  Act Shove(const WeaponData& push) {  // to both sides, or only to his
    constexpr vec2 sides[] = {{6, 0}, {-5.4f, 0}};
    for (int i = 0; i < phase_->pushes; ++i) {
      co_await Wait(0.1f);
      // Kept from the warning to the strike, so the blow lands on the side that was shown even if
      // the hero has crossed over by then.
      const bool right = ToPlayer().x > 0;
      const auto strikes = [=, this](vec2 side) { return !phase_->walks || right == (side.x > 0); };
      for (const vec2 side : sides) {
        if (strikes(side)) battle().view.ShowWarningSector(position() + side / 2.f, side, 0.2f, 3);
      }
      co_await Wait(0.6f);
      for (const vec2 side : sides) {
        if (strikes(side)) Fire(push, position() + side);
      }
      co_await Wait(0.3f);
    }
    PlayAnimation(phase_->rests, true);
  }

  // Points at one of the two constants above, so it stays valid once enter has set it.
  const Phase* phase_ = nullptr;
};
const bool known = ClassHelper::registerClass<MonoEntityController, MonoEntityController30054>(30054);

}  // namespace

}  // namespace game
