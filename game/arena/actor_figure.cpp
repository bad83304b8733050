/*
 * Shows one entity of the battle as a skeleton and a shadow below a common root object. The
 * constructor builds them and enters the figure in the caller's list, and the destructor takes it
 * out again. Step copies place, facing and scale from the record, so the record has to exist as
 * long as Step is called, and the list until the destructor has run. Flash only restarts a timer;
 * the light itself is set by the Steps that follow.
 */
#include "game/arena/actor_figure.h"

#include "engine/base/curve.h"
#include "engine/render/renderer.h"
#include "game/arena/layers.h"
#include "game/battle/entities/entity_go_data.h"
#include "game/tables/entity.h"
#include "game/tables/resources.h"

namespace game {

ActorFigure::ActorFigure(Object& parent, const EntityGoData& record, std::vector<ActorFigure*>& all)
    : record(record),
      all_(all),
      root_(create(record.Config->Desc, &parent)),
      there_(&root_),
      skeleton_(create("Figure", &root_).add<Skeleton>()),
      shadow_(create("Shadow", &root_)) {
  const ResourcesRow* resource = CsvAssistant::GetResourcesCsv().GetRowByKey(record.Config->SpinId);
  if (resource) skeleton_.setFigure(resource->Path);
  shadow_.add<SpriteRenderer>().setSprite("Game/Aim", "Shadow");
  shadow_.setScale(vec3(1.3f));
  all_.push_back(this);
}

ActorFigure::~ActorFigure() {
  std::erase(all_, this);
  // Empty if the scene has already destroyed the root; destroying it here again would use a dead
  // object.
  if (there_) destroy(root_);
}

void ActorFigure::PlayAnimation(std::string_view name, bool loop) { skeleton_.set(0, name, loop); }
void ActorFigure::SetAnimationSpeed(float speed) { skeleton_.speed = speed; }
void ActorFigure::SetColour(Colour colour) {
  skeleton_.colour = colour;
  shadow_.get<SpriteRenderer>()->colour = Colour{1, 1, 1, colour.a};
}
void ActorFigure::SetVisible(bool visible) { root_.setActive(visible); }
void ActorFigure::Turn(float degrees) { skeleton_.object().setEuler({0, degrees, 0}); }

void ActorFigure::Flash() { sinceHit_ = 0; }

void ActorFigure::Step(float dt, vec2 hero) {
  constexpr float lightTime = 0.2f, brightest = 0.7f;
  static const Curve fading{{{0, 1, 0, 0}, {0.41f, 0.96f, -0.37f, -0.37f}, {1, 0, -2.87f, -2.87f}}};
  const vec2 at = record.Position();
  const auto layer = record.Config->kind() == EntityKind::Boss ? Layers::boss : Layers::strong;
  const float height = layer(at.y, hero.y);
  root_.setPosition({at.x, height, at.y});
  // A negative width mirrors the figure. The height stays at 1, which the shadow's offset below
  // relies on.
  root_.setScale({record.FacingRight ? record.Scale : -record.Scale, 1, record.Scale});
  // The shadow hangs below the root, so the root's height is subtracted to keep it on its own
  // layer.
  shadow_.setPosition({0, Layers::Shadows - height, 0});
  sinceHit_ += dt;
  // The extra dt lets one more Step through after the 0.2 seconds, so that the light isn't left at
  // a value from before the curve's end. sinceHit_ starts at 1, so a new figure doesn't flash.
  if (sinceHit_ > lightTime + dt) return;
  const float light = brightest * fading.at(sinceHit_ / lightTime);
  skeleton_.set("_Black", Colour{light, light, light, 0});  // only lights up the ink: the hero in front stays clear
}

}  // namespace game
