/*
 * Runs downloads from one shared queue, which a routine advances once a frame while anything is
 * waiting or running. A loader goes from normal to downloading to finished: Add queues it, run
 * starts it and calls tick until its request ends, and takeFile checks the result and moves it
 * into place. The lists hold shared pointers, so a queued loader lives on even if its caller drops
 * it. A group queues its loaders in the same way and watches their states from a routine of its
 * own.
 */
#include "game/spare/downloader.h"

#include <algorithm>
#include <numeric>

#include "engine/base/files.h"
#include "engine/base/guard.h"
#include "game/files/ciphers.h"
#include "game/framework/glog.h"

namespace game {

namespace fs = std::filesystem;

namespace {

constexpr float Silence = 20;  // seconds without data after which a connection counts as lost
constexpr size_t AnySize = SIZE_MAX;

struct Queue {
  std::vector<std::shared_ptr<DownLoader>> waiting, running;
  Run run;
};
// Created at the first call and shared by all of DownLoadManager's functions.
Queue& queue() {
  static Queue only;
  return only;
}

// "a/b.zip" gives "b.zip". Without a slash, rfind returns npos, and npos + 1 is 0, so the whole
// text is returned.
std::string lastPart(const std::string& url) { return url.substr(url.rfind('/') + 1); }

}  // namespace

// Members are initialized in the order of their declaration, so FileName can use SourceURL, and
// arrived_ can use MD5String. With a digest, the temporary file is named after it, so a file with
// another digest doesn't continue from the old data.
DownLoader::DownLoader(std::string url, fs::path folder, std::string fileName, std::string md5, int64_t length,
                       bool isClear)
    : SourceURL(std::move(url)),
      FileName(fileName.empty() ? lastPart(SourceURL) : std::move(fileName)),
      CompleteFile(folder / FileName),
      MD5String(std::move(md5)),
      ContentLength(length),
      arrived_(folder / "tempDownLoad" / (MD5String.empty() ? lastPart(SourceURL) : MD5String)),
      isClear_(isClear) {}

float DownLoader::Progress() const {
  // 50 of 200 bytes give 0.25. An unknown length gives 0 instead of a division by zero.
  return ContentLength <= 0 ? 0 : std::clamp(float(double(DownLoadedLength) / double(ContentLength)), 0.f, 1.f);
}

void DownLoader::start() {
  State = DownloadState::downloading;
  Error.clear();
  guarded([this] { OnStart(*this); });
  std::error_code none;
  // This must come before the request, which would otherwise resume from the partial file.
  if (isClear_) fs::remove(fs::path(arrived_) += ".temp", none);
  request_ = ask({.address = SourceURL,
                  .timeout = 0,
                  .idleTimeout = Silence,
                  .mostBytes = AnySize,
                  .into = arrived_,
                  .resume = true});
}

void DownLoader::tick() {
  DownLoadedLength = int64_t(request_.received());
  // The total is worked out from the share that has arrived: 50 bytes at a progress of 0.25 make
  // 200. It replaces the length given to the constructor; at 0 there is nothing to divide by, so
  // that one stays.
  if (request_.progress() > 0) ContentLength = int64_t(double(DownLoadedLength) / request_.progress());
  if (request_.outcome() == Outcome::Running) {
    guarded([this] { OnProgress(*this); });
    return;
  }
  const bool isWhole = !request_.header("content-length").empty();  // otherwise nobody knows
  // The order matters: takeFile runs only if the request succeeded and the length was announced,
  // so a broken download can't replace CompleteFile.
  Error = request_.outcome() != Outcome::Ok ? request_.error()
          : isWhole                         ? takeFile()
                                            : "Can not completed.Stream erro.";
  IsCompleteDownLoad = Error.empty();
  if (!IsCompleteDownLoad) Error = "[URL] = " + SourceURL + ",[Error] = " + Error;
  // Set before OnComplete, so that a handler can already call RestState, which requires a finished
  // loader.
  State = DownloadState::finished;
  guarded([this] { OnComplete(*this); });
}

std::string DownLoader::takeFile() const {
  std::error_code failure;
  if (!MD5String.empty()) {
    // A file that can't be read is digested as empty text, so it normally fails the check.
    const std::string digest = PlomtreeCrypto::MD5Encode(readFile(arrived_).value_or(""));
    if (digest != MD5String) {
      // If it stayed, the next attempt could find the wrong data again.
      fs::remove(arrived_, failure);
      return "Check MD5 fail.MD5 = " + MD5String + ",tempMd5 = " + digest;
    }
  }
  // FileName may contain folders that don't exist yet. An error here isn't returned itself, as the
  // rename overwrites it, but the rename then fails too.
  fs::create_directories(CompleteFile.parent_path(), failure);
  fs::rename(arrived_, CompleteFile, failure);
  return failure ? failure.message() : "";
}

// A completed loader stays as it is. Any other one becomes finished without IsCompleteDownLoad, so
// RestState can make it ready again, and run drops it from its lists.
void DownLoader::Stop() {
  if (IsCompleteDownLoad) return;
  request_.abort();
  State = DownloadState::finished;
}

void DownLoader::RestState() {
  if (State != DownloadState::finished || IsCompleteDownLoad) return;
  State = DownloadState::normal;
  Error.clear();
}

std::shared_ptr<DownLoader> DownLoadManager::find(const std::string& url) {
  for (const auto* list : {&queue().waiting, &queue().running}) {
    const auto known = std::ranges::find(*list, url, [](const auto& one) { return one->SourceURL; });
    if (known != list->end()) return *known;
  }
  return nullptr;
}

std::shared_ptr<DownLoader> DownLoadManager::DownLoadFileAsync(const std::string& url, const fs::path& folder,
                                                               const std::string& fileName, const std::string& md5,
                                                               int64_t length, Delegate<const DownLoader&> onComplete,
                                                               Delegate<const DownLoader&> onProgress, bool isClear) {
  std::shared_ptr<DownLoader> loader = find(url);
  // The existing loader keeps its own folder, name and digest; from this call it only takes the
  // handlers.
  if (loader) {
    GLog::LogWarning("the file is downloading.url = {0}", url);
  } else {
    loader = std::make_shared<DownLoader>(url, folder, fileName, md5, length, isClear);
  }
  return DownLoadFileAsync(loader, onComplete, onProgress);
}

std::shared_ptr<DownLoader> DownLoadManager::DownLoadFileAsync(std::shared_ptr<DownLoader> loader,
                                                               Delegate<const DownLoader&> onComplete,
                                                               Delegate<const DownLoader&> onProgress) {
  loader->OnComplete += onComplete;
  loader->OnProgress += onProgress;
  Add(loader);
  return loader;
}

void DownLoadManager::Add(std::shared_ptr<DownLoader> loader) {
  // Running and finished loaders are ignored, so a group can pass all of its loaders again.
  // Waiting ones are still normal, which is why the list is searched too.
  if (loader->State != DownloadState::normal) return;
  auto& waiting = queue().waiting;
  if (std::find(waiting.begin(), waiting.end(), loader) != waiting.end()) return;
  waiting.push_back(std::move(loader));
  // The routine ends once both lists are empty, so the next loader has to start it again.
  if (!queue().run.running()) queue().run = engine::start(run());
}

void DownLoadManager::Remove(const std::string& url) {
  const std::shared_ptr<DownLoader> loader = find(url);
  if (!loader) return;
  loader->Stop();
  std::erase(queue().waiting, loader);
  std::erase(queue().running, loader);
}

Routine DownLoadManager::run() {
  auto& [waiting, running, self] = queue();
  while (!waiting.empty() || !running.empty()) {
    co_await nextFrame();  // so that files that are added together are sorted by priority
    // A copy, because handlers called by tick may change the list through Remove. The state is
    // checked again, as an earlier handler may have stopped this loader.
    for (const auto& loader : std::vector(running)) {
      if (loader->State == DownloadState::downloading) loader->tick();
    }
    // Done before the loop below, so that free places are filled in the same frame.
    std::erase_if(running, [](const auto& loader) { return loader->State != DownloadState::downloading; });
    // Stable, so equal priorities keep their order: 1, 3, 1 becomes 3, 1, 1 with the first 1 still
    // ahead.
    std::stable_sort(waiting.begin(), waiting.end(),
                     [](const auto& one, const auto& other) { return one->priority > other->priority; });
    while (running.size() < MaxThread && !waiting.empty()) {
      const auto next = waiting.front();
      waiting.erase(waiting.begin());
      if (next->State != DownloadState::normal) continue;  // it was stopped before it began
      // Listed before it starts, so that OnStart handlers can already find it. With five running
      // and three waiting, one starts here.
      running.push_back(next);
      next->start();
    }
  }
}

bool DownLoadGroup::AddByUrl(const std::string& url, const fs::path& folder, const std::string& fileName,
                             const std::string& md5, int64_t length, bool isClear) {
  const bool isKnown =
      std::any_of(groupList.begin(), groupList.end(), [&](const auto& one) { return one->SourceURL == url; });
  if (State != DownloadState::normal || isKnown) {
    GLog::LogError(isKnown ? "url is duplicated,url = {0}" : "DownLoading.", url);
    return false;
  }
  groupList.push_back(std::make_shared<DownLoader>(url, folder, fileName, md5, length, isClear));
  return true;
}

void DownLoadGroup::StartAsync() {
  if (State != DownloadState::normal) return;
  State = DownloadState::downloading;
  Error.clear();
  watching_.stop();  // it may not have called onComplete yet
  // Add skips loaders that aren't normal, so after ReTryAsync the completed ones aren't downloaded
  // again.
  for (const auto& loader : groupList) DownLoadManager::Add(loader);
  watching_ = engine::start(watch());
}

// Waits at least one frame and reports progress at least once, even for an empty group. The last
// report comes after the loaders' final tick or later.
Routine DownLoadGroup::watch() {
  const auto ended = [this] {
    return std::all_of(groupList.begin(), groupList.end(),
                       [](const auto& loader) { return loader->State == DownloadState::finished; });
  };
  do {
    co_await nextFrame();
    guarded([this] { OnProgress(*this); });
  } while (!ended());
  for (const auto& loader : groupList) {
    if (!loader->IsCompleteDownLoad) Error += "Group- URL=" + loader->SourceURL + ",Error=" + loader->Error + "\n";
  }
  // The group is finished a frame before onComplete is called; a retry in between cancels that
  // call.
  State = DownloadState::finished;
  co_await nextFrame();
  guarded([this] { onComplete(*this); });
}

void DownLoadGroup::ReTryAsync() {
  if (State != DownloadState::finished || IsCompleteDownLoad()) return;
  // Completed loaders ignore this and stay finished, so watch counts them as ended at once.
  for (const auto& loader : groupList) loader->RestState();
  State = DownloadState::normal;
  StartAsync();
}

void DownLoadGroup::Stop() {
  if (IsCompleteDownLoad()) return;
  // Without its routine, the group won't call onComplete. ReTryAsync can still continue it.
  watching_.stop();
  for (const auto& loader : groupList) loader->Stop();
  Error = "Download Stop.";
  State = DownloadState::finished;
}

bool DownLoadGroup::IsCompleteDownLoad() const {
  // True for an empty group, so Stop and ReTryAsync do nothing there.
  return std::all_of(groupList.begin(), groupList.end(), [](const auto& loader) { return loader->IsCompleteDownLoad; });
}

std::map<std::string, std::string> DownLoadGroup::GetNotCompleteFileNameTable() const {
  std::map<std::string, std::string> missing;
  for (const auto& loader : groupList) {
    if (!loader->IsCompleteDownLoad) missing[loader->FileName] = loader->SourceURL;
  }
  return missing;
}

int64_t DownLoadGroup::ContentLength() const {
  // The sum has the type of the start value; a plain 0 would make it an int, too small for more
  // than 2 GB. Files of unknown length add 0.
  return std::accumulate(groupList.begin(), groupList.end(), int64_t(0),
                         [](int64_t sum, const auto& loader) { return sum + loader->ContentLength; });
}
int64_t DownLoadGroup::DownLoadedLength() const {
  return std::accumulate(groupList.begin(), groupList.end(), int64_t(0),
                         [](int64_t sum, const auto& loader) { return sum + loader->DownLoadedLength; });
}

float DownLoadGroup::Progress() const {
  float sum = 0;
  // Each file has the same weight whatever its size: a small complete file and a large one that
  // hasn't begun give 0.5.
  for (const auto& loader : groupList) sum += loader->Progress();
  return groupList.empty() ? 0 : sum / float(groupList.size());
}

}  // namespace game
