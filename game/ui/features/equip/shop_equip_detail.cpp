// Details of equipment that the player doesn't own, in the state in which it would be received: one piece, which may be
// chosen or bought here, or the featured pieces of an equipment box, with a tab for each.
#include "game/data/rules/items.h"
#include "game/panels/gold_text_ctrl.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/tables/shop.h"
#include "game/ui/features/equip/equip_details.h"
#include "game/ui/features/rewards/gift_data.h"

namespace game {

namespace {

class ShopEquipDetailCtrl : public UIBase {  // open it with a ShopEquipDetailArgs
 public:
  static void describe(Fields<ShopEquipDetailCtrl>& f) {
    f.also<UIBase>().need(FIELDS(ShopEquipDetailCtrl, ButtonClose, ButtonMask, details, ButtonConfirm, Button_Buy,
                                 m_buyCurrency, soldOutNode));
  }

  // The handlers read args_ at the press, so wiring them once here serves whatever offer OnShow
  // has stored since.
  void OnInit() override {
    ButtonClose->onClick = ButtonMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    ButtonConfirm->onClick = Delegate<>::with(this, [this] { Answer(args_.OnSelect); });
    Button_Buy->onClick = Delegate<>::with(this, [this] { Answer(args_.OnBuy); });
  }

  void OnShow() override {
    // Without data args_ stays as OnClose left it, empty, so no earlier offer comes back.
    if (const auto* given = Data<ShopEquipDetailArgs>()) args_ = *given;
    // Buying takes an offer, a handler and stock. An offer that lacks OnBuy therefore shows
    // soldOutNode as well, even if SoldOut is false; outside BuyEquip both stay hidden.
    const bool isOffer = args_.Mode == ShopEquipDetailMode::BuyEquip, canBuy = isOffer && args_.OnBuy && !args_.SoldOut;
    ButtonConfirm->object().setActive(bool(args_.OnSelect));
    Button_Buy->object().setActive(canBuy);
    soldOutNode->setActive(isOffer && !canBuy);
    m_buyCurrency->SetCurrencyType(args_.PriceCurrency);
    m_buyCurrency->SetValue(args_.Price);
    m_buyCurrency->UseTextRed();
  }
  // Nothing else in this class fills the details, and it needs the EquipId that OnShow has put
  // into args_.
  void OnLanguageChange() override { details->Show(ExamplePiece(args_.EquipId)); }
  void OnClose() override { args_ = {}; }

 private:
  // The guarded close is made before the action runs, because the action may itself close this
  // panel. An empty action just closes it.
  void Answer(const std::function<void()>& action) {
    const auto close = whileOpen([this] { CloseSelf(); });
    if (const auto act = action) act();  // a copy, since closing clears the member
    close();
  }

  Ref<ButtonCtrl> ButtonClose, ButtonMask, ButtonConfirm, Button_Buy;
  Ref<EquipDetailsCtrl> details;
  Ref<GoldTextCtrl> m_buyCurrency;
  Ref<Object> soldOutNode;
  ShopEquipDetailArgs args_;
};

// The tabs are built once, in OnInit, and tabs_[i] belongs to featured_[i]. Select relies on this
// when it uses one index for both.
class ShopBoxEquipDetailsUIPanelCtrl : public UIBase {  // open it with the id of an EquipmentBox row
 public:
  static void describe(Fields<ShopBoxEquipDetailsUIPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(ShopBoxEquipDetailsUIPanelCtrl, ButtonClose, ButtonMask, details, Tab, Tabs));
  }

  void OnInit() override {
    ButtonClose->onClick = ButtonMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    const int* box = Data<int>();
    const EquipmentBoxRow* row = box ? CsvAssistant::GetEquipmentBoxCsv().GetRowByKey(*box) : nullptr;
    // A missing id or an unknown row leaves featured_ empty: no tab is made, and Select returns at
    // once.
    if (row) featured_ = row->UpEquipsID;
    for (size_t i = 0; i < featured_.size(); ++i) {
      ButtonCtrl& tab = *copy(Tab->object(), Tabs.get()).get<ButtonCtrl>();
      const SpriteName icon = GetIconSprites(featured_[i]).icon;
      tab.object().setActive(true);
      tab.object().find("Icon")->get<Image>()->setSprite(icon.atlas, icon.name);
      // The index is captured by value, since i moves on while the handler stays.
      tab.onClick = Delegate<>::with(this, [this, i] { Select(i); });
      tabs_.emplace_back(&tab);
    }
  }
  // Selecting the current tab again renews its texts. As current_ starts at 0, the first piece is
  // the one shown until a tab is pressed.
  void OnLanguageChange() override { Select(current_); }

 private:
  void Select(size_t tab) {
    if (tab >= featured_.size()) return;
    current_ = tab;
    // Goes through all tabs, not just the new one, so that the tab chosen before loses its "On"
    // mark and its icon shrinks from 1.2 back to 1.
    for (size_t i = 0; i < tabs_.size(); ++i) {
      const bool isOn = i == tab;
      const Object& button = tabs_[i]->object();
      button.find("On")->setActive(isOn);
      button.find("Icon")->setScale(vec3(isOn ? 1.2f : 1));
    }
    details->Show(ExamplePiece(featured_[tab]));
  }

  Ref<ButtonCtrl> ButtonClose, ButtonMask;
  Ref<EquipDetailsCtrl> details;
  Ref<ButtonCtrl> Tab;  // copied for each piece
  Ref<Object> Tabs;
  std::vector<int> featured_;
  std::vector<Ref<ButtonCtrl>> tabs_;
  size_t current_ = 0;
};

bool showEquip(int equipId) {
  // Only the id is given. With OnSelect and OnBuy left empty, neither the confirm nor the buy
  // button appears.
  return UIManager::Instance().OpenUI(WindowID::ShopEquipDetailPanel, ShopEquipDetailArgs{.EquipId = equipId});
}

AT_START(registerComponent<ShopEquipDetailCtrl>("ShopEquipDetailCtrl") &&
         registerComponent<ShopBoxEquipDetailsUIPanelCtrl>("ShopBoxEquipDetailsUIPanelCtrl"));
AT_START(uiNeighbours().showEquip = showEquip);

}  // namespace
}  // namespace game
