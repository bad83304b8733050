// Basket and parcel as two cards that tell what is in them. No part of the shop shows them yet: equipment_boxes.cpp
// sells them, and that is where a tap leads.
#include "game/data/constants.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

class ShopOneDiamondBox : public ShopItemCtrl {
 public:
  static void describe(Fields<ShopOneDiamondBox>& f) { f.need(FIELDS(ShopOneDiamondBox, Button_Get)); }
  void OnInit() override {
    for (const auto& card : Button_Get) {
      card->onClick = Delegate<>::with(this, [] {
        EventManager::Dispatcher().PushEvent(EventType::GotoShop, std::string(Const::Shop::String_ShopDiamondBoxPanel));
      });
    }
  }

 private:
  std::vector<Ref<ButtonCtrl>> Button_Get;  // a card each
};

AT_START(registerComponent<ShopOneDiamondBox>("ShopOneDiamondBox"));

}  // namespace
}  // namespace game
