// How finely battles are drawn. The player chooses among the levels that his device can take; menus are always as fine
// as it can.
#pragma once

#include <vector>

namespace game::QualityManager {

std::vector<int> GetSupportQualityList();  // 1 to 3, the finest last
int GetCurrentQuality();
void SetQuality(int level);  // counts from the next battle on

void UpdateResolution();  // to the player's level
void ResetMaxResolution();

int max_resolution();    // pixels across, of menus too
bool IsMinResolution();  // less than the screen has

}  // namespace game::QualityManager
