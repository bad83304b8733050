// Writes the player's files without making a frame wait for the disk.
//
// A thread of its own writes what is queued, each file whole or not at all. Of a file that changes faster than the disk
// can follow only the newest state is written. A write that fails is tried again until it works.
#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <optional>
#include <set>
#include <thread>

#include "game/framework/class_name.h"
#include "game/framework/glog.h"
#include "game/framework/singleton.h"
#include "game/storage/file_stream.h"

namespace game {

class FileMgr : public SingleClass<FileMgr> {
 public:
  struct WriteData {
    std::string filename;
    bool encrypt = true;  // disguises name and contents
    std::string bytes;
  };
  void WriteFile(WriteData data);
  std::optional<std::string> ReadFile(std::string_view filename, bool encrypt = true) const;  // as on the disk
  std::string KeepAside(std::string_view filename, bool encrypt = true);                      // answers its new name
  void Flush();  // returns when all that was queued has been written or has failed once more

  static std::string get_file_path(std::string_view fileId) { return "data/" + std::string(fileId); }

  // A record that writes itself (file_stream.h); a new one when there is none, a bare one when it can't be read.
  template <class T>
  T read_local_file(std::string_view fileId) const {
    T record;
    try {
      const std::string bytes = ReadFile(fileId).value_or("");
      bytes.empty() ? record.CreateFile() : record.ReadFromStream(bytes);
    } catch (const std::exception& failure) {
      GLog::LogError("FileMgr.read_local_file {0} -> {1}", className<T>(), failure.what());
    }
    return record;
  }

  void remove_local_file(std::string_view fileId) { WriteFile({.filename = std::string(fileId)}); }  // reads as none

  using ModuleBase::Reset;
  // Deletes all files, those still to be written too. That happens later, on the saver's thread, and `before` first.
  void Reset(std::function<void()> before);

  void Awake() override;
  void Destroy() override;

 private:
  void saveFiles(const std::stop_token& stop);
  bool writeNext();

  mutable std::mutex mThreadDoing;  // of the list and what goes before it
  std::mutex writing;               // taken before it, so that an older state never replaces a newer one
  std::deque<WriteData> mWriteList;
  std::function<void()> mBeforeReset;  // none: nothing is to be deleted
  std::condition_variable_any wake;
  std::jthread saver;
  std::set<std::string> refused;  // by the disk, until it takes them; only the writer uses this
};

}  // namespace game
