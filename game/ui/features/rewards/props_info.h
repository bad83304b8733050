// What an item is: a bubble above its cell with its name and what it is good for, until anything is touched.
//
//   CommonPropsInfoManager::Instance().ShowPropsInfo(*cell->object().rect(), itemId);
#pragma once

#include "engine/text/text.h"
#include "game/data/item_data.h"
#include "game/framework/scene_singleton.h"
#include "game/panels/ui_base.h"

namespace game {

class RewardItemCtrl;

class TipsBubblePanelCtrl : public UIBase {
 public:
  static void describe(Fields<TipsBubblePanelCtrl>& f);
  void Show(const Rect& rect, std::string_view title, std::string_view content);

 private:
  Ref<Rect> Root;        // the bubble, whose place is in the middle of its lower edge
  Ref<Rect> ImageArrow;  // below it, points at the cell
  Ref<Text> TextName, TextInfo;
};

class CommonPropsInfoManager : public MonoSceneSingleton<CommonPropsInfoManager> {
 public:
  void ShowPropsInfo(const Rect& rect, int itemId);
  void ShowTipsBubble(const Rect& rect, std::string_view title, std::string_view content);
  void HideTipsBubble();
  static void ShowReward(RewardItemCtrl& cell);  // for cells whose owner wants nothing else

 protected:
  void frame(float) override;

 private:
  Ref<Object> shown_, closed_;  // whose bubble is up, and whose went with the last touch
};

// What is in something, a copy of the cell for each; a tap tells more about it. Where they come one by one, each is
// added when its time has come.
RewardItemCtrl& AddContent(Object& parent, const RewardItemCtrl& cell, const DropItemData& item);
void ShowContents(Object& parent, const RewardItemCtrl& cell, const std::vector<DropItemData>& items);

}  // namespace game
