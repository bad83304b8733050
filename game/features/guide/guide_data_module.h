// The groups of the tutorial, and the player's progress: which are completed, which one is running, which are on hold.
//
// Completed groups are bits of a mask, kept on this device for each player and on the game server; a login merges the
// two. Events that are pushed here are handled at once, and may change the current group.
#pragma once

#include <list>
#include <map>
#include <optional>
#include <set>
#include <string_view>

#include "game/features/guide/guide_group.h"

namespace game {

class GuideDataModule {
 public:
  static constexpr int MaxGuideGroup = 60;  // only groups below this number can be stored

  static void KnowAll();  // call it before the game begins, for a player who needs no tutorial

  void Init();                                             // reads the table
  void Reset();                                            // for another player: all groups may begin again
  void InitCompleteGuide(uint64_t serverMask, bool save);  // save: send the server what it lacks

  std::list<GuideGroup>& AllGroup() { return allGroup_; }  // in the order in which they may begin
  void InitCompletedGuideList(std::string_view groups);    // for developers: "3|7|12" completes exactly these groups

  // States that pages set for the condition SpecialState, in addition to those that the manager works out.
  void SetGuideSpecialState(int key, int state) { guideSpecialState_[key] = state; }
  std::optional<int> HasGuideSpecialState(int key) const;

  bool IsGuideOver(int group) const { return overGuide_.contains(group); }
  void OverGuideGroups(const std::vector<int>& groups, bool skip);  // skip: including steps that are left
  bool IfNeedGuideTarget(const std::string& name) const;
  bool IsGuideControlLevel(int chapter) const;  // whether an unfinished group needs it; unused

  GuideGroup* CurGuideGroup = nullptr;
  bool SetCurGuideGroup(GuideGroup& group);  // false: another group had to go first

  bool IfGuideHang(int group) const;
  void HangGuide(int group);  // puts the current group on hold until one of its triggers comes again
  void ContinueHangGuide(GuideGroup& group);
  const std::vector<GuideGroup*>& GetHangGuideList() const { return hangGuideList_; }

 private:
  void SaveCompletedGuideList();

  std::list<GuideGroup> allGroup_;
  std::map<int, int> pveLevelCondition_;  // chapter → the group that needs it
  std::map<int, int> guideSpecialState_;
  std::set<int> overGuide_;
  std::vector<GuideGroup*> hangGuideList_;
};

}  // namespace game
