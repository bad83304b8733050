/*
 * Keeps a battle under constant load and hashes its state. Construction has a fixed order: table
 * rows are rewritten, the shared random generator is seeded, and only then is the battle built,
 * subscribed to, started and filled. Each frame then sets the hero's input, advances the battle by
 * one step and tops up what is missing. Kinds and weapons follow running indices and places come
 * from the generator, so fingerprint can compare two runs.
 */
#include "benchmarks/battle/held_battle.h"

#include <bit>
#include <stdexcept>
#include <string>

#include "engine/base/files.h"
#include "engine/base/random.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/item_components.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"
#include "game/tables/mission.h"
#include "game/tables/weapon.h"

using namespace game;

namespace {

constexpr int Hero = 10001, Dew = 100, Mission = 1, Wave = 10001, Gun = 50101;

// Monsters, in turn. The last kind carries a gun.
struct Monster {
  int id;
  float health, radius, speed, mass;
  std::vector<int> weapon;
};
const Monster monsters[] = {
    {10101, 600, 0.40f, 2.0f, 1, {}}, {10102, 700, 0.45f, 3.0f, 1, {}},    {10103, 1200, 0.60f, 2.5f, 4, {}},
    {10201, 900, 0.50f, 3.5f, 1, {}}, {10202, 800, 0.50f, 4.5f, 1, {}},    {10203, 800, 0.45f, 4.0f, 1, {}},
    {10301, 900, 0.50f, 5.0f, 1, {}}, {10403, 900, 0.55f, 2.0f, 1, {Gun}},
};

// Shots. share: how many of sixteen; then how they are launched, their shape (a radius or two sides) and how long they
// fly.
struct Shot {
  int weapon, bullet, share, main, sub;
  const char* launch;
  std::vector<float> shape;
  float speed, seconds;
  int budget;
};
// The shares add up to sixteen (6 + 3 + 3 + 1 + 1 + 1 + 1), so one round of seven launches asks
// for sixteen bullets, and 256 rounds for 4096.
const Shot shots[] = {
    {10111, 20111, 6, 1, 0, R"({"TargetType":4})", {0.35f}, 20, 0.6f, 2},
    {10011, 20011, 3, 1, 0, R"({"TargetType":4})", {0.5f}, 18, 0.7f, 2},
    {10071, 20071, 3, 1, 0, R"({"TargetType":4})", {0.4f, 0.9f}, 18, 0.7f, 1},
    {10181, 20181, 1, 1, 105, R"({"TargetType":4,"ZScale":2,"XScale":1.6})", {0.4f}, 10, 1, 3},
    {12181, 22181, 1, 1, 106, R"({"TargetType":4,"Angle":70})", {0.4f}, 10, 1, 3},
    {10141, 20141, 1, 3, 0, R"({"Gravity":26,"Angle":38})", {0.5f}, 17, 1.2f, 2},
    {10061, 20061, 1, 2, 0, R"({"Radius":6})", {0.4f}, 150, 1, 2},
};

// The tables hand out const rows; the cast lets setRows change them in place, before the battle
// reads them. A missing id throws, so callers never handle null.
template <class Row>
Row& rowOf(const Table<Row>& table, int id) {
  const Row* row = table.GetRowByKey(id);
  if (!row) throw std::runtime_error("There is no row " + std::to_string(id) + " in " + table.name() + ".");
  return const_cast<Row&>(*row);
}

void setRows() {
  engine::setContentFolder("build/content");
  CsvAssistant::Step();
  EntityRow& hero = rowOf(CsvAssistant::GetEntityCsv(), Hero);
  hero.MaxHp = 1e9f, hero.Ap = 10, hero.MoveSpeed = 3, hero.ColliderRadius = 0.5f;
  for (const Monster& monster : monsters) {
    EntityRow& row = rowOf(CsvAssistant::GetEntityCsv(), monster.id);
    row.MaxHp = monster.health, row.ColliderRadius = monster.radius, row.Scale = 1, row.Mass = monster.mass;
    row.MoveSpeed = monster.speed, row.MoveSpeedLimit = 100, row.Ap = 1;
    // Empty values are assigned too, because a weapon or component left over from the table would
    // change the load.
    row.WeaponId = monster.weapon, row.ControllerId = 0, row.drop_id = {1001}, row.ComponentParam.clear();
  }
  for (const Shot& shot : shots) {
    WeaponRow& weapon = rowOf(CsvAssistant::GetWeaponCsv(), shot.weapon);
    weapon.ApRate = weapon.ShapeRate = weapon.SpeedRate = weapon.CdTime = 1;
    weapon.weapon_class_id = 0, weapon.LaunchType = 0, weapon.LaunchInterval = 0, weapon.Trajectory = 1;
    weapon.BulletID = shot.bullet, weapon.MainParamCreatorID = shot.main, weapon.SubParamCreatorID = shot.sub;
    std::string reason;
    if (!weapon.Params.parse(shot.launch, reason)) throw std::runtime_error(reason);
    BulletRow& bullet = rowOf(CsvAssistant::GetBulletCsv(), shot.bullet);
    bullet.ModelScale = 1, bullet.CanDamage = 1, bullet.HitMiddleTime = 1, bullet.HitStrength = 1;
    // The comparison gives 0 or 1: {0.35} has one number and yields 0, {0.4, 0.9} has two and
    // yields 1.
    bullet.ShapeType = shot.shape.size() == 2, bullet.ShapeParam = shot.shape, bullet.Speed = shot.speed;
    bullet.LifeTime = shot.seconds, bullet.LimitLifeTime = bullet.LifeDistance = 0, bullet.ThroughCount = shot.budget;
  }
  WeaponRow& gun = rowOf(CsvAssistant::GetWeaponCsv(), Gun);
  gun.Trajectory = 1, gun.CdTime = 4, gun.LaunchType = 0, gun.LaunchInterval = 0;
  rowOf(CsvAssistant::GetBulletCsv(), gun.BulletID).LifeTime = 2;
  MissionRow& mission = rowOf(CsvAssistant::GetMissionCsv(), Mission);
  mission.TimePart = {0, 1 << 20}, mission.WavePool = {Wave};
  WaveRow& wave = rowOf(CsvAssistant::GetWaveCsv(), Wave);
  // Assigning a new row resets every other field to its default, so nothing of the table's wave
  // remains and refill supplies the monsters.
  wave = {.ID = Wave};
}

}  // namespace

