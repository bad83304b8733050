// Writes the player's files without blocking a frame.
//
// A separate thread writes the queue, each file completely or not at all. If a file changes faster than the disk can
// write, only the newest version is written. Failed writes are repeated until they succeed.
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
  std::optional<std::string> ReadFile(std::string_view filename, bool encrypt = true) const;  // the version on the disk
  std::string KeepAside(std::string_view filename, bool encrypt = true);                      // returns the new name
  void Flush();  // returns when everything in the queue was written, or has failed once more

  static std::string GetFilePath(std::string_view fileId) { return "data/" + std::string(fileId); }

  // Reads a record that writes itself (file_stream.h). Without a file, creates a new one; if the file is damaged,
  // returns a default-constructed one.
  template <class T>
  T ReadLocalFile(std::string_view fileId) const {
    T record;
    try {
      const std::string bytes = ReadFile(fileId).value_or("");
      bytes.empty() ? record.CreateFile() : record.ReadFromStream(bytes);
    } catch (const std::exception& failure) {
      GLog::LogError("FileMgr.read_local_file {0} -> {1}", className<T>(), failure.what());
    }
    return record;
  }

  void RemoveLocalFile(std::string_view fileId) { WriteFile({.filename = std::string(fileId)}); }  // now missing

  using ModuleBase::Reset;
  // Deletes all files and empties the queue. This happens later, on the saver's thread, after calling `before`.
  void Reset(std::function<void()> before);

  void Awake() override;
  void Destroy() override;

 private:
  void saveFiles(const std::stop_token& stop);
  bool writeNext();

  mutable std::mutex threadDoing_;  // for the list and beforeReset_
  std::mutex writing_;              // locked before threadDoing_, so that an older version never replaces a newer one
  std::deque<WriteData> writeList_;
  std::function<void()> beforeReset_;  // empty: no deletion is due
  std::condition_variable_any wake_;
  std::jthread saver_;
  std::set<std::string> refused_;  // files that the disk has refused; only used while writing
};

}  // namespace game
