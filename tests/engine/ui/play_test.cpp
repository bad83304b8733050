// A whole visit to the UI, played from a script: open a panel, drag a list, press its buttons.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/ui/controls.h"
#include "tests/engine/scene/pause_panel.h"
#include "tests/engine/ui/screen.h"

using namespace engine;
using example::PausePanel, example::ButtonCtrl;

namespace {

// Runs the script from a file and returns all logged lines followed by the exit code, so that one
// comparison covers both what happened and how it ended.
std::string play(const std::string& script, const std::function<void()>& begin) {
  const auto file = std::filesystem::temp_directory_path() / ("play-" + std::to_string(::getpid()) + ".txt");
  writeFile(file, script);
  std::string heard;
  setContentFolder("tests/engine/scene/content");
  onLog = Delegate<Severity, std::string>::with({}, [&](Severity, const std::string& line) { heard += line + "\n"; });
  const int code = engine::run({.headless = true, .script = file}, Delegate<>::with({}, begin));
  // The delegate writes to a local string, so it has to go before this function returns.
  onLog.clear();
  std::filesystem::remove(file);
  return heard + std::to_string(code);
}

void openMenu() {
  Object& canvas = makeCanvas();
  Object& open = instantiate(*load<Template>("UI/Common/Button/Wide"), &canvas);
  // The name by which the script finds the button.
  open.name = "Open";
  // The canvas outlives this function, so its reference may be kept until the press; each press
  // makes a new panel with a list in it.
  open.get<ButtonCtrl>()->onClick = Delegate<>::with({}, [&canvas] {
    PausePanel& panel = *instantiate(*load<Template>("UI/InGameUI/InGamePause"), &canvas).get<PausePanel>();
    instantiate(*load<Template>("UI/Common/List"), &panel.object());
    // The line is logged first, since destroying the panel is the last thing that may be done with
    // this reference.
    const auto close = [&panel] {
      log(Severity::Plain, "closed");
      destroy(panel.object());
    };
    panel.ButtonResume->onClick = Delegate<>::with(&panel, close);
    panel.ButtonQuit->onClick = Delegate<>::with({}, [] { log(Severity::Plain, "quit"); });
  });
}

}  // namespace

TEST(TheScriptedPlayer, UsesTheUiLikeAnybodyElse) {
  // The script ends by opening the panel a second time, which shows that the button still works
  // after the first panel has closed. Neither button of the panel may react to the drag, or
  // another "closed" or "quit" would be in the log.
  EXPECT_EQ(play("until Open 1\n"
                 "tap Open\n"
                 "until InGamePause/Root\n"
                 "print Root/Title\n"
                 "drag 540 800 540 1400 0.5  # to the end of the list; the button below the finger stays quiet\n"
                 "tap Rows/Last\n"
                 "tap Buttons/Resume\n"
                 "wait 0.1\n"
                 "tap Open\n",
                 openMenu),
            "PauseTitle\nclosed\n0");
  // The panel was never opened, so its list is not there. The empty line counts as well, which
  // makes this the third, and the failure turns the exit code into 1.
  EXPECT_THAT(play("until Open\n\ntap Rows/Last\n", openMenu),
              testing::HasSubstr("line 3: there is no Rows/Last that could be touched\n1"));
}
