// Single files of the content server, fetched again only when the server has another one by then. Tables come all
// together (s3_send_mgr.h); nothing else is fetched so yet.
//
//   S3SendClient::Send(NetworkGlobalDefine::HTTPPATH(), {.path = "news.txt", .savePath = "news.txt", .callback = …});
#pragma once

#include <functional>
#include <string>

#include "engine/net/request.h"
#include "game/engine.h"

namespace game {

struct S3SendData {
  std::string path, savePath;  // below the server's address, and below FileUtils::GetPath()
  bool encrypt = true;         // disguises name and contents
  bool downloadForce = false;  // even if it is the same
  std::function<void(bool came)> callback;
  std::function<void(float progress)> ondownloading;  // 0 … 1, each frame
  bool bCanReload = true;

  // Has it fetched anew the next time, but not for ever: false from the sixth call for a path on, and nothing is sent.
  bool check_can_reload();
};

namespace S3SendClient {

Run Send(std::string server, S3SendData data);

Request fetch(const std::string& address);
bool arrived(const std::string& path, const Request& file);

}  // namespace S3SendClient
}  // namespace game
