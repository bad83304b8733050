/*
 * Uses one file both as a lock and as a mailbox: a run that can't get the exclusive flock appends
 * its line there, and the holder reads and empties the file with call().
 */
#include "engine/app/claim.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <chrono>
#include <thread>

namespace engine {

using namespace std::chrono_literals;

Claim::~Claim() {
  if (file_ >= 0) ::close(file_);
}

Claim::Answer Claim::take(const std::filesystem::path& folder, const std::string& word) {
  constexpr auto Patience = 5s;
  // O_APPEND puts the lines of several waiting starts one after another.
  file_ = ::open((folder / "running").c_str(), O_RDWR | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
  const std::string line = word + "\n";
  const auto isOthers = [&] { return ::flock(file_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; };
  const auto latest = std::chrono::steady_clock::now() + Patience;
  for (bool told = false; isOthers(); std::this_thread::sleep_for(20ms)) {
    struct stat about {};
    // The holder truncates the file as it reads, so size 0 after our write means that the line was
    // taken.
    if (told && ::fstat(file_, &about) == 0 && about.st_size == 0) return Called;
    if (std::chrono::steady_clock::now() > latest) return Silent;
    if (!told) told = ::write(file_, line.data(), line.size()) == ssize_t(line.size());
  }
  call();  // drops lines that were meant for an earlier run
  return Mine;
}

std::optional<std::string> Claim::call() {
  char text[4096];
  const ssize_t size = ::pread(file_, text, sizeof text, 0);
  if (size <= 0 || ::ftruncate(file_, 0) != 0) return std::nullopt;
  return std::string(text, size_t(size));
}

}  // namespace engine
