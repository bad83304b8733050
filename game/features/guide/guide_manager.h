// The tutorial while it runs. Events in the game start and complete its steps. Objects that the hand can point at are
// registered here by name. game/ui/features/guide decides how a step looks.
//
//   something happens       Guide_Trigger, a kind and a text        the group with this trigger shows its next step
//   the step is shown       by the guide panel, or by its action    see guide_actions.cpp
//   the player has done it  Guide_GuideOver from what showed it     the next step waits for its trigger, or the group
//                                                                   is completed
//
// Other events can complete a step too; Guide_Special_CompleteStep then tells the panel or action that shows it. All
// these events are handled at once: after a push, the current group may be another one.
#pragma once

#include <map>
#include <string_view>

#include "engine/app/routine.h"
#include "engine/scene/object.h"
#include "game/events/subscriptions.h"
#include "game/features/guide/guide_data_module.h"
#include "game/framework/singleton.h"
#include "game/tables/window_id.h"

namespace game {

class GuideManager : public SingleClass<GuideManager> {
 public:
  bool Init(int moduleType) override;
  void Reset(int moduleType) override;

  void InitGuideData();  // call it when the tables have been read
  void ForgetPlayer();   // when another player signs in
  void ApplyServerGuideMask(uint64_t mask);

  void OnViewOpen(WindowID id);
  void OnViewClose(WindowID id);
  void CompleteByMainDownButton(int tab);
  void CompleteSpecialString(std::string_view text, bool alsoHeld);  // alsoHeld: include groups on hold
  void TriggerCustomString(std::string_view text);

  void PointAt(const std::string& name, Object* target);              // what the hand can point at; null: it is gone
  void RegisterGuideTarget(const std::string& name, Object* target);  // does nothing once no step needs the target
  void UnregisterGuideTarget(const std::string& name);
  Object* GetGuideTarget(const std::string& name) const;

  const GuideData* GetCurGuide() const;
  bool IsGuideOver(int group) const { return data_.IsGuideOver(group); }
  void SetGuideSpecialState(int key, int state) { data_.SetGuideSpecialState(key, state); }
  std::optional<int> HasGuideSpecialState(int key) const { return data_.HasGuideSpecialState(key); }
  bool IsGuideShowing() const;
  void HangGuide(const GuideData* step);  // puts its group on hold until one of its triggers comes again
  void ShowGuidePanel();

 private:
  void OnGuideTrigger(const Event& event);
  void OnGuideStepOver(const Event& event);
  void ActivateGroup(GuideGroup& group);
  Routine ShowStep(int group);
  void SeeView(WindowID id, GuideCompleteKind completed, GuideTriggerKind triggered);
  Routine TriggerByView(WindowID id, GuideTriggerKind kind);
  void CompleteByEvent(GuideCompleteKind kind, std::string_view text, bool alsoHeld);
  void AdvanceHeldGroups(GuideCompleteKind kind, std::string_view text);

  GuideDataModule data_;
  std::map<std::string, Ref<Object>> targets_;
  Subscriptions heard_;
};

}  // namespace game
