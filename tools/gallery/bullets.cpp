// Shows all kinds of shots side by side: ./play --gallery bullets. Each lane is a battle of its own, with a hero, three
// targets, and one family of bullets, one class of weapons or one way to empty a clip. Add the number of a lane to see
// it larger.
#include "game/arena/battle_scene.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/tables/weapon.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/wall.h"

namespace game {

namespace {

// Builds a wall of small battles and steps them all with the same dt. show adds the lanes in three
// groups: by family, by weapon class and by launch type. A lane has one source of shots: a family,
// fired by step itself; the hero's own weapons, run by the battle; or a separate weapon, updated
// by step. The lane then updates its battle and puts the hero back.
constexpr vec2 Lane{12, 8};  // units
constexpr float ToTarget = 7;
constexpr vec2 Ahead{1, 0};

struct Family {
  const char* name;
  int bullet;
  BulletParam launch;  // from (0, 0) to the right
  bool byHero = true;
};
const Family families[] = {
    {"Const", 20032, BulletParam_Const{}},
    {"Straight", 20111, BulletParam_Straight{Ahead}},
    {"StraightFlyBack", 20081, BulletParam_StraightFlyBack{Ahead, 1, 0}},
    {"Arc", 20181, BulletParam_Arc{Ahead, 60}},
    {"Sin", 20181, BulletParam_Sin{1, 1, Ahead}},
    {"Sector", 20151, BulletParam_Sector{30, 120, 360}},
    {"Parabola", 20141, BulletParam_Parabola{30, 20}},
    {"Bezier", 20031, BulletParam_Bezier{Ahead * ToTarget, {3.5f, 3}}},
    {"Deflection", 20111, BulletParam_Deflection{90, 20, 60}},
    {"FlyBack", 20071, BulletParam_FlyBack{Ahead, 20}},
    {"TrackPlayer", 33031, BulletParam_TrackPlayer{0.2f, 360, 720, {0, 1}}, false},
    {"FollowPlayer", 33032, BulletParam_FollowPlayer{}, false},
    {"OffsetWithPlayer", 20171, BulletParam_OffsetWithPlayer{}},
    {"AppearAtPlayer", 33001, BulletParam_AppearAtPlayer{{3, 2}, {-1, 0}}, false},
    {"WhistleArrow", 20051, BulletParam_WhistleArrow{180}},
    {"Satellite", 20061, BulletParam_Satellite{2.5f, 0, 0, true, {0, 0}}},
    {"EnemySatellite", 33001, BulletParam_EnemySatellite{2, 120, 0, 1}, false},
    {"EnemySatelliteAddtion", 33001, BulletParam_EnemySatelliteAddition{1, 120, 0, 1, true, false, 3, 1, 1}, false},
};

// The same, relative to the hero of a lane.
BulletParam moved(BulletParam launch, vec2 by) {
  // Shifts the launch types that hold a place in the lane; a new type with such a place needs a
  // line here too. In a lane around (0, 0) the hero stands at (-3.5, -1), so the point (7, 0)
  // becomes (3.5, -1), where the middle target is.
  if (auto* curve = std::get_if<BulletParam_Bezier>(&launch)) curve->Target += by, curve->Middle += by;
  if (auto* circle = std::get_if<BulletParam_Satellite>(&launch)) circle->StartPos += by;
  if (auto* place = std::get_if<BulletParam_AppearAtPlayer>(&launch)) place->AppearOps += by;
  return launch;
}

struct OneLane {
  explicit OneLane(vec2 middle) : middle(middle) {
    battle.camera->Position = middle;
    battle.camera->Boundary = Lane / 2.f;  // hides everything outside the lane
    battle.player->SetInvincible(1e9f);
    stand();
  }
  vec2 hero() const { return middle - vec2(ToTarget / 2, 1); }
  // The position is held twice, in the player's state and in the body at its index; both are set
  // so that they agree.
  void stand() { battle.player->Position = battle.go->bodies.at[size_t(battle.player->PlayerGoIndex)] = hero(); }

