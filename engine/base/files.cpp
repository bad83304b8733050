/*
 * Reads and replaces whole files and holds the folders of the run. writeFile() passes its bytes to
 * writeOver(), which fills a temporary file beside the target, syncs it, renames it and syncs the
 * folder; if that fails, the reserve may be given up for a second attempt. The outcome for the
 * path goes into refused, which isDiskRefusing() reads under the same lock. The two folders have
 * no lock, so set them before other threads use them.
 */
#include "engine/base/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <fstream>
#include <future>
#include <mutex>
#include <set>
#include <thread>

#include "engine/base/reserve.h"

namespace engine {

namespace fs = std::filesystem;
using Time = std::chrono::steady_clock;

namespace {

fs::path data, content;

constexpr std::string_view Unfinished = ".new";
// The process number tells this run's files from those of earlier runs, as in "save.xml.new12-0".
// The hyphen keeps process 12 from claiming the files of process 123.
std::string unfinishedByUs() { return std::string(Unfinished) + std::to_string(::getpid()) + "-"; }

bool writeAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = ::write(file, bytes.data(), bytes.size());
    // A signal came before anything was written, so try again. A write may also store only a part;
    // the loop then goes on with the rest.
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) return false;
    bytes.remove_prefix(size_t(written));
  }
  return true;
}

// The maximum means no deadline: syncs are waited for until waitForDiskUntil() sets one.
std::atomic<Time::time_point> latestSync = Time::time_point::max();

bool syncAndClose(int file) {
  if (Time::now() >= latestSync.load()) return ::close(file) == 0;
  // The task has its own copy of the descriptor and closes it, so the thread can outlast this
  // function.
  std::packaged_task<bool()> sync([file] {
    const bool synced = ::fsync(file) == 0 || errno == EINVAL;  // some file systems don't support it, and needn't
    return ::close(file) == 0 && synced;
  });
  std::future<bool> synced = sync.get_future();
  std::thread(std::move(sync)).detach();  // since nothing can interrupt a sync
  // Waiting in short steps lets a deadline that another thread sets meanwhile take effect.
  while (synced.wait_for(std::chrono::milliseconds(50)) != std::future_status::ready) {
    if (Time::now() >= latestSync.load()) return true;
  }
  return synced.get();
}

// A file's name is on the disk only once its folder has been synced.
bool syncFolder(const fs::path& folder) {
  const int opened = ::open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  return opened >= 0 && syncAndClose(opened);
}

bool writeOver(const fs::path& path, std::string_view bytes, unsigned rights) {
  static std::atomic<int> number = 0;  // so that two writers of one file use different temporary files
  std::error_code failure;
  if (path.has_parent_path()) fs::create_directories(path.parent_path(), failure);
  fs::path beside = path;
  beside += unfinishedByUs() + std::to_string(number++);
  const int file = ::open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, rights);
  if (file < 0) return false;
  const bool written = writeAll(file, bytes);
  // The sync comes first in the condition, so that the file is closed even after a failed write.
  // It must also precede the rename, or a power cut could leave the new name on incomplete bytes.
  if (syncAndClose(file) && written) {
    fs::rename(beside, path, failure);
    if (!failure) return syncFolder(path.parent_path());
  }
  fs::remove(beside, failure);
  return false;
}

std::mutex lock;
std::set<fs::path> refused;  // whose last write failed

}  // namespace

std::optional<std::string> readFile(const fs::path& path) {
  std::error_code failure;
  if (!fs::is_regular_file(path, failure)) return std::nullopt;
  std::ifstream file(path, std::ios::binary);
  std::string bytes;
  for (char part[1 << 16]; file;) {
    file.read(part, sizeof part);
    // The last part is usually short and ends the loop, but its bytes still count. An empty file
    // gives an empty string, not none.
    bytes.append(part, size_t(file.gcount()));
  }
  return file.eof() ? std::optional(std::move(bytes)) : std::nullopt;
}

bool writeFile(const fs::path& path, std::string_view bytes, unsigned rights) {
  const bool written =
      writeOver(path, bytes, rights) || (giveUpReserve(bytes.size()) && writeOver(path, bytes, rights));
  takeReserveBack();
  const std::lock_guard guard(lock);
  // Kept by path: only a later success with the same file clears its failure.
  written ? void(refused.erase(path)) : void(refused.insert(path));
  return written;
}

void waitForDiskUntil(Time::time_point latest) { latestSync = latest; }

bool isDiskRefusing() {
  const std::lock_guard guard(lock);
  std::erase_if(refused, [](const fs::path& file) {  // its folder was deleted, so nobody will write it again
    // If the folder above is gone too, the whole disk may be missing, so the entry stays.
    return !fs::exists(file.parent_path()) && fs::exists(file.parent_path().parent_path());
  });
  return !refused.empty() || isReserveGone();
}

void removeUnfinished(const fs::path& folder) {
  std::error_code failure;
  for (const auto& entry : fs::directory_iterator(folder, failure)) {
    const std::string ending = entry.path().extension();
    if (ending.starts_with(Unfinished) && !ending.starts_with(unfinishedByUs())) fs::remove(entry.path(), failure);
  }
}

std::optional<fs::path> keepAside(const fs::path& file) {
  fs::path aside = file;
  aside += ".bad";
  for (int n = 2; fs::exists(aside); ++n) aside = file.string() + ".bad" + std::to_string(n);
  std::error_code failure;
  fs::rename(file, aside, failure);
  return failure ? std::nullopt : std::optional(aside);
}

fs::path dataFolder() { return data; }
void setDataFolder(fs::path folder) {
  data = std::move(folder);
  const std::lock_guard guard(lock);
  refused.clear();  // they belong to an earlier run
}
fs::path contentFolder() {
  // Two steps up from build/release/game is build/, which gives build/content.
  static const fs::path beside = fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
  return content.empty() ? beside : content;
}
void setContentFolder(fs::path folder) { content = std::move(folder); }

}  // namespace engine
