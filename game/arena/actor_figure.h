// The picture of a boss or elite: a figure of its own among the crowd, which follows its slot.
#pragma once

#include "engine/anim/skeleton.h"
#include "game/battle/core/battle_view.h"

namespace game {

class EntityGoData;

class ActorFigure final : public ActorModel {
 public:
  ActorFigure(Object& parent, const EntityGoData& record, std::vector<ActorFigure*>& all);
  ~ActorFigure() override;

  void PlayAnimation(std::string_view name, bool loop) override;
  void SetAnimationSpeed(float speed) override;
  void SetColour(Colour colour) override;
  void SetVisible(bool visible) override;
  void Turn(float degrees) override;

  void Flash();
  void Step(float dt, vec2 hero);
  const EntityGoData& record;

 private:
  std::vector<ActorFigure*>& all_;  // all figures, for the scene that moves them
  Object& root_;
  const Ref<Object> there_;  // at the end of the program the scene may be destroyed first
  Skeleton& skeleton_;
  Object& shadow_;
  float sinceHit_ = 1;  // seconds
};

}  // namespace game
