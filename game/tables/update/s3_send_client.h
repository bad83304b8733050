// Downloads single files from the content server, if they have changed there. The game downloads its tables together
// instead (s3_send_mgr.h).
//
//   S3SendClient::Send(NetworkGlobalDefine::HTTPPATH(), {.path = "news.txt", .savePath = "news.txt", .callback = …});
#pragma once

#include <functional>
#include <string>

#include "engine/net/request.h"
#include "game/engine.h"

namespace game {

struct S3SendData {
  std::string path, savePath;  // relative to the server's address, and to FileUtils::GetPath()
  bool encrypt = true;         // disguises name and content
  bool downloadForce = false;  // even if it hasn't changed
  std::function<void(bool came)> callback;
  std::function<void(float progress)> ondownloading;  // 0 … 1, each frame
  bool bCanReload = true;

  // Makes the next call download the file again. From the sixth call for a path on, returns false, and nothing is sent.
  bool CheckCanReload();
};

namespace S3SendClient {

Run Send(std::string server, S3SendData data);

Request fetch(const std::string& address);
bool arrived(const std::string& path, const Request& file);

}  // namespace S3SendClient
}  // namespace game
