/*
 * Turns events of the game into progress of the tutorial. A Guide_Trigger event is matched against
 * triggers and conditions of steps: first in the current group, then in groups on hold, then in
 * those that have not begun. The group that fits becomes active, and its step is shown a frame
 * later. Guide_GuideOver moves the group on and pushes a trigger of its own, which can start the
 * next step or group. data_ knows the current group; read it again after a push, which may have
 * changed it.
 */
#include "game/features/guide/guide_manager.h"

#include <algorithm>

#include "game/data/battle_data.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/neighbours.h"
#include "game/data/rules/hang_up.h"
#include "game/data/rules/player_rules.h"
#include "game/data/rules/talents.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_actions.h"
#include "game/features/guide/guide_neighbours.h"
#include "game/features/guide/system_unlock.h"
#include "game/framework/services.h"
#include "game/net/audience.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/protocol/user.pb.h"

namespace game {

namespace {

GuideManager& manager() { return GuideManager::Instance(); }

void readGuide() { manager().InitGuideData(); }
void hearLogin(const Proto::User::UserLoginResponse& answer, bool) {
  manager().ApplyServerGuideMask(answer.guidemask());
}
void forgetSteps() { manager().ForgetPlayer(); }  // the targets of the hand stay
void seeWindow(WindowID id, bool open) { open ? manager().OnViewOpen(id) : manager().OnViewClose(id); }

AT_START([] {
  services().dataRead += Delegate<>::to<&readGuide>();
  audience().loggedIn += Delegate<const Proto::User::UserLoginResponse&, bool>::to<&hearLogin>();
  onAnotherPlayer += Delegate<>::to<&forgetSteps>();
  neighbours().isGuideDone = [](int group) { return manager().IsGuideOver(group); };
  uiNeighbours().tellGuide = seeWindow;
  return true;
}());

void trigger(GuideTriggerKind kind, const std::string& text) {
  EventManager::Dispatcher().PushEvent(EventType::Guide_Trigger, int(kind), text);
}

// Kind and text must match in the same entry of the list; one such entry is enough. A null step is
// never completed.
bool completes(const GuideData* step, GuideCompleteKind kind, std::string_view text) {
  const auto isIt = [&](const GuideCompleteData& one) { return one.GuideKind == kind && one.Args == text; };
  return step && std::ranges::any_of(step->CompleteList, isIt);
}

bool isOnlyMainOpen() {
  return std::ranges::all_of(UIManager::Instance().OpenWindowIds(), [](WindowID id) {
    return id == WindowID::MainUIPanel || id == WindowID::Currency || id == WindowID::GuideUIPanel ||
           id == WindowID::NetDoing;
  });
}

// The player's situation on the main screen. Nothing is taught that the player can't do yet, or has already done.
std::optional<int> stateOf(int key) {
  const EquipManager& gear = EquipManager::Instance();
  switch (key) {
    // Yes-or-no cases become 1 or 0, which CheckCondition compares with the value in the
    // condition.
    case 1: {
      const int first = VornethOutside::TalentRules::Ordinary().first;
      const bool canLearn = VornethOutside::TalentRules::CheckUnlock(first) == TalentUnlockState::CanUnlock;
      return VornethOutside::TalentRules::GetOrdinaryCount() == 0 && canLearn;
    }
    case 2:
      return gear.HasAnyEquip() && gear.GetWornEquips().empty();
    case 3:
      return VornethOutside::MissionBoxRules::CountOpenableBoxes() > 0;
    case 4:  // the first chest
      return VornethOutside::MissionBoxRules::CanOpenBox(1) && VekGame::User()->MissionInfo.GetNextBoxIndex() == 1;
    case 5:  // a harvest that is worth collecting
      return HangUpManager::Instance().IsOverTwoHours();
    case 6:  // the trials, until the player has opened their page
      // Any recorded state ends this case, even a recorded 0, because only its presence is tested.
      return VekGame::User()->MissionInfo.ChallengeRecords.empty() && !manager().HasGuideSpecialState(key);
    case 7:  // a key for a basket: without one, the hand would point at a price in diamonds
      return VekGame::User()->UserInfo.SmallBoxKeyCount > 0;
    default:
      return manager().HasGuideSpecialState(key);
  }
}

bool CheckCondition(const GuideCondition& condition) {
  // Neither is set here: each is read only after GetInt has returned true for it.
  int number, value;
  switch (condition.Kind) {
    case GuideConditionKind::GuideOver:
      return condition.GetInt(1, number) && manager().IsGuideOver(number);
    case GuideConditionKind::FunctionOpen:
      return condition.GetInt(1, number) && SystemUnlock::Instance().IsServerUnlocked(SystemType(number));
    case GuideConditionKind::HaveNoBattle:
      return !VekGame::BattleData()->CanResume();
    case GuideConditionKind::OnlyMainPanel:
      return isOnlyMainOpen();
    case GuideConditionKind::SpecialState: {
      const auto state = condition.GetInt(1, number) && condition.GetInt(2, value) ? stateOf(number) : std::nullopt;
      // A missing state, or a condition whose numbers can't be read, doesn't hold the step back.
      // With key 7 and value 1, three small-box keys give state 1 and the condition holds; with
      // none, the state is 0 and it fails.
      return !state || *state == value;
    }
    case GuideConditionKind::NotOpen:
      return false;
    default:
      return true;
  }
}

// An active group is asked about the step after its current one, a waiting group about the step at
// which it stands. One matching trigger is enough, but all conditions must hold; a step without
// conditions passes.
bool CanGroupTrigger(const GuideGroup& group, GuideTriggerKind kind, const std::string& text) {
  const GuideData* step = group.IsGuideActive ? group.NextGuide() : group.CurGuide();
  const auto isIt = [&](const GuideTriggerKindData& one) {
    return !text.empty() && one.Kind == kind && one.Args == text;
  };
  return step && std::ranges::any_of(step->TriggerKind, isIt) &&
         std::ranges::all_of(step->ConditionList, CheckCondition);
}

}  // namespace

bool GuideManager::Init(int moduleType) {
  heard_.add(EventType::Guide_Trigger, EventDelegate::to<&GuideManager::OnGuideTrigger>(this));
  heard_.add(EventType::Guide_GuideOver, EventDelegate::to<&GuideManager::OnGuideStepOver>(this));
  return ModuleBase::Init(moduleType);
}

void GuideManager::Reset(int moduleType) {
  heard_.clear();
  ModuleBase::Reset(moduleType);
}

void GuideManager::InitGuideData() {
  data_.Init();
  data_.InitCompleteGuide(0, false);
}

void GuideManager::ForgetPlayer() { data_.Reset(); }
void GuideManager::ApplyServerGuideMask(uint64_t mask) { data_.InitCompleteGuide(mask, true); }

// ---- from step to step

void GuideManager::OnGuideTrigger(const Event& event) {
  const auto kind = GuideTriggerKind(event.GetInt(0));
  const std::string& text = event.GetString(1);
  if (GuideGroup* group = data_.CurGuideGroup) {
    if (CanGroupTrigger(*group, kind, text)) return ActivateGroup(*group);
    // A group that can't be broken shuts out the others while it is active. While it waits, it
    // shuts them out for OnlyMainUI alone: opening a window may still start another group.
    if (!group->IfCanBreak() && (kind == GuideTriggerKind::OnlyMainUI || group->IsGuideActive)) return;
  }
  for (GuideGroup* held : data_.GetHangGuideList()) {
    if (!CanGroupTrigger(*held, kind, text)) continue;
    data_.ContinueHangGuide(*held);
    guideNeighbours().track(held->Group, held->CurGuide()->ID, "RESUME");
    return ActivateGroup(*held);
  }
  for (GuideGroup& group : data_.AllGroup()) {
    if (group.HasBegun || IsGuideOver(group.Group) || !CanGroupTrigger(group, kind, text)) continue;
    // Only the first group that fits is tried. If SetCurGuideGroup refuses it, the trigger is
    // spent and no later group gets a chance.
    if (data_.SetCurGuideGroup(group)) ActivateGroup(group);
    return;
  }
}

// Active at once, though the step appears a frame later, so a trigger in between already finds the
// group active. The routine gets the number, to check afterwards whether this group is still the
// current one.
void GuideManager::ActivateGroup(GuideGroup& group) {
  group.IsGuideActive = true;
  start(ShowStep(group.Group));
}

Routine GuideManager::ShowStep(int number) {
  co_await nextFrame();
  const GuideGroup* group = data_.CurGuideGroup;
  // Null also when there is no current group, so group is read only behind the test for step.
  const GuideData* step = GetCurGuide();
  if (!step || group->Group != number) co_return;  // the current group may have changed within the frame
  if (group->CurGuideIndex() == 0) guideNeighbours().track(number, step->ID, "START");
  step->GuideAction.empty() ? ShowGuidePanel() : DoGuideAction(step->GuideAction[0]);
}

void GuideManager::OnGuideStepOver(const Event& event) {
  const int number = event.GetInt(0), id = event.GetInt(1);
  const bool skip = event.GetBool(2);
  if (number == 0 || id == 0 || !data_.CurGuideGroup || data_.CurGuideGroup->Group != number) return;
  GuideGroup& group = *data_.CurGuideGroup;
  const GuideData* step = group.CurGuide();
  const auto isLast = [&] { return skip || group.IfCurAsGroupOver(); };  // the step on which the group stands
  // Done before the trigger goes out: a group with a GuideOver condition on this number is checked
  // during that push and must find it completed.
  if (isLast()) data_.OverGuideGroups({number}, skip);
  skip ? group.SkipAll() : group.MoveToNextGuide();
  // The text is a step's id. Finishing step 103 sends "103"; skipping a group that ends with step
  // 105 sends "105", so whatever waits for the last step starts after a skip too.
  trigger(GuideTriggerKind::GuideOver, std::to_string(skip ? group.EndGuide()->ID : id));
  // The push may have made another group current; group and step still refer to the one that the
  // event was about.
  if (step) guideNeighbours().track(number, step->ID, "FINISH_SINGLE");
  if (isLast()) guideNeighbours().track(number, group.CurGuideIndex(), skip ? "FINISH_GROUP_CLOSE" : "FINISH_GROUP");
}

// Doesn't move the current group itself: what shows the step hears Guide_Special_CompleteStep and
// answers with Guide_GuideOver. The step counts even while its group isn't active.
void GuideManager::CompleteByEvent(GuideCompleteKind kind, std::string_view text, bool alsoHeld) {
  const GuideData* step = GetCurGuide();
  if (completes(step, kind, text)) {
    EventManager::Dispatcher().PushEvent(EventType::Guide_Special_CompleteStep, step->Group, step->ID);
  }
  if (alsoHeld) AdvanceHeldGroups(kind, text);
}

// Held groups are moved on directly, without an event. One call moves a group by one step at most,
// even if its next step has the same condition.
void GuideManager::AdvanceHeldGroups(GuideCompleteKind kind, std::string_view text) {
  std::vector<int> done;
  // Walks over a copy of the pointers and completes groups after the loop, so changes to the list
  // on hold don't disturb it.
  for (GuideGroup* held : std::vector(data_.GetHangGuideList())) {
    if (!completes(held->CurGuide(), kind, text)) continue;
    held->MoveToNextGuide();
    if (held->CompleteAll()) done.push_back(held->Group);
  }
  if (!done.empty()) data_.OverGuideGroups(done, true);
}

// ---- events in the game

void GuideManager::OnViewOpen(WindowID id) { SeeView(id, GuideCompleteKind::ViewOpen, GuideTriggerKind::ViewOpen); }
void GuideManager::OnViewClose(WindowID id) { SeeView(id, GuideCompleteKind::ViewClose, GuideTriggerKind::ViewClose); }

void GuideManager::SeeView(WindowID id, GuideCompleteKind completed, GuideTriggerKind triggered) {
  // The tutorial's own panel must not count, or showing a step could itself complete or trigger
  // steps.
  if (id == WindowID::GuideUIPanel || id == WindowID::NetDoing) return;
  // The window first completes the step that waits for it, at once. Its trigger follows 0.01
  // seconds later, so the same window can also start the step that comes next.
  CompleteByEvent(completed, nameOf(id), false);
  start(TriggerByView(id, triggered));
}

Routine GuideManager::TriggerByView(WindowID id, GuideTriggerKind kind) {
  co_await realSeconds(0.01f);
  trigger(kind, std::string(nameOf(id)));
}

void GuideManager::CompleteByMainDownButton(int tab) {
  CompleteByEvent(GuideCompleteKind::MainDownButton, std::to_string(tab), false);
}
void GuideManager::CompleteSpecialString(std::string_view text, bool alsoHeld) {
  CompleteByEvent(GuideCompleteKind::SpecialString, text, alsoHeld);
}
void GuideManager::TriggerCustomString(std::string_view text) {
  trigger(GuideTriggerKind::CustomizeString, std::string(text));
}

// ---- targets for the hand

void GuideManager::PointAt(const std::string& name, Object* target) {
  target ? RegisterGuideTarget(name, target) : UnregisterGuideTarget(name);
}
void GuideManager::RegisterGuideTarget(const std::string& name, Object* target) {
  // A later object takes over the name from an earlier one.
  if (target && data_.IfNeedGuideTarget(name)) targets_[name] = target;
}
void GuideManager::UnregisterGuideTarget(const std::string& name) { targets_.erase(name); }

Object* GuideManager::GetGuideTarget(const std::string& name) const {
  const auto found = targets_.find(name);
  return found == targets_.end() ? nullptr : found->second.get();
}

// ---- the step that is shown

const GuideData* GuideManager::GetCurGuide() const {
  return data_.CurGuideGroup ? data_.CurGuideGroup->CurGuide() : nullptr;
}
// A step implies a current group, so the second test never meets a null one.
bool GuideManager::IsGuideShowing() const { return GetCurGuide() && data_.CurGuideGroup->IsGuideActive; }

void GuideManager::HangGuide(const GuideData* step) {
  if (step) data_.HangGuide(step->Group);
}

void GuideManager::ShowGuidePanel() {
  if (UIManager::Instance().TryGetUI(WindowID::GuideUIPanel)) {
    EventManager::Dispatcher().PushEvent(EventType::Guide_RefreshUI);
  } else {
    UIManager::Instance().OpenUI(WindowID::GuideUIPanel);
  }
}

}  // namespace game
