// Battles and the player's records: battles are chosen, entered, interrupted, resumed and left.
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/app/routine.h"
#include "engine/app/run.h"
#include "engine/base/random.h"
#include "engine/scene/object.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/data/game_data_hub.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/vek_game.h"
#include "game/features/battles/battle_record.h"
#include "game/features/battles/game_mode_data.h"
#include "game/files/file_utils.h"
#include "game/flow/game_logic_manager.h"
#include "game/net/audience.h"
#include "game/net/vorneth_network.h"
#include "game/protocol/mission.pb.h"
#include "game/storage/bson.h"
#include "game/tables/challenge.h"
#include "game/tables/drop.h"
#include "game/tables/mission.h"
#include "game/tables/stats.h"
#include "tests/game/net/client.h"
#include "tests/game/tables/changes.h"

using namespace game;

// A weak symbol has a null address if nothing defines it, so it must be compared with null before
// it is called.
extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();  // only in the checked build

namespace {

// Surroundings for one test: a player, a fixed random seed, no connection and a counter for ended
// battles. The destructor undoes this and also ends a battle that a test has left open, since the
// managers are shared by the tests of this process.
struct Session : Player {
  Session() {
    chance() = Random(1);
    forgetRequests();
    setOnline(false);
    audience().battleEnds += count;
  }
  ~Session() {
    // The comma keeps both calls under the if: without a battle neither may run.
    if (BattleManager::Current()) BattleManager::Current()->GameOver(false, true), BattleManager::FinishBattle();
    stopAllRoutines();
    destroyAll();
    GameLogicManager::Instance().Destroy();  // otherwise home would react to the next test
    // The delegate points to this session and has to be gone before the session is.
    audience().battleEnds -= count;
    forgetRequests();
    setOnline(true);
    LocalServer::stop();
  }
  static void forgetRequests() {  // no server takes them
    HttpNetManager::Instance().Reset(1);
    protectedSettings().clear();
    settings().clear();
  }
  int reports = 0;  // of battles
  const Delegate<bool> count = Delegate<bool>::with({}, [this](bool) { ++reports; });

  static Battle& battle() { return *BattleManager::Current(); }
  // Advances the game by a number of frames, 60 to a second. Rounding instead of cutting off keeps
  // an inexact product such as 0.4f * 60 from losing a frame.
  static void play(float seconds) {
    for (int i = 0; i < int(std::lround(seconds * 60)); ++i) {
      gameFrame();
      DataCenter::Instance().OnUpdate(0);
    }
  }
  static Battle& enter(GameMode mode = GameMode::MainMission, int id = 1) {
    GameModeData::SetMode(mode, id);
    GameModeData::EnterBattle();
    return battle();
  }
  // Returns after the battle has been taken down, so a Battle reference obtained from enter() must
  // not be used afterwards.
  static void leave() {
    GameModeData::LeaveBattle();
    while (BattleManager::Current()) gameFrame();
    play(1.1f);  // the main screen appears
  }
};

}  // namespace

