// The sequences of one owner, who can end them all at once: when a panel closes, or begins its animation anew.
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
  Sequence Get() { return mList.emplace_back(sequence()); }
  Sequence GetComplete() { return sequence(); }  // one that neither of the two below ends
  void Add(Sequence seq) { mList.push_back(std::move(seq)); }

  void Clear() {  // they stop where they stand
    for (Sequence& one : std::exchange(mList, {})) one.kill();
  }
  void Complete() {  // they jump to their ends, with all calls
    for (Sequence& one : std::exchange(mList, {})) one.complete();
  }

 private:
  std::vector<Sequence> mList;
};

}  // namespace game
