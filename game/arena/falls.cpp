#include "game/arena/falls.h"

#include <algorithm>
#include <cmath>

#include "engine/app/frame.h"
#include "game/arena/actor_figure.h"
#include "game/arena/fx_manager.h"
#include "game/battle/entities/entity_go_data.h"
#include "game/data/game_data_hub.h"
#include "game/sound/music.h"
#include "game/sound/sound_manager.h"

namespace game {

namespace {

constexpr int BurstFx = 3206, RiseFx = 3207, RiseSound = 42, LastSound = 3909;

struct Weight {
  float still, hush;  // seconds; the second: of the music
  float jolt, fades;  // units of the arena; seconds
  float burst;        // scale
};
constexpr Weight weights[] = {
    {0, 0, 0.12f, 0.25f, 0.2f}, {0.14f, 0.6f, 0.4f, 0.5f, 0.35f}, {0.3f, 1.5f, 0.8f, 0.9f, 0.5f}};

Routine standStill(float time) {
  const TimeHold hold;
  co_await realSeconds(time);
}

Routine shake(Ref<Object> eye, float jolt, float fades) {
  constexpr double across = 71, along = 53;  // as often a second, in radians: they never meet
  const double start = now().realTime;
  for (float left = 1; left > 0 && eye; co_await nextFrame()) {
    const double time = now().realTime - start;
    left = std::max(1 - float(time) / fades, 0.f);
    const float far = jolt * left * left;
    eye->setPosition({far * float(std::cos(across * time)), 0, far * float(std::sin(along * time))});
  }
}

}  // namespace

Falls::~Falls() {
  still_.stop();
  shaking_.stop();
}

void Falls::rise(ActorFigure& who, FallSize size) {
  constexpr float softer = 0.5f;  // than his fall
  const Weight& weight = weights[int(size)];
  FxManager::Instance().Get(RiseFx, who.record.Position(), weight.burst * who.record.Scale);
  shaking_.stop();
  shaking_ = start(shake(&eye_, softer * weight.jolt, weight.fades));
  SoundManager::Instance().PlayUI(RiseSound);
}

// Of two who fall at once the greater one counts, so nobody waits twice.
void Falls::show(ActorFigure& who, FallSize size) {
  const Weight& weight = weights[int(size)];
  who.Blaze(size != FallSize::Elite);
  const vec2 at = who.record.Position() + vec2(0, who.height() / 2);
  FxManager::Instance().Get(BurstFx, at, weight.burst * who.record.Scale);
  if (size == FallSize::Elite && shaking_.running()) return;
  shaking_.stop();
  shaking_ = start(shake(&eye_, weight.jolt, weight.fades));
  if (weight.still == 0) return;
  still_.stop();
  still_ = start(standStill(weight.still));
  Music::Hush(weight.hush);
  if (size == FallSize::Last) SoundManager::Instance().PlayUI(LastSound);
}

}  // namespace game