TEST(AMode, MakesItsBattle) {
  Session session;
  session->MissionInfo.SetCurChapter(3);
  const int trial = CsvAssistant::GetChallengeCsv().GetTable().front().ChallengeID;
  const struct {
    GameMode mode;
    int id, diamonds, coins;
    bool pays, sells;
    MainPageIndex tab;
  } cases[] = {{GameMode::MainMission, 2, 80, 1, true, true, MainPageIndex::eBattle},
               {GameMode::Challenge, trial, 50, 1, false, true, MainPageIndex::eChallenge},
               {GameMode::Daily, 1, 80, 1, true, false, MainPageIndex::eBattle},
               {GameMode::MainMission, 99, 9999, 9999, false, true, MainPageIndex::eBattle}};
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    GameModeData::SetMode(c.mode, c.id);
    const GameStartData& start = GameModeData::Start();
    EXPECT_EQ(start.mode, c.id == 99 ? GameMode::None : c.mode);
    EXPECT_EQ(GameModeData::GetReviveDiamondCost(), c.diamonds);
    EXPECT_EQ(GameModeData::GetReviveCoinCost(), c.coins);
    EXPECT_EQ(GameModeData::HasBattleRewards(), c.pays);
    EXPECT_EQ(GameModeData::AcceptsReviveDiamonds(), c.sells);
    EXPECT_EQ(GameModeData::GetReturnTab(), c.tab);
    if (c.mode != GameMode::Daily) continue;
    // The daily battle adds its 20 percent more gold as the last of the hero's stats.
    EXPECT_EQ(start.playerAttributes.Stats.back().Index, StatsGroup::GoldPlusRate);
    EXPECT_EQ(start.playerAttributes.Stats.back().Value, 0.2f);
  }
  GameModeData::SetMode(GameMode::Challenge, trial);
  GameModeData::Forget();
  EXPECT_EQ(GameModeData::GetReturnTab(), MainPageIndex::eBattle) << "the next player begins at home";
}

// Another process plays and ends. What it has saved by then lies in the player's folder.
TEST(ABattleCutShort, GoesOnAtTheLastWaveThatWasSaved) {
  Session session;
  // EXPECT_EXIT runs this in a child process. The changed table rows and the battle die with it;
  // the parent gets to know what was written to disk and nothing else.
  const auto play = [] {
    // Waves begin after 0, 2 and 4 seconds, and the third lasts long enough not to end during the
    // test.
    changeRow(CsvAssistant::GetMissionCsv(), 1).TimePart = {0, 2, 4, 1000};
    changeRow(CsvAssistant::GetWaveCsv(), 10003).Notice = 3;
    Battle& battle = Session::enter();
    battle.player->SetInvincible(1000);
    battle.player->Hp = 41.5f, battle.player->Level = 2;
    battle.killCount = 17, battle.reviveCount = 1;
    battle.rewards->AddGold(70, false, true);
    for (const int skill : {10021, 11101}) battle.skills->LearnSkill(skill);
    battle.factory->CreateItemEntity({50, 0}, 151);  // a present
    while (battle.waves->CurrentWaveId() != 10002) gameFrame();
    Session::play(0.4f);
    // Gained after the second wave was saved. The resumed battle starts from that save, so its
    // gold is 70 and not 1070, although the third wave had begun as well.
    battle.rewards->AddGold(1000, false, true);
    battle.skills->LearnSkill(10022);
    while (battle.waves->CurrentWaveId() != 10003) gameFrame();
    Session::play(0.4f);
    // SIGKILL leaves no time for cleaning up, so whatever still waits to be written has to go to
    // disk first.
    FileMgr::Instance().Flush();
    raise(SIGKILL);
  };
  EXPECT_EXIT(play(), testing::KilledBySignal(SIGKILL), "");

  session.load();
  ASSERT_TRUE(VekGame::BattleData()->CanResume());
  EXPECT_EQ(VekGame::BattleData()->Player.OwedPresents, std::vector{151}) << "nobody would leave it again";
  GameModeData::ResumeBattle();
  GameModeData::EnterBattle();
  const Battle& battle = Session::battle();
  // Hit points are resumed as a whole number: 41.5 comes back as 42.
  EXPECT_EQ(battle.player->Hp, 42);
  EXPECT_EQ(battle.player->Level, 2);
  // The hero may have killed more enemies between the setting of 17 and the save.
  EXPECT_GE(battle.killCount, 17);
  EXPECT_EQ(battle.rewards->GetGoldTotal(), 70);
  EXPECT_TRUE(std::ranges::count(battle.skills->GetLearnedWeaponIds(), 10021));
  EXPECT_EQ(battle.skills->GetLearnedSupplyIds(), std::vector{11101});
  // The one revival used before the kill still counts.
  EXPECT_FALSE(GameModeData::CanOfferRevive());
  EXPECT_EQ(battle.waves->CurrentTime, battle.mission.TimePart[1]) << "when the second wave begins";

  Session::leave();
  session.load();
  EXPECT_FALSE(VekGame::BattleData()->CanResume()) << "a battle that was given up can't be resumed";
}

