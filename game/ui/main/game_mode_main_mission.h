// The next battle on the home page: the chapter, the player's progress in it, and the start button with its price.
#pragma once

#include "game/arena/avatar_player.h"
#include "game/events/subscriptions.h"
#include "game/panels/price_ctrl.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

class MainUILevelItem : public Component {  // the card of a chapter
 public:
  static void describe(Fields<MainUILevelItem>& f);
  Ref<ButtonCtrl> Button_Click;
  void Refresh(int chapter);

 private:
  Ref<Image> Image_Icon;
  int chapterId_ = -1;  // the chapter that is shown
};

class MainUIGameModeMainMission : public Component {
 public:
  static void describe(Fields<MainUIGameModeMainMission>& f);
  void OnInit(Delegate<> onStart);
  void OnShow();
  void OnClose();
  void OnLanguageChange();
  void Refresh();

 private:
  void ShowPrice();

  Ref<Text> TextChapterName, TextBestStage;
  Ref<ButtonCtrl> ButtonStart;
  Ref<PriceCtrl> VitalityCtrl;
  Ref<MainUILevelItem> ChapterItem;
  Ref<AvatarPlayer> hero;
  int shownChapter_ = 0;
  Subscriptions heard_;
};

std::string chapterTitle(int chapter);  // its number and name

}  // namespace game
