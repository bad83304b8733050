// The details of a piece of equipment: its values, the bonuses of its family for each quality, and the cost of the next
// level, with buttons to wear, upgrade and take it apart. Open it with an EquipItemData that the player owns.
#include "game/data/equipment/equip_manager.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/framework/numbers.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_base.h"
#include "game/panels/ui_manager.h"
#include "game/resources/sprite_manager.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"
#include "game/ui/features/equip/equip_details.h"

namespace game {

namespace {

constexpr const char* GuideWear = "EquipInfoButtonWear";

// Only the held amount turns red: with 30 held and a cost of 50, the 30 is red and the "/50" keeps
// its colour.
std::string amount(int held, int cost, bool isShort) {
  return Utils::FormatString(isShort ? "<color=#FF4A4AFF>{0}</color>/{1}" : "{0}/{1}", Utils::FormatNumber(held),
                             Utils::FormatNumber(cost));
}
// The state is read as bits. Coins count as short only if every bit of eNotEnoughCoin is set, and
// other bits do not matter.
bool lacksCoins(int state) { return (state & eNotEnoughCoin) == eNotEnoughCoin; }
bool lacksPatterns(int state) { return state & eNotEnoughScroll; }

int heldPatterns(const EquipItemData& piece) {
  // The manager returns null if there is no entry for these patterns, which counts as none held.
  const EquipScrollOneInfo* held = EquipManager::Instance().TryGetScroll(piece.GetUpgradeItemId());
  return held ? held->Count : 0;
}

// The price of exactly one level, starting from the current one. It is displayed as the cost and
// is also what a single upgrade asks for.
EquipItemData::QuickUpgrade nextLevel(const EquipItemData& piece) {
  const int level = piece.GetLevel();
  return {1, EquipManager::GetLevelUpCost(level), EquipManager::GetLevelUpCostScroll(level)};
}

// The panel keeps only the id of its piece and asks the EquipManager for the piece each time, so
// an upgrade or a loss shows at the next Refresh. Upgrades are requested here, while wearing is
// left to the equipment page through an event.
class EquipInfoUICtrl : public UIBase {
 public:
  static void describe(Fields<EquipInfoUICtrl>& f) {
    f.also<UIBase>().need(FIELDS(EquipInfoUICtrl, ButtonClose, ButtonMask, ButtonWear, ButtonTakeOff, ButtonUpgrade,
                                 QuickUpgradeBtn, ButtonBreakDown, details, TextIsMax, CostRoot, CostGoldText,
                                 CostScrollText, CostScrollIcon));
  }
  void OnInit() override {
    ButtonClose->onClick = ButtonMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    // Both buttons send the same event. The page that receives it looks at whether the piece is
    // worn and so decides between putting on and taking off.
    ButtonWear->onClick = ButtonTakeOff->onClick = Delegate<>::to<&EquipInfoUICtrl::Wear>(this);
    ButtonUpgrade->onClick = Delegate<>::with(this, [this] { Upgrade(false); });
    QuickUpgradeBtn->onClick = Delegate<>::with(this, [this] { Upgrade(true); });
    ButtonBreakDown->onClick = Delegate<>::with(this, [this] {
      if (const EquipItemData* piece = Piece()) UIManager::Instance().OpenUI(WindowID::EquipBreakDownDialog, *piece);
    });
  }
  void OnShow() override {
    const auto* piece = Data<EquipItemData>();
    uniqueId_ = piece ? piece->UniqueId : "";
    // After a change to the equipment, this event is what brings the new values onto the open
    // panel.
    hearWhileOpen(EventType::EquipUI_Refresh, EventDelegate::to<&EquipInfoUICtrl::OnRefresh>(this));
    GuideManager::Instance().PointAt(GuideWear, &ButtonWear->object());
  }
  void OnLanguageChange() override { Refresh(); }
  // Takes back the button given in OnShow, so that the guide does not point at a closed panel.
  void OnClose() override { GuideManager::Instance().PointAt(GuideWear, nullptr); }

 private:
  // The piece in its current state; null if it is gone.
  const EquipItemData* Piece() const { return EquipManager::Instance().TryGetEquip(uniqueId_); }

