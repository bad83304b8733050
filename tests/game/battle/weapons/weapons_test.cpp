// The hero's weapons: clips, launchers, coming and going.
#include <gtest/gtest.h>

#include "game/battle/core/dps_meter.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/spare/bullet_param_handler.h"
#include "tests/game/battle/field.h"
#include "tests/game/log.h"

using namespace game;

namespace {

// Checks how weapons aim, fire, reload, are saved and are taken away. Launcher tests ask a
// LauncherCreator for the shots it would make; directions turns these into headings, clockwise
// from the top, so that the right is 90. It expects straight shots only, as std::get throws on
// another kind. Weapon tests change the table rows, add the weapon to the battle's WeaponManager
// and then count or measure the bullets in the world. A weapon added at the very start doesn't
// fire at once, so many tests play a second before adding it.
std::string directions(Field& field, int mainId, int subId, int count, const char* values) {
  JsonObject param;
  std::string reason, text;
  param.parse(values, reason);
  for (const BulletParam& launch :
       LauncherCreator(mainId, subId, param).GetLauncherParams(field.battle(), count, {0, 0})) {
    const vec2 way = std::get<BulletParam_Straight>(launch).Direction;
    text += std::to_string((std::lround(glm::degrees(std::atan2(way.x, way.y))) + 360) % 360) + " ";
  }
  return text;
}

}  // namespace

TEST(Launchers, AimAndSpread) {
  Field field;
  field.monster({0, 9}), field.monster({5, 0});
  field.frames(1);
  EXPECT_EQ(directions(field, 1, 0, 1, R"({"TargetType":1})"), "90 ") << "the nearest one";
  EXPECT_EQ(directions(field, 1, 0, 1, R"({"TargetType":3})"), "90 ") << "where the hero looks";
  field->player->AimDirection = {0.3f, 1};
  // The onion at {5, 0} is nearer, but the hero now looks almost straight up, so the one at {0, 9}
  // is chosen.
  EXPECT_EQ(directions(field, 1, 0, 1, R"({"TargetType":7})"), "0 ") << "the one that stands best";
  // The fan begins half of 3 * 10 before the target: 90 - 15 = 75, then goes on in steps of 10.
  EXPECT_EQ(directions(field, 1, 100, 3, R"({"TargetType":1,"AngularSpacing":10})"), "75 85 95 ");
  // Four shots share the full circle, 360 / 4 = 90 apart, and start at the top whatever the target
  // is.
  EXPECT_EQ(directions(field, 1, 102, 4, "{}"), "0 90 180 270 ");
  // Has to exist before the launcher is asked, so that it hears the message.
  const Heard log;
  const auto fence = LauncherCreator(4, 100, {}).GetLauncherParams(field.battle(), 3, {0, 0});
  EXPECT_TRUE(std::holds_alternative<BulletParam_Const>(fence.at(2))) << "what stands still makes no fan";
  EXPECT_TRUE(log.has("SubCreator_Straight_Sector handle param error - 4"));
  EXPECT_EQ(directions(field, 0, 102, 4, "{}"), "") << "without a main creator nothing is fired";
}

TEST(Launchers, KnowShotsByOneNumber) {
  Field field;
  field.monster({0, -5});
  field.frames(2);
  // Returns a zero vector when there is no shot and also when the shot isn't a straight one, so
  // unknown or missing types can be compared like the others.
  const auto way = [&](const char* param) {
    const auto shot = BulletParamHandler::GetParam(field.battle(), Field::json(param), {4, 0});
    const auto* straight = shot ? std::get_if<BulletParam_Straight>(&*shot) : nullptr;
    return straight ? straight->Direction : vec2(0);
  };
  EXPECT_EQ(way(R"({"Type":100101})"), vec2(-1, 0)) << "at the hero";
  // This is the way from the hero at the origin to the onion below it, although the shot is to
  // start at {4, 0}.
  EXPECT_EQ(way(R"({"Type":102})"), vec2(0, -1)) << "at the nearest enemy";
  EXPECT_EQ(way(R"({"Type":103})"), vec2(0)) << "unknown";
  EXPECT_EQ(way("{}"), vec2(0));
  EXPECT_TRUE(std::holds_alternative<BulletParam_FollowPlayer>(
      *BulletParamHandler::GetParam(field.battle(), Field::json(R"({"Type":200})"), {4, 0})));
}

