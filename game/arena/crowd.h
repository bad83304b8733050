// Draws ordinary monsters: thousands of them, each a record in one drawing call.
//
// Positions and facing come from the battle's arrays. This class only keeps, by slot, how hits and deaths show.
#pragma once

#include "engine/render/ways.h"
#include "game/arena/sheets.h"
#include "game/battle/core/battle_view.h"
#include "game/battle/entities/go_manager.h"

namespace game {

struct MissionRow;

// The kinds of ordinary monsters in a mission, each once.
std::vector<const EntityRow*> grumblersOf(const MissionRow& mission);

class Crowd {
 public:
  explicit Crowd(Battle& battle);

  void Flash(int slot, EShaderChangeType type);
  void Squash(int slot);    // wobbles like jelly
  void Dissolve(int slot);  // plays its last frames
  void Step(float dt);
  vec2 SeenAt(const EntityGoData& record) const;  // where it is drawn
  void Draw(vec2 middle, vec2 half);              // what the camera sees

 private:
  static constexpr float Never = -1000;
  struct Look {
    ecs::Entity who;  // a new owner of the slot starts with a new Look
    float sheet = -1;
    float glowed = Never, reddened = Never, squashed = Never, ended = Never;  // times
  };
  Look& lookOf(const EntityGoData& record);
  float left(float flashed) const;  // of a flash, from 1 to 0

  Battle& battle_;
  float now_ = 0;  // seconds
  Ways ways_;
  std::vector<Look> looks_ = std::vector<Look>(GoManager::MAX);
  Sheets shadow_{"sheet"}, monsters_{"sheet"};
  std::vector<Instance> seen_, shadows_;
};

}  // namespace game
