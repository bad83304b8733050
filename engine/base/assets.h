// Assets: everything that the game shows and plays, by path, such as "UI/Panel/InGamePause". Paths are case-sensitive
// and have no extension. Each path belongs to one kind of asset; as another kind it is silently absent.
//
// Assets are shared and never change. An asset stays loaded until unloadUnused() finds that nobody holds it. Main
// thread only; loadLater() decodes on a few worker threads, and the results arrive at the start of a frame.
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

// For the folder that can read a kind of asset:
//   AT_START(readsAssets<Template>("layout", ".xml", readTemplate));
// The function runs on any thread, so let it decode its file and do nothing else. If the file is damaged, throw an
// exception whose text says where; it is logged once, after the file's name.
bool addAssetKind(AssetKind& kind);
template <class T>
bool readsAssets(std::string folder, std::string extension, Asset<T> (*read)(const std::filesystem::path& file)) {
  assetKind<T>() = {std::move(folder), std::move(extension), read, {}};
  return addAssetKind(assetKind<T>());
}

// For the application: delivers what the workers have finished. With `wait`, it first waits for all of them.
void finishLoading(bool wait);

}  // namespace engine
