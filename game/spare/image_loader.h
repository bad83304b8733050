// Shows a picture from the web on an image, and stores the file: from then on it comes from the disk, even if the
// address has another picture by then. Until the picture is loaded, or if that fails, the fox is shown. The game's
// players choose among its own portraits instead (game/tables/portrait.h).
#pragma once

#include "engine/app/routine.h"
#include "engine/base/delegate.h"
#include "engine/scene/component.h"
#include "engine/ui/graphic.h"
#include "game/engine.h"

namespace game {

// Downloads and stores a file. Derived classes decide what happens with it.
class UrlLoader : public Component {
 public:
  std::string urlPath, saveBasePath = "data/", fileName;

  void Load();
  std::string GetPath() const { return saveBasePath + fileName; }  // relative to FileUtils::GetPath()

 protected:
  virtual void OnLoadFinish(const std::string& /*picture*/) {}
  virtual void OnLoadFailed() {}

 private:
  static Routine startDownload(Ref<UrlLoader> loader, std::string address, std::string file);
};

class ImageLoader : public UrlLoader {
 public:
  using Needs = Image;  // the object's image shows the picture
  Calls<> onFinish, onFail;

  void LoadIcon(std::string iconUrl, std::string_view saveName);

 protected:
  void OnLoadFinish(const std::string& picture) override;
  void OnLoadFailed() override { onFail(); }
};

}  // namespace game
