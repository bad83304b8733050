// Simulates a disk with a power cut for programs that load this library: LD_PRELOAD=libpower-cut.so. With $SLOW it is
// also a slow disk: each sync and each rename takes that many milliseconds. With $JAMMED no sync ends.
//
// Everything that a program syncs below $DISK is copied to $DISK.kept: the contents of files, and the names in folders.
// After the programs are killed, tools/evening/losses restores these copies, so that everything unsynced is gone. The
// name of a folder counts as synced once something in it is, as in journaling file systems.
#include <dlfcn.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

namespace {

namespace fs = std::filesystem;

std::string idOf(const char* path) {  // inode numbers are reused, so this adds the time of creation
  struct statx about {};
  ::statx(AT_FDCWD, path, 0, STATX_INO | STATX_BTIME, &about);
  return std::to_string(about.stx_ino) + "-" + std::to_string(about.stx_btime.tv_sec) + "-" +
         std::to_string(about.stx_btime.tv_nsec);
}

void replace(const fs::path& file, auto&& write) {  // whole or not at all, even if this program is killed now
  static std::atomic<int> number = 0;
  const fs::path beside = file.string() + "." + std::to_string(::getpid()) + "-" + std::to_string(number++);
  fs::create_directories(file.parent_path());
  if (std::ofstream out(beside, std::ios::binary); true) write(out);
  fs::rename(beside, file);
}

const std::string& root() {
  static const char* const disk = std::getenv("DISK");
  static const std::string folder = disk ? disk : "/dev/null";
  return folder;
}

void remember(const fs::path& path, const std::string& self) try {
  const fs::path kept = root() + ".kept";
  if (fs::is_directory(path)) {
    replace(kept / "names" / fs::relative(path, root()) / "list", [&](std::ofstream& out) {
      for (const auto& entry : fs::directory_iterator(path)) {
        if (entry.is_regular_file())
          out << idOf(entry.path().c_str()) << ' ' << entry.path().filename().string() << '\n';
      }
    });
  } else {
    replace(kept / "files" / idOf(self.c_str()), [&](std::ofstream& out) {
      std::ifstream in(self, std::ios::binary);
      if (in.peek() != EOF) out << in.rdbuf();
    });
  }
} catch (const fs::filesystem_error&) {  // a file disappeared meanwhile; the next sync handles it
}

void remember(int file) {
  const std::string self = "/proc/self/fd/" + std::to_string(file);
  std::error_code failure;
  const fs::path path = fs::read_symlink(self, failure);
  if ((path.string() + "/").starts_with(root() + "/")) remember(path, self);
}

// Everything that exists when the first program starts counts as synced.
const bool hasBegun = [] {
  if (!fs::is_directory(root()) || fs::exists(root() + ".kept")) return false;
  remember(root(), root());
  for (const auto& entry : fs::recursive_directory_iterator(root())) remember(entry.path(), entry.path());
  return true;
}();

void takeTime() {
  const char* slow = std::getenv("SLOW");
  if (slow) ::usleep(useconds_t(std::atoi(slow)) * 1000);
}

int sync(const char* name, int file) {
  takeTime();
  while (std::getenv("JAMMED")) ::usleep(100'000);
  const auto original = reinterpret_cast<int (*)(int)>(::dlsym(RTLD_NEXT, name));
  const int result = original(file);
  const int error = errno;
  if (result == 0) remember(file);
  errno = error;
  return result;
}

}  // namespace

extern "C" int fsync(int file) { return sync("fsync", file); }
extern "C" int fdatasync(int file) { return sync("fdatasync", file); }
extern "C" int rename(const char* from, const char* to) {
  takeTime();
  return reinterpret_cast<int (*)(const char*, const char*)>(::dlsym(RTLD_NEXT, "rename"))(from, to);
}
