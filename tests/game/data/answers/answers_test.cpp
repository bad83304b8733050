// How answers of the server change the player's records.
#include "game/data/answers/answers.h"

#include "game/data/kept_mails.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/items.h"
#include "game/data/server_clock.h"
#include "game/data/vek_game.h"
#include "game/protocol/messages.h"
#include "game/protocol/user.pb.h"
#include "tests/game/data/player.h"

using namespace game;
using Proto::User::UserLoginResponse;

namespace {

// Builds a complete login answer. The tests compare the record with these numbers, and where a
// part has to be absent they clear it from the answer afterwards.
UserLoginResponse loginOf(uint64_t user) {
  UserLoginResponse answer;
  answer.set_userid(user);
  answer.set_transid(41);
  // The server's clock is put 100 seconds ahead of the local one, so a clock that ignores the
  // answer shows a difference of 0 instead of 100.
  answer.set_timestamp(uint64_t(GameUtils::TimeMgr::LocalUTC() + 100));
  answer.mutable_usercurrency()->set_coins(250);
  answer.mutable_usercurrency()->set_diamonds(30);
  answer.mutable_userlevel()->set_level(3);
  answer.mutable_userlevel()->set_exp(12);
  answer.mutable_userlifevalue()->set_value(12);
  answer.mutable_userlifevalue()->set_maxvalue(40);
  answer.mutable_usermission()->set_missionid(2);
  answer.mutable_usermission()->set_boxlog(4);
  // Bit 63 is the sign bit once the record keeps the mask as int64_t. A conversion that loses the
  // top bit would leave 4.
  answer.set_systemmask(1ull << 63 | 4);
  answer.set_talentordinary(1002);
  answer.set_logindays(5);
  // The row id is simply the item id. The tests find item 3 again as the DNA count of 8 and item
  // 1101 as a scroll with a count of 9.
  for (const auto& [item, count] : {std::pair{3, 8}, {6, 2}, {1101, 9}}) {
    auto& owned = *answer.add_items();
    owned.set_rowid(uint64_t(item));
    owned.set_itemid(uint32_t(item));
    owned.set_count(uint32_t(count));
  }
  // Both pieces have the same equipment id and level, so only the row id tells which of them is
  // worn.
  for (const int row : {21, 22}) {
    auto& piece = *answer.add_equipments();
    piece.set_rowid(uint64_t(row));
    piece.set_equipid(3010101);
    piece.set_level(1);
  }
  // One entry for each of the six wear positions, where 0 stands for an empty one. Row 22, the
  // second piece, goes to position 0.
  for (const int row : {22, 0, 0, 0, 0, 0}) answer.add_wearequiprowids(uint64_t(row));
  return answer;
}

}  // namespace

// The checks run twice over the same numbers: first on what the login put into memory, then on
// what was written and loaded again at the end of the first pass.
TEST(ALogin, FillsTheRecordAndOutlastsTheRun) {
  Player player;
  // False, because there was no other player before this one. The login of user 8 after user 7 in
  // the next test returns true.
  EXPECT_FALSE(ApplyLogin(loginOf(7), "device"));
  for (const char* when : {"at once", "after a start"}) {
    SCOPED_TRACE(when);
    EXPECT_EQ(player->AccountInfo.UserID, 7u);
    EXPECT_EQ(player->AccountInfo.TransId, 41u);
    EXPECT_EQ(player->UserInfo.Gold, 250);
    EXPECT_EQ(player->UserInfo.Diamond, 30);
    EXPECT_EQ(player->UserInfo.Level, 3);
    EXPECT_EQ(player->UserInfo.Power, 12);
    EXPECT_EQ(player->UserInfo.MaxPower, 40);
    EXPECT_EQ(player->UserInfo.SmallBoxKeyCount, 2);
    EXPECT_EQ(player->UserInfo.SystemUnlockMask, int64_t(1ull << 63 | 4));
    EXPECT_EQ(player->MissionInfo.GetCurChapter(), 2);
    // The box log names the last box taken, so 4 in the answer makes 5 the next one.
    EXPECT_EQ(player->MissionInfo.GetNextBoxIndex(), 5);
    EXPECT_EQ(VornethOutside::ItemRules::GetDnaCount(), 8);
    // The answer carries the id of the last talent, 1002, and the count comes out as 2.
    EXPECT_EQ(VornethOutside::TalentRules::GetOrdinaryCount(), 2);
    EXPECT_EQ(EquipManager::Instance().TryGetWornEquip(0)->RowId, 22u);
    EXPECT_EQ(EquipManager::Instance().TryGetScroll(1101)->Count, 9);
    // Pause writes the changed records at once, without waiting for frames to pass. Without it the
    // load could read a state from before the login.
    DataCenter::Instance().Pause(true);
    player.load();
  }
  // The two clocks are read one after the other, and a second may turn in between, hence the
  // tolerance of 1.
  EXPECT_NEAR(double(GameUtils::TimeMgr::FakeServeUTC() - GameUtils::TimeMgr::LocalUTC()), 100, 1);
}

