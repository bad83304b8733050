// Loads an asset in the next frame, passes it to the callback (null if it fails), and destroys itself. The game loads
// assets when they are needed; PreloadManager has prepared the slow ones by then.
//
//   ResourceManager::LoadAsync<Template>("UI/Common/Ring", [](Asset<Template> ring) { … });
#pragma once

#include <functional>

#include "game/framework/format.h"
#include "game/resources/resource_manager.h"

namespace game {

class LoadSyncCtrl : public Component {
 public:
  bool bComplete = false;

  template <class T>
  static LoadSyncCtrl* Load(const std::string& path, std::function<void(Asset<T>)> onLoad) {
    if (!onLoad) return nullptr;
    auto& ctrl = create(Utils::FormatString("LoadSyncCtrl.Load[{0}]", path)).add<LoadSyncCtrl>();
    ctrl.start(ctrl.LoadIE<T>(path, std::move(onLoad)));
    return &ctrl;
  }
  void DeInit() { destroy(object()); }  // cancels: the callback won't run

 private:
  template <class T>
  Routine LoadIE(std::string path, std::function<void(Asset<T>)> onLoad) {
    co_await nextFrame();
    bComplete = true;
    onLoad(ResourceManager::Load<T>(path));
    DeInit();
  }
};

namespace ResourceManager {
template <class T>
LoadSyncCtrl* LoadAsync(const std::string& path, std::function<void(Asset<T>)> onLoadComplete) {
  return LoadSyncCtrl::Load<T>(path, std::move(onLoadComplete));
}
}  // namespace ResourceManager

}  // namespace game
