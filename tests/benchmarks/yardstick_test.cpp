// The fixed battle again, written as plainly as its rules: one array for each kind, everybody compared with everybody.
// It shows the first frame in which the fast version differs.
#include "benchmarks/yardstick/yardstick.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <set>

using namespace yardstick;

namespace {

// The order of steps in frame() is part of the rules: a monster that falls in hit() still pushes
// its neighbours in moveMonsters(), and its successor first moves in the next frame. A slot keeps
// its index, and a new thing in it gets the next generation.
class Literal {
 public:
  explicit Literal(Counts counts) {
    for (uint32_t i = 0; i < uint32_t(counts.monsters); ++i) monsters_.push_back({newMonster({i, 0}, hero_)});
    for (uint32_t i = 0; i < uint32_t(counts.bullets); ++i) bullets_.push_back({newBullet({i, 0}, hero_)});
    for (uint32_t i = 0; i < uint32_t(counts.pickups); ++i) pickups_.push_back({newPickup({i, 0}, hero_)});
  }

  void frame() {
    hero_ += heroStep(frames_++);
    for (auto& [bullet, generation, struck] : bullets_) {
      bullet.at += bullet.velocity * dt;
      --bullet.ticks;
    }
    hit();
    moveMonsters();
    replaceFallen();
    movePickups();
  }

  uint64_t checksum() const {
    Checksum sum;
    for (uint32_t i = 0; i < monsters_.size(); ++i) {
      const auto& [monster, generation, push] = monsters_[i];
      sum.add(1, {i, generation}, monster.at, uint32_t(monster.hp));
    }
    for (uint32_t i = 0; i < bullets_.size(); ++i) {
      const auto& [bullet, generation, struck] = bullets_[i];
      // A budget of 2 with 45 ticks left gives 2045, so the two can't be mistaken for each other
      // while the ticks stay below 1000.
      sum.add(2, {i, generation}, bullet.at, uint32_t(bullet.budget * 1000 + bullet.ticks));
    }
    for (uint32_t i = 0; i < pickups_.size(); ++i) {
      const auto& [at, generation, flies, strength] = pickups_[i];
      // The strength goes in bit by bit, so even the smallest rounding difference shows. A resting
      // pickup has none worth comparing and adds 1.
      sum.add(3, {i, generation}, at, flies ? Checksum::bits(strength) : 1);
    }
    return sum.with(hits, kills, collected);
  }

  uint32_t hits = 0;
  uint64_t kills = 0, collected = 0;

 private:
  // The budget is only checked in replaceFallen(). A bullet with a budget of 1 that touches three
  // monsters in one frame hits all three and ends at -2.
  void hit() {
    for (auto& [bullet, generation, struck] : bullets_) {
      for (uint32_t i = 0; i < monsters_.size(); ++i) {
        Monster& monster = monsters_[i].what;
        // `struck` remembers slots, not generations: a bullet that helped to fell a monster can't
        // hit its successor in the same slot. touches() has to come first, or monsters out of
        // reach would be noted as struck.
        if (!touches(bullet, monster) || !struck.insert(i).second) continue;
        --bullet.budget;
        monster.hp -= damageOf(bullet.damage, bullet.serial, i);
        ++hits;
      }
    }
  }

  static bool touches(const Bullet& bullet, const Monster& monster) {
    const vec2 way = monster.at - bullet.at, heading = bullet.heading;
    const float reach = bullet.width + monster.radius;
    // Without a length the bullet is a circle. Otherwise it is a box along its heading, grown by
    // the monster's radius on all sides: with heading {1, 0} and way {3, 1} the monster is 1
    // beside it and 3 along it.
    if (bullet.length == 0) return way.x * way.x + way.y * way.y <= reach * reach;
    return std::abs(way.x * heading.y - way.y * heading.x) <= monster.radius + bullet.width &&
           std::abs(way.x * heading.x + way.y * heading.y) <= monster.radius + bullet.length;
  }

  void moveMonsters() {
    for (auto& a : monsters_) {
      for (auto& b : monsters_) {
        // Stopping at itself visits each pair once, the later monster against the earlier ones.
        // Nobody moves in this loop, so all pushes come from the same positions.
        if (&b == &a) break;
        const vec2 way = a.what.at - b.what.at;
        const float radii = a.what.radius + b.what.radius, distance = std::sqrt(way.x * way.x + way.y * way.y);
        // Two monsters on exactly the same spot have no direction to part in, and the division
        // below would fail.
        if (distance == 0 || distance >= radii) continue;
        // Each of the two gets half the overlap, in units of 1/65536. With radii of 1 together and
        // a distance of 0.75, the push is 0.25 * 32768 = 8192, which is 0.125.
        const float weight = (radii - distance) * 32768 / distance;
        // Sums of whole numbers don't depend on the order of the pairs, as sums of floats would.
        const engine::ivec2 push(std::nearbyint(way.x * weight), std::nearbyint(way.y * weight));
        a.push += push;
        b.push -= push;
      }
    }
    for (auto& [monster, generation, push] : monsters_) {
      const vec2 way = hero_ - monster.at;
      const float distance = std::sqrt(way.x * way.x + way.y * way.y);
      const float part = distance > 0 ? monster.speed * dt / distance : 0;
      // At most 6554/65536, about 0.1, per axis and frame. The 8192 from the example above is cut
      // to that.
      const float x = monster.at.x + way.x * part + float(std::clamp(push.x, -6554, 6554)) * 0x1p-16f;
      const float z = monster.at.y + way.y * part + float(std::clamp(push.y, -6554, 6554)) * 0x1p-16f;
      monster.at = {wrapped(x, hero_.x), wrapped(z, hero_.y)};
      push = {};
    }
  }

