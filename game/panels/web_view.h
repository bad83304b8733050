// Opens web pages in the system's browser. Without a network, the player gets a message instead.
#pragma once

#include <functional>
#include <string_view>

namespace game::GameUtils::UI {

void OpenWebView(std::string_view url, const std::function<void(bool isOpen)>& onFinish = {});
inline void OpenFeedBackWebView(std::string_view url, const std::function<void(bool isOpen)>& onFinish = {}) {
  OpenWebView(url, onFinish);
}

}  // namespace game::GameUtils::UI