HeldBattle::HeldBattle(Size size, uint64_t seed, BattleView* shown) : size_(size) {
  setRows();
  chance() = engine::Random(seed);
  GameStartData start;
  start.missionId = Mission;
  start.playerAttributes.Stats = {{StatsGroup::CritProb, 10}};
  for (const Shot& shot : shots) start.playerAttributes.SkillIds.push_back(shot.weapon);
  battle_ = std::make_unique<Battle>(std::move(start), shown ? *shown : view_);
  for (const Shot& shot : shots) {
    launches_.push_back({shot.weapon, shot.bullet, shot.share, battle_->stats->CreateForPlayerWeapon(shot.weapon)});
  }
  // One event carries a batch of hits, so its size is added. The handlers capture this, which
  // stays valid because a HeldBattle can be neither copied nor moved.
  battle_->HitEvents += Delegate<const std::vector<HitEventData>&>::with(
      {}, [this](const std::vector<HitEventData>& hits) { counts_.hits += int64_t(hits.size()); });
  battle_->EnemyKilled += Delegate<int, int, vec2>::with({}, [this](int, int, vec2) { ++counts_.kills; });
  battle_->StartBattle();
  // This first fill already raises shots and collected, so a rate needs the difference between two
  // counts, as full_frame takes it.
  refill();
}

HeldBattle::~HeldBattle() = default;

