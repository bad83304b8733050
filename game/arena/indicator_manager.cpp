#include "game/arena/indicator_manager.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/arena/actor_figure.h"
#include "game/battle/core/battle.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/tables/entity.h"

namespace game {

AT_START(registerComponent<DropItemIndicator>("DropItemIndicator"));

void DropItemIndicator::SetDirectionAngle(float angle, double time) {
  constexpr float far = 14, often = 1.5f;  // pixels; times per second: the arrow moves to and fro
  const float way = glm::radians(angle), out = far * float(std::abs(std::sin(M_PI * often * time)));
  DirectionTransform->setEuler({0, 0, angle});
  DirectionTransform->setPosition({out * std::cos(way), out * std::sin(way), 0});
}

// No arrow is needed while a good part of the figure is visible and not behind the bars at the top.
void UIIndicatorManager::UpdateBosses(const std::vector<ActorFigure*>& figures, const Battle& battle) {
  const InGameCameraCtrl& camera = *battle.camera;
  const float bars = battle.items->TopBarShare;
  std::vector<DropIndicator> shown;
  for (const ActorFigure* one : figures) {
    const EntityKind kind = one->record.Config->kind();
    if ((kind != EntityKind::Boss && kind != EntityKind::Elite) || !one->visible() || one->HasFallen()) continue;
    const float half = one->height() / 2, aside = half / 2;
    const vec2 feet = one->record.Position() - camera.Position, chest = feet + vec2(0, half);
    const float hidden = kind == EntityKind::Boss ? 2 * bars : bars;  // an elite is recognised by its own bar
    const float up = feet.y > camera.Boundary.y * (1 - hidden) ? camera.Boundary.y : std::min(chest.y + aside, 0.f);
    const vec2 nearest(feet.x - std::clamp(feet.x, -aside, aside), up);  // its point nearest to the middle
    const std::optional<vec2> at = camera.ArrowTo(camera.Position + nearest, bars);
    if (at) shown.push_back({one->record.Index, *at, glm::degrees(std::atan2(chest.y, chest.x))});
  }
  update(bosses_, shown, battle.time());
  for (const auto& [slot, arrow] : bosses_.all) {
    constexpr float smaller = 0.75f;  // of an elite
    const EntityRow& boss = *battle.go->GetData(slot)->Config;
    if (!arrow || std::exchange(arrow->Boss, boss.ID) == boss.ID) continue;
    arrow->Face->setSprite("monstericon", std::to_string(boss.ID));
    arrow->object().setScale(vec3(boss.kind() == EntityKind::Elite ? smaller : 1));
  }
}

void UIIndicatorManager::UpdateCrowd(const Battle& battle) {
  constexpr float rim = 1.5f, apart = 2.2f;
  const InGameCameraCtrl& camera = *battle.camera;
  const vec2 to = camera.Boundary - rim;
  const vec2 high(to.x, std::min(to.y, camera.Boundary.y * (1 - 2 * battle.items->TopBarShare)));
  std::vector<DropIndicator> shown;
  int id = 0;
  for (const auto& [place, heading, until] : battle.waves->Coming()) {
    ++id;
    const vec2 from = place - camera.Position, at = glm::clamp(from, -to, high), out = from - at;
    if ((out.x != 0) == (out.y != 0) || glm::dot(out, heading) >= 0) continue;  // in view, or enters elsewhere
    const auto isNear = [&](const DropIndicator& other) {
      return glm::distance(other.at, camera.Position + at) < apart;
    };
    const auto isTaken = [&](const auto& others) { return std::ranges::any_of(others, isNear); };
    if (isTaken(shown) || isTaken(drops_.shown) || isTaken(bosses_.shown)) continue;  // too close to another one
    shown.push_back({id, camera.Position + at, glm::degrees(std::atan2(-out.y, -out.x))});
  }
  update(crowd_, shown, battle.time());
}

void UIIndicatorManager::update(Arrows& arrows, const std::vector<DropIndicator>& shown, double time) {
  arrows.shown = shown;
  std::erase_if(arrows.all, [&](const auto& known) {
    const bool stays = std::ranges::find(shown, known.first, &DropIndicator::id) != shown.end();
    if (!stays && known.second) destroy(known.second->object());
    return !stays;
  });
  for (const DropIndicator& one : shown) {
    Ref<DropItemIndicator>& arrow = arrows.all[one.id];
    if (!arrow) {
      Object* widget = canvas_.Push(arrows.layout, one.at);
      if (widget) arrow = widget->get<DropItemIndicator>();
    }
    if (!arrow) continue;
    WorldCanvas::Place(arrow->object(), one.at);
    arrow->SetDirectionAngle(one.angle, time);
  }
}

}  // namespace game
