// What the game shows and plays, by path: "UI/Panel/InGamePause". A path keeps its case, carries no extension and
// names one kind; asked for as another kind it answers none, without a word.
//
// An asset is shared and never changes. It stays loaded until unloadUnused() finds that nobody holds it. Main thread
// only; loadLater() decodes on a few worker threads and hands over at the start of a frame.
#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/base/at_start.h"

namespace engine {

template <class T>
using Asset = std::shared_ptr<const T>;

struct LoadedAsset {
  bool done = false;
  Asset<void> asset;  // none when absent or damaged
};

template <class T>
class Loading {
 public:
  Loading() = default;
  explicit Loading(std::shared_ptr<const LoadedAsset> state) : state_(std::move(state)) {}
  bool done() const { return !state_ || state_->done; }
  Asset<T> result() const { return done() && state_ ? std::static_pointer_cast<const T>(state_->asset) : nullptr; }

 private:
  std::shared_ptr<const LoadedAsset> state_;
};

// One kind of asset: the files content/<folder>/<path><extension>.
struct AssetKind {
  std::string folder, extension;
  std::function<Asset<void>(const std::filesystem::path& file)> read;
  std::unordered_map<std::string, std::shared_ptr<LoadedAsset>> known;
};
template <class T>
AssetKind& assetKind() {
  static AssetKind only;
  return only;
}
std::shared_ptr<const LoadedAsset> loadAsset(AssetKind& kind, std::string_view path, bool later);

template <class T>
Asset<T> load(std::string_view path) {
  return Loading<T>(loadAsset(assetKind<T>(), path, false)).result();
}
template <class T>
Loading<T> loadLater(std::string_view path) {
  return Loading<T>(loadAsset(assetKind<T>(), path, true));
}
void unloadUnused();

// For the folder that knows how to read a kind:
//   AT_START(readsAssets<Template>("layout", ".xml", readTemplate));
// The function runs on any thread, so it decodes its file and does nothing else. It throws when the file is damaged,
// with a text that says where; that is logged once, behind the file's name.
bool addAssetKind(AssetKind& kind);
template <class T>
bool readsAssets(std::string folder, std::string extension, Asset<T> (*read)(const std::filesystem::path& file)) {
  assetKind<T>() = {std::move(folder), std::move(extension), read, {}};
  return addAssetKind(assetKind<T>());
}

// For the application: hands over what the workers have finished; first waits for all of them when it shall.
void finishLoading(bool wait);

}  // namespace engine