  void replaceFallen() {
    for (uint32_t i = 0; i < monsters_.size(); ++i) {
      const uint32_t next = monsters_[i].generation + 1;
      if (monsters_[i].what.hp > 0) continue;
      monsters_[i] = {newMonster({i, next}, hero_), next};
      ++kills;
    }
    for (uint32_t i = 0; i < bullets_.size(); ++i) {
      const uint32_t next = bullets_[i].generation + 1;
      // The new bullet also starts with an empty `struck`.
      if (bullets_[i].what.budget <= 0 || bullets_[i].what.ticks == 0)
        bullets_[i] = {newBullet({i, next}, hero_), next};
    }
  }

  void movePickups() {
    for (uint32_t i = 0; i < pickups_.size(); ++i) {
      auto& [at, generation, flies, strength] = pickups_[i];
      const vec2 way = hero_ - at;
      const float squared = way.x * way.x + way.y * way.y, distance = std::sqrt(squared);
      if (!flies) {
        // A pickup that is touched by the hero's range only starts to fly here; it moves from the
        // next frame on.
        flies = squared <= 2.5f * 2.5f;
        continue;
      }
      const vec2 step = way * (distance > 0 ? strength * dt / distance : 0);
      at += step;
      strength += 2;
      // It is collected when its step was clearly longer than the way that was left. From a
      // distance of 1 the step must exceed the root of 1.25, about 1.12. A negative strength moves
      // it away from the hero and never collects it.
      if (strength > 0 && step.x * step.x + step.y * step.y > squared + 0.25f) {
        const uint32_t next = generation + 1;
        pickups_[i] = {newPickup({i, next}, hero_), next};
        ++collected;
      }
    }
    const auto flying = [&] {
      return std::count_if(pickups_.begin(), pickups_.end(), [](auto& p) { return p.flies; });
    };
    while (flying() < std::min<long>(mostFlying, long(pickups_.size()))) {
      // With 700 pickups this goes to slots 219, 438, 657, 176 and so on, and reaches each one
      // before any repeats, because 7919 and 700 share no divisor. Slots that already fly are
      // passed over without effect.
      cursor_ = (cursor_ + 7919) % uint32_t(pickups_.size());
      pickups_[cursor_].flies = true;
    }
  }

  struct OneMonster {
    Monster what;
    uint32_t generation = 0;
    engine::ivec2 push{0};
  };
  struct OneBullet {
    Bullet what;
    uint32_t generation = 0;
    std::set<uint32_t> struck;
  };
  struct OnePickup {
    vec2 at;
    uint32_t generation = 0;
    bool flies = false;
    float strength = startStrength;
  };
  std::vector<OneMonster> monsters_;
  std::vector<OneBullet> bullets_;
  std::vector<OnePickup> pickups_;
  vec2 hero_{0};
  int frames_ = 0;
  uint32_t cursor_ = 0;
};

}  // namespace

TEST(Yardstick, GoesFrameByFrameLikeItsRules) {
  const Counts counts{60, 3200, 700};
  Literal literal(counts);
  Yardstick fast(counts);
  for (int frame = 0; frame < 400; ++frame) {
    literal.frame();
    fast.frame();
    ASSERT_EQ(fast.checksum(), literal.checksum()) << "in frame " << frame;
  }
  // Equal checksums would prove little if nothing had been hit, felled or collected.
  EXPECT_GT(literal.hits, 100u);
  EXPECT_GT(literal.kills, 0u);
  EXPECT_GT(literal.collected, 0u);
}

// Fixed numbers also notice a changed rule that both versions follow alike, which the comparison
// above lets through.
TEST(Yardstick, EndsItsWarmUpWithTheKnownChecksum) {
  Yardstick battle({});
  battle.frame();
  EXPECT_EQ(battle.checksum(), 0x613c786b3c084c89);
  for (int frame = 1; frame < 300; ++frame) battle.frame();
  EXPECT_EQ(battle.checksum(), 0xb48004ff6b8c9b74);
}
