// A boss or elite as it is seen: a figure of its own among the crowd, following its slot. Over an elite hangs how much
// health he has left; a boss's stands at the top of the screen.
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
  bool ComesNow();  // once, when a boss who was only announced shows himself: he shoots up out of the earth
  void Blaze();     // white for a moment, as he falls
  bool HasFallen() const { return hasFallen_; }
  Skeleton& body() const { return skeleton_; }
  void Step(float dt, Battle& battle);
  const EntityGoData& record;

 private:
  vec2 stretch() const;
  void showHealth(Battle& battle);

  std::vector<ActorFigure*>& all_;  // that there are, for whoever moves them
  Object& root_;
  const Ref<Object> there_;  // at the end of a run the tree may go first
  Skeleton& skeleton_;
  Object& shadow_;
  Ref<Object> bar_;                 // of an elite
  float sinceHit_ = 1, flash_ = 0;  // seconds; how bright it was
  enum { Announced, Due, Here } entrance_;
  bool stands_;  // as a boss; his treasure lies above what is left of him
  bool hasFallen_ = false;
  float sinceRise_ = 10;  // seconds
};

}  // namespace game
