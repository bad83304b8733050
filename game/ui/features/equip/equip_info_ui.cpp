#include "game/ui/features/equip/equip_info_ui.h"

#include "game/data/user_data.h"
#include "game/equipment/equip_manager.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/numbers.h"
#include "game/framework/vek_game.h"
#include "game/localisation/language_manager.h"
#include "game/net/network_manager.h"
#include "game/resources/sprite_manager.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/ui_neighbours.h"

namespace game {

namespace {

constexpr const char* GuideWear = "EquipInfoButtonWear";

const bool known = registerComponent<EquipInfoUICtrl>("EquipInfoUICtrl") &&
                   registerComponent<SkillInfoAttributeOne>("SkillInfoAttributeOne");

std::string textOf(std::string_view key) { return LanguageManager::Instance().GetLanguageByTID(key); }

std::string amount(int held, int cost, bool isShort) {
  return Utils::FormatString(isShort ? "<color=#FF4A4AFF>{0}</color>/{1}" : "{0}/{1}", Utils::FormatNumber(held),
                             Utils::FormatNumber(cost));
}
bool lacksCoins(int state) { return (state & eNotEnoughCoin) == eNotEnoughCoin; }
bool lacksPatterns(int state) { return state & eNotEnoughScroll; }

void ShowMissing(const Text& price, int itemId, int count) {
  CommonPropsInfoManager::Instance().ShowMissing(*price.object().parent()->rect(), itemId, count);
}

int heldPatterns(const EquipItemData& piece) {
  const EquipScrollOneInfo* held = EquipManager::Instance().TryGetScroll(piece.GetUpgradeItemId());
  return held ? held->Count : 0;
}

EquipItemData::QuickUpgrade nextLevel(const EquipItemData& piece) {
  const int level = piece.GetLevel();
  return {1, EquipManager::GetLevelUpCost(level), EquipManager::GetLevelUpCostScroll(level)};
}

}  // namespace

// ---- a line

void SkillInfoAttributeOne::describe(Fields<SkillInfoAttributeOne>& f) {
  f.need(FIELDS(SkillInfoAttributeOne, TextAttr, ImageIcon))
      .value(FIELDS(SkillInfoAttributeOne, lockedColour, openColour));
}

void SkillInfoAttributeOne::Show(std::string_view text, int quality, bool unlocked) {
  TextAttr->set(text);
  TextAttr->colour = unlocked ? openColour : lockedColour;
  ImageIcon->setSprite(SpriteManager::GetEquipUI(
      Utils::FormatString(unlocked ? "EquipInfoUI_Unlock_{0}" : "EquipInfoUI_Lock_{0}", quality)));
}

// ---- the panel

void EquipInfoUICtrl::describe(Fields<EquipInfoUICtrl>& f) {
  f.also<UIBase>().need(FIELDS(EquipInfoUICtrl, ButtonClose, ButtonMask, ButtonWear, ButtonUpgrade, QuickUpgradeBtn,
                               ButtonBreakDown, cell, TextEquipName, TextQuality, Text_Level, TextWear, EquipDesctText,
                               TextAttr, ImageAttr, QualityBG, TextIsMax, RelicTitleTipText, QualityAttributeParent,
                               SkillInfo, CostRoot, CostGoldText, CostScrollText, CostScrollIcon, QuickGold,
                               QuickScrolls, QuickScrollIcon, m_levelUpEffect));
}

void EquipInfoUICtrl::OnInit() {
  lines = &LocalSceneObjectPool::Create(*QualityAttributeParent->parent());
  lines->CreateCache<SkillInfoAttributeOne>(SkillInfo->object());
  cell->SetButtonEnable(false);
  ButtonClose->onClick = ButtonMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
  ButtonWear->onClick = Delegate<>::to<&EquipInfoUICtrl::Wear>(this);
  ButtonUpgrade->onClick = Delegate<>::with(this, [this] { Upgrade(false); });
  QuickUpgradeBtn->onClick = Delegate<>::with(this, [this] { Upgrade(true); });
  ButtonBreakDown->onClick = Delegate<>::with(this, [this] {
    if (const EquipItemData* piece = Piece()) UIManager::Instance().OpenUI(WindowID::EquipBreakDownDialog, *piece);
  });
}

void EquipInfoUICtrl::OnShow() {
  const auto* piece = Data<EquipItemData>();
  uniqueId = piece ? piece->UniqueId : "";
  uiNeighbours().guideTarget(GuideWear, &ButtonWear->object());
}

void EquipInfoUICtrl::OnClose() {
  sequences.Complete();
  CommonPropsInfoManager::Instance().HideTipsBubble();
  uiNeighbours().guideTarget(GuideWear, nullptr);
}

const EquipItemData* EquipInfoUICtrl::Piece() const { return EquipManager::Instance().TryGetEquip(uniqueId); }

void EquipInfoUICtrl::Refresh() {
  const EquipItemData* piece = Piece();
  if (!piece || !piece->CfgRow()) return CloseSelf();
  int coins;
  const int state = piece->GetLevelUpState(coins);
  const EquipItemData::Attributes gives = piece->GetAttributes();

  cell->Init(*piece);
  cell->ShowLevel(false);
  TextEquipName->set(piece->GetName());
  TextQuality->set(piece->GetQualityName());
  EquipDesctText->set(piece->GetDesc());
  Text_Level->set(
      Utils::FormatString("{0}: {1}/{2}", textOf("EquipInfoLevel"), piece->GetLevel(), piece->GetMaxLevel()));
  TextAttr->set(Utils::FormatString("+{0}", gives.Ap > 0 ? gives.Ap : gives.MaxHp));
  ImageAttr->setSprite(SpriteManager::GetEquipUI(gives.Ap > 0 ? "EquipUI_Atk" : "EquipUI_Hp"));
  TextWear->set(textOf(piece->IsWorn() ? "EquipUI_ButtonUnwear" : "EquipUI_ButtonWear"));
  const ColorQualityRow* colours = CsvAssistant::GetColorQualityCsv().GetRowByKey(piece->GetQuality());
  if (colours) QualityBG->setSprite(SpriteManager::GetEquipUI(colours->equipTitleBgName));

  RelicTitleTipText->setActive(piece->GetRank() > 0);
  ButtonBreakDown->object().setActive(piece->GetLevel() > 1);
  TextIsMax->setActive(state == eMaxLevel);
  for (const auto& button : {ButtonUpgrade, QuickUpgradeBtn}) {
    button->object().setActive(state != eMaxLevel);
    button->SetGray(state != eCanLevelUp);  // and tells what is missing when it is pressed
  }
  ShowCost(*piece, state);
  ShowSkills(*piece);
}

void EquipInfoUICtrl::ShowCost(const EquipItemData& piece, int state) {
  CostRoot->setActive(state != eMaxLevel);
  if (state == eMaxLevel) return;
  const EquipItemData::QuickUpgrade next = nextLevel(piece);
  const EquipItemData::QuickUpgrade all = state == eCanLevelUp ? piece.GetQuickUpgradeCount() : next;
  CostGoldText->set(amount(VekGame::User()->UserInfo.Gold, next.coins, lacksCoins(state)));
  CostScrollText->set(amount(heldPatterns(piece), next.scrolls, lacksPatterns(state)));
  QuickGold->SetValue(Utils::FormatNumber(all.coins));
  QuickScrolls->SetValue(Utils::FormatNumber(all.scrolls));
  const ItemRow* pattern = CsvAssistant::GetItemCsv().GetRowByKey(piece.GetUpgradeItemId());
  for (const auto& icon : {CostScrollIcon, QuickScrollIcon}) {
    if (pattern) icon->setSprite(SpriteManager::GetSprite(pattern->atlasId, pattern->iconId));
  }
}

void EquipInfoUICtrl::ShowSkills(const EquipItemData& piece) {
  lines->Collect<SkillInfoAttributeOne>();
  for (const auto& [quality, text] : CsvAssistant::GetEquipCfgCsv().GetAllQualityList(piece.EquipId)) {
    SkillInfoAttributeOne& line = *lines->DeQueue<SkillInfoAttributeOne>();
    line.object().setParent(QualityAttributeParent.get());
    line.Show(LanguageManager::Instance().GetLanguageByID(text), quality, piece.GetQuality() >= quality);
  }
}

// ---- what the player does

void EquipInfoUICtrl::Wear() {
  VekGame::Event().PushEvent(EventType::EquipUI_Wear, cell);
  CloseSelf();
}

void EquipInfoUICtrl::Upgrade(bool asOftenAsPossible) {
  using namespace SdkAnalytics;
  const EquipItemData* piece = Piece();
  if (!piece) return;
  const int gold = VekGame::User()->UserInfo.Gold;
  EquipItemData::QuickUpgrade cost = nextLevel(*piece);
  int coins;
  const int state = piece->GetLevelUpState(coins);
  if (state == eCanLevelUp) {
    if (asOftenAsPossible) cost = piece->GetQuickUpgradeCount();
    const EquipUpgrade asked{*piece, cost, asOftenAsPossible, gold};
    const auto upgraded = [self = Ref<EquipInfoUICtrl>(this), asked](const EquipItemData* piece) {
      Track_Equip_levelUp(asked, Const_Success);
      VekGame::Event().PushEvent(EventType::EquipUI_Refresh);
      VekGame::Event().PushEvent(EventType::UIMain_UpdateRedNode);
      if (self && self->IsOpen()) self->OnUpgraded(piece);
    };
    const auto failed = [asked](int code) {
      Track_Equip_levelUp(asked, Const_Fail, std::to_string(code));
      NetworkManager::TryLogin();  // the level may have come all the same, when only the answer was lost
    };
    EquipManager::Instance().RequestUpgradeEquip(piece->RowId, cost.levels, upgraded, failed);
  } else if (lacksCoins(state)) {
    Track_Equip_levelUp({*piece, cost, asOftenAsPossible, gold}, Const_Fail, Const_GOLD_Not_Enough);
    ShowMissing(*CostGoldText, int(CurrencyType::Gold), coins - gold);
  } else if (lacksPatterns(state)) {
    Track_Equip_levelUp({*piece, cost, asOftenAsPossible, gold}, Const_Fail, Const_Scroll_Not_Enough);
    ShowMissing(*CostScrollText, piece->GetUpgradeItemId(), cost.scrolls - heldPatterns(*piece));
  }
}

void EquipInfoUICtrl::OnUpgraded(const EquipItemData* upgraded) {
  if (!upgraded || upgraded->UniqueId != uniqueId) return;  // another piece is shown by now
  Refresh();
  sequences.Complete();
  const auto bounce = [this](Object& shown, float wait, float scale, float time) {
    sequences.Get().wait(wait).append(scaleTo(&shown, scale, time)).append(scaleTo(&shown, 1, time)).real();
  };
  bounce(*cell->object().parent(), 0, 1.2f, 0.2f);
  bounce(Text_Level->object(), 0.3f, 1.1f, 0.15f);
  bounce(*TextAttr->object().parent(), 0.3f, 1.2f, 0.15f);
  m_levelUpEffect->play("FlashBomb");
}

}  // namespace game
