/*
 * Tests the store of entities and components, the systems that step over it, and two helpers:
 * parallel loops and a queue of slots. Small components with telling values go in, and tests read
 * them back through find(), each() or eachTable(). The largest test keeps a plain map beside the
 * world and compares both at the end. Others fix when changes take effect: directly outside a
 * loop, after the last system with removeLater(), and not at all when a loop would be disturbed.
 */
#include "engine/ecs/world.h"

#include <gtest/gtest.h>

#include <map>
#include <optional>

#include "engine/base/random.h"
#include "engine/ecs/parallel.h"
#include "engine/ecs/slots.h"

using namespace engine;
using namespace engine::ecs;

namespace {

struct Hp {
  int value;
};
struct Place {
  float x, y, z;
};
struct Stats {
  int values[9];
};
struct Dying {};

std::vector<int> hpsOf(World& world) {
  std::vector<int> found;
  world.each<Hp>([&](Hp& hp) { found.push_back(hp.value); });
  return found;
}

}  // namespace

// Makes thousands of random changes, and the same in a plain map. A row that moves keeps all its values, and no handle
// ever refers to another entity.
TEST(World, KeepsEveryEntityWhole) {
  // What the world should hold for one entity. An empty optional means that the component is
  // absent; otherwise one number stands for the whole component.
  struct Model {
    std::optional<int> hp, place, stats;
    bool dying = false;
  };
  World world;
  Random random(3);
  std::map<int, Entity> handles;
  std::map<int, Model> model;
  std::vector<Entity> gone;
  for (int i = 0; i < 5000; ++i) {
    // The upper bound is excluded, so this gives 0 to 8: four values create, and the other five
    // each make one kind of change.
    const int what = random.pick(0, 9);
    // An empty model forces a creation, because the code below needs an entity to choose.
    if (what < 4 || model.empty()) {
      handles[i] = world.create(what % 2 ? Blueprint::of(Stats{{i}}, Hp{i}) : Blueprint::of(Hp{i}, Dying{}));
      model[i] = what % 2 ? Model{.hp = i, .stats = i} : Model{.hp = i, .dying = true};
      continue;
    }
    const auto chosen = std::next(model.begin(), random.pick(0, int(model.size())));
    const Entity entity = handles[chosen->first];
    Model& known = chosen->second;
    switch (what) {
      case 4:
        // The entity may already have these components, in which case the new values replace the
        // old. x and z get opposite signs, so the check at the end notices a Place that was moved
        // only in part.
        world.add(entity, Place{float(i), 0, float(-i)}, Hp{i}), known.place = known.hp = i;
        break;
      case 5:
        // Without values given, the components start at zero, and Stats that were there before are
        // reset as well.
        world.add<Dying, Stats>(entity), known.dying = true, known.stats = 0;
        break;
      case 6:
        world.remove<Dying, Place>(entity), known.dying = false, known.place.reset();
        break;
      case 7:
        // An entity may lose its last component this way and still counts as alive, so it stays in
        // the model.
        world.remove<Hp>(entity), known.hp.reset();
        break;
      case 8:
        world.destroy(entity);
        gone.push_back(entity);
        model.erase(chosen);
    }
  }
  EXPECT_EQ(world.size(), model.size());
  for (const auto& [i, known] : model) {
    const Entity entity = handles[i];
    ASSERT_TRUE(world.alive(entity));
    const Hp* hp = world.find<Hp>(entity);
    const Place* place = world.find<Place>(entity);
    const Stats* stats = world.find<Stats>(entity);
    ASSERT_EQ(hp ? std::optional(hp->value) : std::nullopt, known.hp);
    ASSERT_EQ(place ? std::optional(int(place->x)) : std::nullopt, known.place);
    ASSERT_EQ(place ? place->z : 0, -float(known.place.value_or(0)));
    ASSERT_EQ(stats ? std::optional(stats->values[0]) : std::nullopt, known.stats);
    ASSERT_EQ(world.find<Dying>(entity) != nullptr, known.dying);
  }
  // Other entities may have taken the places of these by now. The old handles must find nothing,
  // and changes through them must leave the newcomers alone.
  for (const Entity entity : gone) {
    ASSERT_FALSE(world.alive(entity));
    ASSERT_EQ(world.find<Hp>(entity), nullptr);
    world.destroy(entity);
    world.add(entity, Hp{1});
  }
  EXPECT_EQ(world.size(), model.size()) << "what has gone can neither go again nor change";
  EXPECT_FALSE(world.alive(Entity{}));
}

TEST(World, FindsRowsByWhatTheyHaveAndHaveNot) {
  World world;
  const Entity walker = world.create(Blueprint::of(Hp{1}, Place{}));
  const Entity dying = world.create(Blueprint::of(Hp{2}, Place{}, Dying{}));
  world.create(Blueprint::of(Hp{3}));
  std::vector<Entity> found;
  // The second entity is left out because it is dying, and the third because it has no Place.
  world.each<Hp, Place>(None<Dying>{}, [&](Entity entity, Hp&, Place&) { found.push_back(entity); });
  EXPECT_EQ(found, std::vector{walker});
  found.clear();
  world.eachTable<Dying, Hp>([&](std::span<const Entity> entities, std::span<Hp> hps) {
    EXPECT_EQ(hps[0].value, 2);
    found.assign(entities.begin(), entities.end());
  });
  EXPECT_EQ(found, std::vector{dying});
}

