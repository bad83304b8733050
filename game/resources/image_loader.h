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

class ImageLoader : public Component {
 public:
  using Needs = Image;  // that of its object shows the picture
  Calls<> onFinish, onFail;

  void LoadIcon(std::string iconUrl, std::string_view saveName);

 private:
  static Routine load(Ref<ImageLoader> loader, std::string address, std::string file);
  std::string wanted_;  // file of the last call; an earlier one that ends later shows nothing any more
};

}  // namespace game
