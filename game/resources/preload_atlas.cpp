// Prepares the pictures of the main screen while the game starts.
#include <array>

#include "game/framework/class_registry.h"
#include "game/framework/glog.h"
#include "game/resources/preload_base.h"
#include "game/resources/resource_manager.h"

namespace game {

namespace {

// Each atlas is one piece: StartLoad passes 0 to 4, which index atlasList directly.
class PreloadAtlas final : public PreloadBase {
  static constexpr std::array atlasList{"uicommon", "mainui", "talentui", "equipicon", "equipui"};

 public:
  int LoopTime() const override { return int(atlasList.size()); }
  void SingleFunction(int currentTime) override {
    const char* name = atlasList[size_t(currentTime)];
    // LoadAtlas keeps the atlas for the whole run, so the result needn't be stored. A missing one
    // is logged and the next piece still runs.
    if (!ResourceManager::LoadAtlas(name))
      GlogExtension::Error(std::string("Preload Atlas Error:") + name + " NotFound!");
  }
};

AT_START(ClassHelper::registerClass<PreloadBase, PreloadAtlas>(0));

}  // namespace
}  // namespace game