TEST(ALogin, OfAnotherPlayerDropsWhatTheFirstOneHad) {
  Player player;
  ApplyLogin(loginOf(7), "device");
  // Values that differ from the 2 in the answer, so that a chapter or selection left over from
  // user 7 would be seen.
  player->MissionInfo.SetCurChapter(9);
  player->MissionInfo.SetSelectedMission(9);
  VekGame::BattleData()->SetHasResume(true);
  PlayerPrefsMgr::music.Set(false);
  PlayerPrefsMgr::ScoreIsOpen.Set(true);
  PlayerPrefsMgr::AddMail({.mailId = "a"});
  UserLoginResponse answer = loginOf(8);
  // With currency and equipment cleared, the answer cannot overwrite the old values itself. Gold
  // of 0 and an empty equipment list can then only come from dropping the first player's records.
  answer.clear_usercurrency();
  answer.clear_equipments();
  const Heard heard;
  EXPECT_TRUE(ApplyLogin(answer, "device"));
  EXPECT_TRUE(heard.has("UserLoginResponse came without userCurrency"));
  EXPECT_EQ(player->UserInfo.Gold, 0);
  EXPECT_EQ(player->MissionInfo.SelectedMission, 2);
  EXPECT_FALSE(EquipManager::Instance().HasAnyEquip());
  EXPECT_FALSE(VekGame::BattleData()->HasResume);
  EXPECT_FALSE(PlayerPrefsMgr::music.Get()) << "the device's own";
  EXPECT_FALSE(PlayerPrefsMgr::ScoreIsOpen.Get());
  EXPECT_FALSE(PlayerPrefsMgr::LoadMail("a"));
}

// The player's id is deleted last, so that the next login notices once more that there was another player.
TEST(ALogin, OfAnotherPlayerLeavesNothingBehindWhenItIsCutShort) {
  Player player;
  // The settings get a real file here, since the test is about what that file holds at a certain
  // moment.
  settings().open(player.folder / "settings.json");
  ApplyLogin(loginOf(7), "device");
  PlayerPrefsMgr::ScoreIsOpen.Set(true);
  // Everything of user 7 has to be on the disk before the second login. Otherwise ScoreIsOpen
  // could be absent later just because it was never written.
  DataCenter::Instance().Pause(true);
  settings().flush();
  std::string asItWas;  // on the disk when the player's files are deleted
  // The log line is used as a hook: when the reset of the files is logged, the settings file is
  // read as it is on the disk at that moment.
  const auto look = Delegate<Severity, std::string>::with({}, [&](Severity, const std::string& line) {
    if (line.ends_with("FileMgr.Reset")) asItWas = readFile(player.folder / "settings.json").value_or("");
  });
  onLog += look;
  ApplyLogin(loginOf(8), "device");
  EXPECT_EQ(asItWas, "") << "no frame waits for the disk";
  // Waits for the file work that the login left behind. After it the handler has run, and asItWas
  // holds the settings without ScoreIsOpen.
  FileMgr::Instance().Flush();
  // The handler refers to locals of this test, so it has to be taken off before they go out of
  // scope.
  onLog -= look;
  EXPECT_NE(asItWas, "");
  EXPECT_EQ(asItWas.find("ScoreIsOpen"), std::string::npos);
  settings().open({});
}

// A part of the block counts when it is marked as changed and also carries its value. The answer
// holds one part of each kind: complete, marked but empty, and filled but not marked.
TEST(TheBlockOfChanges, ReplacesWhatItNames) {
  Player player;
  ApplyLogin(loginOf(7), "device");
  Proto::User::UserUpdateSystemMaskResponse answer;
  Proto::Common::CommonData& data = *answer.mutable_commondata();
  data.mutable_updateusercurrency()->set_ischange(true);
  // Only coins are set. Diamonds then arrive as 0 and replace the 30 from the login, because the
  // currency is taken over as a whole.
  data.mutable_updateusercurrency()->mutable_usercurrency()->set_coins(90);
  data.mutable_updateuserlevel()->set_ischange(true);  // without a level
  // No change mark here, so the 1 is ignored and the power stays at the 12 from the login.
  data.mutable_updateuserlifevalue()->mutable_userlifevalue()->set_value(1);
  data.mutable_updatetransid()->set_ischange(true);
  data.mutable_updatetransid()->set_transid(42);
  auto& strands = *data.add_items();
  strands.set_rowid(3);
  strands.set_itemid(3);
  // Row 23 is new beside rows 21 and 22 from the login, which makes three pieces. The second pass
  // finds the row already there and must not add a fourth.
  auto& piece = *data.add_equipment();
  piece.set_rowid(23);
  piece.set_equipid(3010102);
  piece.set_level(1);

  // Created after the login, so that the events of the login itself are not among those counted.
  Events events{EventType::Main_Currency_SetGold, EventType::Main_Currency_SetTalentStone,
                EventType::MainTaskIcon_RefreshRedDot, EventType::CarnivalData_RedeNode_Refresh};
  for (int twice = 0; twice < 2; ++twice) {
    // Serialising gives a separate string, so the same message object can take the content back.
    // Reading it also applies the block of changes to the record.
    ASSERT_TRUE(
        readMessage(answer.SerializeAsString(), answer, &GameUtils::HandleResponse::HandleResponse_CommonDataInternal));
    // The event with the new gold, 90, comes in the first pass alone, because the second finds 90
    // already in the record. The other three are sent both times.
    EXPECT_EQ(events.take(), twice ? "2034:0 1020 1038:0 " : "1016:90 2034:0 1020 1038:0 ");
    EXPECT_EQ(player->UserInfo.Gold, 90);
    EXPECT_EQ(player->UserInfo.Diamond, 0) << "the record is a whole";
    EXPECT_EQ(player->UserInfo.Level, 3);
    EXPECT_EQ(player->UserInfo.Power, 12);
    EXPECT_EQ(player->AccountInfo.TransId, 42u);
    EXPECT_EQ(EquipManager::Instance().all().size(), 3u);
  }
}
