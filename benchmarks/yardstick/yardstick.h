// The fixed battle on the engine's own store, grid and loops: the best speed that this machine allows.
#pragma once

#include <vector>

#include "benchmarks/yardstick/workload.h"
#include "engine/bulk/grid.h"
#include "engine/ecs/world.h"

namespace yardstick {

class Yardstick {
 public:
  explicit Yardstick(Counts counts);
  void frame();
  uint64_t checksum();

 private:
  void moveBullets();
  void fillGrid();
  void hit();
  void moveMonsters();
  void replaceFallen();
  void movePickups();

  void makeMonster(Name name);
  void makeBullet(Name name);
  void makePickup(Name name);
  size_t replace(void (Yardstick::*make)(Name));  // replaces everything in fallen_; returns how many

  Counts counts_;
  int frame_ = 0;
  vec2 hero_{0};
  uint32_t hits_ = 0;
  uint64_t kills_ = 0, collected_ = 0;
  uint32_t cursor_ = 0;

  engine::ecs::World world_;
  engine::bulk::Grid grid_{0.6f, 0.9f};
  std::vector<engine::ecs::Entity> pickups_;  // by number

  struct Fallen {
    engine::ecs::Entity entity;
    Name name;
  };
  std::vector<Fallen> fallen_;  // this and the following are members only so that a frame allocates nothing
  std::vector<engine::ecs::Entity> near_;
  std::vector<int> rows_;
  std::vector<engine::vec4> bodies_;  // position and radius of each monster
  std::vector<engine::ivec2> pushes_;
};

}  // namespace yardstick
