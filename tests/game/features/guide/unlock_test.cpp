// Features that open with progress, and how the player hears of them.
#include "game/features/guide/system_unlock.h"
#include "game/features/guide/system_unlock_manager.h"
#include "tests/game/net/client.h"

using namespace game;

// Puts one table row per case against a player's chapter, wave and entered flag, then sets the
// mask, which opens the feature whatever its rule said.
TEST(AFeature, UnlocksByItsRule) {
  constexpr int Passed = 1, Reached = 2, Wave = 3, FirstPiece = 4;
  // Passed wants a later chapter: level 2 is closed in chapter 2 and open in 3. Reached wants
  // chapter 2 to be entered, but wave 20005 is enough even while the chapter is 1. Wave is closed
  // at 10014, open at 10015, and open in chapter 2 without a wave. FirstPiece and the unknown rule
  // 9 don't open by chapter.
  const struct {
    int rule, level, chapter, wave;
    bool entered, open;
  } cases[] = {
      {Passed, 2, 2, 20010, true, false},   {Passed, 2, 3, 0, false, true},      {Reached, 2, 2, 0, false, false},
      {Reached, 2, 2, 0, true, true},       {Reached, 2, 1, 20005, false, true}, {Reached, 2, 3, 0, false, true},
      {Wave, 10015, 1, 10014, true, false}, {Wave, 10015, 1, 10015, true, true}, {Wave, 10015, 2, 0, false, true},
      {Wave, 20015, 1, 10099, true, false}, {FirstPiece, 0, 9, 0, true, false},  {9, 0, 9, 0, true, false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(testing::Message() << "rule " << c.rule << ' ' << c.level << ", chapter " << c.chapter << ' '
                                    << c.wave);
    Player player{{"FunctionCfg", "id unlock_type unlock_lv", {Utils::FormatString("2 {0} {1}", c.rule, c.level)}}};
    player->MissionInfo.SetCurChapter(c.chapter);
    player->MissionInfo.SetWaveId(c.wave);
    player->MissionInfo.IsEnter = c.entered;
    EXPECT_EQ(SystemUnlock::Instance().IsUnlock(SystemType::Page_Talent), c.open);
    // Has to come after the check of the rule, whose result it would hide.
    player->SetSystemUnlockMask(1 << int(SystemType::Page_Talent));
    EXPECT_TRUE(SystemUnlock::Instance().IsUnlock(SystemType::Page_Talent)) << "once open, it stays so";
  }
}

TEST(AFeature, IsUnlockedWithAWordOrWithout) {
  constexpr int Piece = 3010104;
  Client client;
  client.login();
  // An announcement is handed out once per login, so each call here uses up what it returns.
  const auto announced = [] {
    std::string all;
    for (const SystemType type : SystemUnlockManager::Instance().ShowUnlocks()) all += std::to_string(int(type)) + " ";
    return all;
  };
  const auto recorded = [](SystemType type) { return SystemUnlock::Instance().IsServerUnlocked(type); };
  EXPECT_EQ(announced(), "") << "the player has just begun";
  EXPECT_EQ(neighbours().lockText(SystemType::Page_Talent), "Play chapter 1 to open Talents");

  client->MissionInfo.SetCurChapter(3);
  GameUtils::Develop::DoRequestChangeResource(1, Piece);
  client.settle();
  EXPECT_EQ(announced(), "4 ");
  // Gives reports time to reach the server before the records are compared.
  client.settle();
  EXPECT_EQ(announced(), "");
  EXPECT_TRUE(recorded(SystemType::QuickOfflineEarns)) << "without a word";
  EXPECT_FALSE(recorded(SystemType::Page_Equip)) << "the player hasn't seen it yet";
  EXPECT_FALSE(recorded(SystemType::Task)) << "its page comes with the feats";
  SystemUnlock::Instance().SetServerUnlocked(SystemType::None);
  EXPECT_TRUE(client.kept().empty()) << "the first two bits are no features, and the server refuses them";

  client.login();  // it got lost on the way
  EXPECT_EQ(announced(), "4 ");
  // Page_Equip was announced but not recorded, so the new login announced it again. Once it is
  // recorded, the login after that stays quiet.
  SystemUnlock::Instance().SetServerUnlocked(SystemType::Page_Equip);
  client.settle();
  client.login();
  EXPECT_EQ(announced(), "");
}
