// The progress of the start, for developers without a log at hand: their panel shows it.
#pragma once

#include <string>

namespace game::DebugMgr {

inline std::string& Info() {
  static std::string text;
  return text;
}
inline void SetInfo(std::string text) { Info() = std::move(text); }

}  // namespace game::DebugMgr
