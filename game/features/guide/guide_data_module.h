// What the tutorial consists of and how far the player has come in it: which groups are done, which one runs, which
// wait to go on.
//
// Groups that are done are bits of a mask, kept on this device for each player and on the game server; a login joins
// the two. Whatever is pushed here arrives at once and may make another group the current one.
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
  static constexpr int MaxGuideGroup = 60;  // those below can be kept

  static void KnowAll();  // before the game begins: who plays now needs no tutorial

  void Init();                                             // reads the table
  void Reset();                                            // another player has come: everything may begin
  void InitCompleteGuide(uint64_t serverMask, bool save);  // save: what the server lacks is told to it

  std::list<GuideGroup>& AllGroup() { return mAllGroup; }  // in the order in which they may begin
  void InitCompletedGuideList(std::string_view groups);    // for developers: "3|7|12", and no others, are done

  // What pages keep for the condition SpecialState, beside what the manager works out itself.
  void SetGuideSpecialState(int key, int state) { mGuideSpecialState[key] = state; }
  std::optional<int> HasGuideSpecialState(int key) const;

  bool IsGuideOver(int group) const { return mOverGuide.contains(group); }
  void OverGuideGroups(const std::vector<int>& groups, bool skip);  // skip: whatever steps are left
  bool IfNeedGuideTarget(const std::string& name) const;
  bool IsGuideControllLevel(int chapter) const;  // by a group that isn't done; nothing asks this yet

  GuideGroup* CurGuideGroup = nullptr;
  bool SetCurGuideGroup(GuideGroup& group);  // false: another one had to go first

  bool IfGuideHang(int group) const;
  void HangGuide(int group);  // the current one: it goes on when one of its triggers comes again
  void ContinueHangGuide(GuideGroup& group);
  const std::vector<GuideGroup*>& GetHangGuideList() const { return mHangGuideList; }

 private:
  void SaveCompletedGuideList();

  std::list<GuideGroup> mAllGroup;
  std::map<int, int> mPVELevelCondition;  // by chapter: the group that goes with it
  std::map<int, int> mGuideSpecialState;
  std::set<int> mOverGuide;
  std::vector<GuideGroup*> mHangGuideList;
};

}  // namespace game
