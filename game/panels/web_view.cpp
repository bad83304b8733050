/*
 * Reads the network state once, acts on it and passes the same value to onFinish, which runs
 * before the call returns in both cases.
 */
#include "game/panels/web_view.h"

#include "engine/app/device.h"
#include "game/framework/glog.h"
#include "game/panels/show_tips.h"

namespace game {

void GameUtils::UI::OpenWebView(std::string_view url, const std::function<void(bool)>& onFinish) {
  const bool isOnline = facts().online;
  if (isOnline) {
    openPage(url);
  } else {
    Tips::Show(ETips::Tips_NetError);
    GLog::LogError("WebView == offline!!!");
  }
  if (onFinish) onFinish(isOnline);
}

}  // namespace game
