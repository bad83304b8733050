/*
 * Holds one template twice and releases both holds in turn to see when it leaves the known assets.
 */
#include "game/spare/resources.h"

#include <gtest/gtest.h>

#include "engine/scene/template.h"

using namespace game;

TEST(OneAsset, IsUnloadedUnlessOthersHoldIt) {
  const std::string path = "UI/Common/pop_mask";
  const auto isLoaded = [&] { return assetKind<Template>().known.contains(path); };
  Asset<Template> mine = load<Template>(path), other = mine;
  ASSERT_TRUE(mine);
  // Gives up one hold only; other still keeps the asset loaded.
  ResourceManager::Release(mine);
  EXPECT_TRUE(isLoaded());
  ResourceManager::Release(other);
  EXPECT_FALSE(isLoaded());
}
