// "New chapter!": its picture slides in, and the next battle is there.
#pragma once

#include "game/framework/sequence_pool.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class ChapterUnlockUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<ChapterUnlockUIPanelCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnClose() override;

 private:
  Ref<TapToCloseCtrl> ButtonClose;
  Ref<Text> TextChapterName, TextChapterDesc;
  Ref<Image> Image_Icon;
  Ref<Group> ChapterCanvas;
  SequencePool sequences;
  int unlockedChapter = 1;
};

}  // namespace game
