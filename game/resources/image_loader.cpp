/*
 * Shows a picture from the web on the object's image and keeps it on disk under the save name.
 * LoadIcon puts up the placeholder and starts load, which reads the kept file first, requests the
 * address only without one, and ends in onFinish or onFail.
 */
#include "game/resources/image_loader.h"

#include "engine/net/request.h"
#include "engine/scene/object.h"
#include "game/files/file_utils.h"

namespace game {

namespace {

constexpr size_t mostBytes = 4 << 20;

bool isFileName(std::string_view name) { return !name.empty() && name.find_first_of("/\\") == name.npos; }

}  // namespace

void ImageLoader::LoadIcon(std::string iconUrl, std::string_view saveName) {
  object().get<Image>()->setSprite("mainui", "Portrait");
  wanted_ = "data/icon/player_icon_" + std::string(saveName) + ".jpg";
  // A name such as "a/b" empties the address, so load touches neither disk nor network and goes
  // straight to onFail.
  engine::start(load(this, isFileName(saveName) ? std::move(iconUrl) : "", wanted_));
}

// Owned by the application, since a panel may close meanwhile and the file is still worth keeping.
Routine ImageLoader::load(Ref<ImageLoader> loader, std::string address, std::string file) {
  bool shown = false;
  if (!address.empty()) {
    std::string picture = FileUtils::ReadFile(file, false).value_or("");
    const bool kept = !picture.empty();
    if (!kept) {
      const Request served = ask({.address = address, .timeout = 0, .idleTimeout = 10, .mostBytes = mostBytes});
      co_await done(served);
      if (served.outcome() == Outcome::Ok) picture = served.body();
    }
    const bool whole = picture.size() <= mostBytes && decodePicture(picture);
    if (whole && !kept) FileUtils::SaveFile(file, picture, false);
    if (!whole && kept) FileUtils::DeleteFile(file);  // the next time it is fetched again
    // A later LoadIcon may have changed wanted_; the outdated picture stays on disk but is neither
    // shown nor reported.
    if (!loader || loader->wanted_ != file) co_return;
    shown = whole && loader->object().get<Image>()->setPicture(picture);
  }
  (shown ? loader->onFinish : loader->onFail)();
}

}  // namespace game
