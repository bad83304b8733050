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

  const GuideData* CurGuide() const { return At(curGuideIndex_); }  // null after the last step
  const GuideData* NextGuide() const { return At(curGuideIndex_ + 1); }
  const GuideData* EndGuide() const { return guideList_.empty() ? nullptr : guideList_.back().get(); }
  int CurGuideIndex() const { return int(curGuideIndex_); }
  int SortValue() const { return guideList_.empty() ? std::numeric_limits<int>::max() : At(0)->SortWeight; }
  bool CompleteAll() const { return !CurGuide() || (!NextGuide() && IsGuideActive); }
  bool IfCanBreak() const { return !CurGuide() || CurGuide()->IfCanBreak; }
  bool IfCurAsGroupOver() const { return !NextGuide() || CurGuide()->IsMarkGroupOver; }
  bool HasTarget(const std::string& name) const;

  void ResetToFirst();
  void MoveToNextGuide();
  void SkipAll() { curGuideIndex_ = guideList_.size(); }

 private:
  const GuideData* At(size_t index) const { return index < guideList_.size() ? guideList_[index].get() : nullptr; }

  std::vector<std::unique_ptr<GuideData>> guideList_;
  size_t curGuideIndex_ = 0;
};

}  // namespace game
