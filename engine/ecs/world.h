// The entity component system: entities, and the systems that move them.
//
// Entities with the same set of components share a table. A loop names the components that it needs and visits the
// tables that have them, in order of creation, so the same steps always give the same order. Creating, destroying and
// changing the set of an entity take effect at once and may move any row. So they are forbidden while a loop runs, and
// they invalidate all pointers and spans into the world. Collect in the loop and change after it, or use removeLater().
//
//   for thousands:  world.eachTable<CPlace, CSpeed>([&](auto entities, auto places, auto speeds) { … });
//   for dozens:     world.each<CBoss, CHp>([&](Entity boss, CHp& hp) { … });     list tags, too; they aren't passed
#pragma once

#include <memory>
#include <span>
#include <stdexcept>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "engine/ecs/blueprint.h"
#include "engine/ecs/table.h"

namespace engine::ecs {

template <class... C>
struct None {};  // components that an entity must not have

class World;
struct System {
  const char* name;
  void (*run)(World&, float dt);
};

class World {
 public:
  explicit World(std::span<const System> order = {}) : systems_(order.begin(), order.end()) {}
  World(const World&) = delete;
  World& operator=(const World&) = delete;

  Entity create(const Blueprint& blueprint);
  void create(const Blueprint& blueprint, std::span<Entity> out);  // they become the last rows of their table
  void destroy(Entity entity);
  void destroy(std::span<const Entity> entities);  // faster than one by one

  bool alive(Entity entity) const { return homeOf(entity) != nullptr; }
  size_t size() const { return size_; }

  template <class C>
  C* find(Entity entity) {  // nullptr if the entity was destroyed or has no C
    const Home* home = homeOf(entity);
    if constexpr (std::is_empty_v<C>) {
      static C tag;
      return home && home->table->kinds().contain(kindsOf<C>()) ? &tag : nullptr;
    } else {
      C* column = home ? home->table->column<C>() : nullptr;
      return column ? column + home->row : nullptr;
    }
  }

  // Moves the entity once for all components. Sets those that it already has.
  template <class... C>
  void add(Entity entity, const C&... values) {
    if (const Home* home = change(entity, kindsOf<C...>(), {})) (set(*home, values), ...);
  }
  template <class... C>
  void add(Entity entity) {  // zero, or the default values of its members
    add(entity, C{}...);
  }
  template <class... C>
  void remove(Entity entity) {
    change(entity, {}, kindsOf<C...>());
  }

  // perTable(std::span<const Entity>, std::span<C>…): whole arrays
  template <class... C, class... N, class F>
  void eachTable(None<N...>, F&& perTable) {
    const Loop loop(*this);
    const Kinds wanted = kindsOf<C...>(), unwanted = kindsOf<N...>();
    for (const auto& [kinds, table] : order_) {
      if (!kinds.contain(wanted) || kinds.meet(unwanted) || table->rows() == 0) continue;
      std::apply(perTable, std::tuple_cat(std::tuple(std::span<const Entity>(table->entities())), span<C>(*table)...));
    }
  }
  template <class... C, class F>
  void eachTable(F&& perTable) {
    eachTable<C...>(None<>{}, perTable);
  }

  // perRow(C&…) or perRow(Entity, C&…)
  template <class... C, class... N, class F>
  void each(None<N...> none, F&& perRow) {
    eachTable<C...>(none, [&](std::span<const Entity> entities, auto... columns) {
      for (size_t row = 0; row < entities.size(); ++row) {
        if constexpr (std::is_invocable_v<F&, Entity, decltype(columns[row])...>) {
          perRow(entities[row], columns[row]...);
        } else {
          perRow(columns[row]...);
        }
      }
    });
  }
  template <class... C, class F>
  void each(F&& perRow) {
    each<C...>(None<>{}, perRow);
  }

  // At the end of the step, unless the entity has been destroyed by then. Allowed inside a loop.
  template <class... C>
  void removeLater(Entity entity) {
    later_.push_back({entity, kindsOf<C...>()});
  }

  void step(float dt);  // runs all systems; does nothing if stopped or if dt is 0
  bool stopped = false;

 private:
  struct Home {  // an entity's place; without a table it is free
    Table* table = nullptr;
    int row = 0;
    uint32_t generation = 1;
  };
  struct Loop {
    explicit Loop(World& world) : world(world) { ++world.loops_; }
    ~Loop() { --world.loops_; }
    World& world;
  };
  struct Hash {
    size_t operator()(Kinds kinds) const { return kinds.low * 0x9E3779B97F4A7C15u ^ kinds.high * 0xC2B2AE3D27D4EB4Fu; }
  };

  const Home* homeOf(Entity entity) const {  // nullptr if it was destroyed
    const Home* home = entity.index < homes_.size() ? &homes_[entity.index] : nullptr;
    return home && home->generation == entity.generation && home->table ? home : nullptr;
  }
  static uint32_t nextGeneration(uint32_t generation) { return generation + 1 == 0 ? 1 : generation + 1; }
  void needNoLoop() const {
    if (loops_ > 0) throw std::logic_error("entities are made, changed or destroyed inside a loop");
  }
  Entity reserve();
  Table& tableOf(Kinds kinds);
  void leave(const Home& home);
  void place(std::span<const Entity> entities, const Blueprint& blueprint);
  void settle(Entity entity, Table& table, int row);
  Home* change(Entity entity, Kinds added, Kinds removed);  // returns its new place

  template <class C>
  static void set(const Home& home, const C& value) {
    if constexpr (!std::is_empty_v<C>) home.table->column<C>()[home.row] = value;
  }
  template <class C>
  static auto span(const Table& table) {
    if constexpr (std::is_empty_v<C>) {
      return std::tuple<>();
    } else {
      return std::tuple(std::span<C>(table.column<C>(), size_t(table.rows())));
    }
  }

  std::vector<System> systems_;
  std::vector<Home> homes_;
  std::vector<uint32_t> free_;
  size_t size_ = 0;
  int loops_ = 0;
  struct Walked {
    Kinds kinds;
    Table* table;
  };
  std::unordered_map<Kinds, std::unique_ptr<Table>, Hash> tables_;
  std::vector<Walked> order_;  // all tables, in order of creation
  Table* recent_ = nullptr;    // since changes of one kind usually follow each other
  struct Removal {
    Entity entity;
    Kinds kinds;
  };
  std::vector<Removal> later_;
};

}  // namespace engine::ecs