TEST(ABattleCutShort, KeepsTheCardsThatWereOnTheScreen) {
  Session session;
  Battle& battle = Session::enter();
  battle.choices->QueueStartSkillChoices(1);  // opens after the first wave has begun
  // Gives up after about ten seconds, so a choice that never opens fails the checks below instead
  // of blocking the run.
  for (int i = 0; i < 100 && !battle.skills->IsChoosing(); ++i) Session::play(0.1f);
  BattleResume now;
  battle.skills->SaveResume(now);
  EXPECT_EQ(now.Player.Offers.size(), 3u);
  onQuit();
  EXPECT_EQ(VekGame::BattleData()->Player.OwedChoices, 1);
  EXPECT_EQ(VekGame::BattleData()->Player.Offers, now.Player.Offers) << "nobody gets others by closing the game";
}

// Replaces some of the numbers in a value of a save file by impossible ones.
static void spoil(const Bson::Value& value, double often) {
  // Walks down through records and arrays. At the bottom, a kind of 'f' means floats and any other
  // kind except 0 whole numbers; 0 stands for values without numbers, which stay as they are.
  if (value.type == Bson::Record) value.members([=](auto, const Bson::Value& member) { spoil(member, often); });
  if (value.type == Bson::Array) value.elements([=](const Bson::Value& element) { spoil(element, often); });
  constexpr int whole[] = {-1, 0, 1, 3, 7, 10'000, 1'000'000, INT_MAX, INT_MIN};
  constexpr float real[] = {-1, 0, 1e5f, 1e10f, 1e38f, -1e38f, INFINITY, NAN};
  const char kind = Bson::kindOf(value.type)->number;
  // A payload may hold several numbers of four bytes each, such as the elements of a vector, and
  // each is drawn for separately. A rest shorter than four bytes is left alone.
  for (size_t i = 0; kind && i + 4 <= value.payload.size(); i += 4) {
    if (chance().range(0, 1) > often) continue;
    const int number = whole[chance().pick(0, std::size(whole))];
    const float fraction = real[chance().pick(0, std::size(real))];
    // The payload is a view into the caller's string, which is changed in place. Lengths stay the
    // same, so the structure of the file remains readable and just its numbers are wrong.
    std::memcpy(const_cast<char*>(&value.payload[i]), kind == 'f' ? static_cast<const void*>(&fraction) : &number, 4);
  }
}

// The record was edited, or damaged before its digest was taken.
TEST(ABattleCutShort, GoesOnOrIsForgottenWhateverItsRecordSays) {
  Session session;
  changeRow(CsvAssistant::GetMissionCsv(), 1).TimePart = {0, 2, 1000};
  Battle& battle = Session::enter();
  battle.player->SetInvincible(1000);
  battle.skills->LearnSkill(10021);
  Session::play(4);
  onQuit();
  VekGame::BattleData()->Player.OwedPresents = {130, 151};  // the first is no present
  const std::string whole = Bson::ToBson(*VekGame::BattleData());
  Session::leave();
  const char* given = getenv("RECORDS");
  // Counted so that the test can't pass by having nearly all records rejected.
  int wentOn = 0;
  // The environment variable RECORDS sets how many records are tried, for longer runs; without it
  // there are 40.
  for (int record = 0; record < (given ? atoi(given) : 40); ++record) {
    SCOPED_TRACE(record);
    // The seed is the number of the record, which the trace prints on failure, so the same damage
    // can be made again.
    chance() = Random(uint64_t(record));
    std::string file = whole;
    std::string_view bytes = file;
    // The share of spoiled numbers lies between 1 and 1/512: some records are ruined altogether,
    // others have hardly a wrong number and get far into the battle.
    spoil(Bson::Value(bytes), 1. / (1 << chance().pick(0, 10)));
    // The digest is taken after the damage. With the old one the file would be refused as a whole,
    // and its numbers would never be tried.
    FileUtils::SaveFile("data/battle_v3", Bson::withDigest(file), true);
    session.load();
    // Otherwise the count of resumed battles would carry over from one record to the next.
    PlayerPrefsMgr::ResumeGameTimes.Reset();
    if (!VekGame::BattleData()->CanResume()) continue;
    ++wentOn;
    GameModeData::ResumeBattle();
    GameModeData::EnterBattle();
    Session::play(0.5f);
    if (!Session::battle().isInGame()) Session::play(6);  // these numbers decided the battle: wait for its result
    Session::leave();
  }
  EXPECT_GT(wentOn, 5);
  if (given) printf("%d went on\n", wentOn);
}

TEST(ABattleCutShort, IsLostOnceTheHeroHasFallen) {
  Session session;
  Battle& battle = Session::enter();
  EXPECT_TRUE(VekGame::BattleData()->CanResume()) << "it is paid for before the first wave comes";
  Session::play(1);
  EXPECT_TRUE(VekGame::BattleData()->CanResume());
  battle.player->TakeDamage(1'000'000, 0, DamageSource::Collision);
  EXPECT_FALSE(VekGame::BattleData()->CanResume());
  // The record becomes resumable before the hero stands up: it already has full hit points and one
  // more revival, while the hero in the running battle is still dead until his death task has run.
  RecordRevival(EReviveType::Diamond);
  EXPECT_TRUE(VekGame::BattleData()->CanResume()) << "the player has paid, and the answer may never come";
  EXPECT_EQ(VekGame::BattleData()->Player.Hp, battle.player->MaxHp);
  EXPECT_EQ(VekGame::BattleData()->Player.ReviveCount, 1);
  battle.player->DeathTask.Add({TaskDeathHandler::Death_Revive_PowerArmor, 50, 0});
  Session::play(1.4f);
  EXPECT_FALSE(battle.player->IsDead());
  EXPECT_TRUE(VekGame::BattleData()->CanResume());
}

TEST(AResult, GoesIntoThePlayersRecords) {
  // A victory pays 500 and a defeat 250, plus the 13 collected, and takes one of the 10 coin
  // drops. Giving up pays nothing, takes nothing and isn't reported, even if the hero has already
  // fallen. A victory counts in full even when the player leaves before the result.
  const struct {
    const char* how;
    bool won, early;
    int gold, left, reports;
  } cases[] = {{"won", true, false, 500 + 13, 9, 1},
               {"lost", false, false, 250 + 13, 9, 1},
               {"given up", false, true, 0, 10, 0},
               {"won, and left before the result", true, true, 500 + 13, 9, 1},
               {"fallen, and given up on the ground", false, true, 0, 10, 0}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.how);
    Session session;
    session->MissionInfo.SetCoinDropCnt(10);
    Battle& battle = Session::enter();
    battle.rewards->AddGold(13, false, true);
    battle.rewards->AddCoinDrop(120);
    if (std::string_view(c.how).starts_with("fallen")) {
      // Other than the defeat through GameOver, this leaves the battle undecided: the hero lies on
      // the ground and leave() follows at once.
      battle.player->TakeDamage(1'000'000, 0, DamageSource::Collision);
    } else if (!c.early || c.won) {
      battle.GameOver(c.won, false);
    }
    // Long enough for the result to appear; the early cases leave without it.
    if (!c.early) Session::play(3.1f);
    Session::leave();
    EXPECT_EQ(session->UserInfo.Gold, c.gold);
    EXPECT_EQ(session->MissionInfo.CoinDropCnt, c.left);
    EXPECT_EQ(session.reports, c.reports);
    EXPECT_EQ(GameModeData::Over().finished, c.won);
    EXPECT_EQ(GameModeData::Over().coin, c.gold);
    EXPECT_EQ(PlayerPrefsMgr::ScoreIsOpen.Get(), c.won);
  }
}

