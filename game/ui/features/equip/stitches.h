// The animation for an upgrade: threads fly into the piece of equipment, and its level counts up, with a higher note
// for each step. Place it on top of the piece: <use layout="UI/MainUI/EquipUI/Stitches"/>.
//
//   stitches->Sew(12, 18, [this](int level) { ShowLevel(level); });
#pragma once

#include <functional>

#include "engine/anim/clips.h"
#include "game/framework/sequence_pool.h"

namespace game {

class StitchesCtrl : public Component {
 public:
  using Needs = Clips;
  using Show = std::function<void(int level)>;
  void Sew(int before, int after, Show show);
  void Stop() { sequences_.Clear(); }  // the display stays as it is

 protected:
  void disabled() override { Stop(); }

 private:
  SequencePool sequences_;
};

}  // namespace game
