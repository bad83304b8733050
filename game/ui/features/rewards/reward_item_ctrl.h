// The cell that shows an item with its count, for everything that the player wins or pays:
//
//   cell->SetData({ItemGoldId, 500});
//   cell->OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
//
// Panels keep a hidden one as a template and copy it. In the layout, only the icon and its frame are mandatory.
#pragma once

#include "game/data/item_data.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"

namespace game {

class RewardItemCtrl : public Component {
 public:
  static void describe(Fields<RewardItemCtrl>& f);
  Calls<RewardItemCtrl&> OnClickAction;
  Ref<game::RedNodeCtrl> RedNodeCtrl;  // controlled by the panel

  void SetData(const DropItemData& reward);
  const DropItemData& RewardData() const { return reward_; }

  void SetIcon(const Picture& icon) { fgImage->setSprite(icon); }
  void SetItemOutImage(const Picture& frame);
  void SetCountString(std::string_view text);
  void ShowCornerText(std::string_view text);  // empty: hidden
  void ShowEquipBetter(bool better);           // better than the worn piece
  void SetRootVisible(bool visible) { scaleRoot->setActive(visible); }
  void SetButtonEnable(bool enable);
  void SetTouchEnable(bool enable) { bgImage->touch = enable; }

  void SetPlayToScale(float scale) { playToScale = scale; }
  void PlayScaleAnim(float duration = 0.18f);       // grows from zero
  void PlayScaleAnim(Curve curve, float duration);  // the curve is also used for later calls

 protected:
  void created() override;

 private:
  void ShowEquip();
  void SetRank(int rank);

  Ref<Object> scaleRoot;
  Ref<Image> fgImage, bgImage;  // the icon and its frame
  Ref<Image> itemOutImage, subImage, Image_Better, RankIcon;
  Ref<Image> EquipTypeParent, EquipType;  // the part of the body that it is for
  Ref<Image> ImageQualityGrade;           // its grade within the quality
  Ref<Text> TextQualityGrade, countText, CornerText;
  Ref<Object> EquipTextRoot, CornerRoot;
  Ref<Text> EquipTextQuality, EquipTextName;
  Ref<ButtonCtrl> ClickButton;

  bool ifShowBack = true, ifShowNameTextColor = true;
  Curve scaleCurve;
  float playToScale = 1;
  Colour nameColour_;  // from the layout
  DropItemData reward_;
};

}  // namespace game
