// Tracks a figure's animation in the time of its battle: which one plays, how far it is, and which events it sends.
//
// Lengths, events and positions come from the figure's file, so a battle goes the same way with or without a picture.
// The picture only follows.
#pragma once

#include "engine/anim/figure.h"
#include "game/battle/core/battle_view.h"

namespace game {

class Motion {
 public:
  Motion(std::string_view figure, std::unique_ptr<ActorModel> shown);
  const std::unique_ptr<ActorModel> picture;

  bool has(std::string_view animation) const { return find(animation); }
  float length(std::string_view animation) const;  // seconds; 0 when there is none

  // play() replaces the current animation. queue() lets another follow after the current round or, with a delay, once
  // the current one has played that long. Animations that the figure lacks are ignored.
  void play(std::string_view animation, bool loop);
  void queue(std::string_view animation, bool loop, float delay);
  void setSpeed(float speed);
  void step(float deltaTime);

  // About the current animation.
  int number() const { return number_; }  // grows with each animation
  bool ended() const;                     // at least once
  bool over() const { return ended() && !now_.loop; }
  bool takeEvent(std::string_view name);      // true once for each such event reached; without a name, for any
  vec2 placeOf(std::string_view bone) const;  // relative to the figure's position, when it faces right

 private:
  struct Playing {
    const Animation* animation = nullptr;
    std::string_view name;
    bool loop = false;
    float due = 0;  // how long the one before plays
  };
  const Animation* find(std::string_view animation) const;
  Playing made(std::string_view animation, bool loop) const;
  void begin(const Playing& next, float late);

  const Asset<Figure> figure_;
  Playing now_, next_;
  float at_ = 0, speed_ = 1;
  size_t told_ = 0;  // events taken so far
  int number_ = 0;
};

}  // namespace game
