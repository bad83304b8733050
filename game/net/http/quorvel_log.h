// The log of the clients that speak JSON: "[QuorvelLog][QuorvelMail]: message ". Plain lines come in developer builds
// only.
#pragma once

#include "game/framework/glog.h"

namespace game::QuorvelLog {

template <class... A>
void LogFormat(std::string_view tag, std::string_view format, const A&... args) {
  GLog::Log("[QuorvelLog][{0}]: {1} ", tag.empty() ? "N" : tag, Utils::FormatString(format, args...));
}
template <class... A>
void LogErrorFormat(std::string_view tag, std::string_view format, const A&... args) {
  GLog::LogError("[QuorvelLog][{0}]: {1} ", tag.empty() ? "N" : tag, Utils::FormatString(format, args...));
}

}  // namespace game::QuorvelLog
