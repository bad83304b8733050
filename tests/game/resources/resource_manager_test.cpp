// Sprites by atlas and name, and what they show.
#include "game/resources/resource_manager.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "game/resources/sprite_manager.h"

using namespace game;

TEST(Sprites, AreFoundWhateverTheCaseOfTheirAtlas) {
  // Enters an atlas as already loaded under its path, with empty sprites of the given names, so no
  // file is needed.
  const auto has = [](const char* path, std::initializer_list<const char*> names) {
    auto atlas = std::make_shared<Atlas>();
    for (const char* name : names) atlas->sprites[name] = {};
    assetKind<Atlas>().known[path] = std::make_shared<LoadedAsset>(LoadedAsset{true, atlas});
  };
  has("Atlas/worldbossui", {"WB_Level7", "WB_ListDown"});
  has("Atlas/cardui", {"7"});
  has("Atlas/equipui", {"8"});
  has("Atlas/portraitui", {"1_12"});
  EXPECT_TRUE(ResourceManager::GetSprite("WorldBossUI", "WB_Level7"));
  // The atlas is found in lower case, but the name of the sprite has to match exactly.
  EXPECT_FALSE(ResourceManager::GetSprite("WorldBossUI", "wb_level7"));
  // A number and a text go different ways: 7 exists in cardui alone and "8" in equipui alone, and
  // both are found.
  EXPECT_TRUE(SpriteManager::GetEquipUI(7));
  EXPECT_TRUE(SpriteManager::GetEquipUI("8"));
  EXPECT_TRUE(SpriteManager::GetPortraitUI(PortraitType::ePortrait, 12));
  EXPECT_TRUE(SpriteManager::TryGetWorldBoss_Level(7));
  EXPECT_FALSE(SpriteManager::TryGetWorldBoss_Level(8));
  EXPECT_TRUE(SpriteManager::TryGetWorldBoss_UpBg(-3));

  int errors = 0;
  onLog = Delegate<Severity, std::string>::with(
      {}, [&](Severity severity, std::string) { errors += severity == Severity::Error; });
  EXPECT_FALSE(ResourceManager::GetSprite("Nowhere", "x"));
  // The delegate refers to the local errors, so it must be gone before the test returns.
  onLog.clear();
  EXPECT_GT(errors, 0);
}
