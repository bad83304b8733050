// Passes on links that the game is asked to open, to the listeners for their path:
//
//   AppLinkMonitor::AddListener("/link/guild", Delegate<const AppLinkResult&>::to<&Guild::OnInvited>(this));
//
// Scheme and host don't matter. Links to pages are in game/ui/main/app_link.h.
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

void Init();  // call it at the start of a run, after all listeners were added: the run may have been started by a link

void AddListener(const std::string& path, const Action& action);     // an equal one is only added once
void RemoveListener(const std::string& path);                        // removes all listeners of the path
void RemoveListener(const std::string& path, const Action& action);  // the last one moves to its place
extern Action DefaultAppLinkCallback;                                // gets all links, after the other listeners

}  // namespace AppLinkMonitor
}  // namespace game
