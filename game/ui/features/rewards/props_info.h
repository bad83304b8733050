// Explains an item: a bubble above its cell, or below it if there is no room, with name and description. It closes with
// the next touch.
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
  void PopIn();

 private:
  Ref<Rect> Root;        // the bubble; its position is the middle of the edge beside the cell
  Ref<Rect> ImageArrow;  // on that edge; points at the cell
  Ref<Text> TextName, TextInfo;
};

class CommonPropsInfoManager : public MonoSceneSingleton<CommonPropsInfoManager> {
 public:
  void ShowPropsInfo(const Rect& rect, int itemId);
  void ShowTipsBubble(const Rect& rect, std::string_view title, std::string_view content);
  void PopUpTipsBubble(const Rect& rect, std::string_view title, std::string_view content);  // with an animation
  void HideTipsBubble();
  bool IsExplaining(const Object& cell) const;   // its bubble is open
  static void ShowReward(RewardItemCtrl& cell);  // a click handler for cells

 protected:
  void frame(float) override;

 private:
  Ref<Object> shown_;  // the cell whose bubble is open
};

// Show the content of something, with a copy of the cell for each item; a tap explains the item. Use AddContent to add
// items one by one.
RewardItemCtrl& AddContent(Object& parent, const RewardItemCtrl& cell, const DropItemData& item);
void ShowContents(Object& parent, const RewardItemCtrl& cell, const std::vector<DropItemData>& items);

}  // namespace game