TEST(WhoGivesABattleUp, HasFoughtForNothing) {
  const struct {
    const char* how;
    void (*givesUp)();  // after the next start; null: leaves at once
  } cases[] = {{"leaves", nullptr},
               {"doesn't go on after the next start", GiveUp},
               {"begins another battle then", [] { GameModeData::SetMode(GameMode::MainMission, 1); }}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.how);
    Client client;
    client.login();
    const int gold = client->UserInfo.Gold;
    Battle& battle = Session::enter();
    battle.player->SetInvincible(1000);
    battle.rewards->AddGold(40, false, true);
    Session::play(10);
    if (c.givesUp) {
      // Stands for closing the game: the battle is saved, then the player is loaded as at a new
      // start. Until givesUp runs, the battle could still be resumed.
      onQuit(), DataCenter::Instance().Pause(true);
      client.load();
      c.givesUp();
    } else {
      Session::leave();
    }
    // Requests are finished before the new login, so the checks see the state after the giving up
    // has been dealt with.
    client.settle();
    client.login();
    EXPECT_EQ(client->MissionInfo.GetSurvivalSeconds(), 0);
    EXPECT_EQ(client->MissionInfo.GetWaveId(), 0);
    EXPECT_EQ(client->UserInfo.Gold, gold);
    EXPECT_FALSE(VekGame::BattleData()->CanResume());
  }
}

