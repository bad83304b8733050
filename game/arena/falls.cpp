#include "game/arena/falls.h"

#include <algorithm>
#include <cmath>

#include "engine/app/frame.h"
#include "game/arena/actor_figure.h"
#include "game/arena/fx_manager.h"
#include "game/arena/layers.h"
#include "game/battle/entities/entity_go_data.h"
#include "game/data/game_data_hub.h"
#include "game/sound/music.h"
#include "game/sound/sound_manager.h"

namespace game {

namespace {

constexpr int BurstFx = 3206, RiseFx = 3207, RiseSound = 42, LastSound = 3909;

struct Weight {
  float comes, falls, hush;  // seconds: that time stands still, and without music
  float jolt, fades;         // units of the arena; seconds
  float burst;               // scale
};
constexpr Weight weights[] = {
    {0, 0, 0, 0.12f, 0.25f, 0.2f}, {0.45f, 0.45f, 0.9f, 0.4f, 0.5f, 0.35f}, {0.6f, 0.75f, 1.9f, 0.8f, 0.9f, 0.5f}};

// Time stands still, and they alone are seen: before the dark, and before whatever flies or lies there.
class Alone {
 public:
  Alone(Object& eye, Falls::Figures who) : dark_(eye.find("Eye/Dark")), who_(std::move(who)) {
    dark_->setActive(true);
    step(0);
  }
  ~Alone() {
    if (dark_) dark_->setActive(false);
    for (const Ref<Skeleton>& one : who_) {
      if (one) one->object().setPosition(vec3(0));
    }
  }
  Alone(const Alone&) = delete;
  void step(float aside, float light = 0) {  // however bright a blow has just left him
    for (const Ref<Skeleton>& one : who_) {
      if (!one) continue;
      one->object().setPosition({aside, Layers::Alone - one->object().parent()->position().y, 0});
      one->set("_Black", Colour{light, light, light, 0});
    }
  }

 private:
  const TimeHold hold_;
  const Ref<Object> dark_;
  const Falls::Figures who_;
};

Routine appear(Ref<Object> eye, Falls::Figures who, float time) {
  constexpr float rising = 0.3f;  // of the game's time: they have come up by then
  co_await seconds(rising);
  if (!eye) co_return;
  Alone alone(*eye, std::move(who));
  co_await nextFrame();  // what this one still does to them is done
  alone.step(0);
  co_await realSeconds(time);
}

Routine perish(Ref<Object> eye, Ref<Skeleton> who, float time) {
  constexpr float trembling = 0.2f, often = 90;  // units; radians a second
  Alone alone(*eye, {who});
  const double start = now().realTime;
  for (float part = 0; part < 1 && who; co_await nextFrame()) {
    const auto age = float(now().realTime - start);
    part = std::min(age / time, 1.f);
    const float light = std::clamp(std::max(1 - 4 * part, 3 * part - 2), 0.f, 1.f);  // in between one sees him
    alone.step(trembling * part * std::sin(often * age), light);
  }
}

Routine shake(Ref<Object> eye, float after, float jolt, float fades) {
  constexpr double across = 71, along = 53;  // as often a second, in radians: they never meet
  if (after > 0) co_await realSeconds(after);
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
  shaking_ = start(shake(&eye_, 0, softer * weight.jolt, weight.fades));
  if (!still_.running()) risen_.clear();  // else they come together
  risen_.push_back(&who.body());
  still_.stop();
  still_ = start(appear(&eye_, risen_, weight.comes));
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
  shaking_ = start(shake(&eye_, weight.falls, weight.jolt, weight.fades));
  if (weight.falls == 0) return;
  still_.stop();
  still_ = start(perish(&eye_, &who.body(), weight.falls));
  Music::Hush(weight.hush);
  if (size == FallSize::Last) SoundManager::Instance().PlayUI(LastSound);
}

}  // namespace game
