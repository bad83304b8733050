// The tutorial while it runs: what happens in the game starts its steps and ends them, and it knows by name what a hand
// can point at. How a step looks is the business of game/ui/features/guide.
//
//   something happens       Guide_Trigger, a kind and a text        the group that waits for it has a step to show
//   it is shown             by the guide panel, or by its action    guide_actions.cpp
//   the player did it       Guide_GuideOver from whoever showed it  the next step waits for its trigger, or the group
//                                                                   is done
//
// A step can also be completed by what happens elsewhere; Guide_Special_CompleteStep then tells whoever shows it. All
// these events arrive at once: after a push the current group may be another.
#pragma once

#include <map>
#include <string_view>

#include "engine/app/routine.h"
#include "engine/scene/object.h"
#include "game/events/event_dispatcher.h"
#include "game/features/guide/guide_data_module.h"
#include "game/framework/singleton.h"
#include "game/tables/window_id.h"

namespace game {

class GuideManager : public SingleClass<GuideManager> {
 public:
  bool Init(int moduleType) override;
  void Reset(int moduleType) override;

  void InitGuideData();  // the tables have been read
  void ForgetPlayer();   // another one signs in
  void ApplyServerGuideMask(uint64_t mask);

  void OnViewOpen(WindowID id);
  void OnViewClose(WindowID id);
  void CompleteByMainDownButton(int tab);
  void CompleteSpecialString(std::string_view text, bool alsoHeld);  // alsoHeld: in groups that wait to go on, too
  void TriggerCustomString(std::string_view text);

  void PointAt(const std::string& name, Object* target);              // what the hand can point at; none: it has gone
  void RegisterGuideTarget(const std::string& name, Object* target);  // nothing when no step needs it any more
  void UnregisterGuideTarget(const std::string& name);
  Object* GetGuideTarget(const std::string& name) const;

  const GuideData* GetCurGuide() const;
  bool IsGuideOver(int group) const { return mData.IsGuideOver(group); }
  void SetGuideSpecialState(int key, int state) { mData.SetGuideSpecialState(key, state); }
  std::optional<int> HasGuideSpecialState(int key) const { return mData.HasGuideSpecialState(key); }
  bool IsGuideShowing() const;
  void HangGuide(const GuideData* step);  // its group waits until one of its triggers comes again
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

  GuideDataModule mData;
  std::map<std::string, Ref<Object>> mTargets;
};

}  // namespace game
