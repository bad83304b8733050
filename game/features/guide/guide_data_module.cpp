/*
 * Keeps the groups of the tutorial and moves them between running, on hold and completed. Init
 * builds them from the table, and InitCompleteGuide fills the completed set from the stored masks.
 * SetCurGuideGroup, HangGuide and ContinueHangGuide change which group runs, and OverGuideGroups
 * completes groups, saves them and announces it. State is changed before an event is pushed,
 * because handlers may call back into this class.
 */
#include "game/features/guide/guide_data_module.h"

#include <algorithm>

#include "engine/base/strings.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_neighbours.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/framework/glog.h"
#include "game/framework/numbers.h"
#include "game/net/account.h"

namespace game {

namespace {

// Progress before the first login is stored for user 0, and goes to the first player who signs in.
std::string maskOf(uint64_t user) { return Utils::FormatString("LocalGuideMask{0}", user); }

uint64_t getLocalGuideMask() {
  const uint64_t user = VekGame::User()->AccountInfo.UserID;
  return PlayerPrefsEncrypt::GetULong(maskOf(user)) | PlayerPrefsEncrypt::GetULong(maskOf(0));
}
// The mask must already include user 0's bits, as getLocalGuideMask provides, because they are
// deleted here so that the next player doesn't inherit them. Deleting comes first: if the current
// user is still 0, both keys are the same, and the new mask would be lost.
void setLocalGuideMask(uint64_t mask) {
  PlayerPrefsEncrypt::DeleteKey(maskOf(0));
  PlayerPrefsEncrypt::SetULong(maskOf(VekGame::User()->AccountInfo.UserID), mask);
}

void tellGroupOver(int group) {
  EventManager::Dispatcher().PushEvent(EventType::Guide_Trigger, int(GuideTriggerKind::GuideGroupOver),
                                       std::to_string(group));
}

}  // namespace

// Shifting by 64 - 60 = 4 leaves bits 0 to 59 set, one for each group that can be stored.
void GuideDataModule::KnowAll() { PlayerPrefsEncrypt::SetULong(maskOf(0), ~uint64_t(0) >> (64 - MaxGuideGroup)); }

void GuideDataModule::Init() {
  const std::vector<GuideRow>& rows = CsvAssistant::GetGuideCsv().GetTable();
  allGroup_.clear();
  pveLevelCondition_.clear();
  for (const GuideRow& row : rows) {
    std::unique_ptr<GuideData> step = GuideData::Create(row);
    if (!step) continue;
    const int chapter = step->NeedPVELevelID();
    // try_emplace keeps the first group for a chapter. Several steps of one group may name the
    // same chapter; a different group is logged and not entered.
    if (chapter != 0 && pveLevelCondition_.try_emplace(chapter, step->Group).first->second != step->Group) {
      GLog::LogError("[Guide] two groups need the same chapter: {0}", chapter);
    }
    auto group = std::ranges::find(allGroup_, step->Group, &GuideGroup::Group);
    if (group == allGroup_.end()) group = allGroup_.emplace(group, step->Group);
    group->AddGuideData(std::move(step));
  }
  // Sorting waits until all steps are in, because a group's weight is that of its step with the
  // lowest id. Groups of equal weight keep the order of the table.
  allGroup_.sort([](const GuideGroup& a, const GuideGroup& b) { return a.SortValue() < b.SortValue(); });
  // CurGuideGroup and the list of held groups may still point into the groups that were cleared
  // above, so they must be dropped.
  Reset();
}

// The completed groups are left as they are; InitCompleteGuide replaces them for the next player.
void GuideDataModule::Reset() {
  CurGuideGroup = nullptr;
  hangGuideList_.clear();
  guideSpecialState_.clear();
  for (GuideGroup& group : allGroup_) {
    group.ResetToFirst();
    group.HasBegun = false;
  }
}

// ---- completed groups

void GuideDataModule::InitCompleteGuide(uint64_t serverMask, bool save) {
  const uint64_t merged = serverMask | getLocalGuideMask();
  setLocalGuideMask(merged);
  overGuide_.clear();
  for (int group = 0; group < MaxGuideGroup; ++group) {
    if (merged >> group & 1) overGuide_.insert(group);
  }
  // With 5 from the server and 3 on the device, merged is 7, so the server is told. If the server
  // has all bits already, nothing is sent.
  if (save && merged != serverMask) SaveCompletedGuideList();
}

// Changes only the set in memory. Parts that aren't numbers are skipped.
void GuideDataModule::InitCompletedGuideList(std::string_view groups) {
  overGuide_.clear();
  for (const std::string_view one : split(groups, '|')) {
    if (int group = 0; GameTools::TryParseToInt(one, group)) overGuide_.insert(group);
  }
}

void GuideDataModule::SaveCompletedGuideList() {
  // Starting from the stored mask means that saving only adds bits. Group 3, for example, adds 8.
  uint64_t mask = getLocalGuideMask();
  for (const int group : overGuide_) {
    if (group >= 0 && group < MaxGuideGroup) {
      mask |= uint64_t(1) << group;
    } else {
      GLog::LogError("[Guide] the group {0} is not below {1}", group, MaxGuideGroup);
    }
  }
  setLocalGuideMask(mask);
  if (mask != VekGame::User()->UserInfo.GuideMask) GameUtils::User::DoRequestUserGuideMask(mask);
}

// All groups are marked and saved before the first event, so a handler that begins another group
// sees every one of them as completed. Without skip, a current group that has steps left stays
// current.
void GuideDataModule::OverGuideGroups(const std::vector<int>& groups, bool skip) {
  for (const int group : groups) {
    overGuide_.insert(group);
    const bool isCurrent = CurGuideGroup && CurGuideGroup->Group == group;
    if (isCurrent && (skip || CurGuideGroup->CompleteAll())) CurGuideGroup = nullptr;
    std::erase_if(hangGuideList_, [=](const GuideGroup* held) { return held->Group == group; });
  }
  SaveCompletedGuideList();
  for (const int group : groups) tellGroupOver(group);
}

std::optional<int> GuideDataModule::HasGuideSpecialState(int key) const {
  const auto state = guideSpecialState_.find(key);
  return state == guideSpecialState_.end() ? std::nullopt : std::optional(state->second);
}

bool GuideDataModule::IfNeedGuideTarget(const std::string& name) const {
  return std::ranges::any_of(
      allGroup_, [&](const GuideGroup& group) { return !IsGuideOver(group.Group) && group.HasTarget(name); });
}

bool GuideDataModule::IsGuideControlLevel(int chapter) const {
  const auto group = pveLevelCondition_.find(chapter);
  return group != pveLevelCondition_.end() && !IsGuideOver(group->second);
}

// ---- the current group, and groups on hold

bool GuideDataModule::SetCurGuideGroup(GuideGroup& group) {
  // A group whose step isn't being shown is put on hold. An active one is replaced even if it
  // can't be interrupted, which is only logged.
  if (CurGuideGroup && !CurGuideGroup->CompleteAll()) {
    if (!CurGuideGroup->IsGuideActive) {
      HangGuide(CurGuideGroup->Group);
      if (CurGuideGroup) return false;  // a group that had waited for it took its place
    } else if (!CurGuideGroup->IfCanBreak()) {
      GLog::LogError("[Guide] the group {0} was not to be interrupted, but {1} begins", CurGuideGroup->Group,
                     group.Group);
    }
  }
  CurGuideGroup = &group;
  group.ResetToFirst();
  group.HasBegun = true;
  return true;
}

bool GuideDataModule::IfGuideHang(int group) const {
  return std::ranges::count(hangGuideList_, group, &GuideGroup::Group) > 0;
}

void GuideDataModule::HangGuide(int group) {
  if (IfGuideHang(group)) {
    return GLog::LogError("[Guide] the group {0} is on hold already", group);
  }
  if (!CurGuideGroup) return GLog::LogError("[Guide] the group {0} cannot be put on hold: no group is running", group);
  if (CurGuideGroup->Group != group) {
    return GLog::LogError("[Guide] the group {0} cannot be put on hold: {1} is running", group, CurGuideGroup->Group);
  }
  // The current group is cleared before the events below, so that a handler can begin another one.
  // The reference stays valid, because allGroup_ owns the group and a list doesn't move its
  // elements.
  GuideGroup& held = *std::exchange(CurGuideGroup, nullptr);
  held.IsGuideActive = false;
  hangGuideList_.push_back(&held);
  if (const GuideData* step = held.CurGuide()) {
    EventManager::Dispatcher().PushEvent(EventType::Guide_HangGuideUI, group, step->ID);
    guideNeighbours().track(group, step->ID, "HANGUP");
  }
  tellGroupOver(group);  // so that groups that wait for it can begin
}

// The step index is kept, so the group goes on where it stopped, unlike in SetCurGuideGroup. The
// current group is replaced without a check.
void GuideDataModule::ContinueHangGuide(GuideGroup& group) {
  std::erase(hangGuideList_, &group);
  CurGuideGroup = &group;
}

}  // namespace game
