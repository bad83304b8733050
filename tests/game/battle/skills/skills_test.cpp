// Which skills are offered, how the hero learns them, and what presents hold.
#include <gtest/gtest.h>

#include "game/battle/core/dps_meter.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

using Ids = std::vector<int>;

// Everything that can be offered to a hero with these skills, found by asking again and again.
std::set<int> offered(const Ids& learned, int level = 4, GameMode mode = GameMode::MainMission) {
  Field field;
  // The battle takes its mode from start, so this has to be set before the battle is first used
  // through the arrow.
  field.start.mode = mode;
  field->player->Level = level;
  for (const int id : learned) field->skills->LearnSkill(id);
  std::set<int> all;
  // Each call draws anew. With 300 draws of three, something that can be offered is hardly ever
  // missed, so what is absent counts as not offered.
  for (int i = 0; i < 300; ++i) {
    const Ids offers = field->skills->GetLevelUpLearnableSkills(3);
    // A set drops doubles, so it is smaller than the list if one came twice.
    EXPECT_EQ(std::set(offers.begin(), offers.end()).size(), offers.size()) << "none comes twice";
    all.insert(offers.begin(), offers.end());
  }
  return all;
}

std::string lines(const std::set<int>& ids) {  // without the levels, each once
  std::string text;
  int last = 0;
  for (const int id : ids) {
    // The last digit is the level and the rest the line: 10021 and 10022 both give 1002. The set
    // is sorted, so equal lines follow each other and remembering the last one is enough.
    if (id / 10 != last) text += std::to_string(last = id / 10) + " ";
  }
  return text;
}

const Ids sixWeapons = {10021, 10031, 10051, 10061, 10071, 10091};

}  // namespace

// Each case names one skill that must turn up and one that must not. The evolution 12021 shows the
// rule: it needs 10025, the last level of its weapon, and the supply 11021 as well; either one
// alone is not enough.
TEST(Offers, FollowTheLinesThatTheHeroHas) {
  const struct {
    const char* what;
    Ids learned;
    int has, hasNot;
  } cases[] = {
      {"the next level", {10021}, 10022, 10021},
      {"no level too early", {10021}, 10022, 10023},
      {"no weapon that only equipment brings", {}, 10021, 10011},
      {"no evolution without its supply", {10021, 10022, 10023, 10024, 10025}, 10031, 12021},
      {"no evolution of a low level", {10021, 10022, 11021}, 10023, 12021},
      {"an evolution with both", {10021, 10022, 10023, 10024, 10025, 11021}, 12021, 10025},
      {"the next level of a supply", {11021, 11022}, 11023, 11021},
      {"another line while there is room", {10021, 10031, 10051, 10061, 10071}, 10091, 10021},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    const std::set<int> offers = offered(c.learned);
    EXPECT_TRUE(offers.contains(c.has));
    EXPECT_FALSE(offers.contains(c.hasNot));
  }
  // At level 1 no supplies come yet, so what remains is the next levels of the six weapons; a
  // seventh line would show up here.
  EXPECT_EQ(lines(offered(sixWeapons, 1)), "1002 1003 1005 1006 1007 1009 ") << "the hero can carry no more";
}

// Every single offer has to hold a weapon, whatever the level. Supplies are counted over all the
// draws, and there must be some from level 4 on and none before.
TEST(Offers, HoldAWeaponAndLaterSupplies) {
  for (const int level : {1, 3, 4}) {
    SCOPED_TRACE(level);
    Field field;
    field->player->Level = level;
    int weapons = 0, supplies = 0;
    for (int i = 0; i < 100; ++i) {
      bool hasWeapon = false;
      for (const int id : field->skills->GetLevelUpLearnableSkills(3)) {
        const bool isWeapon = field->skills->GetSkill(id).Kind == SkillKind::Weapon;
        hasWeapon |= isWeapon, supplies += !isWeapon;
      }
      weapons += hasWeapon;
    }
    EXPECT_EQ(weapons, 100);
    EXPECT_EQ(supplies > 0, level >= 4);
  }
}

TEST(Offers, HoldNoLevelBelowTheHeros) {
  // Having learned 10083 without the levels below, the hero may get 10084 or 10085 but not 10081
  // or 10082. Other lines pass.
  for (const int id : offered({10083})) EXPECT_TRUE(id / 10 != 1008 || id > 10083) << id;
}

TEST(Offers, LeaveOutOfGoldRunsWhatWouldSpoilThem) {
  // Level 9 is high enough for supplies, so 11131 can't be missing from the gold run because of
  // the level.
  const std::set<int> usual = offered({}), goldRun = offered({}, 9, GameMode::Daily);
  for (const int id : {10081, 11131}) {
    EXPECT_TRUE(usual.contains(id));
    EXPECT_FALSE(goldRun.contains(id));
  }
}

