// A piece of equipment gets better: threads fly into it, then its levels are counted up, each a step higher in sound.
// It lies over the piece: <use layout="UI/MainUI/EquipUI/Stitches"/>.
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
  void Stop() { sequences.Clear(); }  // what is shown stays

 protected:
  void disabled() override { Stop(); }

 private:
  SequencePool sequences;
};

}  // namespace game
