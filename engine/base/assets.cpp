/*
 * Finds and reads assets and keeps them in a table for each kind, so that later requests for a
 * path share one entry. loadAsset() fills the entry at once or queues a job for the worker
 * threads. These never write to an entry: they collect results, which finishLoading() stores on
 * its caller's thread.
 */
#include "engine/base/assets.h"

#include <malloc.h>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/added_content.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// Static inside a function, so that it exists whichever source file registers its kind first.
std::vector<AssetKind*>& kinds() {  // filled before main(), see at_start.h
  static std::vector<AssetKind*> all;
  return all;
}

Asset<void> read(const AssetKind& kind, const fs::path& file) {
  if (!fs::is_regular_file(file)) return nullptr;
  // On a worker thread an escaping exception would end the program. The failure becomes a null
  // asset instead, which counts as loaded.
  try {
    return kind.read(file);
  } catch (const std::exception& failure) {
    log(Severity::Error, file.string() + ": " + failure.what());
    return nullptr;
  }
}

struct Job {
  const AssetKind* kind;
  fs::path file;
  std::shared_ptr<LoadedAsset> goal;
  Asset<void> result;
};

class Workers {
 public:
  void add(Job job) {
    // The threads start with the first job. This check runs without the lock, so add() must be
    // called from one thread only.
    if (threads_.empty()) {
      for (int i = 0; i < Count; ++i) threads_.emplace_back([this](const std::stop_token& stop) { work(stop); });
    }
    const std::lock_guard guard(lock_);
    waiting_.push_back(std::move(job));
    ++open_;
    changed_.notify_all();
  }

  std::vector<Job> finished(bool all) {
    std::unique_lock guard(lock_);
    // An empty queue wouldn't be enough, since a thread may still be reading. open_ falls only
    // when the result is in finished_.
    if (all) changed_.wait(guard, [this] { return open_ == 0; });
    return std::exchange(finished_, {});
  }

 private:
  static constexpr int Count = 4;

  void work(const std::stop_token& stop) {
    std::unique_lock guard(lock_);
    while (changed_.wait(guard, stop, [this] { return !waiting_.empty(); })) {
      // After a stop request the wait still returns true if jobs are queued; without this, they
      // would all be read before the thread ends.
      if (stop.stop_requested()) return;
      Job job = std::move(waiting_.front());
      waiting_.pop_front();
      // Reading without the lock lets the other threads work and the main thread add jobs
      // meanwhile.
      guard.unlock();
      job.result = read(*job.kind, job.file);
      guard.lock();
      finished_.push_back(std::move(job));
      --open_;
      changed_.notify_all();
    }
  }

  std::mutex lock_;
  std::condition_variable_any changed_;
  std::deque<Job> waiting_;
  std::vector<Job> finished_;
  int open_ = 0;                       // waiting or being read
  std::vector<std::jthread> threads_;  // last, so that the threads end before the members that they use
};

Workers& workers() {
  static Workers few;
  return few;
}

}  // namespace

std::map<std::string, fs::path>& addedContent() {
  static std::map<std::string, fs::path> files;
  return files;
}

std::shared_ptr<const LoadedAsset> loadAsset(AssetKind& kind, std::string_view path, bool later) {
  auto& known = kind.known[std::string(path)];
  const bool first = !known;
  if (first) known = std::make_shared<LoadedAsset>();
  // A request that can't wait goes on even if the path is already queued, and reads the file
  // itself; finishLoading() then drops the late result.
  if (known->done || (later && !first)) return known;
  const fs::path name = fs::path(kind.folder) / (std::string(path) + kind.extension);
  const auto added = addedContent().find(name);
  fs::path file = added == addedContent().end() ? contentFolder() / name : added->second;
  if (later) {
    workers().add({&kind, std::move(file), known, nullptr});
  } else {
    *known = {true, read(kind, file)};
  }
  return known;
}

void unloadUnused() {
  for (AssetKind* kind : kinds()) {
    std::erase_if(kind->known, [](const auto& entry) {
      const auto& [path, state] = entry;
      // A count of 1 means that only this table holds the entry; a queued job holds it too. A null
      // asset counts 0, so a failed load is forgotten here and tried again at the next request.
      return state->done && state.use_count() == 1 && state->asset.use_count() <= 1;
    });
  }
  malloc_trim(0);  // returns the freed memory to the system
}

bool addAssetKind(AssetKind& kind) {
  kinds().push_back(&kind);
  return true;
}

void finishLoading(bool wait) {
  for (Job& job : workers().finished(wait)) {
    if (!job.goal->done) *job.goal = {true, std::move(job.result)};  // unless loadAsset() has read it meanwhile
  }
}

}  // namespace engine
