// The components of new characters and bullets, and the positions of characters.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

// One row is given each type in turn, and the factory reads it anew for every monster. The type
// decides the camp, the flag and whether the character can turn over; radius and lifetime come
// from the same row in all cases.
TEST(Characters, AreMadeAsTheirRowSays) {
  const struct {
    int type, camp;
    int64_t flag;
    bool turns;
  } cases[] = {
      {1, Camp::Enemy, ComponentFlags::CRollingOver, true}, {2, Camp::Enemy, ComponentFlags::CElite, true},
      {3, Camp::Enemy, ComponentFlags::CBoss, true},        {4, Camp::Wall, ComponentFlags::CWall, false},
      {5, Camp::Npc, ComponentFlags::CRoadblock, false},    {6, Camp::Enemy, ComponentFlags::CBossCloned, true},
  };
  Field field;
  EntityRow& row = field.entity(Field::Onion);
  row.Scale = 2, row.DeadTime = 5;
  for (const auto& c : cases) {
    SCOPED_TRACE(c.type);
    row.Type = c.type;
    const int slot = field.monster({5, 5});
    EXPECT_EQ(field.of<CCamp>(slot)->Value, c.camp);
    // The turning flag is masked out on both sides because the component itself is checked below.
    // For type 1 this leaves just CEntityEnemy.
    EXPECT_EQ(field.of<CId>(slot)->ComponentFlags & ~ComponentFlags::CRollingOver,
              ComponentFlags::CEntityEnemy | (c.flag & ~ComponentFlags::CRollingOver));
    EXPECT_EQ(field.of<CRollingOver>(slot) != nullptr, c.turns);
    // The collider radius grows with the scale: 0.5 * 2 = 1.
    EXPECT_EQ(field.of<CEntityShapeData>(slot)->Radius, 1);
    EXPECT_EQ(field.of<CInterval>(slot)->MaxTime, 5);
  }
  // DeadTime 5 became the lifetime of each monster, so all six are gone after 5.1 seconds.
  field.play(5.1f);
  EXPECT_EQ(field->go->EnemyCount, 0) << "their time is over";
}

TEST(Characters, AreRefusedWhenThereIsNoRoom) {
  Field field;
  const std::vector<vec2> many(size_t(GoManager::MAX), vec2(20, 0));
  // One position too many refuses the whole group; no part of it is created. With one fewer, every
  // place gets filled.
  field->factory->CreateCharacterEntities(Field::Onion, many, EntityBehaviourType::EnemyFollow, 1);
  EXPECT_EQ(field->go->EnemyCount, 0) << "the hero has one of the places";
  field->factory->CreateCharacterEntities(Field::Onion, std::span(many).first(GoManager::MAX - 1),
                                          EntityBehaviourType::EnemyFollow, 1);
  EXPECT_EQ(field->go->EnemyCount, GoManager::MAX - 1);
  EXPECT_EQ(field.monster({1, 0}), -1);
  EXPECT_EQ(field.monster({1, 0}, 4), -1) << "there is no such row";
}

// Damage to a linked part goes to the body's health. Links between the same two are counted, but a
// hit is passed on once: 100 - 30 = 70, not 40.
TEST(Characters, ShareTheirWounds) {
  Field field;
  const int body = field.monster({5, 0}), head = field.monster({9, 0});
  Go2Ecs& links = *field->go2ecs;
  links.LinkEntity2EntityHp(head, body), links.LinkEntity2EntityHp(head, body);
  links.TakeDamageEvent(head, 30);
  EXPECT_EQ(field.hp(body), 70);
  // Takes back one of the two links, so the head still passes its damage on: 70 - 70 = 0.
  links.UnLinkEntity2EntityHp(head, body);
  links.TakeDamageEvent(head, 70);
  EXPECT_EQ(field.hp(body), 0);
  EXPECT_FALSE(field.of<CDestroy>(body)->Destroy) << "only below 0";
  // Giving the slot back drops the links that remain. Otherwise a new owner of this slot would
  // hurt the old body.
  field->go->Push(head);
  links.TakeDamageEvent(head, 30);
  EXPECT_EQ(field.hp(body), 0) << "whoever gets the slot next is no part of that body";
}

TEST(Records, WearEffectsOnce) {
  Field field;
  const int onion = field.monster({3, 0});
  EntityGoData& record = *field->go->GetData(onion);
  // Buffs are counted: the effect appears with the first and ends when the last is taken off.
  // After two on and one off it is still shown, so only the next call ends it.
  record.ChangeBuffEffect(true), record.ChangeBuffEffect(true), record.ChangeBuffEffect(false);
  EXPECT_EQ(field.seen("fx"), "fx 2004 on 1\n");
  record.ChangeBuffEffect(false);
  EXPECT_EQ(field.seen("end"), "end of fx\n");
  // Going from 3 shields to 2 keeps the same effect, so only one line for 2002 appears. Push()
  // then ends the shield effect and the invincible one.
  record.SetShieldEffect(3), record.SetShieldEffect(2), record.SetInvincibleEffect(true);
  field->go->Push(onion);
  EXPECT_EQ(field.seen(), "fx 2002 on 1\nfx 2006 on 1\nend of fx\nend of fx\n");
  // A second return of the same slot must not put it into the pool twice, or two characters could
  // get it. Only the hero's place is missing from the pool.
  field->go->Push(onion);
  EXPECT_EQ(field->go->PoolCount(), GoManager::MAX - 1) << "given back once";
}

