/*
 * Queues whole files by name and lets a background thread write them. WriteFile and Reset leave
 * work under threadDoing_ and wake saveFiles, which calls writeNext for one step at a time; Flush
 * runs the same steps on the caller's thread. A due reset goes before queued files, so what is
 * queued after Reset is written once the old files are deleted.
 */
#include "game/storage/file_mgr.h"

#include <algorithm>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "game/files/file_utils.h"
#include "game/framework/glog.h"

namespace game {

static constexpr auto Retry = std::chrono::milliseconds(300);

void FileMgr::Awake() {
  for (const bool encrypt : {false, true}) {
    removeUnfinished(FileUtils::GetPath() / FileUtils::GetEncryptPath("data", encrypt));
  }
  saver_ = std::jthread([this](const std::stop_token& stop) { saveFiles(stop); });
}

void FileMgr::Destroy() {
  saver_ = {};  // stops and joins it
  Flush();
  ModuleBase::Destroy();
}

void FileMgr::WriteFile(WriteData data) {
  if (data.filename.empty()) return GLog::LogError("FileMgr.WriteFile filename isempty.");
  const std::lock_guard guard(threadDoing_);
  // A newer version takes the older one's place in the queue: with A and B waiting, a new A is
  // still written before B.
  const auto same = std::find_if(writeList_.begin(), writeList_.end(),
                                 [&](const WriteData& waiting) { return waiting.filename == data.filename; });
  if (same == writeList_.end()) {
    writeList_.push_back(std::move(data));
  } else {
    *same = std::move(data);
  }
  wake_.notify_one();
}

std::optional<std::string> FileMgr::ReadFile(std::string_view filename, bool encrypt) const {
  if (filename.empty()) GLog::LogError("FileMgr.ReadFile filename isempty.");
  const std::lock_guard guard(threadDoing_);
  if (beforeReset_) return std::nullopt;
  return FileUtils::ReadFile(GetFilePath(filename), encrypt);
}

std::string FileMgr::KeepAside(std::string_view filename, bool encrypt) {
  return FileUtils::KeepAside(GetFilePath(filename), encrypt);
}

void FileMgr::Flush() {
  size_t left;
  {
    const std::lock_guard guard(threadDoing_);
    // Counted once, so that refused files, which return to the queue, can't keep the loop going: 2
    // waiting files give 3 calls of writeNext.
    left = writeList_.size() + (beforeReset_ ? 1 : 0);
  }
  do writeNext();  // at least once: the saver may be writing a file that isn't in the list any more
  while (left-- > 0);
}

void FileMgr::Reset(std::function<void()> before) {
  const std::lock_guard guard(threadDoing_);
  writeList_.clear();
  beforeReset_ = std::move(before);
  wake_.notify_one();
}

void FileMgr::saveFiles(const std::stop_token& stop) {
  std::unique_lock guard(threadDoing_);
  // After a stop request, wait can still return true, so stop is checked too; Destroy flushes what
  // is left.
  while (wake_.wait(guard, stop, [this] { return beforeReset_ || !writeList_.empty(); }) && !stop.stop_requested()) {
    // writeNext locks threadDoing_ itself, so holding it here would deadlock.
    guard.unlock();
    const bool written = writeNext();
    guard.lock();
    // The condition is never true, so new work doesn't cut the pause short; only a stop does.
    if (!written) wake_.wait_for(guard, stop, Retry, [] { return false; });
  }
}

// Returns false if there is nothing to write or the disk refuses.
bool FileMgr::writeNext() {
  const std::lock_guard turn(writing_);
  std::function<void()> beforeReset;
  WriteData next;
  {
    const std::lock_guard guard(threadDoing_);
    // Copied, not moved: beforeReset_ stays set until the deletion is done, and ReadFile finds
    // nothing meanwhile.
    beforeReset = beforeReset_;
    if (!beforeReset) {
      if (writeList_.empty()) return false;
      next = std::move(writeList_.front());
      writeList_.pop_front();
    }
  }
  if (beforeReset) {
    beforeReset();
    GLog::Log("FileMgr.Reset");
    for (const bool encrypt : {false, true}) FileUtils::DeleteDir(FileUtils::GetEncryptPath("data", encrypt));
    const std::lock_guard guard(threadDoing_);
    beforeReset_ = nullptr;
    return true;
  }
  if (FileUtils::SaveFile(GetFilePath(next.filename), next.bytes, next.encrypt)) {
    refused_.erase(next.filename);
    return true;
  }
  if (refused_.insert(next.filename).second) {
    log(Severity::Error, next.filename + " can't be saved; it will be tried again");
  }
  const std::lock_guard guard(threadDoing_);
  // A version queued during the failed attempt replaces this one, which would otherwise overwrite
  // it later.
  const bool newer = std::any_of(writeList_.begin(), writeList_.end(),
                                 [&](const WriteData& waiting) { return waiting.filename == next.filename; });
  if (!newer) writeList_.push_back(std::move(next));  // at the end, since other files may still fit on a full disk
  return false;
}

}  // namespace game
