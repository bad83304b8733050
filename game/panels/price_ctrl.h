// A price, as an icon and "x 5"; the number is red if the player has less.
#pragma once

#include "engine/text/text.h"
#include "game/engine.h"

namespace game {

class PriceCtrl : public Component {  // parts that the layout lacks are skipped
 public:
  static void describe(Fields<PriceCtrl>& f);
  void ShowPrice(int itemId, int count, bool enough);

 private:
  Ref<Image> ImageIcon;
  Ref<Text> PriceText;
  Ref<Rect> LayoutRect;  // contains both; its layout is updated at once
};

}  // namespace game
