// Downloads files into a folder: six at a time, highest priority first. The game's bundles download their own files
// instead (bundles.h), and single answers use HttpManager.
//
// An interrupted download continues from there the next time. If the server doesn't say how long a file is, it counts
// as incomplete. If a digest is given, a file that doesn't match is deleted. Several files can form a group, which ends
// when all of them have.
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
             int64_t length = 0, bool isClear = false);  // isClear: ignore partly downloaded files

  const std::string SourceURL, FileName;  // the name may contain a folder
  const std::filesystem::path CompleteFile;
  const std::string MD5String;  // lower-case; empty: accept any file
  int priority = 1;
  Calls<const DownLoader&> OnStart, OnProgress, OnComplete;

  DownloadState State = DownloadState::normal;
  bool IsCompleteDownLoad = false;
  std::string Error;  // the reason for a failure, once it has finished
  int64_t ContentLength, DownLoadedLength = 0;

  float Progress() const;
  void Stop();       // OnComplete won't be called
  void RestState();  // allows a failed download to start again

 private:
  friend class DownLoadManager;
  void start();
  void tick();
  std::string takeFile() const;  // returns the error, if any

  const std::filesystem::path arrived_;  // the complete file, before it is checked
  const bool isClear_;
  Request request_;
};

class DownLoadManager {
 public:
  static constexpr size_t MaxThread = 6;  // maximum number at a time

  // Each address has one loader: further calls return the existing one.
  static std::shared_ptr<DownLoader> DownLoadFileAsync(const std::string& url, const std::filesystem::path& folder,
                                                       const std::string& fileName, const std::string& md5,
                                                       int64_t length = 0, Delegate<const DownLoader&> onComplete = {},
                                                       Delegate<const DownLoader&> onProgress = {},
                                                       bool isClear = false);
  static std::shared_ptr<DownLoader> DownLoadFileAsync(std::shared_ptr<DownLoader> loader,
                                                       Delegate<const DownLoader&> onComplete = {},
                                                       Delegate<const DownLoader&> onProgress = {});
  static void Add(std::shared_ptr<DownLoader> loader);
  static void Remove(const std::string& url);  // also stops it

 private:
  static std::shared_ptr<DownLoader> find(const std::string& url);  // waiting or running
  static Routine run();
};

class DownLoadGroup {
 public:
  DownLoadGroup() = default;
  DownLoadGroup(const DownLoadGroup&) = delete;
  ~DownLoadGroup() { watching_.stop(); }

  std::vector<std::shared_ptr<DownLoader>> groupList;
  Calls<const DownLoadGroup&> onComplete, OnProgress;
  DownloadState State = DownloadState::normal;
  std::string Error;  // one line for each failure

  bool AddByUrl(const std::string& url, const std::filesystem::path& folder, const std::string& fileName = {},
                const std::string& md5 = {}, int64_t length = 0,
                bool isClear = false);  // false: it exists already, or the group has begun
  void StartAsync();
  void ReTryAsync();  // repeats failed downloads
  void Stop();
  bool IsCompleteDownLoad() const;
  float Progress() const;  // average of all files
  int64_t ContentLength() const;
  int64_t DownLoadedLength() const;
  std::map<std::string, std::string> GetNotCompleteFileNameTable() const;  // file name → address

 private:
  Routine watch();
  Run watching_;
};

}  // namespace game
