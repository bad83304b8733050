// Monsters as they are seen: thousands of them, each a record of one drawing call.
//
// Where they are and which way they look comes from the battle's arrays. What lies here, by slot, is how hits and
// deaths show for a moment.
#pragma once

#include "engine/render/ways.h"
#include "game/arena/sheets.h"
#include "game/battle/core/battle_view.h"
#include "game/battle/entities/go_manager.h"

namespace game {

struct MissionRow;

// The kinds that the hero meets in a mission, without elites and bosses; each once.
std::vector<const EntityRow*> grumblersOf(const MissionRow& mission);

class Crowd {
 public:
  explicit Crowd(Battle& battle);

  void Flash(int slot, EShaderChangeType type);
  void Squash(int slot);    // wobbles like jelly
  void Strike(int slot);    // steps out of the crowd: this one has hurt the hero
  void Dissolve(int slot);  // through its last frames
  void step(float dt);
  vec2 SeenAt(const EntityGoData& record) const;  // where pictures show it
  void draw(vec2 middle, vec2 half);              // what the camera sees

 private:
  static constexpr float Never = -1000;
  struct Look {
    ecs::Entity who;  // another one begins with a new look
    float sheet = -1;
    float glow = 0, beat = 0;  // as bright as it was at the last flash, up to 1
    float flashed = Never, squashed = Never, struck = Never, ended = Never;  // when
  };
  Look& lookOf(const EntityGoData& record);
  float left(float brightness, const Look& look) const;  // of a flash

  Battle& battle_;
  float now_ = 0;  // seconds
  Ways ways_;
  std::vector<Look> looks_ = std::vector<Look>(GoManager::MAX);
  Sheets shadow_{"sheet"}, monsters_{"sheet"};
  std::vector<Instance> seen_, shadows_;
};

}  // namespace game
