// The picture of a boss or elite: a figure of its own among the crowd, which follows its slot. An elite's health bar
// hangs above it; a boss's bar is at the top of the screen.
#pragma once

#include "engine/anim/skeleton.h"
#include "engine/ui/graphic.h"
#include "game/battle/core/battle_view.h"

namespace game {

class EntityGoData;
class WorldCanvas;

class ActorFigure final : public ActorModel {
 public:
  ActorFigure(Object& parent, WorldCanvas& canvas, const EntityGoData& record, std::vector<ActorFigure*>& all);
  ~ActorFigure() override;

  void PlayAnimation(std::string_view name, bool loop) override;
  void SetAnimationSpeed(float speed) override;
  void SetColour(Colour colour) override;
  void SetVisible(bool visible) override;
  void Turn(float degrees) override;

  bool visible() const { return root_.active(); }
  float height() const;
  void Flash();
  void Step(float dt, Battle& battle);
  const EntityGoData& record;

 private:
  void showHealth(float dt, Battle& battle);

  std::vector<ActorFigure*>& all_;  // all figures, for the scene that moves them
  Object& root_;
  const Ref<Object> there_;  // at the end of the program the scene may be destroyed first
  Skeleton& skeleton_;
  Object& shadow_;
  Ref<Object> bar_;                 // of an elite
  float lower_ = 0;                 // how far it makes way for the hero's
  float sinceHit_ = 1, flash_ = 0;  // seconds; brightness of the last flash
};

}  // namespace game
