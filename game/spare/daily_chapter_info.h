// The stored form of a daily chapter. The game has daily runs instead (daily_play.h).
#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "game/storage/json_text.h"

namespace game {

// InfoParam, RefreshInfo and the two index helpers depend on the order and the offsets of the
// values below.
struct DailyChapterInfo {
  enum InfoParam { eBuyCnt, eFreeCnt, eLayer };

  uint32_t ChapterID = 0, TableID = 0, MapID = 0, Skill = 0, BuyCnt = 0, FreeCnt = 0, Layer = 0;
  uint64_t RefreshTime = 0;
  std::vector<uint32_t> BoxLog, Modifiers, Monsters, Modifiers1, Modifiers2;
  uint32_t Difficulty = 1;  // counted from 1; the index from 0

  // Difficulty 1 gives index 0 and 3 gives 2; a Difficulty of 0 would give -1.
  int DifficultyIndex() const { return int(Difficulty) - 1; }
  void SetDifficultyIndex(int index) { Difficulty = uint32_t(index + 1); }
  // The index is clamped, so -1 returns Modifiers and 5 returns Modifiers2. The reference points
  // into this object.
  const std::vector<uint32_t>& GetValidModifiers(int index) const {
    const std::vector<uint32_t>* all[] = {&Modifiers, &Modifiers1, &Modifiers2};
    return *all[std::clamp(index, 0, 2)];
  }
  void RefreshInfo(InfoParam what, uint32_t value) {
    // InfoParam is the index into this array, so both must keep the same order: eLayer is 2 and
    // selects Layer.
    uint32_t* all[] = {&BuyCnt, &FreeCnt, &Layer};
    *all[what] = value;
  }
  void RefreshChapterBox(std::vector<uint32_t> opened) { BoxLog = std::move(opened); }

  static constexpr auto members =
      std::tuple(FIELDS(DailyChapterInfo, ChapterID, TableID, MapID, Skill, BuyCnt, FreeCnt, Layer, RefreshTime, BoxLog,
                        Modifiers, Monsters, Modifiers1, Modifiers2, Difficulty));
};

}  // namespace game
