// Links that the game is asked to open, for whoever has something at their path:
//
//   AppLinkMonitor::AddListener("/link/guild", Delegate<const AppLinkResult&>::to<&Guild::OnInvited>(this));
//
// Scheme and host don't matter. Those that lead to a page are in game/ui/main/app_link.h.
#pragma once

#include <map>
#include <string>

#include "engine/base/delegate.h"
#include "game/engine.h"

namespace game {

struct AppLinkResult {
  std::string url, path;
  std::map<std::string, std::string> Queries;  // ?from=mail&day=2
};

namespace AppLinkMonitor {

using Action = Delegate<const AppLinkResult&>;

void Init();  // at the start of a run, which may have been given a link: who wants to hear of it is there already

void AddListener(const std::string& path, const Action& action);  // twice is once
void RemoveListener(const std::string& path);                     // all of them
void RemoveListener(const std::string& path, const Action& action);
extern Action DefaultAppLinkCallback;  // hears of all links, after the others

}  // namespace AppLinkMonitor
}  // namespace game
