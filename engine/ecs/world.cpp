/*
 * Ties entity handles to rows of tables. A handle's index leads to its home, which holds the table
 * and row, and its generation must match for the entity to count as alive. Creation reserves an
 * index, appends a row and settles the entity there; a change of components copies the row into
 * another table and leaves the old one. Whatever moves a row must also update the home of the
 * entity in it.
 */
#include "engine/ecs/world.h"

namespace engine::ecs {

Entity World::create(const Blueprint& blueprint) {
  const Entity entity = reserve();
  place({&entity, 1}, blueprint);
  return entity;
}

void World::create(const Blueprint& blueprint, std::span<Entity> out) {
  for (Entity& entity : out) entity = reserve();
  place(out, blueprint);
}

void World::destroy(Entity entity) {
  if (!alive(entity)) return;
  Home& home = homes_[entity.index];
  leave(home);
  // The new generation makes all existing handles to this entity stale before its index is reused.
  home = {nullptr, 0, nextGeneration(home.generation)};
  free_.push_back(entity.index);
  --size_;
}

void World::destroy(std::span<const Entity> entities) {
  for (const Entity entity : entities) __builtin_prefetch(&homes_[entity.index]);  // likely not in the cache
  for (const Entity entity : entities) destroy(entity);
}

void World::step(float dt) {
  if (stopped || dt == 0) return;
  for (const System& system : systems_) system.run(*this, dt);
  // Runs after the last system, when no loop of theirs is open. change() skips entities that have
  // died since.
  for (const Removal& one : later_) change(one.entity, {}, one.kinds);
  later_.clear();
}

// The entity isn't alive yet: its home has no table until settle() sets one.
Entity World::reserve() {
  if (free_.empty()) {
    homes_.emplace_back();
    return {uint32_t(homes_.size() - 1), homes_.back().generation};
  }
  const uint32_t index = free_.back();
  free_.pop_back();
  if (!free_.empty()) __builtin_prefetch(&homes_[free_.back()]);  // since entities are usually created in groups
  return {index, homes_[index].generation};
}

Table& World::tableOf(Kinds kinds) {
  if (recent_ && recent_->kinds() == kinds) return *recent_;
  std::unique_ptr<Table>& table = tables_[kinds];
  if (!table) {
    // Tables are held by pointer, so homes and order_ can keep their addresses while the map
    // grows.
    table = std::make_unique<Table>(kinds);
    order_.push_back({kinds, table.get()});
  }
  return *(recent_ = table.get());
}

void World::place(std::span<const Entity> entities, const Blueprint& blueprint) {
  needNoLoop();
  Table& table = tableOf(blueprint.kinds());
  int row = table.append(int(entities.size()));
  for (const Entity entity : entities) {
    table.set(row, blueprint);
    settle(entity, table, row++);
  }
  size_ += entities.size();
}

World::Home* World::change(Entity entity, Kinds added, Kinds removed) {
  if (!alive(entity)) return nullptr;
  Home& home = homes_[entity.index];
  const Kinds kinds = (home.table->kinds() | added) - removed;
  if (kinds != home.table->kinds()) {
    needNoLoop();
    Table& table = tableOf(kinds);
    const int row = table.append(1);
    table.take(row, *home.table, home.row);
    // Must follow take(), because leaving overwrites the old row with the last one.
    leave(home);
    settle(entity, table, row);
  }
  return &home;
}

void World::settle(Entity entity, Table& table, int row) {
  table.entities()[size_t(row)] = entity;
  Home& home = homes_[entity.index];
  home.table = &table;
  home.row = row;
}

void World::leave(const Home& home) {
  needNoLoop();
  home.table->drop(home.row);
  // If row 3 of 10 leaves, row 9 has moved into it and its entity's home must say 3. If row 9
  // itself leaves, 9 rows remain and nothing has moved.
  if (home.row < home.table->rows()) homes_[home.table->entities()[size_t(home.row)].index].row = home.row;
}

}  // namespace engine::ecs
