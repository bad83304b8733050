/*
 * Logs the link's target at each call, and opens the panel only on an exact match.
 */
#include "game/spare/login_link.h"

#include "game/framework/glog.h"
#include "game/panels/ui_manager.h"
#include "game/ui/main/app_link.h"

namespace game {

void AppLinkManager::HandleLogin() {
  GLog::Log("link at the login: {0}", GetLinkTarget());
  if (GetLinkTarget() == "/link/home") UIManager::Instance().OpenUI(WindowID::SettingUIPanel);
}

}  // namespace game
