// The talent page: a track that the player climbs. Ordinary talents stand one above the other, great ones beside the
// last of their level; each level of the account opens a few more.
//
// A cell of the list is one ordinary talent with what stands beside it, so that all are equally high.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/ui/features/talent/talent_info_ctrl.h"
#include "game/ui/features/talent/talent_item_ctrl.h"
#include "game/ui/features/talent/talent_progress_ctrl.h"
#include "game/ui/main/main_page.h"
#include "game/ui/widgets/infinity_scroll_group.h"
#include "game/ui/widgets/scroll_rect_base.h"

namespace game {

class TalentRowCtrl : public Component {
 public:
  static void describe(Fields<TalentRowCtrl>& f);
  Ref<TalentItemCtrl> Normal, Super;
  void SetData(const TalentItemData& ordinary);

 private:
  Ref<Object> Level;  // where a level begins; seen on its first talent
  Ref<Text> LevelText;
  Ref<Object> LevelLock;
};

class MainUIPageTalent : public MainUIPageBase {
 public:
  static void describe(Fields<MainUIPageTalent>& f);
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;
  void OnLanguageChange() override;
  bool OnBackKey() override;

 private:
  void FillRow(int index, TalentRowCtrl* row);
  void OnTalentClick(TalentItemCtrl& card);
  void OnLearned(const TalentItemData* talent);
  void HideInfo() { TalentInfo->Hide(); }
  void OnNews(const Event&) { RefreshAll(); }
  void RefreshAll();
  void ScrollTo(float height, bool smoothly);
  float HeightOf(int learnedId) const;  // from the first ordinary talent
  float ShareOf(int learnedId) const;   // of the bar of its series

  Ref<ScrollRectBase> ScrollCtrl;
  Ref<InfinityScrollGroup> Scroller;
  Ref<TalentRowCtrl> Row;                                  // copied for each that can be seen
  Ref<TalentProgressCtrl> MinProgressBar, MaxProgressBar;  // of the ordinary and the great ones
  Ref<TalentInfoCtrl> TalentInfo;
  std::vector<const TalentItemData*> ordinary;
};

}  // namespace game
