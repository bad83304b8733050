// A piece of equipment with its level, its values, and the bonuses of its family for each quality. Panels include it in
// their cards: <use layout="UI/MainUI/EquipUI/EquipDetails"/>.
#pragma once

#include "game/framework/sequence_pool.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/ui/features/equip/equip_one_ctrl.h"
#include "game/ui/features/equip/stitches.h"

namespace game {

class SkillInfoAttributeOne : public Component {  // the bonus of one quality
 public:
  static void describe(Fields<SkillInfoAttributeOne>& f);
  void Show(std::string_view text, int quality, bool unlocked);

 private:
  Ref<Text> TextAttr;
  Ref<Image> ImageIcon;
  Colour lockedColour, openColour;
};

class EquipDetailsCtrl : public Component {
 public:
  static void describe(Fields<EquipDetailsCtrl>& f);
  void Show(const EquipItemData& piece);
  void CelebrateLevel(int before);  // before: the old level
  EquipOneCtrl& Cell() const { return *cell; }

 protected:
  void created() override;
  void disabled() override { sequences_.Complete(); }

 private:
  void ShowLevel(const EquipItemData& piece, int level);  // also shows the values at that level

  Ref<EquipOneCtrl> cell;
  Ref<Text> TextEquipName, TextQuality, Text_Level, EquipDesctText, TextAttr;
  Ref<Image> ImageAttr, QualityBG;
  Ref<Object> RelicTitleTipText;
  Ref<Object> QualityAttributeParent;  // contains the lines, which are copies of the next member
  Ref<SkillInfoAttributeOne> SkillInfo;
  Ref<StitchesCtrl> stitches;
  Ref<LocalSceneObjectPool> lines_;
  SequencePool sequences_;
};

}  // namespace game
