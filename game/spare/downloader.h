// Nothing uses this yet: bundles fetch their own files (bundles.h), and single answers come by HttpManager.
//
// Files from the web into a folder: six at a time, those with the highest priority first.
//
// One that breaks off goes on from there the next time. With a digest given, only the right file counts: what is wrong
// is deleted. Several can be a group, which ends when each of them has.
#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/delegate.h"
#include "engine/net/request.h"
#include "game/engine.h"

namespace game {

enum class DownloadState { normal = 1, downloading, finished };

class DownLoader {
 public:
  DownLoader(std::string url, std::filesystem::path folder, std::string fileName = {}, std::string md5 = {},
             int64_t length = 0, bool isClear = false);  // isClear: what there is of it is not used

  const std::string SourceURL;
  const std::filesystem::path CompleteFile;
  const std::string MD5String;  // lower-case; empty: any file will do
  int priority = 1;
  Calls<const DownLoader&> OnStart, OnProgress, OnComplete;

  DownloadState State = DownloadState::normal;
  bool IsCompleteDownLoad = false;
  std::string Error;  // why it isn't, once it has finished
  int64_t ContentLength, DownLoadedLength = 0;

  float Progress() const;
  void Stop();       // OnComplete won't come
  void RestState();  // a failed one may start again

 private:
  friend class DownLoadManager;
  void start();
  void tick();
  std::string takeFile() const;  // answers what is wrong

  const std::filesystem::path arrived;  // the whole file, before it was looked at
  const bool mIsClear;
  Request request;
};

class DownLoadManager {
 public:
  static constexpr size_t MaxThread = 6;  // that run at once

  // One for each address: a second call gets the loader that there is.
  static std::shared_ptr<DownLoader> DownLoadFileAsync(const std::string& url, const std::filesystem::path& folder,
                                                       const std::string& fileName, const std::string& md5,
                                                       int64_t length = 0, Delegate<const DownLoader&> onComplete = {},
                                                       Delegate<const DownLoader&> onProgress = {},
                                                       bool isClear = false);
  static std::shared_ptr<DownLoader> DownLoadFileAsync(std::shared_ptr<DownLoader> loader,
                                                       Delegate<const DownLoader&> onComplete = {},
                                                       Delegate<const DownLoader&> onProgress = {});
  static void Add(std::shared_ptr<DownLoader> loader);
  static void Remove(const std::string& url);  // stops it

 private:
  static std::shared_ptr<DownLoader> find(const std::string& url);  // that waits or runs
  static Routine run();
};

class DownLoadGroup {
 public:
  DownLoadGroup() = default;
  DownLoadGroup(const DownLoadGroup&) = delete;
  ~DownLoadGroup() { watching.stop(); }

  std::vector<std::shared_ptr<DownLoader>> groupList;
  Calls<const DownLoadGroup&> onComplete, OnProgress;
  DownloadState State = DownloadState::normal;
  std::string Error;  // a line for each that failed

  bool AddByUrl(const std::string& url, const std::filesystem::path& folder, const std::string& fileName = {},
                const std::string& md5 = {}, int64_t length = 0,
                bool isClear = false);  // false: it is there, or the group has begun
  void StartAsync();
  void ReTryAsync();  // those that failed
  void Stop();
  bool IsCompleteDownLoad() const;
  float Progress() const;  // the mean of all
  int64_t ContentLength() const;
  int64_t DownLoadedLength() const;
  std::map<std::string, std::string> GetNotCompletFileNameTable() const;  // names of files, and their addresses

 private:
  Routine watch();
  Run watching;
};

}  // namespace game
