#include "game/loading/image_loader.h"

#include "engine/scene/object.h"
#include "game/files/file_utils.h"
#include "game/files/web_files.h"

namespace game {

namespace {

constexpr size_t mostBytes = 4 << 20;

bool isFileName(std::string_view name) { return !name.empty() && name.find_first_of("/\\") == name.npos; }

}  // namespace

void ImageLoader::LoadIcon(std::string iconUrl, std::string_view saveName) {
  object().get<Image>()->setSprite("mainui", "Portrait");
  const bool sound = iconUrl.starts_with("https://") && isFileName(saveName);
  wanted_ = "data/icon/player_icon_" + std::string(saveName) + ".jpg";
  engine::start(load(this, sound ? std::move(iconUrl) : "", wanted_));
}

// Owned by the application, since a panel may close meanwhile and the file is still worth keeping.
Routine ImageLoader::load(Ref<ImageLoader> loader, std::string address, std::string file) {
  bool shown = false;
  if (!address.empty()) {
    std::string picture = FileUtils::ReadFile(file, false).value_or("");
    const bool kept = !picture.empty();
    if (!kept) {
      const auto served = webFiles().get(address, mostBytes);
      co_await until([&served] { return served->done; });
      if (served->status == 200) picture = served->body;
    }
    const bool whole = picture.size() <= mostBytes && decodePicture(picture);
    if (whole && !kept) FileUtils::SaveFile(file, picture, false);
    if (!whole && kept) FileUtils::DeleteFile(file);  // the next time it is fetched again
    if (!loader || loader->wanted_ != file) co_return;
    shown = whole && loader->object().get<Image>()->setPicture(picture);
  }
  (shown ? loader->onFinish : loader->onFail)();
}

}  // namespace game
