// Script commands for developers that concern panels: "open MailUIPanel", "close MailUIPanel", "language ko".
#include <stdexcept>

#include "engine/app/script.h"
#include "game/framework/app_build_config.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"

namespace game {

namespace {

// Turns a name into a window for open and close. The build is checked before the name, so a build
// for players gives the same error for known and unknown names.
WindowID windowOf(const std::string& name) {
  if (!AppBuildConfig::IsDebugBuild()) throw std::runtime_error("this is for developers");
  const std::optional<WindowID> window = findWindow(name);
  if (!window) throw std::runtime_error("there is no window " + name);
  return *window;
}

Routine open(std::string window) {
  if (!UIManager::Instance().OpenUI(windowOf(window))) throw std::runtime_error(window + " does not open");
  // Nothing is awaited here, but co_return is what makes this function a coroutine.
  co_return;
}

Routine close(std::string window) {
  if (!UIManager::Instance().CloseUI(windowOf(window))) throw std::runtime_error(window + " is not open");
  co_return;
}

// The code must match exactly, including upper and lower case. The first match is set and ends the
// routine; getting past the loop means that no language matched.
Routine speak(std::string code) {
  for (const LanguageInfo& language : LanguageManager::SupportedLanguages()) {
    if (language.code != code) continue;
    LanguageManager::Instance().SetLanguage(language.type);
    co_return;
  }
  throw std::runtime_error("there is no language " + code);
}

AT_START(word("open", open) && word("close", close) && word("language", speak));

}  // namespace
}  // namespace game
