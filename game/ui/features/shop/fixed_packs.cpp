// Cards with fixed amounts of gold and diamonds. No section of the shop uses them yet: diamond_to_coin.cpp and
// purchase_diamond.cpp sell gold and diamonds, and a tap leads there.
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/localisation/language_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/constants.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

struct Pack {
  int count;
  const char* price;
};
struct PackGroup {
  const char *title, *picture;  // a number is added to both
  int firstTitle;
  std::string_view section;  // the section that a tap leads to
  std::vector<Pack> packs;
};
const std::map<std::string, PackGroup> groups{
    {"Gold",
     {"ShopGold_{0}",
      "MainUI_Shop_Gold_{0}",
      101,
      Const::Shop::String_ShopDiamondToCoinPanel,
      {{1440, "30"}, {4320, "80"}, {12960, "200"}}}},
    {"Diamonds",
     {"ShopDiamond_{0}",
      "MainUI_Shop_Gem_{0}",
      201,
      Const::Shop::String_ShopPurchaseDiamondPanel,
      {{80, "$0.99"}, {500, "$4.99"}, {1200, "$9.99"}, {2500, "$19.99"}, {6500, "$49.99"}, {14000, "$99.99"}}}}};

class ShopFixedPackCtrl : public Component {
 public:
  static void describe(Fields<ShopFixedPackCtrl>& f) {
    f.need(FIELDS(ShopFixedPackCtrl, Button_Get, Text_Title, Image_Icon, Text_Count, mGoldCtrl, Text_Money,
                  Double_Title, Double_Text))
        .value(FIELDS(ShopFixedPackCtrl, FristBuy));
  }
  void Init(const PackGroup& group, int index) {
    const Pack& pack = group.packs[size_t(index)];
    Image_Icon->setSprite(SpriteManager::GetMain(Utils::FormatString(group.picture, index + 1)));
    Text_Title->setKey(Utils::FormatString(group.title, group.firstTitle + index));
    Text_Count->set(std::to_string(pack.count));
    mGoldCtrl->SetCurrencyType(CurrencyType::Diamond);
    mGoldCtrl->SetValue(std::string_view(pack.price));
    Text_Money->set(pack.price);
    Double_Title->setActive(FristBuy);
    Double_Text->set(say("DoubleDiamond_Title", "+" + std::to_string(pack.count)));
    Button_Get->onClick = Delegate<>::with(this, [section = group.section] {
      EventManager::Dispatcher().PushEvent(EventType::GotoShop, std::string(section));
    });
  }

 private:
  Ref<ButtonCtrl> Button_Get;
  Ref<Text> Text_Title, Text_Count, Text_Money;
  Ref<Image> Image_Icon;
  Ref<GoldTextCtrl> mGoldCtrl;
  Ref<Object> Double_Title;  // visible before the first purchase, which gives twice as much
  Ref<Text> Double_Text;
  bool FristBuy = false;
};

class ShopFixedPacksCtrl : public ShopItemCtrl {
 public:
  static void describe(Fields<ShopFixedPacksCtrl>& f) {
    f.need(FIELDS(ShopFixedPacksCtrl, ItemOne, ItemRoot)).value(FIELDS(ShopFixedPacksCtrl, Sells));
  }
  void OnInit() override {
    const PackGroup& group = groups.at(Sells);
    for (int i = 0; i < int(group.packs.size()); ++i) {
      Object& card = copy(ItemOne->object(), ItemRoot.get());
      card.setActive(true);
      card.get<ShopFixedPackCtrl>()->Init(group, i);
    }
  }

 private:
  std::string Sells;  // name of a group of packs
  Ref<ShopFixedPackCtrl> ItemOne;
  Ref<Object> ItemRoot;
};

AT_START(registerComponent<ShopFixedPacksCtrl>("ShopFixedPacksCtrl") &&
         registerComponent<ShopFixedPackCtrl>("ShopFixedPackCtrl"));

}  // namespace
}  // namespace game