// The game is killed in the seconds before a result is shown, like a window that is closed. The next start reports it.
TEST(ADecidedBattle, IsSettledByTheNextStart) {
  const struct {
    const char* how;
    std::function<void(Battle&)> ends;
    int gold, chapter;
  } cases[] = {{"won",
                [](Battle& battle) {
                  battle.GameOver(true, false);
                  // Gold that comes in after the victory but before the result still counts, hence
                  // the 40 in the sum.
                  battle.rewards->AddGold(40, false, true);
                },
                500 + 70 + 40, 2},
               {"fallen", [](Battle& battle) { battle.player->TakeDamage(1'000'000, 0, DamageSource::Collision); },
                250 + 70, 1}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.how);
    Client client;
    client.login();
    // The child process starts with a copy of this one. Anything still waiting here could later be
    // written over the files the child has saved.
    FileMgr::Instance().Flush();
    const auto play = [&] {
      // Without a connection the child can't report the battle itself, so the report is left to
      // the next start.
      setOnline(false);
      Battle& battle = Session::enter();
      Session::play(1);
      battle.rewards->AddGold(70, false, true);
      c.ends(battle);
      Session::play(0.5f);
      FileMgr::Instance().Flush();
      raise(SIGKILL);
    };
    EXPECT_EXIT(play(), testing::KilledBySignal(SIGKILL), "");
    for (int start = 0; start < 2; ++start) {  // the second start doesn't know whether the report has arrived
      client.load();
      EXPECT_FALSE(VekGame::BattleData()->CanResume());
      ReportLastBattle();
      client.login();
      // The player had 100 before. The victory brings 500 + 70 + 40, so 710 is expected, and 710
      // again after the second start: a battle isn't paid twice.
      EXPECT_EQ(client->UserInfo.Gold, 100 + c.gold);
      EXPECT_EQ(client->MissionInfo.CurChapter, c.chapter);
      EXPECT_EQ(VekGame::BattleData()->Report, "") << "else it would be told of at every start";
    }
  }
}

