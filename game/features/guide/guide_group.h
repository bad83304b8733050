// A part of the tutorial: the steps that share a group number, and how far the player has come in them.
#pragma once

#include "game/features/guide/guide_data.h"

namespace game {

class GuideGroup {
 public:
  explicit GuideGroup(int group) : Group(group) {}

  const int Group;
  bool HasBegun = false;       // in this run: triggers don't begin it again
  bool IsGuideActive = false;  // its step has been handed over to be shown, and isn't over yet

  void AddGuideData(std::unique_ptr<GuideData> step);  // they follow each other by their ids

  const GuideData* CurGuide() const { return At(mCurGuideIndex); }  // none once it has run through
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
