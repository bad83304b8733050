// The resolution of battles. The player chooses a level that the device supports; menus always use the highest.
#pragma once

#include <vector>

namespace game::QualityManager {

std::vector<int> GetSupportQualityList();  // 1 to 3, highest last
int GetCurrentQuality();
void SetQuality(int level);  // takes effect in the next battle

void UpdateResolution();  // applies the player's level
void ResetMaxResolution();

int MaxResolution();     // width in pixels, also for menus
bool IsMinResolution();  // lower than the screen's own

}  // namespace game::QualityManager
