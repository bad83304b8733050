// Images that cover the screen in tiles: the tiles grow, meet at a radius of 0.5, and disappear at 1.
#pragma once

#include "engine/ui/graphic.h"
#include "game/engine.h"

namespace game {

class TiledMaskTransition : public Component {  // two such images, one after the other; the game uses one
 public:
  static void describe(Fields<TiledMaskTransition>& f);
  void ShowTransition();  // takes 0.8 s, like the other one in real time
  void HideTransition(float time);

 private:
  Ref<Image> ImageBg1, ImageBg2;
};

class TiledMaskTransitionImage : public Component {  // an image that a clip animates
 public:
  static void describe(Fields<TiledMaskTransitionImage>& f);

 protected:
  void late(float) override;

 private:
  bool readScales(std::string_view text);

  Ref<Image> image;
  std::vector<float> radiusScale_;  // growth factor for the tiles of each row
  bool timeStart = false;
  float Time = 0;  // the radius
};

}  // namespace game
