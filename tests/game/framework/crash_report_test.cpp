// What a game leaves behind when it crashes.
#include "game/framework/crash_report.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "game/engine.h"

using namespace game;

TEST(ACrash, LeavesBehindWhatWasGoingOn) {
  const auto folder = std::filesystem::temp_directory_path() / ("crash-" + std::to_string(::getpid()));
  std::filesystem::create_directories(folder);
  setDataFolder(folder);
  CrashReport::Init();
  CrashReport::SetKey("ads_action", "SHOW");
  CrashReport::SetKey("ads_action", "OPEN");
  // The volatile pointer has to be read at run time, so the compiler cannot drop the write through
  // null.
  int* volatile nowhere = nullptr;
  const std::function<void()> crashes[] = {[] { std::abort(); }, [&] { *nowhere = 1; }};
  for (const auto& crash : crashes) {
    // The crash happens in a child process, so the parent reads what it left from disk.
    EXPECT_DEATH(crash(), "");
    const std::string left = readFile(folder / "crash.txt").value_or("");
    EXPECT_TRUE(left.starts_with("ads_action: OPEN\n")) << left;
    // Otherwise the second crash could pass on the file of the first.
    std::filesystem::remove(folder / "crash.txt");
  }
  setDataFolder({});
  std::filesystem::remove_all(folder);
}