TEST(Launchers, LeaveFencesAlone) {
  Field field;
  for (const char* target : {R"({"TargetType":1})", R"({"TargetType":2})"}) {
    EXPECT_EQ(directions(field, 1, 0, 1, target), "90 ") << "nobody is there, so where the hero looks: " << target;
  }
  // The fence is nearer than the onion, about 4.5 against 5, and the hero looks right at it. A
  // launcher that counted fences as targets would give about 63 instead of 90.
  const int fence = field.monster({4, 2}, 40001);
  field.monster({5, 0});
  field->player->AimDirection = {4, 2};
  field.frames(1);
  for (const char* target : {R"({"TargetType":1})", R"({"TargetType":2})", R"({"TargetType":7})"}) {
    EXPECT_EQ(directions(field, 1, 0, 1, target), "90 ") << target;
  }
  // Shots still collide with a fence: the dart is used up by it and the fence stays.
  const ecs::Entity dart = field.shot({2, 2}, {1, 0});
  field.play(0.5f);
  EXPECT_FALSE(field->world.alive(dart)) << "it has hit";
  EXPECT_TRUE(field.alive(fence));
}

TEST(Clips, FireAndReload) {
  const struct {
    const char* what;
    int type, param;
    float interval;
    int shots;
    // The first number is read before any further frame. With an interval of 0.25 seconds, or 15
    // frames, each check after 16 sees the next volley. Three and two: the clip is empty after 15
    // frames and full again after 75, so 8 shows up at frame 80. Half of what is left: 3 gives 1,
    // 2 gives 1, and the last 1 is still fired.
    std::vector<int> bullets;  // in the air after every 16 frames; a reload takes 60
  } cases[] = {
      {"the whole clip at once", 0, 0, 0, 5, {5, 5, 5, 5, 10}},
      {"three and two", 1, 3, 0.25f, 5, {3, 5, 5, 5, 5, 8, 10}},
      {"half of what is left, at least one", 2, 50, 0.25f, 3, {1, 2, 3, 3, 3, 3, 4}},
      {"only when a reload ends", 0, 0, -1, 2, {2, 2, 2, 2, 4}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Field field;
    WeaponRow& row = field.weapon(Field::Darts);
    row.LaunchType = c.type, row.LaunchParam = c.param, row.LaunchInterval = c.interval, row.Trajectory = c.shots;
    // Bullets must outlive the whole case, because the expected numbers add up all that were
    // fired.
    field.bullet(Field::Dart).LifeTime = 60;
    field.play(1);
    ASSERT_TRUE(field->weapons->AddWeapon(Field::Darts, true));
    for (const int bullets : c.bullets) {
      EXPECT_EQ(field.count<CBulletHero>(), bullets);
      field.frames(16);
    }
  }
}

TEST(Weapons, ComeOnceAndWaitWhileSwitchedOff) {
  Field field;
  WeaponManager& weapons = *field->weapons;
  EXPECT_FALSE(weapons.AddWeapon(4, true)) << "no such row";
  // The state passed here is filled in by the weapon as it works, which is how Reloading can be
  // read from the player below.
  EXPECT_TRUE(weapons.AddWeapon(Field::Darts, true, &field->player->MainWeaponState));
  EXPECT_FALSE(weapons.AddWeapon(Field::Darts, true));
  EXPECT_EQ(field.count<CBulletHero>(), 0) << "the battle has just begun";
  field.play(0.9f);
  EXPECT_EQ(field.count<CBulletHero>(), 1);
  EXPECT_TRUE(field->player->MainWeaponState.Reloading);
  weapons.RemoveWeapon(Field::Darts);
  EXPECT_EQ(weapons.RemovedWeaponIds, std::vector{int(Field::Darts)});
  // Long enough for the dart in the air to end and for several reloads, none of which may fire
  // again.
  field.play(3);
  EXPECT_EQ(field.count<CBulletHero>(), 0);
}

namespace {

struct Armed : Field {  // with darts of another class
  Armed(int classId, int trajectory, const char* params) {
    WeaponRow& row = weapon(Darts);
    row.weapon_class_id = classId, row.Trajectory = trajectory;
    std::string reason;
    // A constructor can't use ASSERT_TRUE, which returns from the function it stands in, so a
    // parse error is only recorded here.
    EXPECT_TRUE(row.Params.parse(params, reason)) << reason;
  }
  // Call it after the rows have been set up. It plays past the start of the battle and then drops
  // everything seen so far, so that a later seen() tells only what the weapon did. A display is
  // needed only by tests that read the clip.
  void arm(WeaponStateData* display = nullptr) {
    play(1);
    seen();
    ASSERT_TRUE(battle().weapons->AddWeapon(Darts, true, display));
  }
};

// Clockwise from the top, from 0 to 359: the left is -90 and becomes 270.
int heading(vec2 way) { return int(std::lround(glm::degrees(std::atan2(way.x, way.y))) + 360) % 360; }

}  // namespace

namespace {

class Diary : public WeaponBase {  // counts how often it was loaded
 public:
  std::string GetResumeString() const override { return R"({"Read":)" + std::to_string(read_) + "}"; }

 protected:
  // Without saved data the count is taken as 0, so a first load gives 1 and each resumed one gives
  // one more.
  void OnInit() override { read_ = GetResumeData().whole("Read") + 1; }
  void Fire(int) override {}

 private:
  int read_ = 0;
};
// Makes rows with a weapon_class_id of 1000 create this class.
AT_START(ClassHelper::registerClass<WeaponBase, Diary>(1000));

}  // namespace

TEST(Weapons, RememberWhatTheyWereDoing) {
  std::string kept;
  // The text saved by the first round is what the second one starts from. Each weapon's own JSON
  // is kept as a string under its id, hence the escaped quotes, and a weapon with nothing to save
  // gets no entry.
  for (const char* expected : {R"({"10111":"{\"Read\":1}"})", R"({"10111":"{\"Read\":2}"})"}) {
    Armed field(1000, 1, "{}");
    field.start.resume.Player.WeaponResumeText = kept;
    field->weapons->AddWeapon(Field::Darts, true);
    field->weapons->AddWeapon(10071, true);  // has nothing to save
    kept = field->weapons->SaveWeaponData();
    EXPECT_EQ(kept, expected);
  }
}

TEST(Lanterns, OfTheCarouselAreAlwaysThere) {
  Field field;
  field->skills->LearnSkill(12061);
  field.play(1);
  // 65 seconds, checked frame by frame: a single frame with fewer than six lanterns would fail, so
  // new ones have to come no later than the old ones go.
  for (int frame = 0; frame < 65 * 60; ++frame) {
    field.frames(1);
    int lanterns = 0;
    field->world.each<CBulletMoveSatellite>([&](auto&) { ++lanterns; });
    ASSERT_GE(lanterns, 6) << frame;
  }
}

TEST(FireBombs, LandAllAround) {
  Armed field(2, 4, R"({"Radius":5})");
  WeaponRow& row = field.weapon(Field::Darts);
  // One bomb every 0.1 seconds, so all four are out when the test looks after half a second. The
  // low speed below keeps them in the air until then.
  row.LaunchType = row.LaunchParam = 1, row.LaunchInterval = 0.1f;
  row.MainParamCreatorID = 6, row.SubParamCreatorID = 600;
  field.bullet(Field::Dart).Speed = 2;
  field.arm();
  field.play(0.5f);
  std::vector<int> headings;
  field->world.each<CBulletMoveBezier>([&](CBulletMoveBezier& path) { headings.push_back(heading(path.EndPos)); });
  // Four bombs divide the circle into steps of 90. The order of the list is that in which the
  // world visits them.
  EXPECT_EQ(headings, (std::vector{270, 180, 90, 0}));
}

TEST(Garlic, IsSeenAsLargeAsItHits) {
  Armed field(3, 1, R"({"EffectId":3021})");
  field.arm();
  EXPECT_EQ(field.seen("fx"), "fx 3021 on 0\nfx 3023 on 0\n") << "and a wave with each hit";
  field->skills->LearnSkill(11092);  // everything a little larger
  // Only a change of size is seen and no second fx 3021, so the one already shown is resized and
  // not replaced.
  EXPECT_EQ(field.seen("fx"), "fx as large as 0.58\n");
  field->weapons->RemoveWeapon(Field::Darts);
  EXPECT_EQ(field.seen("end"), "end of fx\n");
}

TEST(Gatlin, SpraysTheWayThatTheHeroGoes) {
  Armed field(5, 30, R"({"AngularSpacing":20})");
  WeaponRow& row = field.weapon(Field::Darts);
  row.LaunchType = row.LaunchParam = 1, row.LaunchInterval = 0.01f;
  field->player->AimDirection = {0, -1};
  field.arm();
  field.frames(25);
  int left = 0, right = 0;
  field->world.each<CBulletMoveStraight>([&](CBulletMoveStraight& path) {
    // The spread is left to chance, so only its bounds are checked: no more than 20 to either side
    // of straight down, and at least four shots on each side.
    EXPECT_NEAR(heading(path.Direction), 180, 20);
    ++(path.Direction.x > 0 ? left : right);
  });
  EXPECT_GT(std::min(left, right), 3);
}

TEST(Revolver, FillsUpWithEachKill) {
  Armed field(29, 5, R"({"TargetType":3,"KillEnemyReload":2,"SecondWeaponId":10350})");
  WeaponRow& row = field.weapon(Field::Darts);
  row.LaunchType = row.LaunchParam = 1, row.LaunchInterval = 0.5f;
  field.weapon(10350).LaunchType = -1;
  const int onion = field.monster({1.5f, 0});
  field.of<CHp>(onion)->Value = 1;
  const WeaponStateData& clip = field->player->MainWeaponState;
  field.arm(&field->player->MainWeaponState);
  EXPECT_EQ(field->weapons->GetIds(), (std::vector{int(Field::Darts), 10350})) << "one for each hand";
  EXPECT_EQ(field->player->SecondWeaponState.WeaponId, 10350);
  field.frames(1);
  EXPECT_EQ(clip.Trajectory, 4);
  field.frames(20);
  EXPECT_FALSE(field.alive(onion));
  // The first shot left 4 in the clip, and the interval of half a second allows no second one
  // within these frames. The kill brings 2, and 4 + 2 is cut to the 5 that the clip holds.
  EXPECT_EQ(clip.Trajectory, 5) << "never more than it holds";
  field->weapons->RemoveWeapon(Field::Darts);
  // The second weapon came with the first and must go with it.
  EXPECT_EQ(field->weapons->GetIds(), std::vector<int>{});
}

TEST(DpsMeter, CountsWhatAWeaponDoesWhileTheHeroHasIt) {
  Field field;
  field.monster({3, 0});
  field.play(1);
  field->weapons->AddWeapon(Field::Darts, true);
  field.play(0.5f);
  EXPECT_EQ(field->meter->GetWeaponDamage(Field::Darts), 10);
  field->weapons->RemoveWeapon(Field::Darts);
  field.shot({0, 0}, {1, 0});
  field.play(0.5f);
  // The same dart fired after the weapon is gone adds nothing, and the 10 from before is kept.
  EXPECT_EQ(field->meter->GetWeaponDamage(Field::Darts), 10);
}

TEST(Bullets, LeaveOthersBehind) {
  Field field;
  std::string reason;
  field.bullet(Field::Dart)
      .DestroyCreateBulletParams.parse(R"({"Id":22111,"Trajectory":4,"MainLauncherId":1,"SubLauncherId":102})", reason);
  field.shot({0, 0}, {1, 0});
  // Plays on until the dart has ended, since only its end brings the four new bullets. They are
  // told from the dart by their id.
  field.play(1.05f);
  int children = 0;
  field->world.each<CBulletHero, CId>([&](CBulletHero&, CId& id) { children += id.EntityId == 22111; });
  EXPECT_EQ(children, 4);
}

TEST(WhistleArrows, AreMadeAnewWhenTheirWeaponChanges) {
  Field field;
  field.play(1);
  const auto flying = [&] {
    field.frames(5);
    std::set<int> arrows;
    // The Index tells one arrow from another, so equal sets mean that the same arrows still fly,
    // and higher numbers mean new ones.
    field->world.each<CBulletMoveWhistleArrow, CId>([&](auto&, CId& id) { arrows.insert(id.Index); });
    return arrows;
  };
  field->skills->LearnSkill(10052);
  const std::set<int> first = flying();
  EXPECT_EQ(first.size(), 2u);
  field->skills->LearnSkill(11071);  // doesn't affect them
  EXPECT_EQ(flying(), first);
  // No frame passes between the two changes, so they must lead to a single renewal: two arrows and
  // not four.
  field->skills->LearnSkill(11101), field->skills->LearnSkill(11091);
  const std::set<int> second = flying();
  EXPECT_EQ(second.size(), 2u) << "once for both";
  // The lowest new number is above the highest old one, so not one of the first arrows is left.
  EXPECT_GT(*second.begin(), *first.rbegin());
  field->skills->LearnSkill(11102);
  field->skills->LearnSkill(10054), field->skills->LearnSkill(10055);  // removed before it could replace them
  EXPECT_EQ(flying().size(), 3u);
}

TEST(Shears, SnipToBothSidesInTurnAndHealOnceAClip) {
  Armed field(1, 3, R"({"FxId":3041,"UpgradeLeech":5})");
  BulletRow& snip = field.bullet(Field::Dart);
  snip.ShapeType = 1, snip.ShapeParam = {4, 2}, snip.LifeTime = 0.2f;
  const int onion = field.monster({3, 0});
  field.arm();
  std::vector<float> sides;
  field->world.each<CBulletHero, CBulletTransformData>(
      [&](CBulletHero&, CBulletTransformData& place) { sides.push_back(place.Position.x); });
  // Three snips go right, left and right. The onion at {3, 0} is met by the two on the right only,
  // and so ends at 100 - 2 * 10 = 80.
  EXPECT_EQ(sides, (std::vector{2.5f, -2.5f, 2.5f}));
  field->player->Hp = 50;
  field.play(0.5f);
  EXPECT_EQ(field.hp(onion), 80);
  EXPECT_EQ(field->player->Hp, 50) << "not before it was filled";
  field.play(1);
  // The second clip hits more than once too, but brings its 5 a single time.
  EXPECT_EQ(field->player->Hp, 55);
}

TEST(RollingPin, SweepsBeforeTheHero) {
  for (const bool right : {true, false}) {
    SCOPED_TRACE(right);
    Armed field(30, 1, R"({"MaxAngle":130,"RightOffsetAngle":65})");
    BulletRow& sweep = field.bullet(Field::Dart);
    sweep.ShapeType = 3, sweep.ShapeParam = {4, 40}, sweep.Speed = 520, sweep.LifeTime = 0, sweep.ThroughCount = -1;
    // The whole scene is mirrored with the hero's side. The sweep of 130 goes 65 to either side of
    // where the hero looks. The corner is about 51 degrees off and is hit, the one above is 90 off
    // and isn't.
    const int ahead = field.monster({right ? 3 : -3, 0}), behind = field.monster({right ? -3 : 3, 0});
    const int above = field.monster({0, 3.5f}), corner = field.monster({right ? 2 : -2, -2.5f});
    field->player->FaceRight = right, field->player->AimDirection = {right ? 1 : -1, 0};
    field.arm();
    // A turn of 130 at 520 a second takes a quarter of a second, so the sweep is over by now.
    field.play(0.5f);
    EXPECT_EQ(field.hp(ahead), 90);
    EXPECT_EQ(field.hp(corner), 90);
    // A sum of 200 means that neither has lost anything of its 100.
    EXPECT_EQ(field.hp(above) + field.hp(behind), 200);
  }
}

TEST(Umbrella, StrikesAtAllCornersAfterSomeBlows) {
  Armed field(31, 1, R"({"AngularSpacing":20,"UpgradePurple":2,"UpgradePurple_ApRate":2,
                         "UpgradePurple_SpinAttackId":22152,"OffHand_BulletId":22154})");
  field.arm();
  const auto blades = [&](int id) {
    std::vector<int> headings;
    field->world.each<CBulletMoveStraight, CId>([&](CBulletMoveStraight& path, CId& blade) {
      if (blade.EntityId == id) headings.push_back(heading(path.Direction));
    });
    return headings;
  };
  EXPECT_EQ(blades(Field::Dart), std::vector{90});
  field.play(0.4f);
  EXPECT_EQ(blades(22154), std::vector{90}) << "the other hand follows, and its blow counts";
  field.play(1.5f);
  // One blow from each hand makes the 2 that UpgradePurple asks for. The next attack then goes to
  // all four corners instead of to the right.
  EXPECT_EQ(blades(Field::Dart), (std::vector{45, 135, 225, 315}));
}