TEST(Offers, NeverRunOut) {
  Ids all;
  // Six lines of weapons and six of supplies, each up to its fifth level, so there is neither a
  // next level nor room for another line.
  for (const int line : {1002, 1003, 1005, 1006, 1007, 1009, 1101, 1103, 1104, 1106, 1108, 1113}) {
    for (int level = 1; level <= 5; ++level) all.push_back(line * 10 + level);
  }
  for (const int evolved : {12061, 12071, 12091}) all.push_back(evolved);
  EXPECT_EQ(offered(all), (std::set{20001, 20011}));
  EXPECT_EQ(offered(all, 9, GameMode::Challenge), std::set{20011});

  Field field;
  field->player->Hp = 50;
  // 20011 heals 30, from 50 to 80, and 20001 gives 60 each time. Neither counts as learned, or the
  // second 20001 would do nothing.
  field->skills->LearnSkill(20011), field->skills->LearnSkill(20001), field->skills->LearnSkill(20001);
  EXPECT_EQ(field->player->Hp, 80);
  EXPECT_EQ(field->rewards->GetGoldTotal(), 120) << "both help again and again";
}

TEST(Learning, PutsALevelInThePlaceOfTheOneBelow) {
  Field field;
  for (const int id : {10071, 11101, 10021, 10022, 11102, 11041}) field->skills->LearnSkill(id);
  // 10022 has pushed out 10021, while 10071 keeps its place in front.
  EXPECT_EQ(field->weapons->GetIds(), (Ids{10071, 10022}));
  EXPECT_EQ(field->skills->GetLearnedWeaponIds(), (Ids{10071, 10022}));
  EXPECT_EQ(field->skills->GetLearnedSupplyIds(), (Ids{11102, 11041}));
  // 1.2 is the effect of 11102 alone. If that of 11101 stayed when the level rose, the rate would
  // be higher.
  EXPECT_FLOAT_EQ(field->stats->PlayerGroup.GetStat(StatsGroup::ApRate), 1.2f);
  field->skills->LearnSkill(11102), field->skills->LearnSkill(10022), field->skills->LearnSkill(4);
  EXPECT_FLOAT_EQ(field->stats->PlayerGroup.GetStat(StatsGroup::ApRate), 1.2f) << "nothing is learned twice";
  EXPECT_EQ(field->skills->GetLearnedSkillIds(), (Ids{10071, 10022, 11102, 11041}));
  // Names a level that the hero no longer has, so nothing may happen: neither the list nor the
  // effect of 11102 changes.
  field->skills->RemoveSupply(11101);
  EXPECT_EQ(field->skills->GetLearnedSupplyIds(), (Ids{11102, 11041})) << "the hero has another level";
  field->skills->RemoveSupply(11102);
  EXPECT_FLOAT_EQ(field->stats->PlayerGroup.GetStat(StatsGroup::ApRate), 1);
  // What is saved still names 10021 below 10022, but no level of the supply that was removed, or
  // it would come back when the battle goes on.
  EXPECT_EQ(field.saved().Player.LearnedSkills, (Ids{10071, 10021, 10022, 11041}));
  field->skills->LearnSkill(11102);
  EXPECT_EQ(field->skills->GetLearnedSupplyIds(), (Ids{11041, 11102}));
}

TEST(Learning, MakesOneWeaponOutOfTwo) {
  Field field;
  for (const int id : {10125, 10135, 12121}) field.weapon(id).weapon_class_id = 0;
  std::vector<int> evolved;
  field->skills->WeaponEvolved += Delegate<int>::with({}, [&](int id) { evolved.push_back(id); });
  // The two that will merge stand on both sides of 10021, which has to stay as it is.
  for (const int id : {10135, 10021, 10125}) field->skills->LearnSkill(id);
  field->meter->AddWeaponDamage(10021, 10, 1), field->meter->AddWeaponDamage(10135, 20, 1);
  field->skills->LearnSkill(12121);
  // The new weapon has 20 from its parent and 10 of its own, 30 against the 10 of 10021, so the
  // shares are 0.75 and 0.25. The 70 that 10135 reports after the evolution must count nowhere:
  // with it 10021 would fall below 0.1.
  field->meter->AddWeaponDamage(12121, 10, 1), field->meter->AddWeaponDamage(10135, 70, 1);
  EXPECT_EQ(evolved, Ids{12121});
  EXPECT_EQ(field->weapons->GetIds(), (Ids{10021, 12121}));
  EXPECT_EQ(field->skills->GetLearnedWeaponGroupIds(), (Ids{2, 12}));
  const auto shares = field->skills->GetDpsShares();
  EXPECT_EQ(shares[0].share, 0.25f);
  EXPECT_EQ(shares[1].weaponId, 12121);
  EXPECT_EQ(shares[1].share, 0.75f) << "it takes over what both have done";
}

