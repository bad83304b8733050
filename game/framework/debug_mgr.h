// What the start has come to, for developers who have no log at hand: it stands on their panel.
#pragma once

#include <string>

namespace game::DebugMgr {

inline std::string& Info() {
  static std::string text;
  return text;
}
inline void SetInfo(std::string text) { Info() = std::move(text); }

}  // namespace game::DebugMgr
