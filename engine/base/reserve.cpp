/*
 * Keeps a file of 1 MiB that can be deleted when the disk is full. keepReserve() makes it,
 * giveUpReserve() deletes it to make room for a small write, and takeReserveBack() makes it again.
 * The mutex guards the path and the file; isGone is atomic, so that it can be read without the
 * lock.
 */
#include "engine/base/reserve.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <mutex>

namespace engine {

namespace fs = std::filesystem;

namespace {

struct Reserve {
  static constexpr size_t Size = 1 << 20, Small = Size / 4;

  std::mutex lock;
  fs::path file;  // none: no reserve is kept
  std::atomic<bool> isGone = false;

  size_t roomBeside() const {
    std::error_code failure;
    const fs::space_info room = fs::space(file.parent_path(), failure);
    // Unknown room counts as none: the reserve may be given up, but isn't taken back.
    return failure ? 0 : room.available;
  }
  void take() {
    const int opened = ::open(file.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600);
    if (opened < 0) return;
    // This allocates real blocks; merely setting the length could leave a file that occupies no
    // space.
    isGone = ::posix_fallocate(opened, 0, Size) != 0;
    ::close(opened);
  }
} reserve;

}  // namespace

void keepReserve(const fs::path& folder) {
  const std::lock_guard guard(reserve.lock);
  reserve.file = folder.empty() ? fs::path() : folder / "reserve";
  reserve.isGone = false;
  if (!folder.empty()) reserve.take();
}

bool giveUpReserve(size_t size) {
  const std::lock_guard guard(reserve.lock);
  // With 1 MiB free, a write of at most 256 KiB didn't fail for lack of room, so deleting the
  // reserve wouldn't help.
  if (reserve.file.empty() || size > Reserve::Small || reserve.roomBeside() >= Reserve::Size) return false;
  std::error_code failure;
  reserve.isGone = true;
  return fs::remove(reserve.file, failure);
}

void takeReserveBack() {
  if (!reserve.isGone) return;
  const std::lock_guard guard(reserve.lock);
  // Asking for more than 2 MiB leaves over 1 MiB free afterwards, so the reserve isn't taken back
  // only to be given up at once.
  if (!reserve.file.empty() && reserve.roomBeside() > 2 * Reserve::Size) reserve.take();
}

bool isReserveGone() { return reserve.isGone; }

}  // namespace engine
