// Notes what the game is doing. After a crash, the notes are in crash.txt in the data folder; they are sent nowhere.
//
//   CrashReport::SetKey("ads_action", "SHOW");
#pragma once

#include <string>
#include <string_view>

namespace game::CrashReport {

void Init();                                                  // call it at the start of a run
void SetKey(const std::string& key, std::string_view value);  // replaces an earlier value

}  // namespace game::CrashReport
