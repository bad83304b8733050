// Opens the settings after a login, if the link to the main screen is waiting. The game only follows links on the main
// screen, with DispatchDeepLink (game/ui/main/app_link.h).
#pragma once

namespace game::AppLinkManager {

void HandleLogin();

}  // namespace game::AppLinkManager
