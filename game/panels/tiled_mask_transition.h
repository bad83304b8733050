// Images that cover the screen tile by tile: their tiles grow out of nothing, meet at a radius of 0.5 and are gone
// at 1.
#pragma once

#include "engine/ui/graphic.h"
#include "game/engine.h"

namespace game {

class TiledMaskTransition : public Component {  // two of them, one after the other; nothing plays it yet
 public:
  static void describe(Fields<TiledMaskTransition>& f);
  void ShowTransition();  // 0.8 s, like the other in real time
  void HideTransition(float time);

 private:
  Ref<Image> ImageBg1, ImageBg2;
};

class TiledMaskTransitionImage : public Component {  // one that a clip drives
 public:
  static void describe(Fields<TiledMaskTransitionImage>& f);

 protected:
  void late(float) override;

 private:
  bool readScales(std::string_view text);

  Ref<Image> image;
  std::vector<float> rediusScale;  // how much faster the tiles of each row grow
  bool timeStart = false;
  float Time = 0;  // the radius
};

}  // namespace game
