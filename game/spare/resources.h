// Unloads a single asset, and keeps a table of assets that was downloaded. The game unloads all unused assets at once
// instead, between its screens (ResourceManager::UnloadUnused), and finds them in its own Resources table.
#pragma once

#include <string>
#include <utility>

#include "engine/base/assets.h"
#include "game/engine.h"

namespace game::ResourceManager {

template <class T>
void Release(Asset<T>& assetToUnload) {  // becomes null; the asset stays loaded while others hold it
  const Asset<T> asset = std::exchange(assetToUnload, nullptr);
  constexpr int known = 2;  // here and in the engine's list
  if (asset.use_count() > known) return;
  std::erase_if(assetKind<T>().known, [&](const auto& entry) { return asset && entry.second->asset == asset; });
}

inline std::string TableBytes;
inline bool OnLoadTableData(std::string_view bytes) {  // false: there is nothing in it
  TableBytes = bytes;
  return !bytes.empty();
}

}  // namespace game::ResourceManager
