#include "game/arena/actor_figure.h"

#include <algorithm>

#include "engine/render/renderer.h"
#include "game/arena/layers.h"
#include "game/arena/world_canvas.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_go_data.h"
#include "game/battle/systems/components.h"
#include "game/tables/entity.h"
#include "game/tables/resources.h"

namespace game {

ActorFigure::ActorFigure(Object& parent, WorldCanvas& canvas, const EntityGoData& record,
                         std::vector<ActorFigure*>& all)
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
  if (record.Config->kind() == EntityKind::Elite) {
    bar_ = canvas.Push("UI/InGameUI/WorldCanvasUI/EliteBar", record.Position());
  }
  all_.push_back(this);
}

ActorFigure::~ActorFigure() {
  std::erase(all_, this);
  for (const Ref<Object>& own : {there_, bar_}) {
    if (own) destroy(*own.get());
  }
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

float ActorFigure::height() const {
  constexpr float elite = 2.3f;  // at scale 1
  return record.Scale * (record.Config->kind() == EntityKind::Elite ? elite : BossTracker::Height);
}

// Below the hero's bar where both would overlap.
void ActorFigure::showHealth(float dt, Battle& battle) {
  const auto* left = battle.world.find<CHp>(record.Entity);
  const auto* property = battle.world.find<CEntityProperty>(record.Entity);
  bar_->setActive(visible() && left && left->Value > 0);
  if (!bar_->active()) return;
  constexpr float heroBar = 1.75f, speed = 12;  // heroBar: its middle, below the hero's position
  constexpr vec2 apart{3.6f, 1.25f};            // of the middles; leaves room for the bar of the hero's weapon
  const vec2 top = record.Position() + vec2(0, height()), from = top - battle.player->Position + vec2(0, heroBar);
  const bool overlap = std::abs(from.x) < apart.x && std::abs(from.y) < apart.y;
  lower_ += ((overlap ? from.y + apart.y : 0) - lower_) * std::min(speed * dt, 1.f);
  WorldCanvas::Place(*bar_.get(), top - vec2(0, lower_), Layers::EliteBar);
  constexpr float least = 0.08f;  // a living elite always shows some
  bar_->find("Health")->get<Image>()->fill = std::max(float(left->Value) / float(property->EntityStats.MaxHp), least);
}

void ActorFigure::Step(float dt, Battle& battle) {
  constexpr float lightTime = 0.2f;
  if (bar_) showHealth(dt, battle);
  const vec2 at = record.Position();
  const auto layer = record.Config->kind() == EntityKind::Boss ? Layers::boss : Layers::strong;
  const float height = layer(at.y, battle.player->Position.y);
  root_.setPosition({at.x, height, at.y});
  root_.setScale({record.FacingRight ? record.Scale : -record.Scale, 1, record.Scale});
  shadow_.setPosition({0, Layers::Shadows - height, 0});
  sinceHit_ += dt;
  if (sinceHit_ > lightTime + dt) return;
  const float left = std::max(1 - sinceHit_ / lightTime, 0.f), light = flash_ * (1 - (1 - left) * (1 - left));
  skeleton_.set("_Black", Colour{light, light, light, 0});  // only lights up the ink: the hero in front stays clear
}

}  // namespace game
