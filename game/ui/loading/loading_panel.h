// What the player sees from the first frame until the main screen is ready: the garden at night with the game's name,
// and the progress if loading takes longer.
//
// Its texts are built in, since it must be translated before any table has been read.
#pragma once

#include "engine/anim/sequence.h"
#include "engine/text/text.h"
#include "game/engine.h"
#include "game/panels/widgets/progress_ctrl.h"

namespace game {

enum class StartLoadingStep { eStartUp, eDownloadResources, eInit, eLogin, eEnterGame };

class ApplicationLifecycleLoadingPanel : public Component {
 public:
  static Ref<ApplicationLifecycleLoadingPanel> Instance;
  static void Create();
  static void describe(Fields<ApplicationLifecycleLoadingPanel>& f);

  void SetLoadContent(StartLoadingStep step);
  bool ShowsBar() const { return loadingCanvasGroup->alpha > 0; }
  void SetLoadingPercent(int percent, bool force = false);  // the bar moves there; force: it first jumps to 0
  void Show() { object().setActive(true); }
  void Hide() { object().setActive(false); }

 protected:
  void created() override;

 private:
  void ShowShare(float share);

  Ref<ProgressbarCtrl> SliderLoadingProgress;
  Ref<Text> TextProgress, Text_LoadContent, Text_Version;
  Ref<Group> loadingCanvasGroup;
  Sequence running_;  // animation of the bar
  float shown_ = 0;
};

}  // namespace game
