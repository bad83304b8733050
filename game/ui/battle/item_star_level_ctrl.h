// Five stars that show a skill's level.
#pragma once

#include <vector>

#include "engine/render/particles.h"
#include "engine/ui/graphic.h"
#include "game/engine.h"

namespace game {

class ItemStarLevelCtrl : public Component {
 public:
  static void describe(Fields<ItemStarLevelCtrl>& f);

  void ShowStar(int level, int maxLevel, bool evolved);
  void PlayStarFade(int star);  // counted from 1: blinks, as the next level
  void PlayStarAdd();           // the blinking star was gained

 protected:
  void created() override;
  void disabled() override { stop(); }

 private:
  static constexpr int Most = 5;
  struct Star {
    Ref<Object> root;
    Ref<Image> icon, evolved;
    Image& shown() const { return evolved->object().activeSelf() ? *evolved.get() : *icon.get(); }
  };
  void stop();

  Ref<Particles> StarAddPartice;
  std::vector<Star> stars_;  // up to Most, depending on the layout
  int pendingStar_ = -1;
};

}  // namespace game
