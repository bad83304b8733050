// The rules of the fixed battle that compares entity stores and loops: its entities, and how they are created.
//
// Each random number depends only on kind, number and generation, and pushes are summed as whole numbers. So the result
// doesn't depend on the order of processing: every correct implementation gets exactly the same checksum.
#pragma once

#include <array>
#include <bit>
#include <cmath>
#include <cstdint>

#include "engine/base/maths.h"

namespace yardstick {

using engine::vec2;

constexpr float dt = 1.0f / 60;
constexpr uint32_t firstBox = 3072;  // bullets from this number on are rectangles, the others circles
constexpr int mostFlying = 200;
constexpr float startStrength = -30;  // of a flying pickup: it first moves away

struct Counts {
  int monsters = 2048, bullets = 4096, pickups = 20480;
};

inline uint32_t mix(uint32_t x) {
  x ^= x >> 16;
  x *= 0x7feb352d;
  x ^= x >> 15;
  x *= 0x846ca68b;
  return x ^ x >> 16;
}

struct Name {
  uint32_t number = 0, generation = 0;
};

class Dice {
 public:
  Dice(uint32_t kind, Name name) : state_(mix(kind * 0x9E3779B9u ^ mix(name.number ^ mix(name.generation)))) {}
  uint32_t next() { return mix(state_ += 0x9E3779B9u); }
  int pick(int from, uint32_t count) { return from + int(next() % count); }
  float range(float from, float to) { return from + (to - from) * (float(next() >> 8) * 0x1p-24f); }
  vec2 heading() {
    static const auto headings = [] {
      std::array<vec2, 1024> made;
      for (size_t i = 0; i < made.size(); ++i) {
        const double angle = double(i) * (2 * M_PI / 1024);
        made[i] = {float(std::sin(angle)), float(std::cos(angle))};
      }
      return made;
    }();
    return headings[next() >> 22];
  }

 private:
  uint32_t state_;
};

struct Monster {
  vec2 at;
  float radius, speed;
  int hp;
};
inline Monster newMonster(Name name, vec2 hero) {
  Dice dice(1, name);
  const vec2 heading = dice.heading();
  const float distance = dice.range(22, 32);
  Monster made;
  made.at = hero + heading * distance;
  made.radius = dice.range(0.4f, 0.6f);
  made.speed = dice.range(2, 5);
  made.hp = dice.pick(400, 800);
  return made;
}

struct Bullet {
  vec2 at, heading, velocity;
  float width, length;  // half sizes; a circle has a radius and 0
  int ticks, budget, damage;
  uint32_t serial;
};
inline Bullet newBullet(Name name, vec2 hero) {
  const bool box = name.number >= firstBox;
  Dice dice(2, name);
  Bullet made;
  made.at = hero;
  made.heading = dice.heading();
  made.velocity = made.heading * dice.range(8, 20);
  made.width = box ? dice.range(0.1f, 0.3f) : dice.range(0.2f, 0.5f);
  made.length = box ? dice.range(0.3f, 0.6f) : 0;
  made.ticks = dice.pick(45, 90);
  made.budget = dice.pick(1, 3);
  made.damage = dice.pick(5, 11);
  made.serial = dice.next();
  return made;
}

inline vec2 newPickup(Name name, vec2 hero) {
  Dice dice(3, name);
  const float x = dice.range(-50, 50), z = dice.range(-50, 50);
  return {hero.x + x, hero.y + z};
}

inline vec2 heroStep(int frame) {
  constexpr vec2 steps[] = {{0.05f, 0}, {0, 0.05f}, {-0.05f, 0}, {0, -0.05f}};
  return steps[frame / 400 % 4];
}

inline int damageOf(int damage, uint32_t serial, uint32_t monster) {  // one hit in ten is critical
  return mix(serial ^ monster) < 429496729 ? 2 * damage : damage;
}

inline float wrapped(float at, float hero) {  // a monster that strays too far returns on the other side
  return at > hero + 50 ? hero - 40 : at < hero - 50 ? hero + 40 : at;
}

class Checksum {
 public:
  void add(uint64_t kind, Name name, vec2 at, uint32_t rest) {
    uint64_t hash = kind * 0x9E3779B97F4A7C15u + name.number;
    for (const uint32_t value : {name.generation, bits(at.x), bits(at.y), rest}) {
      hash = (hash ^ value) * 0xD6E8FEB86659FD93u;
      hash ^= hash >> 32;
    }
    sum_ += hash;
  }
  uint64_t with(uint32_t hits, uint64_t kills, uint64_t collected) const {
    return sum_ ^ mix(hits) ^ kills << 32 ^ collected;
  }
  static uint32_t bits(float value) { return std::bit_cast<uint32_t>(value + 0.0f); }  // −0 counts as 0

 private:
  uint64_t sum_ = 0;
};

}  // namespace yardstick
