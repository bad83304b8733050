// Images whose sprite changes at run time. The game's panels call Image::setSprite() instead.
#pragma once

#include "engine/ui/graphic.h"
#include "game/engine.h"

namespace game {

class VekImage : public Image {  // setting the same sprite again does nothing
 public:
  static void describe(Fields<VekImage>& f) { f.also<Image>(); }
  void SetImage(std::string_view atlasname, std::string_view spritename);

 private:
  std::string atlasName_, spriteName_;
};

class RewardBoxIconChanger : public Component {  // shows a closed or an open box
 public:
  static void describe(Fields<RewardBoxIconChanger>& f) { f.need(FIELDS(RewardBoxIconChanger, BoxIcon)); }
  void SetSprite(const Picture& normalSp, const Picture& openedSp) { normal_ = normalSp, opened_ = openedSp; }
  void SetSpriteOpen(bool ifOpen) { BoxIcon->setSprite(ifOpen ? opened_ : normal_); }

 private:
  Ref<Image> BoxIcon;
  Picture normal_, opened_;
};

}  // namespace game
