// A piece of equipment with its level, its values, and the bonuses of its family for each quality. Panels include it in
// their cards: <use layout="UI/MainUI/EquipUI/EquipDetails"/>.
#pragma once

#include "engine/anim/clips.h"
#include "game/framework/sequence_pool.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/ui/features/equip/equip_one_ctrl.h"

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
  void ShowGiven(int level);  // the value of the piece at that level

  Ref<EquipOneCtrl> cell;
  Ref<Text> TextEquipName, TextQuality, Text_Level, EquipDesctText, TextAttr;
  Ref<Image> ImageAttr, QualityBG;
  Ref<Object> RelicTitleTipText;
  Ref<Object> QualityAttributeParent;  // contains the lines, which are copies of the next member
  Ref<SkillInfoAttributeOne> SkillInfo;
  std::vector<Ref<Clips>> Effects;  // of an upgrade
  Ref<LocalSceneObjectPool> lines_;
  SequencePool sequences_;
};

}  // namespace game