  void step(float dt) {
    // With no enemy left, this places three: 1.7 below, level with and 1.7 above the hero. If just
    // one is missing, it comes at the lowest place, whichever of them fell.
    for (int missing = 3 - battle.go->EnemyCount; missing > 0; --missing) {
      const vec2 apart(0, 1.7f * float(missing - 2));
      battle.factory->CreateCharacterEntity(10103, hero() + Ahead * ToTarget + apart, EntityBehaviourType::EnemyStone);
    }
    if (family && (wait -= dt) <= 0) {
      // Set anew instead of added to, so a long frame gives one shot and no burst. As wait starts
      // at 0, the first step fires at once.
      wait = 1.5f;
      // Const is given no direction, so it starts at the targets although it is the hero's.
      const bool there = !family->byHero || std::holds_alternative<BulletParam_Const>(family->launch);
      const vec2 from = there ? hero() + Ahead * ToTarget : hero();
      const StatsGroup stats = battle.stats->CreateForPlayerWeapon(10111);
      battle.factory->CreateBulletEntity(family->bullet, stats, from, family->byHero, moved(family->launch, hero()));
    }
    if (weapon) weapon->Update(dt);
    battle.Update(dt);
    stand();
  }

  vec2 middle;
  BattleScene scene;
  Battle battle{{}, scene};
  const Family* family = nullptr;
  float wait = 0;  // until the next shot
  // A changed copy of a table row for weapon; declared before it, so it outlives the weapon.
  WeaponRow row{};
  std::unique_ptr<WeaponBase> weapon;  // separate from the hero's own weapons
};

class BulletsPage final : public Component {
 public:
  void show(const std::string& number) {
    for (const Family& family : families) add(family.name).family = &family;
    for (const auto& known : ClassHelper::GetAllDerivedTypes<WeaponBase>()) showClass(known.order);
    for (const int type : {0, 1, 2}) showLaunchType(type);
    wall_.look(number);
  }

 protected:
  void frame(float dt) override {
    if (dt <= 0) return;
    for (const auto& lane : lanes_) lane->step(dt);
  }

 private:
  OneLane& add(const std::string& name) {
    lanes_.push_back(std::make_unique<OneLane>(wall_.add(name)));
    // Searches from the back, because each lane has a root named Battle and the newest is meant.
    Object& stage = **std::ranges::find(roots().rbegin(), roots().rend(), "Battle", &Object::name);
    // Only the first lane keeps these on, so all lanes share one ground and one camera.
    for (const char* shared : {"Ground", "InGameCamera"}) stage.find(shared)->setActive(lanes_.size() == 1);
    return *lanes_.back();
  }

  void showClass(int id) {
    const auto& rows = CsvAssistant::GetWeaponCsv().GetTable();
    const auto row = std::ranges::find(rows, id, &WeaponRow::weapon_class_id);
    if (row == rows.end()) return;
    OneLane& lane = add("Class " + std::to_string(id) + ": " + row->Desc);
    lane.battle.weapons->Clear();
    lane.battle.weapons->AddWeapon(row->ID, true);
    lane.battle.weapons->SetEnable(true);
  }

  void showLaunchType(int type) {
    constexpr int sixStars = 12111, half = 50;
    OneLane& lane = add("Launch type " + std::to_string(type));
    // Copied, so that the changes below leave the table alone. They must be made before Init,
    // which gets the row.
    lane.row = *CsvAssistant::GetWeaponCsv().GetRowByKey(sixStars);
    lane.row.LaunchType = type;
    lane.row.LaunchParam = type == 2 ? half : 1;
    lane.row.LaunchInterval = 0.2f;
    lane.weapon = ClassHelper::Find<WeaponBase>(0)->create();
    lane.weapon->Init(lane.battle, lane.row, true);
  }

  Wall wall_{Lane, 4};
  // Pointers keep each lane in its place when the list grows; add hands out references, and a
  // battle is built on its lane's scene.
  std::vector<std::unique_ptr<OneLane>> lanes_;
};

void open(std::string number) { create("Bullets").add<BulletsPage>().show(number); }

AT_START(addPage({"bullets", "all ways to throw something, side by side; add a lane's number to see it larger", open}));

}  // namespace
}  // namespace game
