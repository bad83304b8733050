// Packs at a discount, one page for each. No section of the shop uses them yet: chapter_box.cpp sells such bundles. As
// their content isn't defined, these are samples.
#include <cstdlib>

#include "game/framework/game_tools.h"
#include "game/framework/numbers.h"
#include "game/localisation/language_manager.h"
#include "game/panels/widgets/scroll_page_move_ctrl.h"
#include "game/resources/sprite_manager.h"
#include "game/ui/features/shop/shop_stack.h"

namespace game {

namespace {

constexpr int FirstPackage = 101, Looks = 3;
constexpr Colour lights[Looks] = {{1, 0.89f, 0.19f, 0.7f}, {0.73f, 1, 0.43f, 0.7f}, {0.86f, 0.5f, 1, 0.7f}};
constexpr std::string_view samples[] = {"", "pack102", "pack103", "pack101"};  // product ids

class ShopOneStageDiscount : public Component {
 public:
  static void describe(Fields<ShopOneStageDiscount>& f) {
    f.need(FIELDS(ShopOneStageDiscount, Image_BG, Image_Light, Text_Title, Text_New));
  }
  void Init(std::string_view product) {  // the product id ends with the number of the package
    const int id = product.size() < 4 ? FirstPackage : GameTools::ParseToInt(product.substr(product.size() - 3), 0);
    const int look = std::abs(id - FirstPackage) % Looks;
    Image_BG->setSprite(SpriteManager::GetMain(Utils::FormatString("ShopUI_Discount_BG{0}", look)));
    Image_Light->colour = lights[look];
    Text_Title->setKey(Utils::FormatString("discount_package_{0}", id));
    Text_New->setKey(Utils::FormatString("discount_package_{0}描述", id));
  }

 private:
  Ref<Image> Image_BG, Image_Light;
  Ref<Text> Text_Title, Text_New;
};

class ShopStageDiscount : public ShopItemCtrl {
 public:
  static void describe(Fields<ShopStageDiscount>& f) { f.need(FIELDS(ShopStageDiscount, item, mScrollRect)); }
  void OnInit() override {
    for (const std::string_view product : samples) {
      Object& card = copy(item->object(), &mScrollRect->content->object());
      card.setActive(true);
      card.get<ShopOneStageDiscount>()->Init(product);
    }
    mScrollRect->SetPageCount(int(std::size(samples)));
  }

 private:
  Ref<ShopOneStageDiscount> item;  // copied for each
  Ref<ScrollPageMoveCtrl> mScrollRect;
};

AT_START(registerComponent<ShopStageDiscount>("ShopStageDiscount") &&
         registerComponent<ShopOneStageDiscount>("ShopOneStageDiscount"));

}  // namespace
}  // namespace game
