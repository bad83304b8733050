/*
 * Fetches one file and stores it together with the server's last-modified value, which spares the
 * next call the download if nothing has changed. Send starts the coroutine download, which watches
 * the request frame by frame, stores the result and reports to the callbacks. CheckCanReload
 * erases the stored value to force a new download.
 */
#include "game/tables/update/s3_send_client.h"

#include <map>

#include "engine/base/settings.h"
#include "game/files/file_utils.h"
#include "game/framework/glog.h"

namespace game {

static std::string tagOf(const std::string& path) { return "s3_" + path; }  // setting: the stored file's timestamp

bool S3SendData::CheckCanReload() {
  constexpr int Most = 5;  // within a run
  // Shared by all S3SendData objects, so a new object for the same path doesn't start again from
  // zero.
  static std::map<std::string, int> counts;
  bCanReload = counts[path] < Most;
  if (bCanReload) {
    ++counts[path];
    settings().erase(tagOf(path));
  }
  return bCanReload;
}

namespace S3SendClient {

Request fetch(const std::string& address) {
  return ask({.address = address, .timeout = 0, .idleTimeout = 10, .mostBytes = 16 << 20});
}

bool arrived(const std::string& path, const Request& file) {
  const bool exists = file.status() != 404;
  GLog::Log(exists ? "[eS3] {0}: status {1}, {2} bytes" : "[eS3] the server has no {0}", path, file.status(),
            file.body().size());
  return file.outcome() == Outcome::Ok && file.status() == 200 && !file.header("last-modified").empty();
}

static Routine download(std::string server, S3SendData data) {
  // Stays empty if the file is gone, because a matching timestamp would otherwise stop the
  // download and leave no file.
  const std::string kept =
      !data.downloadForce && FileUtils::IsExistFile(FileUtils::GetEncryptPath(data.savePath, data.encrypt))
          ? settings().get<std::string>(tagOf(data.path))
          : "";
  Request file = fetch(server + data.path);
  const auto isKept = [&] { return !kept.empty() && file.header("last-modified") == kept; };
  // Ends as soon as the header equals the stored timestamp, without waiting for the body.
  for (; file.outcome() == Outcome::Running && !isKept(); co_await nextFrame()) {
    if (data.ondownloading) data.ondownloading(file.progress());
  }
  bool came = isKept();
  if (came) {
    file.abort();
  } else if (arrived(data.path, file)) {
    came = file.body().empty() || FileUtils::SaveFile(data.savePath, file.body(), data.encrypt);
    // Set only after the file is stored. If saving fails, the old value stays and the new version
    // is fetched next time.
    if (came && !file.body().empty()) settings().set(tagOf(data.path), file.header("last-modified"));
  }
  if (came && data.ondownloading) data.ondownloading(1);
  if (data.callback) data.callback(came);
}

// If bCanReload is false, the callback isn't called either. Both parameters are values because the
// coroutine keeps them beyond this call.
Run Send(std::string server, S3SendData data) {
  return data.bCanReload ? start(download(std::move(server), std::move(data))) : Run();
}

}  // namespace S3SendClient
}  // namespace game
