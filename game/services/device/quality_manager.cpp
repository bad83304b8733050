/*
 * Keeps the player's level in the settings and turns it into a limit on the width of drawing,
 * which battles apply and menus lift to the device's maximum.
 */
#include "game/services/device/quality_manager.h"

#include <algorithm>

#include "engine/base/settings.h"
#include "engine/render/picture.h"
#include "engine/ui/canvas.h"
#include "game/framework/platform_helper.h"

namespace game::QualityManager {

namespace {

constexpr const char* Key = "GameQualityKey";
constexpr int widths[] = {480, 720, 1080};  // pixels, by level

int usualLevel() { return PlatformHelper::GetFlagShip() ? 3 : PlatformHelper::GetQualityLow() ? 1 : 2; }

}  // namespace

std::vector<int> GetSupportQualityList() {
  return PlatformHelper::GetFlagShip() ? std::vector{1, 2, 3} : std::vector{1, 2};
}

int GetCurrentQuality() {  // a level from another device becomes the nearest supported one
  // The first call stores the device's usual level, which from then on counts as chosen.
  if (!settings().has(Key)) SetQuality(usualLevel());
  return std::clamp(settings().get<int>(Key), 1, GetSupportQualityList().back());
}
void SetQuality(int level) { settings().set(Key, level); }

// Levels start at 1 and the array at 0, so level 2 gives 720. GetCurrentQuality() clamps the
// level, which keeps the index in range.
void UpdateResolution() { drawAtMost(widths[GetCurrentQuality() - 1]); }
void ResetMaxResolution() { drawAtMost(MaxResolution()); }

int MaxResolution() { return PlatformHelper::GetLowPhone() ? 720 : 1080; }
// A maximum of 720 on a screen 1080 wide gives true; equal widths give false.
bool IsMinResolution() { return float(MaxResolution()) < screenSize().x; }

}  // namespace game::QualityManager
