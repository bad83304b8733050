/*
 * Fills a cell with the picture, count and name of an item, and with quality, rank and grade if it
 * is equipment. SetData() first resets the optional parts and then lets ShowEquip() add what
 * equipment needs, so a cell can be filled again with a different item. The show() helpers let
 * layouts leave out parts and hide those without content. Whatever a panel sets itself, such as a
 * corner text or its own count, has to come after SetData().
 */
#include "game/ui/features/rewards/reward_item_ctrl.h"

#include "engine/anim/sequence.h"
#include "game/data/equipment/equip_item.h"
#include "game/framework/glog.h"
#include "game/framework/numbers.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"

namespace game {

namespace {

AT_START(registerComponent<RewardItemCtrl>("RewardItemCtrl"));

// Shows the picture in this part. Hides the part if there is no picture.
void show(const Ref<Image>& part, const Picture& picture) {
  if (!part) return;
  part->object().setActive(bool(picture));
  if (picture) part->setSprite(picture);
}
void show(const Ref<Text>& part, std::string_view text) {
  if (!part) return;
  part->object().setActive(!text.empty());
  part->set(text);
}

Picture pictureOf(const SpriteName& sprite) {
  // An empty name gives an empty picture, with which show() hides the part.
  return sprite.name.empty() ? Picture() : SpriteManager::GetSprite(sprite.atlas, sprite.name);
}

}  // namespace

void RewardItemCtrl::describe(Fields<RewardItemCtrl>& f) {
  // The parts under maybe() can be null, so code that uses them has to check first.
  f.need(FIELDS(RewardItemCtrl, scaleRoot, fgImage, bgImage))
      .maybe(FIELDS(RewardItemCtrl, itemOutImage, subImage, Image_Better, RankIcon, EquipTypeParent, EquipType,
                    ImageQualityGrade, TextQualityGrade, countText, CornerText, CornerRoot, EquipTextRoot,
                    EquipTextQuality, EquipTextName, ClickButton, RedNodeCtrl))
      .value(FIELDS(RewardItemCtrl, ifShowBack, ifShowNameTextColor, scaleCurve, playToScale));
}

void RewardItemCtrl::created() {
  // Reads OnClickAction at the time of the click, so a panel can set it after the cell is created.
  if (ClickButton) ClickButton->onClick = Delegate<>::with(this, [this] { OnClickAction(*this); });
  // SetData() goes back to this colour, because ShowEquip() may have painted the name in that of a
  // quality.
  if (EquipTextName) nameColour_ = EquipTextName->colour;
}

// ---- content

void RewardItemCtrl::SetData(const DropItemData& reward) {
  // Stored first, as ShowEquip() reads the id from it.
  reward_ = reward;
  const int id = reward.DropId;
  const ItemLook look = GetIconSprites(id);
  const Picture icon = pictureOf(look.icon), frame = pictureOf(look.background);
  if (!icon) GLog::LogError("RewardItem == there is no picture for {0}", id);
  if (!frame) GLog::LogError("RewardItem == there is no frame for {0}", id);
  // Without a new picture, the cell keeps the one it had; the log tells which item is affected.
  if (icon) fgImage->setSprite(icon);
  if (frame) bgImage->setSprite(frame);
  bgImage->setEnabled(ifShowBack);
  show(EquipTypeParent, pictureOf(look.partBackground));
  show(EquipType, pictureOf(look.partBadge));

  const ItemType type = GetItemType(id);
  const bool isEquip = type == ItemType::eEquip;
  // Equipment shows no count, and neither does an item with a count of zero or less.
  const bool hasCount = !isEquip && reward.DropCount > 0;
  show(countText, hasCount ? Utils::FormatString("x {0}", Utils::FormatNumber(reward.DropCount)) : "");
  if (subImage) subImage->object().setActive(ItemKindUtil::IsEquipSoul(id));
  if (EquipTextRoot) EquipTextRoot->setActive(isEquip || type == ItemType::eCurrency);
  show(EquipTextName, VornethOutside::DailyStoreNames::GetItemName(id));
  if (EquipTextName) EquipTextName->colour = nameColour_;
  show(EquipTextQuality, "");
  // From here on, clears what the previous item or the panel may have left, before ShowEquip()
  // sets it anew.
  show(ImageQualityGrade, {});
  SetRank(0);
  ShowEquipBetter(false);
  ShowCornerText("");
  if (isEquip) ShowEquip();
}

void RewardItemCtrl::ShowEquip() {
  EquipItemData piece;
  piece.EquipId = reward_.DropId;
  const int quality = piece.GetQuality();
  const Colour colour = EquipItemDataExpand::GetQualityColor(quality);
  show(EquipTextQuality, piece.GetQualityName());
  if (EquipTextQuality) EquipTextQuality->colour = colour;
  if (EquipTextName && ifShowNameTextColor) EquipTextName->colour = colour;
  SetRank(piece.GetRank());

  const EquipQualityCfgRow* step = CsvAssistant::GetEquipQualityCfgCsv().GetRowByKey(quality);
  const ColorQualityRow* colours = CsvAssistant::GetColorQualityCsv().GetRowByKey(quality);
  // Without a grade of at least 1, the picture of the grade stays hidden, as SetData() left it.
  if (!step || !colours || step->quality_add < 1) return;
  show(ImageQualityGrade, SpriteManager::GetEquipUI(colours->equipGradeName));
  show(TextQualityGrade, std::to_string(step->quality_add));
}

void RewardItemCtrl::SetRank(int rank) {
  // The number is padded to two digits: rank 3 gives UICommon_RankIcon_03. Rank 0 hides the icon.
  show(RankIcon,
       rank > 0 ? SpriteManager::GetUICommon(Utils::FormatString("UICommon_RankIcon_{0:D2}", rank)) : Picture());
}

void RewardItemCtrl::SetItemOutImage(const Picture& frame) { show(itemOutImage, frame); }
void RewardItemCtrl::SetCountString(std::string_view text) { show(countText, text); }
void RewardItemCtrl::ShowCornerText(std::string_view text) {
  show(CornerText, text);
  // The root is switched separately, so that no empty corner remains when there is no text.
  if (CornerRoot) CornerRoot->setActive(!text.empty());
}
void RewardItemCtrl::ShowEquipBetter(bool better) {
  if (Image_Better) Image_Better->object().setActive(better);
}
void RewardItemCtrl::SetButtonEnable(bool enable) {
  if (ClickButton) ClickButton->SetEnable(enable);
}

// ---- animation

void RewardItemCtrl::PlayScaleAnim(Curve curve, float duration) {
  // Replaces the curve from the layout for good.
  scaleCurve = std::move(curve);
  PlayScaleAnim(duration);
}

void RewardItemCtrl::PlayScaleAnim(float duration) {
  // A second call during the animation starts again from zero instead of running beside the first.
  // This finds the earlier one through target(this) below.
  killTweens(this);
  scaleRoot->setScale(vec3(0));
  Tween grow = scaleTo(scaleRoot, playToScale, duration);
  if (!scaleCurve.keys.empty()) grow.ease(scaleCurve);
  sequence().append(std::move(grow)).real().target(this);
}

}  // namespace game
