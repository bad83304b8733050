// A part of the tutorial: the steps that share a group number, and the player's progress in them.
#pragma once

#include "game/features/guide/guide_data.h"

namespace game {

class GuideGroup {
 public:
  explicit GuideGroup(int group) : Group(group) {}

  const int Group;
  bool HasBegun = false;       // in this run: triggers don't start it again
  bool IsGuideActive = false;  // its step has been passed on to be shown, and isn't completed yet

  void AddGuideData(std::unique_ptr<GuideData> step);  // steps are ordered by id

  const GuideData* CurGuide() const { return At(mCurGuideIndex); }  // null after the last step
  const GuideData* NextGuide() const { return At(mCurGuideIndex + 1); }
  const GuideData* EndGuide() const { return mGuideList.empty() ? nullptr : mGuideList.back().get(); }
  int CurGuideIndex() const { return int(mCurGuideIndex); }
  int SortValue() const { return mGuideList.empty() ? std::numeric_limits<int>::max() : At(0)->SortWeight; }
  bool CompleteAll() const { return !CurGuide() || (!NextGuide() && IsGuideActive); }
  bool IfCanBreak() const { return !CurGuide() || CurGuide()->IfCanBreak; }
  bool IfCurAsGroupOver() const { return !NextGuide() || CurGuide()->IsMarkGroupOver; }
  bool HasTarget(const std::string& name) const;

  void ResetToFirst();
  void MovetoNextGuide();
  void SkipAll() { mCurGuideIndex = mGuideList.size(); }

 private:
  const GuideData* At(size_t index) const { return index < mGuideList.size() ? mGuideList[index].get() : nullptr; }

  std::vector<std::unique_ptr<GuideData>> mGuideList;
  size_t mCurGuideIndex = 0;
};

}  // namespace game
