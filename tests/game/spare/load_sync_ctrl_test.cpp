/*
 * Asks for templates that load late and notes which requests are answered, in what order and when.
 */
#include "game/spare/load_sync_ctrl.h"

#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/scene/template.h"

using namespace game;

TEST(ALateAsset, ComesInTheNextFrameOrNotAtAll) {
  setContentFolder("build/content");
  std::string heard;
  const auto hear = [&](const Asset<Template>& layout) { heard += layout ? "+" : "-"; };
  // Without a callback there is nobody to tell, and no request is returned.
  EXPECT_EQ(ResourceManager::LoadAsync<Template>("UI/Common/Title", nullptr), nullptr);
  ResourceManager::LoadAsync<Template>("UI/Common/Title", hear);
  ResourceManager::LoadAsync<Template>("UI/Common/Nothing", hear);
  // Withdrawn before a frame has run, so its callback stays silent and only two signs are heard.
  ResourceManager::LoadAsync<Template>("UI/Common/Title", hear)->DeInit();
  EXPECT_EQ(heard, "");
  gameFrame();
  gameFrame();
  // The missing template is answered too, with an empty asset, hence the "-".
  EXPECT_EQ(heard, "+-");
  destroyAll();
}
