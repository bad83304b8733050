// What the player lacks and where to get it: one line for each source. UIManager::ShowMaterialNeeded() opens it with
// a MaterialNeededData.
#include "game/data/rules/player_rules.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/system_unlock.h"
#include "game/features/shop/store.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/tables/choices.h"
#include "game/tables/item.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

struct FoundAt {
  int type;            // an ItemSource
  SystemType feature;  // the feature that must be unlocked; None: always available
  void (*go)();
};
// Looked up by type, so the order doesn't matter. The shop and page entries only send an event;
// the main screen answers it by closing what lies above and changing the tab.
constexpr FoundAt sources[] = {
    {ItemSource::Diamonds, SystemType::Page_Shop,
     [] { EventManager::Dispatcher().PushEvent(EventType::GotoShop, "ShopPurchaseDiamondPanel"); }},
    {ItemSource::Gold, SystemType::Page_Shop,
     [] { EventManager::Dispatcher().PushEvent(EventType::GotoShop, "ShopDiamondToCoinPanel"); }},
    {ItemSource::Chapter, SystemType::None,
     [] { EventManager::Dispatcher().PushEvent(EventType::UIMain_JumpToIndex, int(MainPageIndex::eBattle)); }},
    {ItemSource::Sparks, SystemType::None,
     [] { UIManager::Instance().OpenUI(WindowID::PowerBuyPanel, PowerBuyPanelData()); }},
    {ItemSource::Trials, SystemType::Page_Challenge,
     [] { EventManager::Dispatcher().PushEvent(EventType::UIMain_JumpToIndex, int(MainPageIndex::eChallenge)); }},
};

// One line of the list. Init ties it to a source, and its text follows only with OnLanguageChange.
class JumpCellCtrl : public Component {
 public:
  static void describe(Fields<JumpCellCtrl>& f) { f.need(FIELDS(JumpCellCtrl, Describe, JumpBtn)); }

  void Init(int type, std::function<void()> leave) {
    type_ = type;
    const auto source = std::ranges::find(sources, type, &FoundAt::type);
    JumpBtn->object().setActive(source != std::end(sources));  // the others are only named
    if (source == std::end(sources)) return;
    // The iterator points into the constant table and so outlives Init. Whether the feature is
    // unlocked is tested at the click, not when the line is made. If it is locked, the message
    // appears and the window stays open; otherwise the window closes first and the jump follows.
    JumpBtn->onClick = Delegate<>::with(this, [source, leave = std::move(leave)] {
      const SystemUnlock& features = SystemUnlock::Instance();
      if (source->feature != SystemType::None && !features.IsUnlock(source->feature)) {
        return GameUtils::Tips::ShowTipsInfo(features.GetLockText(source->feature));
      }
      leave();
      source->go();
    });
  }
  // The number of the source is part of the text's key: type 3 would give
  // PopMaterialNeededPanelCtrl_Jump_3.
  void OnLanguageChange() { Describe->set(say(Utils::FormatString("PopMaterialNeededPanelCtrl_Jump_{0}", type_))); }

 private:
  Ref<Text> Describe;
  Ref<ButtonCtrl> JumpBtn;
  int type_ = 0;
};

// Picks one item out of those given and lists its sources. OnShow chooses the item and makes the
// lines, and OnLanguageChange fills in the texts for both.
class PopMaterialNeededPanelCtrl : public UIBase {
 public:
  static void describe(Fields<PopMaterialNeededPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(PopMaterialNeededPanelCtrl, Title, MatDescribe, RewardItem, CloseBtn, Button_Mask,
                                 JumpCellModel, JumpCellParent));
  }

  void OnInit() override {
    CloseBtn->onClick = Button_Mask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    RewardItem->OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
  }

  // Lines from the last opening are removed first, or they would pile up. If no new data is given,
  // the data from before is used again.
  void OnShow() override {
    destroyChildren(*JumpCellParent);
    item_ = nullptr;
    if (const auto* given = Data<MaterialNeededData>()) data_ = *given;
    for (const DropItemData& one : data_.Items) {
      const ItemRow* row = CsvAssistant::GetItemCsv().GetRowByKey(one.DropId);
      // The lowest ProriteLevel wins, and the first item at that level: with 3, 1 and 1 it is the
      // second one. Ids without a row are passed over.
      if (row && (!item_ || row->ProriteLevel < item_->ProriteLevel)) item_ = row;
    }
    // item_ stays null here, which OnLanguageChange checks.
    if (!item_) return GLog::LogError("Show PopMaterialNeededPanel Fail,Do Not Get ItemData");
    RewardItem->SetData({item_->id, 0});
    for (const int type : item_->JumpType) {
      // Without a store there are no diamonds to buy, so that line is left out.
      if (type == ItemSource::Diamonds && !hasStore()) continue;
      JumpCellCtrl& cell = *copy(JumpCellModel->object(), JumpCellParent.get()).get<JumpCellCtrl>();
      // The copy is switched on by itself, so the model can stay hidden.
      cell.object().setActive(true);
      cell.Init(type, [this] {
        // Copied before the window closes, so that nothing of the panel is needed after CloseSelf.
        // The caller's OnJump, if there is one, runs between the closing and the jump.
        const auto leave = data_.OnJump;
        CloseSelf();
        if (leave) leave();
      });
    }
  }

  void OnLanguageChange() override {
    if (!item_) return;
    Title->set(say("PopMaterialNeededTitle", say(item_->item_name)));
    MatDescribe->set(say(Utils::FormatString("PopMaterialNeeded_desc_{0}", item_->id), data_.MissingCount));
    for (JumpCellCtrl* cell : JumpCellParent->allBelow<JumpCellCtrl>()) cell->OnLanguageChange();
  }

 private:
  Ref<Text> Title, MatDescribe;
  Ref<RewardItemCtrl> RewardItem;
  Ref<ButtonCtrl> CloseBtn, Button_Mask;
  Ref<JumpCellCtrl> JumpCellModel;  // copied for each source
  Ref<Object> JumpCellParent;
  // A copy, kept for the clicks and language changes that come after OnShow.
  MaterialNeededData data_;
  const ItemRow* item_ = nullptr;  // the item that is shown
};

// The panel is registered only if registering its line has succeeded, as && stops at the first
// false.
AT_START(registerComponent<JumpCellCtrl>("JumpCellCtrl") &&
         registerComponent<PopMaterialNeededPanelCtrl>("PopMaterialNeededPanelCtrl"));

}  // namespace
}  // namespace game