void HeldBattle::frame() {
  constexpr vec2 square[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
  constexpr int framesASide = 400;
  // Frames 0 to 399 follow the first side, 400 to 799 the second, and frame 1600 starts again. At
  // speed 3 a side is 400 / 60 * 3 = 20 long.
  frame(square[frames_++ / framesASide % 4] + detour);
}

// The step is fixed however long the frame really takes, so results don't depend on the machine's
// speed. Direct calls leave frames_ alone, so the square continues where it stopped.
void HeldBattle::frame(vec2 way) {
  battle_->player->MoveInput = way;
  battle_->Update(1 / 60.f);
  refill();
}

void HeldBattle::refill() {
  const vec2 hero = battle_->player->Position;
  static std::vector<vec2> places;
  // MAX less the pool's count is the number in use. With one in use and 2048 wanted, left is 2047:
  // 102 groups of twenty and one of seven. It counts down what was asked for and doesn't read the
  // pool again, so the loop must end.
  for (int left = size_.monsters - (GoManager::MAX - battle_->go->PoolCount()); left > 0;) {
    const Monster& monster = monsters[nextMonster_++ % std::size(monsters)];
    places.resize(size_t(std::min(left, 20)));
    for (vec2& place : places) {
      const float far = chance().range(12, 22);  // drawn first: the order within a line is up to the compiler
      place = hero + MathVek::GetDirection(MathVek::RandomAngle()) * far;
    }
    battle_->factory->CreateCharacterEntities(monster.id, places, EntityBehaviourType::EnemyFollow, 0);
    left -= int(places.size());
  }

  int flying = 0;
  battle_->world.eachTable<CBulletPropertyData>([&](auto, auto bullets) { flying += int(bullets.size()); });
  // The last launch can overshoot by up to five: at 4095, a share of six makes 4101.
  while (flying < size_.bullets) {
    const Launch& launch = launches_[nextLaunch_++ % launches_.size()];
    battle_->factory->GetWeaponLauncher(launch.weaponId)
        .FireBullet(*battle_, launch.share, launch.bulletId, launch.group, hero, true);
    flying += launch.share, counts_.shots += launch.share;
  }

  const int missing = size_.pickups - int(battle_->itemWorld.size());
  for (int i = 0; i < missing; ++i) {
    // Declarators are evaluated in order, unlike function arguments, so a seed gives the same
    // places with every compiler.
    const float y = chance().range(-50, 50), x = chance().range(-50, 50);
    battle_->factory->CreateItemEntity(hero + vec2(x, y), Dew);
  }
  counts_.collected += missing;

  // Some always fly to the hero, as after a magnet.
  constexpr int mostFlying = 220;
  int calls = std::min(mostFlying, size_.pickups);
  battle_->itemWorld.eachTable<CItemFly>([&](auto, auto flights) { calls -= int(flights.size()); });
  static std::vector<ecs::Entity> called;
  called.clear();
  // Pickups are only noted here and changed after the walk, because adding CItemFly takes them out
  // of the tables being walked. One can be drawn twice; then fewer start to fly, and the next
  // frame makes up for it.
  battle_->itemWorld.eachTable<CItemMoveData>(ecs::None<CItemFly, CItemFlyBezier>{}, [&](auto entities, auto) {
    for (; calls > 0; --calls) called.push_back(entities[size_t(chance().pick(0, int(entities.size())))]);
  });
  for (const ecs::Entity pickup : called) battle_->itemWorld.add<CItemFly>(pickup);
}

namespace {

class Sum {
 public:
  template <class... Values>
  void add(Values... values) {
    // Each row starts from the same value. Multiplying carries differences only towards the high
    // bits, so the shift brings them down again for the next number.
    uint64_t own = 0x9E3779B97F4A7C15;
    ((own = (own ^ bits(values)) * 0xD6E8FEB86659FD93, own ^= own >> 32), ...);
    // Without the rotation, two equal rows would cancel out and the order of rows wouldn't count.
    all_ = std::rotl(all_, 1) ^ own;
  }
  uint64_t value() const { return all_; }

 private:
  static uint64_t bits(float value) { return std::bit_cast<uint32_t>(value + 0.f); }  // −0 counts as 0
  // Callers cast whole numbers to int64_t, since an int would fit this overload and the float one
  // equally well.
  static uint64_t bits(int64_t value) { return uint64_t(value); }
  static uint64_t bits(vec2 value) { return bits(value.x) << 32 | bits(value.y); }
  uint64_t all_ = 0;
};

}  // namespace

// Entities are added in the order of the walk, and Sum depends on order, so the same entities
// stored differently give another result. Those lacking one of the listed components are left out.
uint64_t HeldBattle::fingerprint() {
  Sum sum;
  const BattlePlayerState& player = *battle_->player;
  sum.add(player.Position, player.Hp, player.Exp, int64_t(player.Level), int64_t(battle_->killCount));
  battle_->world.each<CId, Translation, CHp, CHitBack, CDebuffDeceleration>(
      [&](CId& id, Translation& place, CHp& hp, CHitBack& push, CDebuffDeceleration& slow) {
        sum.add(int64_t(id.Index), place.Value, hp.Value, int64_t(push.Strength), slow.GetRate());
      });
  battle_->world.each<CId, CBulletTransformData, CBulletHitThrough>(
      [&](CId& id, CBulletTransformData& place, CBulletHitThrough& left) {
        sum.add(int64_t(id.Index), place.Position, place.Angle, place.Scale, int64_t(left.Value));
      });
  battle_->itemWorld.each<CId, CItemMoveData>(
      [&](CId& id, CItemMoveData& place) { sum.add(int64_t(id.EntityId), place.Position); });
  battle_->otherWorld.each<CDelayCallEntity>(
      [&](CDelayCallEntity& call) { sum.add(int64_t(call.EntityId), call.Pos, call.Counter); });
  return sum.value();
}
