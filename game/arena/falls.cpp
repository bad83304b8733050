#include "game/arena/falls.h"

#include <algorithm>
#include <cmath>

#include "engine/app/frame.h"
#include "engine/render/camera.h"
#include "engine/text/text.h"
#include "game/arena/actor_figure.h"
#include "game/arena/fx_manager.h"
#include "game/arena/layers.h"
#include "game/arena/world_canvas.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_go_data.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/data/game_data_hub.h"
#include "game/sound/music.h"
#include "game/sound/sound_manager.h"
#include "game/tables/entity.h"

namespace game {

namespace {

constexpr int BurstFx = 3206, RiseFx = 3207, RiseSound = 42, LastSound = 3909;

struct Weight {
  float comes, falls, hush;  // seconds: time stands still; no music
  float jolt, fades;         // units of the arena; seconds
  float burst;               // scale
};
constexpr Weight weights[] = {
    {0, 0, 0, 0.12f, 0.25f, 0.2f}, {0.45f, 0.45f, 0.9f, 0.4f, 0.5f, 0.35f}, {0.6f, 0.75f, 1.9f, 0.8f, 0.9f, 0.5f}};

// Stops time and shows only the given figures, in front of a dark picture and everything in it.
class Alone {
 public:
  Alone(Object& root, Falls::Figures who) : eye_(root.find("Eye")), dark_(root.find("Eye/Dark")), who_(std::move(who)) {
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
  void step(float aside, float light = 0) {  // replaces the light of the last hit
    for (const Ref<Skeleton>& one : who_) {
      if (!one) continue;
      one->object().setPosition({aside, Layers::Alone - one->object().parent()->position().y, 0});
      one->set("_Black", Colour{light, light, light, 0});
    }
    constexpr float likeTheArena = 0.72f;
    eye_->get<Camera>()->dark = likeTheArena;  // until the battle goes on
  }

 private:
  const TimeHold hold_;
  const Ref<Object> eye_, dark_;
  const Falls::Figures who_;
};

// A boss's name, across the picture: below the boss, or below the hero if that is in the way, or else above both.
class Name {
 public:
  Name(WorldCanvas& canvas, const Battle& battle) : battle_(battle) {
    const auto boss = battle.bosses->GetBossHpInfo();
    if (!boss) return;
    shown_ = canvas.Push("UI/InGameUI/WorldCanvasUI/BossName", vec2(0));
    shown_->get<Text>()->setKey(std::to_string(boss->row->NameId));
    step();
  }
  ~Name() {
    if (shown_) destroy(*shown_.get());
  }
  Name(const Name&) = delete;
  void step() {
    constexpr float usual = 11.25f, tall = 1.3f;  // half the usual width of the picture; half the name's height then
    constexpr float below = 2, above = 2.2f;      // room for the hero, with the health bar
    constexpr float gap = 0.5f;                   // how far a boss's feet reach down
    const auto who = battle_.bosses->GetArea();
    if (!shown_ || !who) return;
    const InGameCameraCtrl& camera = *battle_.camera;
    const float size = camera.Boundary.x / usual, half = tall * size, hero = battle_.player->Position.y;
    const auto hides = [=](float at) { return at - half < hero + above && at + half > hero - below; };
    float at = who->low.y - gap - half;
    if (hides(at)) at = hero - below - half;
    if (at - half < camera.Position.y - camera.Boundary.y) {
      at = who->high.y + half;
      if (hides(at)) at = hero + above + half;
    }
    WorldCanvas::Place(*shown_.get(), {camera.Position.x, at});
    shown_->setScale(vec3(size));
  }

 private:
  const Battle& battle_;
  Ref<Object> shown_;
};

Routine appear(Ref<Object> eye, WorldCanvas& canvas, Battle& battle, Falls::Figures who, float time) {
  constexpr float rising = 0.3f;  // seconds of game time, until they have come up
  co_await seconds(rising);
  if (!eye) co_return;
  Alone alone(*eye, std::move(who));
  Name name(canvas, battle);
  for (const double until = now().realTime + time; now().realTime < until;) {
    co_await nextFrame();
    if (!eye) co_return;
    alone.step(0);
    name.step();
  }
}

Routine perish(Ref<Object> eye, Falls::Figures who, float time) {
  constexpr float trembling = 0.2f, often = 90;  // units; radians a second
  Alone alone(*eye, std::move(who));
  const double start = now().realTime;
  for (float part = 0; part < 1 && eye; co_await nextFrame()) {
    const auto age = float(now().realTime - start);
    part = std::min(age / time, 1.f);
    const float light = std::clamp(std::max(1 - 4 * part, 3 * part - 2), 0.f, 1.f);  // shows the boss in between
    alone.step(trembling * part * std::sin(often * age), light);
  }
}

Routine shake(Ref<Object> eye, float after, float jolt, float fades) {
  constexpr double across = 71, along = 53;  // radians per second, so that they never coincide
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
  constexpr float softer = 0.5f;  // than when it dies
  const Weight& weight = weights[int(size)];
  FxManager::Instance().Get(RiseFx, who.record.Position(), weight.burst * who.record.Scale);
  shaking_.stop();
  shaking_ = start(shake(&eye_, 0, softer * weight.jolt, weight.fades));
  if (!still_.running()) risen_.clear();  // else they appear together
  risen_.push_back(&who.body());
  still_.stop();
  still_ = start(appear(&eye_, canvas_, battle_, risen_, weight.comes));
  SoundManager::Instance().PlayUI(RiseSound);
}

// If several die at once, only the greatest one stops time, and the others burst with it.
void Falls::show(ActorFigure& who, FallSize size) {
  if (who.HasFallen()) return;
  const Weight& weight = weights[int(size)];
  who.Blaze();
  if (std::exchange(fellIn_, now().frame) != now().frame) fallen_.clear();
  fallen_.push_back(&who.body());
  const vec2 at = who.record.Position() + vec2(0, who.height() / 2);
  FxManager::Instance().Get(BurstFx, at, weight.burst * who.record.Scale);
  if (size == FallSize::Elite && shaking_.running()) return;
  shaking_.stop();
  shaking_ = start(shake(&eye_, weight.falls, weight.jolt, weight.fades));
  if (weight.falls == 0) return;
  still_.stop();
  for (const Ref<Skeleton>& one : fallen_) one->scatter();
  if (battle_.camera->ContainInScreen(at)) still_ = start(perish(&eye_, fallen_, weight.falls));
  Music::Hush(weight.hush);
  if (size == FallSize::Last) SoundManager::Instance().PlayUI(LastSound);
}

}  // namespace game
