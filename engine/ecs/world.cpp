#include "engine/ecs/world.h"

namespace engine::ecs {

Entity Buffer::create(const Blueprint& blueprint) {
  const Entity entity = world_.reserve();
  changes_.push_back({Create, entity, blueprint});
  return entity;
}

void Buffer::play() {
  for (const auto& [what, entity, parts] : changes_) {
    switch (what) {
      case Create:
        world_.place({&entity, 1}, parts);
        break;
      case Destroy:
        world_.destroy(entity);
        break;
      case Add:
        if (const auto* home = world_.change(entity, parts.kinds(), {})) home->table->set(home->row, parts);
        break;
      case Remove:
        world_.change(entity, {}, parts.kinds());
        break;
    }
  }
  changes_.clear();
}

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
  home = {nullptr, 0, nextGeneration(home.generation)};
  free_.push_back(entity.index);
  --size_;
}

void World::destroy(std::span<const Entity> entities) {
  for (const Entity entity : entities) __builtin_prefetch(&homes_[entity.index]);  // likely not in the cache
  for (const Entity entity : entities) destroy(entity);
}

void World::clear() {
  needNoLoop();
  for (const auto& [kinds, table] : order_) table->clear();
  for (auto& [kinds, known] : tables_) known.walked = false;
  order_.clear();
  recent_ = nullptr;
  later_.changes_.clear();
  free_.clear();
  for (size_t index = homes_.size(); index-- > 0;) {
    homes_[index] = {nullptr, 0, nextGeneration(homes_[index].generation)};
    free_.push_back(uint32_t(index));
  }
  size_ = 0;
}

void World::step(float dt) {
  if (stopped || dt == 0) return;
  for (const System& system : systems_) system.run(*this, dt);
  later_.play();
}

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
  Known& known = tables_[kinds];
  if (!known.table) known.table = std::make_unique<Table>(kinds);
  if (!known.walked) order_.push_back({kinds, known.table.get()});
  known.walked = true;
  return *(recent_ = known.table.get());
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
  if (home.row < home.table->rows()) homes_[home.table->entities()[size_t(home.row)].index].row = home.row;
}

}  // namespace engine::ecs