namespace {

// Fires the same launch twice in a fresh battle and checks that the bullet has the component Path
// along with its position, stats, lifetime and number.
template <class Path>
void expectPath(const BulletParam& launch) {
  Field field;
  for (int i = 0; i < 2; ++i) {  // the second one is created from a blueprint
    const ecs::Entity bullet = field.fire(launch, {1, 2});
    EXPECT_NE(field.of<Path>(bullet), nullptr) << launch.index();
    EXPECT_EQ(field.of<CBulletTransformData>(bullet)->Position, vec2(1, 2));
    EXPECT_EQ((*field.of<CBulletPropertyData>(bullet))->BulletStats.Ap, 10);
    EXPECT_EQ(field.of<CInterval>(bullet)->MaxTime, 1);
    // Numbers go up from 1 with each bullet. The copy made from the blueprint has to get its own
    // and not keep that of the first.
    EXPECT_EQ(field.of<CId>(bullet)->Index, i + 1);
  }
}

}  // namespace

// Each kind of launch is paired with the component that moves the bullet. A failure prints the
// index of the launch kind within BulletParam, which tells the lines apart.
TEST(BulletBirths, GiveEachItsPath) {
  expectPath<CBulletMoveData>(BulletParam_Const{});
  expectPath<CBulletMoveStraight>(BulletParam_Straight{{0, 3}});
  expectPath<CBulletMoveStraightFlyBack>(BulletParam_StraightFlyBack{{0, 1}, 2, 1});
  expectPath<CBulletMoveArc>(BulletParam_Arc{{0, 1}, 30});
  expectPath<CBulletMoveSin>(BulletParam_Sin{1, 1, {0, 1}});
  expectPath<CBulletMoveSector>(BulletParam_Sector{0, 90, 45});
  expectPath<CBulletMoveParabola>(BulletParam_Parabola{90, 5});
  expectPath<CBulletMoveBezier>(BulletParam_Bezier{{5, 5}, {3, 3}});
  expectPath<CBulletMoveDeflection>(BulletParam_Deflection{90, 10, 0});
  expectPath<CBulletMoveFlyBack>(BulletParam_FlyBack{{0, 1}, 5});
  expectPath<CBulletMoveTrackPlayer>(BulletParam_TrackPlayer{0, 90, 180, {0, 1}});
  expectPath<CBulletMoveFollowPlayer>(BulletParam_FollowPlayer{});
  expectPath<CBulletMoveWithPlayerPos>(BulletParam_OffsetWithPlayer{});
  expectPath<CBulletAppearAtPlayer>(BulletParam_AppearAtPlayer{{1, 1}, {0, 1}});
  expectPath<CBulletMoveWhistleArrow>(BulletParam_WhistleArrow{90});
  expectPath<CBulletMoveSatellite>(BulletParam_Satellite{2, 0, 0, true});
  expectPath<CBulletMoveSatelliteEnemy>(BulletParam_EnemySatellite{2, 90, 0, 1});
  expectPath<CBulletMoveSatelliteEnemyDeflection>(BulletParam_EnemySatelliteAddition{2, 90, 0, 1, true});
}

TEST(BulletBirths, ReadWhatTheRowAdds) {
  Field field;
  BulletRow& row = field.bullet(Field::Dart);
  // Each listed type sets the bit of its number: 1 and 3 give 2 + 8 = 10.
  row.CollisionDestroyType = {1, 3};
  // The limit cuts the lifetime from 3 to 2 seconds. The distance is a separate end and comes
  // first here.
  row.LifeTime = 3, row.LimitLifeTime = 2, row.LifeDistance = 7;
  row.Components = {Field::json(R"({"Index":1})"),
                    Field::json(R"({"Index":6,"BreatheMaxScale":1.2,"BreatheMinScale":0.8})"),
                    Field::json(R"({"Index":7,"ForceScale":2})")};
  const ecs::Entity bullet = field.shot({0, 0}, {-1, 0});
  EXPECT_EQ(field.of<CBulletCollisionDestroy>(bullet)->Value, 10);
  EXPECT_EQ(field.of<CInterval>(bullet)->MaxTime, 2);
  EXPECT_EQ(field.of<CBulletDistanceDispose>(bullet)->SurplusDistance, 7);
  EXPECT_EQ(field.of<CBreathe>(bullet)->MaxScale, 1.2f);
  EXPECT_EQ(field.of<CBulletTransformData>(bullet)->Scale, 2) << "the last one to set it wins";
  // Flying to the left means 270 degrees, not the 180 that counting from the x axis would give.
  EXPECT_EQ(field.of<CBulletTransformData>(bullet)->Angle, 270);
  EXPECT_NE(field.of<CBulletReflectRectangle>(bullet), nullptr);
  // At 12 units a second 40 frames make 8 units, more than the allowed 7, while the lifetime of 2
  // seconds would last 120 frames.
  field.frames(40);
  EXPECT_FALSE(field->world.alive(bullet)) << "it has flown its 7";
}
