// Marks on the ground where a blow is about to land, or a monster to appear. They are effects (fx_manager.h); these
// components set their size and duration. Their shapes are in content/layout/Game/Fx.
#pragma once

#include "engine/render/particles.h"
#include "game/engine.h"

namespace game {

// A box that fills from its origin outwards, or along with a charging monster. Its rim shows from the start how far it
// will reach.
class MonoWarningIndicatorBox final : public Component {
 public:
  static void describe(Fields<MonoWarningIndicatorBox>& f);
  std::vector<Ref<SpriteRenderer>> SpriteRenderers;  // drawn as one box
  std::vector<Ref<SpriteRenderer>> Arrows;           // as wide as they are painted
  std::vector<Ref<SpriteRenderer>> Inside;           // within the rim
  std::vector<Ref<SpriteRenderer>> Rims;             // as large as it will get
  Ref<Object> Head;                                  // at its far end

  // With a fade it flashes red at the end and is gone when the time is over.
  void PlayChargeAnimation(vec2 startSize, vec2 finishSize, float time, bool useFinishFade);
  void SetSize(vec2 size);
  void SetRotation(float angle);

 protected:
  void created() override;
  void frame(float dt) override;
  void disabled() override { state_ = State::Idle; }

 private:
  void setColours(float red, float alpha);

  enum class State { Idle, Charge, Finish } state_ = State::Idle;
  std::vector<Colour> colours_;  // as in the layout
  vec2 startSize_{0}, finishSize_{0};
  float timer_ = 0, chargeTime_ = 0;
  bool useFinishFade_ = false;
};

class MonoWarningIndicatorCircle final : public Component {
 public:
  static void describe(Fields<MonoWarningIndicatorCircle>& f);
  std::vector<Ref<Particles>> ParticleSystems;  // one particle each
  void Play(float radius, float time);
};

class MonoWarningIndicatorHollowCircle final : public Component {
 public:
  static void describe(Fields<MonoWarningIndicatorHollowCircle>& f);
  Ref<Particles> CircleIn, CircleOut;
  void Play(float radius, float size, float time);  // the size is how wide the ring is
};

}  // namespace game