TEST(Birds, DropParcelsInACircle) {  // a quarter of it per second; the second clip comes a little later
  const struct {
    int classId;
    const char *radius, *seen;
  } cases[] = {
      {4, "RandomRadius", "fx 3122 at 1.5 2.5\nfx 3121 at 0 5\nfx 3121 at 4.99 -0.26\n"},
      {7, "CircleRadius", "fx 3122 at 0 3\nfx 3121 at 0 5\nfx 3121 at 0 5\nfx 3121 at 5 -0.13\nfx 3121 at -5 -0.13\n"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.classId);
    Armed field(
        c.classId, 1,
        (R"({"AngleSpeed":90,"Distance":5,"CircleFxId":3121,"FollowFxId":3122,")" + std::string(c.radius) + R"(":0})")
            .c_str());
    field.bullet(Field::Dart).DestroyCreateBulletParams = Field::json(R"({"Id":20122,"MainLauncherId":4})");
    field.arm();
    field.play(1.05f);
    EXPECT_EQ(field.seen("fx"), c.seen);
    EXPECT_GT(field.count<CBulletMoveBezier>(), 0);
  }
}

TEST(SweepingWeapons, KnockDownShots) {
  for (const int id : {20041, 22041, 20071, 22071, 20171, 22171, 20341, 22341}) {
    SCOPED_TRACE(id);
    Field field;
    // A shape of type 3 is fired as a sector that turns; the others are set down at the spot and
    // stay there.
    const bool turns = field.bullet(id).ShapeType == 3;
    const vec2 at(9, 0);
    const ecs::Entity sweep =
        field.fire(turns ? BulletParam(BulletParam_Sector{0, 180, 100}) : BulletParam_Const{at}, at, id);
    std::vector<ecs::Entity> shots;
    for (int i = 0; i < 3; ++i) shots.push_back(field.fire(BulletParam_Const{}, at + vec2(0.6f, 0.6f), 30101, false));
    field.frames(10);
    for (const ecs::Entity shot : shots) EXPECT_FALSE(field->world.alive(shot));
    // Three shots haven't used the sweep up; it is still there to stop more.
    EXPECT_TRUE(field->world.alive(sweep));
  }
}