TEST(Learning, BeginsWithWhatTheHeroBrings) {
  Field field;
  field.entity(Field::Hero).WeaponId = {Field::Darts};
  EXPECT_EQ(field->weapons->GetIds(), Ids{Field::Darts});
  EXPECT_EQ(field->player->MainWeaponState.WeaponSkillId, 11);

  Field armed;
  armed.entity(Field::Hero).WeaponId = {Field::Darts};
  // 63021 is worn twice but becomes one weapon, and 10011 comes in as a learned skill.
  armed.start.playerAttributes.SkillIds = {10011, 4}, armed.start.playerAttributes.WeaponIds = {63021, 63021};
  EXPECT_EQ(armed->weapons->GetIds(), (Ids{10011, 63021}));
  EXPECT_EQ(armed->skills->GetLearnedWeaponIds(), Ids{10011}) << "what else the hero wears is no skill";
}

TEST(Learning, GoesOnWhereItWasBrokenOff) {
  Field before;
  before.entity(Field::Hero).WeaponId = {Field::Darts};
  for (const int id : {10112, 11101, 10021, 11102}) before->skills->LearnSkill(id);
  // Two of the three rerolls allowed below are spent, so one is left after the battle goes on.
  before->skills->RerollCount = 2;
  Field after;
  after.entity(Field::Hero).WeaponId = {Field::Darts};
  after.start.isResume = true;
  after.start.playerAttributes.ReselectCount = 3;
  // Has to happen before the second battle is first used, since that is when it reads what to
  // resume.
  before->skills->SaveResume(after.start.resume);
  EXPECT_EQ(after->skills->GetLearnedWeaponIds(), (Ids{10112, 10021}));
  EXPECT_EQ(after->skills->GetLearnedSupplyIds(), Ids{11102});
  EXPECT_EQ(after->skills->GetRerollsLeft(), 1);
  BattleResume again;
  after->skills->SaveResume(again);
  // Saving right after resuming gives the same list again, so nothing gets lost or doubled however
  // often a battle is broken off.
  EXPECT_EQ(again.Player.LearnedSkills, after.start.resume.Player.LearnedSkills);
}

TEST(Presents, HoldEvolutionsThenLevelsThenMoney) {
  // The lists are compared in order. With 10024 learned and three asked for, 10025 is the one
  // level left and 20001 fills the other two places. A due evolution goes before the levels that
  // 10031 still has.
  const struct {
    const char* what;
    int count;
    Ids learned, held;
    GameMode mode = GameMode::MainMission;
  } cases[] = {
      {"one level is left", 3, {10024}, {10025, 20001, 20001}},
      {"three are, and come in order", 5, {10022}, {10023, 10024, 10025, 20001, 20001}},
      {"an evolution goes first", 1, {10025, 11021, 10031}, {12021}},
      {"supplies rise too", 2, {11024}, {11025, 20001}},
      {"there is no gold in a trial", 1, {}, {20011}, GameMode::Challenge},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Field field;
    field.start.mode = c.mode;
    for (const int id : c.learned) field->skills->LearnSkill(id);
    EXPECT_EQ(field->skills->GetChestDropUpgrades(c.count), c.held);
    // As many as asked for, even when far fewer skills are left to learn.
    EXPECT_EQ(field->skills->GetChestDropAvailableSkills(16).size(), 16u);
  }
}

TEST(Presents, GiveAllThatTheyHold) {
  Field field;
  field->skills->LearnSkill(10022);
  field->skills->TakePresent({field->skills->GetChestDropUpgrades(5), 70});
  EXPECT_EQ(field->skills->GetLearnedWeaponIds(), Ids{10025});
  // Of the five, three raise 10022 to 10025 and the last two are 20001 at 60 each, on top of the
  // 70 that lies in the present itself.
  EXPECT_EQ(field->rewards->GetGoldTotal(), 70 + 2 * 60);
}

TEST(Hints, TellWhichWeaponsASupplyWouldEvolve) {
  Field field;
  const BattleSkillManager& skills = *field->skills;
  for (const int id : {10021, 10061, 10101}) field->skills->LearnSkill(id);
  const Ids offers = {11021, 10031, 11031};
  std::string hints;
  // Weapon and offer are positions in their lists, not ids. "1<2" means that 10061 would evolve
  // with 11031, and 10101 shares that supply. The weapon 10031 among the offers gives no hint.
  for (const auto& hint : skills.GetEvolutionHints(offers)) {
    hints += std::to_string(hint.weapon) + "<" + std::to_string(hint.offer) + " ";
  }
  EXPECT_EQ(hints, "0<0 1<2 2<2 ");
  EXPECT_TRUE(skills.IsEvolutionPartnerOffered(10101, offers));
  EXPECT_FALSE(skills.IsEvolutionPartnerOffered(10101, {11021}));
  field->skills->LearnSkill(12061);
  EXPECT_FALSE(skills.IsEvolutionPartnerOffered(12061, offers)) << "it has evolved";
  EXPECT_TRUE(skills.IsPartnerOfWeapons(3, skills.GetLearnedWeaponIds()));
  EXPECT_FALSE(skills.IsPartnerOfWeapons(4, skills.GetLearnedWeaponIds()));
  const SkillInfo card = skills.GetSkill(12021);
  // An evolution has a single level, so its first is also its highest.
  EXPECT_EQ(std::tuple(card.Level, card.MaxLevel, card.IsEvolved), std::tuple(1, 1, true));
}

