// The player's files from one run to the next.
#include "game/data/data_center.h"

#include "engine/app/frame.h"
#include "game/data/game_data_hub.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/vek_game.h"
#include "game/files/file_utils.h"
#include "tests/game/data/player.h"

using namespace game;

namespace {

// Runs the data centre frame by frame at 60 frames a second. The time step follows the time scale,
// so frames in a pause pass with a step of 0.
void play(float seconds) {
  for (; seconds > 0; seconds -= 1 / 60.f) {
    now().dt = now().scale / 60;
    DataCenter::Instance().OnUpdate(now().dt);
  }
}

// Takes the path from the game's own functions, so the tests look for a file under the name the
// game gives it on the disk.
std::filesystem::path fileOf(const char* name) {
  return FileUtils::GetPath() / FileUtils::GetEncryptPath(std::string("data/") + name, true);
}

}  // namespace

TEST(ThePlayersFiles, KeepWhatChangedAThirdOfASecondAgo) {
  Player player;
  const Heard heard;
  player.load();
  EXPECT_FALSE(heard.has("Failed")) << "a first start has no files, and that is fine";

  player->SetGold(7);
  player->ItemInfo.Items = {{.ItemId = 3, .Count = 4, .RowId = 5}};
  VekGame::BattleData()->SetHasResume(true);
  // Less than a third of a second, so nothing is due yet. The flush afterwards rules out that a
  // write was merely still waiting.
  play(0.2f);
  FileMgr::Instance().Flush();
  EXPECT_FALSE(std::filesystem::exists(fileOf("user_v1")));
  GameDataHub::SetPause(true);
  // A whole second of frames, but each with a step of 0. The time since the change stays at 0.2
  // seconds.
  play(1);
  EXPECT_TRUE(player->isDirty) << "no time passes in a pause";
  GameDataHub::SetPause(false);
  // 0.2 seconds before the pause and 0.2 after it make 0.4, which is past the third of a second,
  // so the record is written.
  play(0.2f);
  EXPECT_FALSE(player->isDirty);

  player.load();
  EXPECT_EQ(player->UserInfo.Gold, 7);
  EXPECT_EQ(player->ItemInfo.Items.at(0).RowId, 5u);
  EXPECT_TRUE(VekGame::BattleData()->HasResume);
  player->SetGold(8);
  // Writes at once, although no frame has passed since the gold changed.
  DataCenter::Instance().Pause(true);
  EXPECT_FALSE(player->isDirty) << "nobody knows whether the game comes back";
  player.load();
  EXPECT_EQ(player->UserInfo.Gold, 8);
}

TEST(ThePlayersFiles, AreKeptAsideWhenTheyAreDamaged) {
  Player player;
  player->SetGold(7);
  DataCenter::Instance().Pause(true);
  // Waits until the file is complete, because its bytes are the model for the damaged ones.
  FileMgr::Instance().Flush();
  const std::string whole = *readFile(fileOf("user_v1"));
  std::string flipped = whole;
  // A single bit in the middle changes while the length stays the same, so the damage can be
  // noticed only from the content.
  flipped[flipped.size() / 2] ^= 1;
  int kept = 0;
  for (const std::string& damaged :
       {std::string(), std::string("no save file"), whole.substr(0, whole.size() / 2), flipped}) {
    writeFile(fileOf("user_v1"), damaged);
    const Heard heard;
    player.load();
    EXPECT_TRUE(heard.has("Local Data Load Failed!"));
    EXPECT_EQ(player->UserInfo.Gold, 0) << "a new record";
    // The names run .bad, .bad2, .bad3, .bad4. An earlier damaged file is not overwritten by a
    // later one.
    const std::string aside = fileOf("user_v1").string() + ".bad" + (++kept == 1 ? "" : std::to_string(kept));
    EXPECT_EQ(readFile(aside), damaged);
  }
}

TEST(Pauses, LastAsLongAsAnybodyHoldsOne) {
  using namespace GameDataHub;
  // Releasing a pause nobody holds must not count below zero. At -1, the two holds and one release
  // that follow would end at 0, and the game would run on while one is still held.
  SetPause(false);
  EXPECT_EQ(now().scale, 1) << "there was none";
  SetPause(true);
  SetPause(true);
  SetPause(false);
  EXPECT_TRUE(IsPaused());
  EXPECT_EQ(now().scale, 0);
  // Drops the remaining hold in one go, however many there are.
  ResetPause();
  EXPECT_FALSE(IsPaused());
  EXPECT_EQ(now().scale, 1);
}

TEST(ABrokenOffBattle, IsOfferedAFewTimes) {
  Player player;
  GameDataBattle& battle = *VekGame::BattleData();
  // Puts a daily battle into the record with the given health and level and counts the given
  // number of resumes. Each call starts with clearing the battle before.
  const auto inBattle = [&](int hp, int level, int resumed) {
    battle.ClearResume(false);
    battle.RecordStart(GameMode::Daily, {.MissionId = 2, .DailyPlayInfo = BattleResumeDaily{1, 4002}});
    battle.Player.Hp = hp;
    battle.Player.Level = level;
    for (; resumed > 0; --resumed) PlayerPrefsMgr::AddResumeGameTimes();
  };
  // Three resumes still leave an offer, and the fourth uses it up.
  inBattle(120, 4, 3);
  EXPECT_TRUE(battle.CanResume());
  inBattle(120, 4, 4);
  EXPECT_FALSE(battle.CanResume());
  // Level 0 cannot belong to a real battle. With no resumes counted, the refusal comes from the
  // data alone, as the log line confirms.
  inBattle(120, 0, 0);
  const Heard heard;
  EXPECT_FALSE(battle.CanResume());
  EXPECT_TRUE(heard.has("BattleResume DataError"));

  inBattle(120, 4, 0);
  battle.SaveData();
  player.load();
  EXPECT_EQ(VekGame::BattleData()->Mode, GameMode::Daily);
  EXPECT_EQ(VekGame::BattleData()->StartInfo.DailyPlayInfo->DailyMissionId, 4002);
  // After the clearing, a load must not bring the battle back from the disk.
  VekGame::BattleData()->ClearResume(true);
  player.load();
  EXPECT_FALSE(VekGame::BattleData()->CanResume());
}
