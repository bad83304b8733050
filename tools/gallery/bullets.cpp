// All ways to throw something, side by side: ./play --gallery bullets. Each lane is a battle of its own: a hero, three
// who stand there to be hit, and one family of bullets, one class of weapons or one way to empty a clip. The number of
// a lane behind the name brings it closer.
#include "engine/render/brush.h"
#include "engine/render/camera.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/view/battle_scene.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/tables/weapon.h"
#include "tools/gallery/gallery.h"

namespace game {

namespace {

constexpr vec2 Lane{12, 8};  // units
constexpr int Columns = 4;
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
    {"FollowPlayer", 20021, BulletParam_FollowPlayer{}},
    {"OffsetWithPlayer", 20171, BulletParam_OffsetWithPlayer{}},
    {"AppearAtPlayer", 33001, BulletParam_AppearAtPlayer{{3, 2}, {-1, 0}}, false},
    {"WhistleArrow", 20051, BulletParam_WhistleArrow{180}},
    {"Satellite", 20061, BulletParam_Satellite{2.5f, 0, 0, true, {0, 0}}},
    {"EnemySatellite", 33001, BulletParam_EnemySatellite{2, 120, 0, 1}, false},
    {"EnemySatelliteAddtion", 33001, BulletParam_EnemySatelliteAddtion{1, 120, 0, 1, true, false, 3, 1, 1}, false},
};

// The same, from where the hero of a lane stands.
BulletParam moved(BulletParam launch, vec2 by) {
  if (auto* curve = std::get_if<BulletParam_Bezier>(&launch)) curve->Target += by, curve->Middle += by;
  if (auto* circle = std::get_if<BulletParam_Satellite>(&launch)) circle->StartPos += by;
  return launch;
}

struct OneLane {
  explicit OneLane(vec2 middle) : middle(middle) {
    battle.camera->Position = middle;
    battle.camera->Boundary = Lane / 2.f;  // what leaves its lane isn't seen
    battle.player->SetInvincible(1e9f);
    stand();
  }
  vec2 hero() const { return middle - vec2(ToTarget / 2, 1); }
  void stand() { battle.player->Position = battle.go->bodies.at[size_t(battle.player->PlayerGoIndex)] = hero(); }

  void step(float dt) {
    for (int missing = 3 - battle.go->EnemyCount; missing > 0; --missing) {
      const vec2 apart(0, 1.7f * float(missing - 2));
      battle.factory->CreateCharacterEntity(10103, hero() + Ahead * ToTarget + apart, EntityBehaviourType::EnemyStone);
    }
    if (family && (wait -= dt) <= 0) {
      wait = 1.5f;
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
  float wait = 0;  // until it throws the next
  WeaponRow row{};
  std::unique_ptr<WeaponBase> weapon;  // one that the hero's own list doesn't hold
};

class BulletsPage final : public Component {
 public:
  void show(int number) {
    labels_ = &create("Labels");
    labels_->add<Canvas>().world = true;
    labels_->get<Canvas>()->order = 100;
    labels_->setScale(vec3(1 / PixelsPerUnit));
    labels_->setEuler({90, 0, 0});

    for (const Family& family : families) add(family.name).family = &family;
    for (const auto& known : ClassHelper::GetAllDerivedTypes<WeaponBase>()) showClass(known.order);
    for (const int type : {0, 1, 2}) showLaunchType(type);

    Object& eye = create("Eye", &object());
    const bool one = number > 0 && size_t(number) <= lanes_.size();
    const int rows = int(lanes_.size() + Columns - 1) / Columns;
    const vec2 middle = one ? lanes_[size_t(number - 1)]->middle : Lane * vec2(Columns - 1, 1 - rows) / 2.f;
    eye.setPosition({middle.x, 1000, middle.y});
    eye.add<Camera>().halfHeight = one ? Lane.y : std::max(Lane.y * float(rows), Lane.x * Columns * 16 / 9) / 2;
  }

 protected:
  void frame(float dt) override {
    if (dt <= 0) return;
    for (const auto& lane : lanes_) lane->step(dt);
  }

 private:
  OneLane& add(const std::string& name) {
    const int at = int(lanes_.size());
    const vec2 middle = Lane * vec2(at % Columns, -(at / Columns));
    lanes_.push_back(std::make_unique<OneLane>(middle));
    Object& stage = **std::ranges::find(roots().rbegin(), roots().rend(), "Battle", &Object::name);
    for (const char* shared : {"Ground", "InGameCamera"}) stage.find(shared)->setActive(at == 0);

    Object& label = create(name, labels_.get());
    label.setWorldPosition({middle.x, 0, middle.y + Lane.y / 2 - 0.7f});
    label.rect()->setSizeDelta(vec2(Lane.x * PixelsPerUnit, 60));
    auto& text = label.add<Text>();
    text.set(std::to_string(at + 1) + "  " + name);
    text.size = 44;
    return *lanes_.back();
  }

  void showClass(int id) {
    const auto& rows = CsvAssistant::GetWeaponCsv().GetTable();
    const auto row = std::ranges::find(rows, id, &WeaponRow::weapon_class_id);
    if (row == rows.end()) return;
    OneLane& lane = add("Class " + std::to_string(id) + ": " + row->Desc);
    lane.battle.weapons->AddWeapon(row->ID, true);
    lane.battle.weapons->SetEnable(true);
  }

  void showLaunchType(int type) {
    constexpr int sixStars = 12111, half = 50;
    OneLane& lane = add("Launch type " + std::to_string(type));
    lane.row = *CsvAssistant::GetWeaponCsv().GetRowByKey(sixStars);
    lane.row.LaunchType = type;
    lane.row.LaunchParam = type == 2 ? half : 1;
    lane.row.LaunchInterval = 0.2f;
    const auto& classes = ClassHelper::GetAllDerivedTypes<WeaponBase>();
    lane.weapon = std::ranges::find(classes, 0, &ClassHelper::Known<WeaponBase>::order)->create();
    lane.weapon->Init(lane.battle, lane.row, true);
  }

  Ref<Object> labels_;
  std::vector<std::unique_ptr<OneLane>> lanes_;
};

void open(std::string number) {
  create("Bullets").add<BulletsPage>().show(number.empty() ? 0 : std::stoi(number));
}

const bool known = addPage({"bullets", "all ways to throw something, side by side; a lane's number brings it closer", open});

}  // namespace
}  // namespace game
