// A boss or elite as it is seen: a figure of its own among the crowd, following its slot.
#pragma once

#include "engine/anim/skeleton.h"
#include "game/battle/core/battle_view.h"

namespace game {

class EntityGoData;

class ActorFigure final : public ActorModel {
 public:
  ActorFigure(Object& parent, const EntityGoData& record, std::vector<ActorFigure*>& all);
  ~ActorFigure() override;

  bool HasAnimation(std::string_view name) const override;
  float GetAnimationTime(std::string_view name) const override;
  void PlayAnimation(std::string_view name, bool loop) override;
  void AddAnimation(std::string_view name, bool loop, float delay) override;
  void SetAnimationSpeed(float speed) override;
  void SetColour(Colour colour) override;
  void SetVisible(bool visible) override;
  vec2 GetPartOffset(std::string_view name) const override;

  void Flash();
  void Step(float dt, vec2 hero);
  const EntityGoData& record;

 private:
  void tell(std::string event) { OnEvent(event); }

  std::vector<ActorFigure*>& all_;  // that there are, for whoever moves them
  Object& root_;
  Skeleton& skeleton_;
  Object& shadow_;
  float sinceHit_ = 1, flash_ = 0;  // seconds; how bright it was
};

}  // namespace game
