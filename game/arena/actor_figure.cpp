#include "game/arena/actor_figure.h"

#include <algorithm>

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

// A figure that is hit all the time only flickers, so that players still see what it does.
void ActorFigure::Flash() { flash_ = std::clamp(std::exchange(sinceHit_, 0.f), 0.15f, 0.35f); }

void ActorFigure::Step(float dt, vec2 hero) {
  constexpr float lightTime = 0.2f;
  const vec2 at = record.Position();
  const auto layer = record.Config->kind() == EntityKind::Boss ? Layers::boss : Layers::strong;
  const float height = layer(at.y, hero.y);
  root_.setPosition({at.x, height, at.y});
  root_.setScale({record.FacingRight ? record.Scale : -record.Scale, 1, record.Scale});
  shadow_.setPosition({0, Layers::Shadows - height, 0});
  sinceHit_ += dt;
  if (sinceHit_ > lightTime + dt) return;
  const float left = std::max(1 - sinceHit_ / lightTime, 0.f), light = flash_ * (1 - (1 - left) * (1 - left));
  skeleton_.set("_Black", Colour{light, light, light, 0});  // only lights up the ink: the hero in front stays clear
}

}  // namespace game
