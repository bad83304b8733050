// All about a piece of equipment: what it gives, what its family learns with each quality, what the next level costs.
// Here it is worn, taken off, upgraded and taken apart. Opened with an EquipItemData that the player owns.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/framework/sequence_pool.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/ui/features/equip/equip_one_ctrl.h"
#include "game/ui/framework/gold_text_ctrl.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class SkillInfoAttributeOne : public Component {  // what a quality adds
 public:
  static void describe(Fields<SkillInfoAttributeOne>& f);
  void Show(std::string_view text, int quality, bool unlocked);

 private:
  Ref<Text> TextAttr;
  Ref<Image> ImageIcon;
  Colour lockedColour, openColour;
};

class EquipInfoUICtrl : public UIBase {
 public:
  static void describe(Fields<EquipInfoUICtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override { Refresh(); }
  void OnClose() override;

 private:
  const EquipItemData* Piece() const;  // as it is now; none when it has gone
  void Refresh();
  void OnRefresh(const Event&) { Refresh(); }
  void ShowCost(const EquipItemData& piece, int state);
  void ShowSkills(const EquipItemData& piece);
  void Wear();
  void Upgrade(bool asOftenAsPossible);
  void CelebrateLevel();

  Ref<ButtonCtrl> ButtonClose, ButtonMask, ButtonWear, ButtonUpgrade, QuickUpgradeBtn, ButtonBreakDown;
  Ref<EquipOneCtrl> cell;
  Ref<Text> TextEquipName, TextQuality, Text_Level, TextWear, EquipDesctText, TextAttr;
  Ref<Image> ImageAttr, QualityBG;
  Ref<Object> TextIsMax, RelicTitleTipText;
  Ref<Object> QualityAttributeParent;  // of the lines, which are copies of this one:
  Ref<SkillInfoAttributeOne> SkillInfo;
  Ref<Object> CostRoot;
  Ref<Text> CostGoldText, CostScrollText;
  Ref<GoldTextCtrl> QuickGold, QuickScrolls;  // of all levels that he can pay
  Ref<Image> CostScrollIcon, QuickScrollIcon;
  Ref<Clips> m_levelUpEffect;

  std::string uniqueId;
  Ref<LocalSceneObjectPool> lines;
  SequencePool sequences;
};

}  // namespace game
