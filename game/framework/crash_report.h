// What was going on when the game fell. It stands in crash.txt in the data folder then, and is sent nowhere.
//
//   CrashReport::SetKey("ads_action", "SHOW");
#pragma once

#include <string>
#include <string_view>

namespace game::CrashReport {

void Init();                                                  // at the start of a run
void SetKey(const std::string& key, std::string_view value);  // the last value counts

}  // namespace game::CrashReport
