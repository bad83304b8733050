// The lessons of the first battle. Before the hero can be steered all stands still and a paw moves the stick, until the
// player does. Then he hears what dew is good for, or what the step's style says, while the battle goes on.
#pragma once

#include "engine/text/text.h"
#include "game/data/game_data_hub.h"
#include "game/framework/sequence_pool.h"
#include "game/ui/features/guide/guide_panel.h"
#include "game/ui/widgets/joy.h"

namespace game {

class BattleGuideUIPanelCtrl : public GuidePanel {
 public:
  static void describe(Fields<BattleGuideUIPanelCtrl>& f);
  void OnShow() override;
  void OnLanguageChange() override;
  void OnClose() override;

 private:
  Routine ShowHandGuide();
  void Hook(Joy* joy);
  void OnJoyTouched(const JoyData&);
  void OnHandHidden();

  Ref<Group> HandAnimator;   // the lesson with the paw, and what dims the battle
  Ref<Image> ImageBG;        // the latter
  Ref<Object> TextAnimator;  // what is only said
  Ref<Text> RichTextBubble;

  SequencePool sequences;
  Run lesson;
  std::optional<PauseHold> pause;
  Ref<Joy> HookedJoy;
};

}  // namespace game