  void OnRefresh(const Event&) { Refresh(); }
  void Refresh() {
    const EquipItemData* piece = Piece();
    // The piece can go while the panel is open, for example when it is taken apart, and then there
    // is nothing left to show.
    if (!piece || !piece->CfgRow()) return CloseSelf();
    int coins;
    const int state = piece->GetLevelUpState(coins);
    details->Show(*piece);
    // The main action is to put the piece on; if it is worn, to upgrade it.
    ButtonWear->object().setActive(!piece->IsWorn());
    ButtonTakeOff->object().setActive(piece->IsWorn());
    const char* look = piece->IsWorn() ? "UICommon_Button_Yellow" : "UICommon_Button_Green";
    ButtonUpgrade->object().get<Image>()->setSprite(SpriteManager::GetUICommon(look));
    // A piece at level 1 has no button for taking it apart.
    ButtonBreakDown->object().setActive(piece->GetLevel() > 1);
    TextIsMax->setActive(state == eMaxLevel);
    // There is no next level at the maximum, so both upgrade buttons and the cost disappear and
    // ShowCost is not called.
    const bool canGrow = state != eMaxLevel;
    ButtonUpgrade->object().setActive(canGrow);
    QuickUpgradeBtn->object().setActive(canGrow);
    CostRoot->setActive(canGrow);
    if (canGrow) ShowCost(*piece, state);
  }

  void ShowCost(const EquipItemData& piece, int state) {
    const EquipItemData::QuickUpgrade next = nextLevel(piece);
    // Each amount is marked by its own test, so coins and patterns can be red independently of
    // each other.
    CostGoldText->set(amount(VekGame::User()->UserInfo.Gold, next.coins, lacksCoins(state)));
    CostScrollText->set(amount(heldPatterns(piece), next.scrolls, lacksPatterns(state)));
    const ItemRow* pattern = CsvAssistant::GetItemCsv().GetRowByKey(piece.GetUpgradeItemId());
    if (pattern) CostScrollIcon->setSprite(SpriteManager::GetSprite(pattern->atlasId, pattern->iconId));
  }

  // ---- what the player does

  void Wear() {
    // The event carries this panel's own cell, from which the page reads the piece and the
    // starting point of the flight. It is therefore sent before the panel closes.
    EventManager::Dispatcher().PushEvent(EventType::EquipUI_Wear, Ref<EquipOneCtrl>(&details->Cell()));
    CloseSelf();
  }

  // Checks the state again, then either sends the request or shows a tip with the reason. Both
  // outcomes of the request and both shortages are reported to the analytics.
  void Upgrade(bool asOftenAsPossible) {
    using namespace SdkAnalytics;
    const EquipItemData* piece = Piece();
    if (!piece) return;
    // Read before the request, so that the report has the coins from before the payment.
    const int gold = VekGame::User()->UserInfo.Gold;
    // One level is the default, and the reports of a shortage use it for the quick button too.
    EquipItemData::QuickUpgrade cost = nextLevel(*piece);
    int coins;
    const int state = piece->GetLevelUpState(coins);
    if (state == eCanLevelUp) {
      // The quick button replaces the cost of one level by that of several, and cost.levels then
      // goes into the request.
      if (asOftenAsPossible) cost = piece->GetQuickUpgradeCount();
      const EquipUpgrade asked{*piece, cost, asOftenAsPossible, gold};
      // The old level is stored now, because the piece has its new one by the time of the answer.
      // The id is compared because the panel may by then show another piece, which must not
      // celebrate.
      const auto celebrate = whileOpen([this, from = piece->GetLevel(), id = uniqueId_] {
        if (uniqueId_ == id) details->CelebrateLevel(from);
      });
      // The report stands outside whileOpen, so it does not depend on the panel as the celebration
      // does.
      const auto upgraded = [celebrate, asked] {
        Track_Equip_levelUp(asked, Const_Success);
        celebrate();
      };
      const auto failed = [asked](int code) { Track_Equip_levelUp(asked, Const_Fail, std::to_string(code)); };
      EquipManager::Instance().RequestUpgradeEquip(piece->RowId, cost.levels, upgraded, failed);
    } else if (lacksCoins(state)) {
      // Coins are tested first: if patterns are missing as well, the player gets only the tip
      // about coins.
      Track_Equip_levelUp({*piece, cost, asOftenAsPossible, gold}, Const_Fail, Const_GOLD_Not_Enough);
      GameUtils::Tips::Show(ETips::Tips_GoldNotEnough);
    } else if (lacksPatterns(state)) {
      Track_Equip_levelUp({*piece, cost, asOftenAsPossible, gold}, Const_Fail, Const_Scroll_Not_Enough);
      GameUtils::Tips::Show(ETips::Tips_EquipMaterialNotEnough);
    }
  }

  Ref<ButtonCtrl> ButtonClose, ButtonMask, ButtonWear, ButtonTakeOff, ButtonUpgrade, QuickUpgradeBtn, ButtonBreakDown;
  Ref<EquipDetailsCtrl> details;
  Ref<Object> TextIsMax;
  Ref<Object> CostRoot;
  Ref<Text> CostGoldText, CostScrollText;
  Ref<Image> CostScrollIcon;

  std::string uniqueId_;
};

AT_START(registerComponent<EquipInfoUICtrl>("EquipInfoUICtrl"));

}  // namespace
}  // namespace game
