// The gear page: the hero with what he wears and how strong that makes him, below him all that he could wear, and the
// patterns that upgrades cost.
//
// Details are in the panel that a tap on a piece opens. Its "Wear" comes back here as EventType::EquipUI_Wear with the
// cell: the piece flies to its place, then the record follows.
#pragma once

#include "game/avatar/avatar_player.h"
#include "game/events/event_dispatcher.h"
#include "game/framework/sequence_pool.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/ui/features/equip/equip_one_ctrl.h"
#include "game/ui/main/main_page.h"
#include "game/ui/widgets/scroll_rect_base.h"

namespace game {

class MainUIPageEquip : public MainUIPageBase {
 public:
  static void describe(Fields<MainUIPageEquip>& f);
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;
  void OnLanguageChange() override;

 private:
  struct Total {  // of attack or health, on its way to what it is now
    int shown = 0, target = 0;
    Run run;
  };

  void OnRefresh(const Event&) { Refresh(false); }
  void OnWear(const Event& event);
  void OnPiece(ItemRender& cell);
  void OnSort();

  void Refresh(bool showsOff);  // whether the hero poses with a new weapon
  void ShowWorn(bool showsOff);
  void ShowBag();
  void ShowPatterns();
  void ShowTotals();
  void Count(Total& total, int target, const Ref<Text>& text, const Ref<Image>& arrow);
  static Routine CountUp(Total* total, Ref<Text> text, Ref<Image> arrow);

  Ref<ScrollRectBase> ScrollRectCtrl;  // all of the page scrolls
  Ref<LoopScrollView> EquipScrollView;
  std::vector<Ref<Object>> EquipBGList;  // the places on the hero, by position
  Ref<AvatarPlayer> heroCtrl;
  Ref<Text> TextAttack, TextHp;
  Ref<Image> ImageAtkUp, ImageHpUp;  // show which way they go
  std::vector<Ref<ButtonCtrl>> InfoBtns;
  Ref<ButtonCtrl> ButtonSort, ButtonCombine;
  Ref<Text> TextSort;
  Ref<RedNodeCtrl> CombineRedCtrl;
  Ref<Object> m_noEquipNode;
  Ref<Object> WearCtrlPos;  // where pieces go that are taken off
  Ref<Rect> DownRootRect;   // the patterns, below the bag
  Ref<Object> GridRoot;
  Ref<RewardItemCtrl> CopyItem;

  std::vector<Ref<EquipOneCtrl>> worn;  // one in each place
  Ref<LocalSceneObjectPool> patterns;
  Ref<EquipOneCtrl> flying;
  SequencePool flights;
  Total attack, health;
  int shownLook = -1;
};

}  // namespace game
