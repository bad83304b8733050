// Basket and parcel as two cards that describe their content. No section of the shop uses them yet: equipment_boxes.cpp
// sells these boxes, and a tap leads there.
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/tables/constants.h"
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
  std::vector<Ref<ButtonCtrl>> Button_Get;  // one for each card
};

AT_START(registerComponent<ShopOneDiamondBox>("ShopOneDiamondBox"));

}  // namespace
}  // namespace game
