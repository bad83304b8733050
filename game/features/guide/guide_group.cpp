/*
 * Keeps the steps of a group in order and moves an index through them; an index equal to the list
 * size means that none is left.
 */
#include "game/features/guide/guide_group.h"

#include <algorithm>

#include "game/framework/glog.h"

namespace game {

void GuideGroup::AddGuideData(std::unique_ptr<GuideData> step) {
  const auto later = [](int id, const auto& one) { return id < one->ID; };
  guideList_.insert(std::upper_bound(guideList_.begin(), guideList_.end(), step->ID, later), std::move(step));
}

bool GuideGroup::HasTarget(const std::string& name) const {
  return std::ranges::any_of(guideList_, [&](const auto& step) { return step->GuideTargetName == name; });
}

// HasBegun is left alone, as its callers set it themselves.
void GuideGroup::ResetToFirst() {
  IsGuideActive = false;
  curGuideIndex_ = 0;
}

void GuideGroup::MoveToNextGuide() {
  IsGuideActive = false;
  // The index stops one past the last step, however often this is called.
  if (CurGuide()) ++curGuideIndex_;
  if (CurGuide()) GLog::Log("[Guide] group {0} goes on: {1} : {2}", Group, curGuideIndex_, CurGuide()->ID);
}

}  // namespace game