// However a battle ends, the next one begins like the first, and nothing is left behind.
TEST(TwentyBattles, LeaveNoTrace) {
  Session session;
  const std::function<void(Battle&)> endings[] = {
      [](Battle& battle) {  // in the seconds after a victory
        battle.GameOver(true, false);
        Session::play(1);
      },
      [](Battle& battle) {  // during a choice of skills
        battle.choices->QueueLevelUpChoice();
        Session::play(0.4f);
        EXPECT_TRUE(GameDataHub::IsPaused());
      },
      [](Battle& battle) {  // while the hero dies
        battle.player->TakeDamage(1'000'000, 0, DamageSource::Collision);
        Session::play(0.5f);
      },
      [](Battle& battle) {  // after the defeat
        battle.player->TakeDamage(1'000'000, 0, DamageSource::Collision);
        Session::play(1.5f);
      },
      [](Battle&) { GameDataHub::SetPause(true); },
  };
  // Measured after the second round, when pools and caches have been filled, and compared in the
  // third and fourth.
  std::optional<size_t> objects, bytes;
  for (int round = 0; round < 4; ++round) {
    // The same seed for each round makes the rounds run alike, so their counts can be compared.
    chance() = Random(1);
    for (const auto& end : endings) {
      SCOPED_TRACE(testing::Message() << "round " << round << ", ending " << &end - endings);
      Battle& battle = Session::enter();
      EXPECT_EQ(battle.killCount + battle.reviveCount, 0);
      EXPECT_EQ(battle.player->Hp, float(battle.player->MaxHp));
      EXPECT_EQ(battle.player->Level, 1);
      EXPECT_EQ(battle.go->PoolCount(), GoManager::MAX - 1);
      // Across the three worlds together, a new battle holds a single entity.
      EXPECT_EQ(battle.world.size() + battle.itemWorld.size() + battle.otherWorld.size(), 1u);
      EXPECT_TRUE(battle.skills->GetLearnedSupplyIds().empty());
      battle.player->SetInvincible(3);
      battle.player->MoveInput = {0.5f, 0};
      Session::play(4);
      EXPECT_GT(battle.go->EnemyCount, 0) << "it runs";
      end(battle);
      Session::leave();
      Session::forgetRequests();
      EXPECT_EQ(now().scale, 1);
    }
    const size_t standing = roots().size();
    // Without the sanitizer this is 0 in every round and the comparison of bytes holds trivially;
    // the count of objects is still checked.
    const size_t held = __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : 0;
    if (round == 1) objects = standing, bytes = held;
    if (round < 2) continue;
    EXPECT_EQ(standing, objects);
    // Objects have to match exactly, while memory gets a margin of 10,000 bytes over three times
    // five battles' worth of small differences.
    EXPECT_LT(held, *bytes + 10'000);
  }
}

// With the game server, which gives what the battle reports.
TEST(AReport, IsAcceptedByTheServer) {
  Client client;
  client.login();
  // Brings the player close enough to level 2 for the experience of one battle to suffice.
  GameUtils::Develop::DoRequestChangeResource(60, Constant::ItemExpId);
  client.settle();
  const int gold = client->UserInfo.Gold, coins = client->MissionInfo.CoinDropCnt;
  ASSERT_GT(coins, 1);
  Battle& battle = Session::enter();
  // The server is told of the start as well, before the result is reported to it.
  VornethNetwork::DoGameStart(GameModeData::Start());
  Session::play(1);
  battle.rewards->AddGold(40, false, true);
  battle.rewards->AddGold(7, false, false);
  battle.rewards->AddCoinDrop(120);
  battle.GameOver(true, false);
  Session::leave();
  client.settle();
  EXPECT_EQ(client->UserInfo.Level, 2) << "its experience was enough for that";
  // Reaching level 2 pays too: from the rewards in the row of level 1, those of kind 2 are gold
  // and are added to what the battle gave.
  int earned = GameModeData::Over().coin;
  for (const auto& reward : CsvAssistant::GetLevelCsv().GetRowByKey(1)->Rewards)
    earned += reward[0] == 2 ? reward[1] : 0;
  EXPECT_EQ(client->UserInfo.Gold, gold + earned);
  EXPECT_EQ(client->MissionInfo.CoinDropCnt, coins - 1);
  EXPECT_EQ(client->MissionInfo.CurChapter, 2);
}
