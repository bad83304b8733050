/*
 * Runs the fixed battle on tables of components, where each step selects its entities by the
 * components that they have. A frame moves the hero and the bullets, fills the grid with the
 * monsters, and uses it both for hits and for the pushes between monsters. The grid speaks of
 * monsters by row, so none may be moved, created or destroyed between fillGrid() and the end of
 * the pushes. Whatever has fallen is first gathered in fallen_ and then exchanged by replace(),
 * which raises the generation and so gives the successor new random numbers. Pickups come last,
 * with their own round of the same exchange.
 */
#include "benchmarks/yardstick/yardstick.h"

#include <algorithm>
#include <cmath>

#include "engine/bulk/rows.h"

namespace yardstick {

using namespace engine::bulk;
using engine::ivec2;
using engine::ecs::bare, engine::ecs::Blueprint, engine::ecs::Entity, engine::ecs::None;

namespace {

struct Place {  // for all entities
  vec2 at;
};

struct Radius {  // for monsters
  float value;
};
struct Speed {
  float value;
};
struct Hp {
  int left;
};

struct Velocity {  // for bullets
  vec2 value;
};
struct Ticks {
  int left;
};
struct Budget {
  int left;
};
struct Shape {
  vec2 heading;
  float width, length;
};
struct Box {};  // without it the shape is a circle
struct Blow {
  int damage;
  uint32_t serial;
  uint32_t struck[2];  // the first two victims; a third hit uses up any budget
};

struct Pickup {};  // for pickups
struct Flight {
  float strength;
};

// Marks a free place in Blow::struck. Monsters are numbered from 0 up to their count, so none has
// this number.
constexpr uint32_t nobody = ~0u;

}  // namespace

// pickups_ gets its full size here because makePickup() writes to it by number.
Yardstick::Yardstick(Counts counts) : counts_(counts), pickups_(size_t(counts.pickups)) {
  for (uint32_t i = 0; i < uint32_t(counts.monsters); ++i) makeMonster({i, 0});
  for (uint32_t i = 0; i < uint32_t(counts.bullets); ++i) makeBullet({i, 0});
  for (uint32_t i = 0; i < uint32_t(counts.pickups); ++i) makePickup({i, 0});
}

void Yardstick::makeMonster(Name name) {
  static const Blueprint monster = Blueprint::of(Name{}, Place{}, Radius{}, Speed{}, Hp{});
  const Monster made = newMonster(name, hero_);
  world_.add(world_.create(monster), name, Place{made.at}, Radius{made.radius}, Speed{made.speed}, Hp{made.hp});
}

void Yardstick::makeBullet(Name name) {
  static const Blueprint circle = Blueprint::of(Name{}, Place{}, Velocity{}, Ticks{}, Budget{}, Shape{}, Blow{});
  // The additional component puts boxes into tables of their own, so hit() chooses the test once
  // per table instead of once per bullet.
  static const Blueprint box = Blueprint(circle).put(Box{});
  const Bullet made = newBullet(name, hero_);
  world_.add(world_.create(name.number < firstBox ? circle : box), name, Place{made.at}, Velocity{made.velocity},
             Ticks{made.ticks}, Budget{made.budget}, Shape{made.heading, made.width, made.length},
             Blow{made.damage, made.serial, {nobody, nobody}});
}

void Yardstick::makePickup(Name name) {
  static const Blueprint pickup = Blueprint::of(Name{}, Place{}, Pickup{});
  // Overwrites the entity of the previous generation, so that movePickups() finds the current one
  // by its number.
  pickups_[name.number] = world_.create(pickup);
  world_.add(pickups_[name.number], name, Place{newPickup(name, hero_)});
}

void Yardstick::frame() {
  hero_ += heroStep(frame_++);
  moveBullets();
  fillGrid();
  hit();
  moveMonsters();
  replaceFallen();
  movePickups();
}

void Yardstick::moveBullets() {
  world_.eachTable<Place, Velocity, Ticks>([](auto, auto places, auto velocities, auto ticks) {
    for (size_t i = 0; i < places.size(); ++i) places[i].at += velocities[i].value * dt;
    // Starts at 45 or more and falls by exactly one a frame, so the test for 0 in replaceFallen()
    // can't miss the end.
    for (Ticks& tick : ticks) --tick.left;
  });
}

void Yardstick::fillGrid() {
  // Only monsters have a radius, and all come from one blueprint. So one table holds them, and its
  // rows are the body numbers that the grid returns.
  world_.eachTable<Place, Radius>([&](auto, auto places, auto radii) {  //
    grid_.fill(bare<vec2>(places), bare<float>(radii), hero_);
  });
}

void Yardstick::hit() {
  world_.eachTable<Name, Hp>([&](auto, auto names, auto hps) {
    const auto strike = [&](const Grid::Touches& touches, auto budgets, auto blows) {
      for (size_t i = 0; i < touches.count; ++i) {
        const int bullet = touches.seeker[i], monster = touches.body[i];
        const uint32_t number = names[monster].number;
        Blow& blow = blows[bullet];
        // A bullet overlaps the same monster for several frames but hurts it once. With a budget
        // of 2 it hits number 7, ignores 7 in the next frames, then hits 9 and is used up.
        if (blow.struck[0] == number || blow.struck[1] == number) continue;
        if (blow.struck[1] == nobody) blow.struck[blow.struck[0] == nobody ? 0 : 1] = number;
        // The budget isn't checked here: a bullet with 1 left that touches three monsters at once
        // hits them all and ends at −2. Stopping at 0 would make the result depend on the order of
        // the touches.
        --budgets[bullet].left;
        hps[monster].left -= damageOf(blow.damage, blow.serial, number);
        ++hits_;
      }
    };
    const auto circles = [&](auto, auto places, auto shapes, auto budgets, auto blows) {
      const auto touches = [shapes](int bullet, Floats x, Floats z, Floats radius) {
        // Tests several monsters at once. Comparing squares saves the root. The 0.5 given to the
        // grid below is the upper bound of a circle's radius in newBullet().
        const Floats reach = shapes[bullet].width + radius;
        return x * x + z * z <= reach * reach;
      };
      strike(grid_.touched(bare<vec2>(places), 0.5f, touches), budgets, blows);
    };
    const auto boxes = [&](auto, auto places, auto shapes, auto budgets, auto blows) {
      const auto touches = [shapes](int bullet, Floats x, Floats z, Floats radius) {
        const auto& [heading, width, length] = shapes[bullet];
        // The heading has length 1, so the first line measures the distance sideways and the
        // second along it. With heading (0, 1) these are x and z. The farthest accepted point is a
        // corner: for the largest box and monster it is at (0.9, 1.2), a distance of 1.5, which is
        // the 0.9 given to the grid plus the monster's 0.6.
        return (abs(x * heading.y - z * heading.x) <= radius + width) &
               (abs(x * heading.x + z * heading.y) <= radius + length);
      };
      strike(grid_.touched(bare<vec2>(places), 0.9f, touches), budgets, blows);
    };
    // Boxes have all these components too, so without None<Box> they would also be tested as
    // circles.
    world_.eachTable<Place, Shape, Budget, Blow>(None<Box>{}, circles);
    world_.eachTable<Box, Place, Shape, Budget, Blow>(boxes);
  });
}

void Yardstick::moveMonsters() {
  // Indexed by row like bodies_, not by the monster's number. The count fits in every frame
  // because each fallen monster is replaced at once.
  pushes_.assign(size_t(counts_.monsters), ivec2(0));
  ivec2* pushes = pushes_.data();
  bodies_.clear();
  world_.eachTable<Place, Radius>([&](auto, auto places, auto radii) {
    for (size_t i = 0; i < places.size(); ++i) bodies_.push_back({places[i].at, radii[i].value, 0});
  });
  const Grid::Overlaps pairs = grid_.overlaps();
  for (size_t first = 0; first < pairs.count; first += lanes) {
    const auto [xA, zA, radiusA, noneA] = gather(bodies_.data(), pairs.a + first);
    const auto [xB, zB, radiusB, noneB] = gather(bodies_.data(), pairs.b + first);
    const Floats x = xA - xB, z = zA - zB, distance = sqrt(x * x + z * z);
    // Pairs that are close without touching get 0 here, and so no push.
    const Floats overlap = max(radiusA + radiusB - distance, all(0.0f));
    // Half of the overlap for each of the two, in units of 1/65536: an overlap of 0.1 gives 3277,
    // which moves each by 0.05. Monsters at the same point have no direction and aren't pushed;
    // dividing by their distance would spoil the sum.
    const Floats weight = distance > 0 ? overlap * 32768 / distance : all(0.0f);
    int pushX[lanes], pushZ[lanes];
    store(pushX, round(x * weight));
    store(pushZ, round(z * weight));
    // The last group may hold fewer pairs than there are lanes. Its surplus lanes are calculated
    // but must not be added.
    for (size_t i = 0; i < std::min<size_t>(lanes, pairs.count - first); ++i) {
      const ivec2 push(pushX[i], pushZ[i]);
      pushes[pairs.a[first + i]] += push;
      pushes[pairs.b[first + i]] -= push;
    }
  }
  world_.eachTable<Place, Speed>([hero = hero_, pushes](auto, auto places, auto speeds) {
    for (size_t i = 0; i < places.size(); ++i) {  // single floats, since copies of vectors would prevent vector code
      float& x = places[i].at.x;
      float& z = places[i].at.y;
      const float wayX = hero.x - x, wayZ = hero.y - z, distance = std::sqrt(wayX * wayX + wayZ * wayZ);
      const float part = distance > 0 ? speeds[i].value * dt / distance : 0;
      // Limits the push to about 0.1 a frame on each axis, however many neighbours press.
      const int pushX = std::clamp(pushes[i].x, -6554, 6554), pushZ = std::clamp(pushes[i].y, -6554, 6554);
      x = wrapped(x + wayX * part + float(pushX) * 0x1p-16f, hero.x);
      z = wrapped(z + wayZ * part + float(pushZ) * 0x1p-16f, hero.y);
    }
  });
}

void Yardstick::replaceFallen() {
  // Only notes entities and names. Destroying them within the loop would change the tables that it
  // is going through.
  const auto collect = [&](auto entities, auto names, auto fell) {
    rowsWhere(rows_, entities.size(), fell);
    for (const int row : rows_) fallen_.push_back({entities[row], names[row]});
  };
  world_.eachTable<Name, Hp>([&](auto entities, auto names, auto hps) {
    collect(entities, names, [hps](size_t i) { return hps[i].left <= 0; });
  });
  kills_ += replace(&Yardstick::makeMonster);
  world_.eachTable<Name, Budget, Ticks>([&](auto entities, auto names, auto budgets, auto ticks) {
    // The budget can have fallen below 0, the ticks can't. Bullets are exchanged without being
    // counted as kills.
    collect(entities, names, [budgets, ticks](size_t i) { return (budgets[i].left <= 0) | (ticks[i].left == 0); });
  });
  replace(&Yardstick::makeBullet);
}

void Yardstick::movePickups() {
  near_.clear();
  world_.eachTable<Pickup, Place>(None<Flight>{}, [&](auto entities, auto places) {
    rowsWhere(rows_, places.size(), [places, hero = hero_](size_t i) {
      const float x = hero.x - places[i].at.x, z = hero.y - places[i].at.y;
      return x * x + z * z <= 2.5f * 2.5f;
    });
    for (const int row : rows_) near_.push_back(entities[row]);
  });

  // Those nearby count already, though they get their Flight only after the loop below and so
  // first move in the next frame.
  size_t flying = near_.size();
  world_.each<Name, Place, Flight>([&](Entity entity, Name name, Place& place, Flight& flight) {
    const vec2 way = hero_ - place.at;
    const float squared = way.x * way.x + way.y * way.y, distance = std::sqrt(squared);
    const vec2 step = way * (distance > 0 ? flight.strength * dt / distance : 0);
    place.at += step;
    flight.strength += 2;
    // Arrived when the step is clearly longer than the way that was left. From a distance of 0.5
    // the step must exceed 0.71, so a strength above 42. A strength that isn't positive yet never
    // collects.
    const bool arrived = flight.strength > 0 && step.x * step.x + step.y * step.y > squared + 0.25f;
    if (arrived) fallen_.push_back({entity, name});
    flying += !arrived;
  });
  collected_ += replace(&Yardstick::makePickup);

  for (const Entity pickup : near_) world_.add(pickup, Flight{startStrength});
  // Keeps 200 in flight, or all of them if there are fewer; without that minimum the search would
  // never end. 20480 and 7919 share no factor, so the cursor visits each number before it repeats
  // one.
  while (flying < size_t(std::min(mostFlying, counts_.pickups))) {
    cursor_ = (cursor_ + 7919) % uint32_t(counts_.pickups);
    if (world_.find<Flight>(pickups_[cursor_])) continue;
    world_.add(pickups_[cursor_], Flight{startStrength});
    ++flying;
  }
}

size_t Yardstick::replace(void (Yardstick::*make)(Name)) {
  const size_t count = fallen_.size();
  for (const Fallen& fallen : fallen_) world_.destroy(fallen.entity);
  // Number 5 of generation 0 returns as number 5 of generation 1. The number stays, since pickups_
  // and the choice between circle and box depend on it.
  for (const Fallen& fallen : fallen_) (this->*make)({fallen.name.number, fallen.name.generation + 1});
  fallen_.clear();
  return count;
}

uint64_t Yardstick::checksum() {
  Checksum sum;
  world_.each<Name, Place, Hp>([&](Name name, Place place, Hp hp) { sum.add(1, name, place.at, uint32_t(hp.left)); });
  world_.each<Name, Place, Budget, Ticks>([&](Name name, Place place, Budget budget, Ticks ticks) {
    // Ticks stay far below 1000, so different pairs of budget and ticks give different numbers.
    sum.add(2, name, place.at, uint32_t(budget.left * 1000 + ticks.left));
  });
  world_.each<Pickup, Name, Place>(None<Flight>{}, [&](Name name, Place place) { sum.add(3, name, place.at, 1); });
  world_.each<Name, Place, Flight>(
      [&](Name name, Place place, Flight flight) { sum.add(3, name, place.at, Checksum::bits(flight.strength)); });
  return sum.with(hits_, kills_, collected_);
}

}  // namespace yardstick
