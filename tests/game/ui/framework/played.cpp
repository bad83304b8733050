/*
 * Runs the whole game without a window on a script and gives back its output and exit code as one
 * string. The script goes through a file, behind a line that waits for the main screen. Once the
 * engine runs, a start callback goes offline, creates the main object and gathers log lines,
 * leaving out the game's own and those about pictures.
 */
#include "tests/game/ui/framework/played.h"

#include "engine/app/run.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/net/request.h"
#include "engine/scene/object.h"
#include "game/flow/main_object.h"
#include "game/ui/framework/ui_manager.h"

using namespace game;

namespace {

// Tests run before any picture is painted; that layouts name real ones is checked against the recipes.
bool isAboutPictures(const std::string& line) {
  return line.find(" sprite=\"") != std::string::npos && line.ends_with("means nothing to image");
}

}  // namespace

// Taken by value, because the coroutine goes on after its caller has returned and a reference
// would dangle.
static Routine whenHome(std::function<void()> begins) {
  const auto stands = [] { return UIManager::Instance().TryGetUI(WindowID::MainUIPanel) != nullptr; };
  co_await until(stands);
  begins();
}

std::string played(const std::string& script, const std::function<void()>& atStart) {
  // The process id keeps test processes that run side by side from sharing a script.
  const auto file = std::filesystem::temp_directory_path() / ("played-" + std::to_string(::getpid()));
  writeFile(file, "until MainUIPanel\n" + script);
  setContentFolder("build/content");
  std::string printed;
  const auto begin = [&] {
    setOnline(false);  // nobody signs in meanwhile
    create("Main").add<Main>();
    onLog = Delegate<Severity, std::string>::with({}, [&](Severity severity, const std::string& line) {
      const bool isGamesOwn = severity == Severity::Plain && line.starts_with('[');
      if (!isGamesOwn && !isAboutPictures(line)) printed += line + "\n";
    });
    if (atStart) start(whenHome(atStart));
  };
  const int code = run({.headless = true, .script = file}, Delegate<>::with({}, begin));
  setOnline(true);
  // The log handler writes to the local string, so it has to go before this function returns.
  onLog.clear();
  std::filesystem::remove(file);
  return printed + std::to_string(code);
}
