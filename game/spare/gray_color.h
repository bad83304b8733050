// Components that grey one graphic, or everything below an object, while they are enabled. The game's buttons grey
// themselves instead (ButtonCtrl::SetGray).
#pragma once

#include "engine/ui/graphic.h"
#include "game/engine.h"

namespace game {

class GrayColor : public Component {
 public:
  using Needs = Rect;
  static void describe(Fields<GrayColor>& f) { f.value(FIELDS(GrayColor, hueMaterial)); }
  std::string hueMaterial = "grey";

 protected:
  void enabled() override;
  void disabled() override;
};

class GrayChildColor : public Component {
 public:
  using Needs = Rect;
  static void describe(Fields<GrayChildColor>& f) { f.value(FIELDS(GrayChildColor, hueMaterial)); }
  std::string hueMaterial = "grey";

 protected:
  void enabled() override;
  void disabled() override;
};

}  // namespace game
