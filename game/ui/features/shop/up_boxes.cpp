// Parcels in which some pieces are more likely for a while (game/features/shop/up_boxes.h). No server sells them yet,
// so a tap leads to the ordinary parcels.
#include "game/features/shop/up_boxes.h"

#include "game/events/event_type.h"
#include "game/localisation/language_manager.h"
#include "game/panels/gold_text_ctrl.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/time_count_down_ctrl.h"
#include "game/tables/constants.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/shop/selling.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

// The shop section for one type of these parcels. It stores no activity: Activity() looks up the
// open one for BoxType whenever it is needed, so texts and windows follow the manager's current
// data.
class ShopEquipUpBoxCtrl : public ShopItemCtrl {
 public:
  static void describe(Fields<ShopEquipUpBoxCtrl>& f) {
    f.need(FIELDS(ShopEquipUpBoxCtrl, Pieces, Piece, RemainCountPurple, RemainCountDivine, GetOneBtn, GetTenBtn,
                  OneOpenText, TenOpenText, DetailBtn, ShowRateBtn, CountDownCtrl))
        .value(FIELDS(ShopEquipUpBoxCtrl, BoxType));
  }

  void OnInit() override {
    GetOneBtn->onClick = GetTenBtn->onClick = Delegate<>::with(this, [] {
      EventManager::Dispatcher().PushEvent(EventType::GotoShop, std::string(Const::Shop::String_ShopDiamondBoxPanel));
    });
    // The activity is looked up at the tap, not when the handler is set, because OnInit runs once
    // and another activity may be open by then.
    DetailBtn->onClick =
        Delegate<>::with(this, [this] { UIManager::Instance().OpenUI(WindowID::BoxRateDetailPanel_New, Activity()); });
    ShowRateBtn->onClick = Delegate<>::with(
        this, [this] { UIManager::Instance().OpenUI(WindowID::UpBoxRatePanel, GetUpBoxKind(Type()).box); });
  }
  void OnShowView() override {
    std::vector<DropItemData> pieces;
    // The manager gives bare ids, so each piece is listed with an amount of 1.
    for (const int id : boxes().GetUpEquipIds(Activity())) pieces.push_back({id, 1});
    ShowContents(*Pieces, *Piece, pieces);
    // Has to have at least two entries: the cost of one parcel first, then that of ten.
    const std::vector<int> costs = UpBoxDataManager::GetDrawCosts(Activity());
    for (const auto& [text, cost] : {std::pair(OneOpenText, costs[0]), std::pair(TenOpenText, costs[1])}) {
      text->SetCurrencyType(CurrencyType::Diamond);
      // The text lives until the end of this statement, so the view is valid during the call but
      // not after it.
      text->SetValue(std::string_view(std::to_string(cost)));
    }
    // Here the activity is fixed when the countdown starts. Looked up at the end, it could be a
    // different one, and the wrong parcel would be removed.
    CountDownCtrl->ShowTimeCountDown(Box().EndTime, [activity = Activity()] { boxes().RemoveUpBox(activity); });
  }
  // The counts are set here instead of in OnShowView. ShopStack calls this right after OnShowView,
  // so new data from the server reaches them too, and a change of language needs no extra code.
  void OnLanguageRefresh() override {
    RemainCountPurple->set(say("MainUI_Shop_SPromptPurple", Box().PurpleRemain));
    RemainCountDivine->set(say("MainUI_Shop_LargeSPromptPurple", Box().DivineRemain));
  }

 private:
  static UpBoxDataManager& boxes() { return UpBoxDataManager::Instance(); }
  // BoxType is a plain int so that it can be registered as a value field; the cast doesn't check
  // its range.
  UpBoxType Type() const { return UpBoxType(BoxType); }
  int Activity() const { return boxes().GetOpenUpBox(Type()); }
  // Looks the entry up anew on each call, so the result shouldn't be kept across a removal such as
  // the one at the end of the countdown.
  const UpBoxData& Box() const { return boxes().UpBoxDataDic[Activity()]; }

  int BoxType = 0;  // an UpBoxType
  Ref<Object> Pieces;
  Ref<RewardItemCtrl> Piece;  // copied for each piece that is more likely
  Ref<Text> RemainCountPurple, RemainCountDivine;
  Ref<ButtonCtrl> GetOneBtn, GetTenBtn;
  Ref<GoldTextCtrl> OneOpenText, TenOpenText;
  Ref<ButtonCtrl> DetailBtn, ShowRateBtn;
  Ref<TimeCountDownCtrl> CountDownCtrl;
};

AT_START(registerComponent<ShopEquipUpBoxCtrl>("ShopEquipUpBoxCtrl"));

}  // namespace
}  // namespace game
