/*
 * Plays a script in a complete run of the game and returns its output with the exit code. The
 * script is put in a temporary file behind lines that wait for the main screen. A routine waits
 * for the same screen, then begins to listen to the log and calls atStart, so both start from the
 * same state.
 */
#include "tests/game/panels/played.h"

#include "engine/app/run.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/net/request.h"
#include "engine/scene/object.h"
#include "game/flow/main_object.h"
#include "game/panels/ui_manager.h"

using namespace game;

namespace {

// Skips the log of the start, before the main screen.
Routine whenHome(std::function<void()> begins) {
  const auto stands = [] { return UIManager::Instance().TryGetUI(WindowID::MainUIPanel) != nullptr; };
  co_await until(stands);
  begins();
}

}  // namespace

std::string played(const std::string& script, const std::function<void()>& atStart) {
  const auto file = std::filesystem::temp_directory_path() / ("played-" + std::to_string(::getpid()));
  writeFile(file, "veteran\nuntil MainUIPanel\n" + script);
  setContentFolder("build/content");
  std::string printed;
  const auto listen = [&] {
    onLog = Delegate<Severity, std::string>::with({}, [&](Severity severity, const std::string& line) {
      if (severity != Severity::Plain || !line.starts_with('[')) printed += line + "\n";  // else the game's own log
    });
    if (atStart) atStart();
  };
  const auto begin = [&] {
    setOnline(false);  // nobody signs in meanwhile
    create("Main").add<Main>();
    start(whenHome(listen));
  };
  const int code = run({.headless = true, .script = file}, Delegate<>::with({}, begin));
  setOnline(true);
  // The listener writes into the local printed, so it has to go before the return.
  onLog.clear();
  std::filesystem::remove(file);
  return printed + std::to_string(code);
}
