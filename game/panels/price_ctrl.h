// The price of something, as an icon and "x 5"; the number is red when the player has less.
#pragma once

#include "engine/text/text.h"
#include "game/engine.h"

namespace game {

class PriceCtrl : public Component {  // what its layout lacks is left out
 public:
  static void describe(Fields<PriceCtrl>& f);
  void ShowPrice(int itemId, int count, bool enough);

 private:
  Ref<Image> ImageIcon;
  Ref<Text> PriceText;
  Ref<Rect> LayoutRect;  // holds the two; laid out at once
};

}  // namespace game
