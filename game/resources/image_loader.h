// No panel needs this yet: players choose among the game's own portraits (game/tables/portrait.h). It puts a picture
// from the web on an image and keeps its file: the next time it comes from the disk, whatever the address says by then.
// Until it is there, and when it fails, the fox is shown.
#pragma once

#include "engine/app/routine.h"
#include "engine/base/delegate.h"
#include "engine/scene/component.h"
#include "engine/ui/graphic.h"
#include "game/engine.h"

namespace game {

// The half that fetches and keeps a file. Classes derived from it say what becomes of it.
class UrlLoader : public Component {
 public:
  std::string urlPath, saveBasePath = "data/", fileName;

  void Load();
  std::string getPath() const { return saveBasePath + fileName; }  // below FileUtils::GetPath()

 protected:
  virtual void OnLoadFinish(const std::string& /*picture*/) {}
  virtual void OnLoadFailed() {}

 private:
  static Routine startDownload(Ref<UrlLoader> loader, std::string address, std::string file);
};

class ImageLoader : public UrlLoader {
 public:
  using Needs = Image;  // that of its object shows the picture
  Calls<> onFinish, onFail;

  void LoadIcon(std::string iconUrl, std::string_view saveName);

 protected:
  void OnLoadFinish(const std::string& picture) override;
  void OnLoadFailed() override { onFail(); }
};

}  // namespace game