TEST(Choices, ComeOneAfterTheOther) {
  Field field;
  field.start.playerAttributes.TalentBonus = 1;
  // Reading empties the log, so each call tells only what has opened since the last one.
  const auto seenAfter = [&](float seconds) {
    field.play(seconds);
    return field.seen("open");
  };
  EXPECT_EQ(seenAfter(1.5f), "");
  EXPECT_EQ(seenAfter(0.1f), "open cards\n") << "a talent gives one at the start";
  // Queued before the level-ups and yet opened after them: cards that are due go first. The next
  // one opens between 0.5 and 0.6 seconds after the last.
  field->choices->QueueLottery(field.item(151));
  field->choices->QueueLevelUpChoice(), field->choices->QueueLevelUpChoice();
  EXPECT_EQ(seenAfter(0.5f), "");
  EXPECT_EQ(seenAfter(0.1f), "open cards\n");
  EXPECT_EQ(seenAfter(0.55f), "open cards\n");
  // Compares the beginning up to the number of skills and leaves the rest of the line open.
  EXPECT_EQ(seenAfter(0.55f).substr(0, 15), "open present 3 ") << "once no level is due";
  // Queued while the hero lives, so his fall has to stop a choice that is already waiting.
  field->choices->QueueLevelUpChoice();
  field->player->TakeDamage(1000, 0, DamageSource::Bullet);
  EXPECT_EQ(seenAfter(1), "") << "a hero who has fallen gets no choice";
}

TEST(Choices, ThatAreOwedComeWhenTheBattleGoesOn) {
  BattleResume saved;
  Ids offers;
  {
    Field field;
    // The first of the two is open when the battle is saved, the other still waits. The second
    // Field isn't given this bonus, so what it opens must come from the save.
    field.start.playerAttributes.TalentBonus = 2;
    field.play(1.6f);
    EXPECT_EQ(field.seen("open"), "open cards\n");
    offers = field->skills->GetLevelUpLearnableSkills(3);  // on the screen now
    // Written straight into the state, so two level-ups have happened whose cards were never
    // queued. They are owed all the same.
    field->player->Level = 3;                              // still being celebrated
    field->choices->QueueLottery(field.item(151));
    saved = field.saved();
  }
  Field field;
  field.start.isResume = true;
  field.start.resume = saved;
  field.play(14);
  const std::string seen = field.seen("open");
  // One on the screen, one from the talent and two for the levels make four times 11 characters,
  // and the present adds 15, which is 59.
  EXPECT_EQ(seen.substr(0, 59), "open cards\nopen cards\nopen cards\nopen cards\nopen present 3 ");
  EXPECT_EQ(std::ranges::count(seen, '\n'), 5);
  // The first question after resuming must give the saved offers again. The next line looks the
  // same but asks once more, and by then new ones are drawn.
  EXPECT_EQ(field->skills->GetLevelUpLearnableSkills(3), offers) << "nobody gets others by closing the game";
  EXPECT_NE(field->skills->GetLevelUpLearnableSkills(3), offers);
}

TEST(Presents, BelongToTheHeroOnceTheyAreOpen) {
  BattleResume saved;
  Ids learned;
  int gold = 0;
  {
    Field field;
    field->skills->LearnSkill(10022);
    field->choices->QueueLottery(field.item(152));
    // One frame is enough to open the present, but not to take it.
    field.frames(1);
    // Saved before TakePresent, and yet the resumed hero must own what is inside. Otherwise
    // closing the game at this moment would lose the present.
    saved = field.saved();
    field->skills->TakePresent(*field->skills->OpenPresent);
    learned = field->skills->GetLearnedWeaponIds(), gold = field->rewards->GetGoldTotal();
    // Makes sure that there is something to compare; with no gold at all the last check would
    // prove nothing.
    EXPECT_GT(gold, 0);
  }
  Field field;
  field.start.isResume = true;
  field.start.resume = saved;
  EXPECT_EQ(field->skills->GetLearnedWeaponIds(), learned);
  EXPECT_EQ(field->rewards->GetGoldTotal(), gold);
}