TEST(World, WalksTablesInOrderOfBirth) {
  std::vector<Entity> pair(2);
  for (const bool reversed : {false, true}) {
    World world;
    const Blueprint plain = Blueprint::of(Hp{1}), fat = Blueprint::of(Hp{2}, Stats{});
    // Fills the whole span, so two entities come from the first blueprint and one from the second.
    // The walk must follow the order in which the kinds first appeared, not their components: 1,
    // 1, 2 or reversed 2, 2, 1.
    world.create(reversed ? fat : plain, pair);
    world.create(reversed ? plain : fat);
    EXPECT_EQ(hpsOf(world), reversed ? (std::vector{2, 2, 1}) : (std::vector{1, 1, 2}));
  }
}

TEST(World, StandsStillWhenStoppedOrWithoutTime) {
  // Static, because the lambdas of the systems capture nothing. It is set to 0 separately so that
  // a repeated run of the test starts afresh.
  static int runs;
  runs = 0;
  const System systems[] = {{"first", [](World&, float) { ++runs; }},
                            {"second", [](World&, float dt) { runs += dt > 0; }}};
  World world(systems);
  const Entity entity = world.create(Blueprint::of(Hp{1}, Place{}));
  world.removeLater<Place>(entity);
  // Neither a step without time nor a stopped one may run a system or carry out the removal that
  // was asked for, so Place is still there after both.
  world.step(0);
  world.stopped = true;
  world.step(1);
  EXPECT_EQ(runs, 0);
  EXPECT_TRUE(world.find<Place>(entity));
  world.stopped = false;
  world.step(1);
  // Only the last of the three steps counts, with one run for each system.
  EXPECT_EQ(runs, 2);
  EXPECT_FALSE(world.find<Place>(entity));
}

TEST(World, RemovesComponentsAfterTheLastSystemIfALoopAsksForIt) {
  static Entity dead, changed;
  static bool sawPlace;
  const System systems[] = {{"asks",
                             [](World& world, float) {
                               world.each<Place>([&](Entity entity, Place&) { world.removeLater<Place>(entity); });
                               // By now a removal is pending for this entity too, so the world has
                               // to cope with one whose entity is gone when its turn comes.
                               world.destroy(dead);
                             }},
                            {"looks", [](World& world, float) { sawPlace = world.find<Place>(changed); }}};
  World world(systems);
  dead = world.create(Blueprint::of(Hp{1}, Place{}));
  changed = world.create(Blueprint::of(Hp{2}, Place{}));
  world.step(1);
  // The second system ran after the request in the same step and still found the component.
  EXPECT_TRUE(sawPlace);
  EXPECT_FALSE(world.find<Place>(changed));
  EXPECT_EQ(world.find<Hp>(changed)->value, 2);
}

TEST(World, RefusesChangesInsideALoop) {
  World world;
  const Entity entity = world.create(Blueprint::of(Hp{1}));
  world.each<Hp>([&](Hp&) { world.add(entity, Hp{2}); });  // its set of components stays the same
  EXPECT_EQ(world.find<Hp>(entity)->value, 2);
  // A new row could move the ones that the loop is walking over, so the world throws instead. The
  // same holds for destroying and for adding a new component, which moves the row to another
  // table.
  EXPECT_THROW(world.each<Hp>([&](Hp&) { world.create(Blueprint::of(Hp{2})); }), std::logic_error);
  EXPECT_THROW(world.each<Hp>([&](Hp&) { world.destroy(entity); }), std::logic_error);
  EXPECT_THROW(world.each<Hp>([&](Hp&) { world.add<Dying>(entity); }), std::logic_error);
  // The loop works again after three exceptions, so they have released whatever forbids changes,
  // and the refused creation added no row.
  int rows = 0;
  world.each<Hp>([&](Hp&) { ++rows; });
  EXPECT_EQ(rows, 1) << "and nothing of them is left";
}

TEST(ParallelWork, IsDoneOnceEachAndTellsWhatFailed) {
  for (const size_t count : {0, 1, 5, 10000}) {
    std::vector<int> done(count);
    // Each part writes to an element of its own, so the count needs no lock, and a part that was
    // skipped or done twice shows as 0 or 2.
    inParallel(int(count), [&](int part) { ++done[size_t(part)]; });
    EXPECT_EQ(done, std::vector(count, 1));
  }
  // The exception of a single part has to reach the caller of inParallel(), even if another thread
  // ran that part.
  EXPECT_THROW(inParallel(20,
                          [](int part) {
                            if (part == 7) throw std::runtime_error("seven");
                          }),
               std::runtime_error);
}

TEST(SlotQueues, HandOutTheLongestRestedPlace) {
  Slots slots(1, 3);
  EXPECT_EQ(slots.take(), 1);
  EXPECT_EQ(slots.take(), 2);
  slots.give(2);
  slots.give(1);
  EXPECT_EQ(slots.free(), 3);
  // 3 was never taken and so has rested longest; then come 2 and 1 in the order in which they were
  // given back. -1 means that none is free.
  for (const int expected : {3, 2, 1, -1}) EXPECT_EQ(slots.take(), expected);
}
