// The animation sequences of one owner, which can end them all at once: when a panel closes, or restarts its animation.
//
//   sequences.Clear();
//   sequences.Get().append(scaleTo(card, 1.2f, 0.16f)).append(scaleTo(card, 1, 0.08f));
#pragma once

#include <vector>

#include "engine/anim/sequence.h"
#include "game/engine.h"

namespace game {

class SequencePool {
 public:
  Sequence Get() { return list_.emplace_back(sequence()); }
  Sequence GetComplete() { return sequence(); }  // not affected by Clear and Complete
  void Add(Sequence seq) { list_.push_back(std::move(seq)); }

  void Clear() {  // they stop where they are
    for (Sequence& one : std::exchange(list_, {})) one.kill();
  }
  void Complete() {  // they jump to their ends and make all their calls
    for (Sequence& one : std::exchange(list_, {})) one.complete();
  }

 private:
  std::vector<Sequence> list_;
};

}  // namespace game
