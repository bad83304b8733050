// The tutorial while it runs: what happens in the game starts its steps and ends them, and it knows by name what a hand
// can point at. How a step looks is the business of game/ui/features/guide.
//
// All news come as events (Guide_Trigger, Guide_GuideOver) or from the panel manager. Whatever is pushed arrives at
// once: after a push the current group may be another.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/app/routine.h"
#include "engine/scene/object.h"
#include "game/events/event_dispatcher.h"
#include "game/framework/singleton.h"
#include "game/guide/guide_data_module.h"
#include "game/ui/framework/window_id.h"

namespace game {

class GuideActionBase;

class GuideManager : public SingleClass<GuideManager> {
 public:
  void InitGuideData();                   // the tables have been read
  void ApplyServerGuideMask(uint64_t mask);

  void OnViewOpen(WindowID id);
  void OnViewClose(WindowID id);
  void CompleteByMainDownButton(int tab);
  void CompleteSpecialString(std::string_view text, bool alsoHeld);
  void TriggerCustomString(std::string_view text);

  void RegisterGuideTarget(const std::string& name, Object* target);  // nothing when no step needs it any more
  void UnregisterGuideTarget(const std::string& name);
  Object* GetGuideTarget(const std::string& name) const;

  const GuideData* GetCurGuide() const;
  bool IsGuideOver(int group) const;
  bool IsGuideShowing() const;
  void HangGuide(const GuideData* step);  // its group waits until one of its triggers comes again
  void ShowGuidePanel();
  GuideActionBase* GetGuideAction(const std::string& name);
};

}  // namespace game
