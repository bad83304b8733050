/*
 * Reads and writes files under bad conditions: sources that can't be read, a full disk and a disk
 * that hangs. The full disk is a small tmpfs, mounted in a child process so that the mount ends
 * with it. The hanging disk is an fsync defined here, which two atomic flags steer: syncs tells
 * the test that a write has got that far, and hangs holds it there.
 */
#include "engine/base/files.h"

#include <gtest/gtest.h>
#include <sched.h>
#include <sys/mount.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>
#include <fstream>
#include <future>

#include "engine/base/reserve.h"

using namespace engine;

TEST(AFile, ThatTheDiskCannotReadIsNone) {
  EXPECT_EQ(readFile("/proc/self/mem"), std::nullopt) << "nothing lies at its beginning, which is an error of reading";
  EXPECT_EQ(readFile("/proc/self"), std::nullopt);
  EXPECT_GT(readFile("/proc/self/status").value_or("").size(), 100u) << "its length isn't known before";
}

namespace {

// Plays on a disk of four megabytes, if the process may mount one. Returns an exit code: 1 if a saved game got lost.
int playOnAFullDisk(const std::filesystem::path& disk) {
  // Mounting needs a mount namespace of its own, and for anyone but root also a user namespace,
  // which grants the right to mount.
  if (::unshare(CLONE_NEWNS | (::getuid() == 0 ? 0 : CLONE_NEWUSER)) != 0) return 2;
  ::mount("", "/", nullptr, MS_REC | MS_PRIVATE, nullptr);
  if (::mount("disk", disk.c_str(), "tmpfs", 0, "size=4m") != 0) return 2;
  const auto save = [&](const char* what) {
    return writeFile(disk / "save", std::string(100'000, *what)) && readFile(disk / "save")->front() == *what;
  };
  keepReserve(disk);
  if (!save("a") || isDiskRefusing()) return 1;
  std::ofstream(disk / "film") << std::string(8'000'000, 'x');  // as much as there is room for
  // Saves must succeed with the film in the way, while isDiskRefusing() reports the full disk.
  // Three in a row show that the room isn't used up by the first.
  for (const char* battle : {"b", "c", "d"}) {
    if (!save(battle) || !isDiskRefusing()) return 1;
  }
  std::filesystem::remove(disk / "film");
  return save("e") && !isDiskRefusing() ? 0 : 1;
}

}  // namespace

TEST(ASmallFile, StillFindsRoomOnAFullDisk) {
  const auto disk = std::filesystem::temp_directory_path() / ("disk-" + std::to_string(::getpid()));
  std::filesystem::create_directories(disk);
  testing::FLAGS_gtest_death_test_style = "fast";
  // Exit code 2 passes as well, so a machine that forbids the mount skips the check instead of
  // failing.
  const auto isNotLost = [](int status) { return WIFEXITED(status) && WEXITSTATUS(status) != 1; };
  EXPECT_EXIT(::_exit(playOnAFullDisk(disk)), isNotLost, "");
  std::filesystem::remove_all(disk);
}

namespace {

std::atomic<bool> hangs = false, syncs = false;

}  // namespace

extern "C" int fsync(int file) {  // takes the place of the system's in this program
  syncs = true, syncs.notify_all();
  hangs.wait(true);
  return int(::syscall(SYS_fsync, file));
}

TEST(ASave, IsKeptWhenTheRunEndsAndTheDiskHangs) {
  const auto file = std::filesystem::temp_directory_path() / ("save-" + std::to_string(::getpid()));
  hangs = true, syncs = false;
  auto written = std::async(std::launch::async, [&] { return writeFile(file, "won"); });
  // Goes on only when the write has reached fsync, where it stays as long as hangs is true.
  syncs.wait(false);
  waitForDiskUntil({});
  EXPECT_TRUE(written.get());
  EXPECT_EQ(readFile(file), "won");
  // With no deadline to speak of, this would block for good if it still waited for the hanging
  // sync, since hangs is cleared only afterwards.
  waitForDiskUntil(std::chrono::steady_clock::time_point::max());
  hangs = false, hangs.notify_all();
  std::filesystem::remove(file);
}
