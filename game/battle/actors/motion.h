// What a figure does, in the time of its battle: which animation plays, how far it is and what it tells on its way.
//
// Lengths, events and places are those of the figure's file, so a battle goes the same whether anybody looks or not.
// The picture only does as it is told.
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

  // Instead of what plays; or behind it, when it has ended its round or, with a delay, has played so long. What the
  // figure lacks changes nothing.
  void play(std::string_view animation, bool loop);
  void queue(std::string_view animation, bool loop, float delay);
  void setSpeed(float speed);
  void step(float deltaTime);

  // Of what plays now.
  int number() const { return number_; }  // that of another one is higher
  bool ended() const;                     // at least once
  bool over() const { return ended() && !now_.loop; }
  bool takeEvent(std::string_view name);      // the next one, once it is reached; without a name any
  vec2 placeOf(std::string_view bone) const;  // from where the figure stands, looking to the right

 private:
  struct Playing {
    const Animation* animation = nullptr;
    std::string_view name;
    bool loop = false;
    float due = 0;  // when the one before has played so long
  };
  const Animation* find(std::string_view animation) const;
  Playing made(std::string_view animation, bool loop) const;
  void begin(const Playing& next, float late);

  const Asset<Figure> figure_;
  Playing now_, next_;
  float at_ = 0, speed_ = 1;
  size_t told_ = 0;  // events so far
  int number_ = 0;
};

}  // namespace game
