/*
 * Registers both components by name at start-up, and gives an image its sprite by atlas and sprite
 * name, fetching it only when that pair changes.
 */
#include "game/spare/vek_image.h"

#include "game/resources/resource_manager.h"

namespace game {

namespace {

AT_START(registerComponent<VekImage>("VekImage") && registerComponent<RewardBoxIconChanger>("RewardBoxIconChanger"));

}  // namespace

void VekImage::SetImage(std::string_view atlasname, std::string_view spritename) {
  if (atlasName_ == atlasname && spriteName_ == spritename) return;
  atlasName_ = atlasname;
  spriteName_ = spritename;
  setSprite(ResourceManager::GetSprite(atlasname, spritename));
}

}  // namespace game
