#include "game/spare/image_loader.h"

#include "engine/net/request.h"
#include "engine/scene/object.h"
#include "game/files/file_utils.h"

namespace game {

namespace {

constexpr size_t mostBytes = 4 << 20;

bool isFileName(std::string_view name) { return !name.empty() && name.find_first_of("/\\") == name.npos; }

}  // namespace

void UrlLoader::Load() { engine::start(startDownload(this, isFileName(fileName) ? urlPath : "", GetPath())); }

// The application owns the routine, since a panel may close meanwhile and the file should still be stored. If a later
// call has requested another file, this one shows nothing.
Routine UrlLoader::startDownload(Ref<UrlLoader> loader, std::string address, std::string file) {
  std::string picture;
  bool whole = false;
  if (!address.empty()) {
    picture = FileUtils::ReadFile(file, false).value_or("");
    const bool kept = !picture.empty();
    if (!kept) {
      const Request served = ask({.address = address, .timeout = 0, .idleTimeout = 10, .mostBytes = mostBytes});
      co_await done(served);
      if (served.outcome() == Outcome::Ok) picture = served.body();
    }
    whole = picture.size() <= mostBytes && decodePicture(picture);
    if (whole && !kept) FileUtils::SaveFile(file, picture, false);
    if (!whole && kept) FileUtils::DeleteFile(file);  // so that the next call downloads it again
  }
  if (!loader || loader->GetPath() != file) co_return;
  whole ? loader->OnLoadFinish(picture) : loader->OnLoadFailed();
}

void ImageLoader::LoadIcon(std::string iconUrl, std::string_view saveName) {
  object().get<Image>()->setSprite("mainui", "Portrait");
  urlPath = std::move(iconUrl);
  saveBasePath = "data/icon/";
  fileName = "player_icon_" + std::string(saveName) + ".jpg";
  Load();
}

void ImageLoader::OnLoadFinish(const std::string& picture) {
  (object().get<Image>()->setPicture(picture) ? onFinish : onFail)();
}

}  // namespace game
