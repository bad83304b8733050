/*
 * Shows a battle through a small tree of scene objects and through drawers for crowds, shots,
 * pickups and numbers, all held in one Shown. Enter builds it, Step copies the hero and the camera
 * into the objects and advances the crowd and the numbers, and draw, called through onPicture,
 * lets each drawer put out what the camera sees. Enter has to come before Step and the effect
 * calls, which reach straight into shown_.
 */
#include "game/battle/view/battle_scene.h"

#include "engine/anim/skeleton.h"
#include "engine/render/picture.h"
#include "engine/render/renderer.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/view/crowd.h"
#include "game/battle/view/floating_text_manager.h"
#include "game/battle/view/layers.h"
#include "game/battle/view/shots.h"
#include "game/tables/mission.h"
#include "game/tables/resources.h"

namespace game {

struct BattleScene::Shown {
  explicit Shown(Battle& battle) : battle(battle), crowd(battle), shots(battle), pickups(battle) {
    // The 9 here belongs to the 9 repeats in Step: together they make one repeat of the texture as
    // large as the walkable area.
    ground.setScale({9 * battle.map->WalkableWidth, 1, 9 * battle.map->WalkableHeight});
    auto& mesh = ground.add<MeshRenderer>();
    mesh.setMaterial(CsvAssistant::GetResourcesCsv().GetRowByKey(battle.mission.MapMatResourceId)->Path);
    auto& light = lamp.add<MeshRenderer>();
    light.setMaterial("pool");
    light.set("_Color", Colour{1, 0.875f, 0.6f, 0.42f});
    lamp.setScale(vec3(23.3f));
    auto& fox = hero.add<Skeleton>();
    fox.setFigure("Game/Hero/Customizer");
    fox.set(0, "Idle", true);
    eye.add<Camera>();
  }
  ~Shown() { destroy(root); }

  Battle& battle;
  // Members are made in the order of their declaration, so root has to stand before the objects
  // created under it.
  Object& root = create("Battle");
  Object &ground = create("Ground", &root), &lamp = create("Lamp", &root), &hero = create("Hero", &root);
  Object& eye = create("Camera", &root);
  bool moving = false;
  Crowd crowd;
  Shots shots;
  Pickups pickups;
  FloatingTextManager numbers;
};

// The hook lasts as long as the scene, not the battle, so draw can be called before there is
// anything to show.
BattleScene::BattleScene() { onPicture += Delegate<>::to<&BattleScene::draw>(this); }
BattleScene::~BattleScene() { onPicture -= Delegate<>::to<&BattleScene::draw>(this); }

void BattleScene::Enter(Battle& battle) { shown_ = std::make_unique<Shown>(battle); }

void BattleScene::Step(float dt) {
  Shown& all = *shown_;
  const Battle& battle = all.battle;
  const vec2 hero = battle.player->Position, eye = battle.camera->Position;
  all.crowd.step(dt);
  all.numbers.step(dt);
  all.eye.setPosition({eye.x, 900, eye.y});
  all.eye.get<Camera>()->halfHeight = battle.camera->OrthographicSize();
  all.ground.setPosition({hero.x, Layers::Ground, hero.y});
  const vec2 tile(battle.map->WalkableWidth, battle.map->WalkableHeight);
  // The ground travels with the hero, so the texture is shifted by the same way to seem fixed: at
  // x = 5 and a width of 20 the offset is 0.25 of a repeat.
  all.ground.get<MeshRenderer>()->set("_MainTex", vec4(9, 9, hero / tile));
  all.lamp.setPosition({hero.x, Layers::LampLight, hero.y});
  all.hero.setPosition({hero.x, 0, hero.y});
  // A negative x scale mirrors the figure to face left.
  all.hero.setScale({battle.player->FaceRight ? 1.f : -1.f, 1, 1});
  const bool moving = battle.player->MoveDirection != vec2(0);
  // Sets the animation only when moving changes; doing it in every frame would keep starting it
  // anew. The initial false fits the Idle set in the constructor.
  if (std::exchange(all.moving, moving) != moving) all.hero.get<Skeleton>()->set(0, moving ? "Move" : "Idle", true);
}

void BattleScene::draw() {
  if (!shown_) return;
  const vec2 half = shown_->battle.camera->Boundary, middle = shown_->battle.camera->Position;
  shown_->pickups.draw(middle, half);
  shown_->crowd.draw(middle, half);
  shown_->shots.draw(middle, half);
  shown_->numbers.draw(middle, half);
}

void BattleScene::ShowFloatingText(vec2 at, int value, FloatingTextType type) {
  shown_->numbers.CreateFloatingText(at, value, type);
}
void BattleScene::Flash(int slot, EShaderChangeType type) { shown_->crowd.Flash(slot, type); }
void BattleScene::Squash(int slot) { shown_->crowd.Squash(slot); }
void BattleScene::Dissolve(int slot) { shown_->crowd.Dissolve(slot); }

}  // namespace game
