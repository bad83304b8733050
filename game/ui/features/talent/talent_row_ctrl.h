// A piece of the garden path on the talent page: the way up to the lantern of an ordinary talent, and what is beside
// it: the sign of a new level, the flower of a great talent, or a neighbour of Wick's. The path ends at the great lamp.
#pragma once

#include "game/ui/features/talent/talent_item_ctrl.h"
#include "game/ui/features/talent/talent_progress_ctrl.h"

namespace game {

class TalentRowCtrl : public Component {
 public:
  static constexpr float Height = 250;  // in the layout: from one lantern to the next

  static void describe(Fields<TalentRowCtrl>& f);
  void SetData(const TalentItemData& ordinary);
  void SetEnd(int index, bool isLit);  // the great lamp, after the last talent

  // The light runs along the path to this talent.
  void LightWay(const TalentItemData& learned, float seconds);
  TalentItemCtrl& CardOf(const TalentItemData& talent) const { return talent.IsOrdinary() ? *Normal : *Super; }

  static float WayAt(int index);     // the path winds: where the lantern of this index stands, from the middle
  static float FreeSide(int index);  // on which side it has something beside it: −1 or 1

  Ref<TalentItemCtrl> Normal, Super;

 private:
  void SetWay(int index, bool isLit);

  Ref<TalentProgressCtrl> MinProgressBar, MaxProgressBar;  // the way to the lantern, and from there to the flower
  Ref<Image> Stones, LitStones;
  Ref<Rect> Spark;  // the light on its way
  Ref<Rect> Beside;
  Ref<Image> Neighbour, Plant, Level;
  Ref<Text> LevelText;
  Ref<Object> LevelLock;
  Ref<Object> Lamp, LampLight;
};

}  // namespace game
