// The cell that shows an item with its count, wherever something is won or paid:
//
//   cell->SetData({ItemGoldId, 500});
//   cell->OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
//
// Panels keep a hidden one and make copies of it. The layout may leave out any part but the icon and its frame.
#pragma once

#include "game/data/item_data.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"

namespace game {

class RewardItemCtrl : public Component {
 public:
  static void describe(Fields<RewardItemCtrl>& f);
  Calls<RewardItemCtrl&> OnClickAction;
  Ref<game::RedNodeCtrl> RedNodeCtrl;  // for its owner

  void SetData(const DropItemData& reward);
  const DropItemData& RewardData() const { return m_reward; }

  void SetIcon(const Picture& icon) { fgImage->setSprite(icon); }
  void SetItemOutImage(const Picture& frame);
  void SetCountString(std::string_view text);
  void ShowCornerText(std::string_view text);  // empty: none
  void ShowEquipBetter(bool better);           // than what is worn
  void SetRootVisible(bool visible) { scaleRoot->setActive(visible); }
  void SetButtonEnable(bool enable);
  void SetTouchEnable(bool enable) { bgImage->touch = enable; }

  void SetPlayToScale(float scale) { playToScale = scale; }
  void PlayScaleAnim(float duration = 0.18f);       // grows out of nothing
  void PlayScaleAnim(Curve curve, float duration);  // the curve stays for later times

 protected:
  void created() override;

 private:
  void ShowEquip();
  void SetRank(int rank);

  Ref<Object> scaleRoot;
  Ref<Image> fgImage, bgImage;  // the icon and its frame
  Ref<Image> itemOutImage, subImage, Image_Better, RankIcon;
  Ref<Image> EquipTypeParent, EquipType;  // which part of the hero wears it
  Ref<Image> ImageQualityGrade;           // how far it is within its quality
  Ref<Text> TextQualityGrade, countText, CornerText;
  Ref<Object> EquipTextRoot, CornerRoot;
  Ref<Text> EquipTextQuality, EquipTextName;
  Ref<ButtonCtrl> ClickButton;

  bool ifShowBack = true, ifShowNameTextColor = true;
  Curve scaleCurve;
  float playToScale = 1;
  Colour nameColour;  // as the layout has it
  DropItemData m_reward;
};

}  // namespace game
