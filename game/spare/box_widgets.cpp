/*
 * Registers two small widgets by name: one switches an animation by a count, the other picks two
 * sprites from a fixed table by a parcel's id.
 */
#include "game/spare/box_widgets.h"

#include "game/framework/glog.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/constants.h"

namespace game {

AT_START(registerComponent<UIMainBoxCtrl>("UIMainBoxCtrl") && registerComponent<ModelIconCtrl>("ModelIconCtrl"));

void UIMainBoxCtrl::UpdateCount(int count) {
  mAnimator->setEnabled(count > 0);
  if (count > 0) return;
  // Switching the animation off can leave the object tilted or stretched in mid-move, so its
  // resting pose is set by hand.
  mAnimator->object().setEuler(vec3(0));
  mAnimator->object().setScale(vec3(1));
}

void ModelIconCtrl::InitWithID(int box) {
  using namespace Const::ActivityID;
  constexpr struct {
    int box;
    const char *left, *right;
  } pairs[] = {{ChristmasUpBox_A, "1", "2"}, {ChristmasUpBox_B, "4", "3"}, {ChristmasUpBox_C, "6", "5"}};
  const auto pair = std::ranges::find(pairs, box, [](const auto& one) { return one.box; });
  // An id outside the table leaves both icons as they were.
  if (pair == std::end(pairs)) return GLog::LogError("UpBoxID WRONG,Should be christmas up box ID");
  LIcon->setSprite(SpriteManager::GetDivineEquipUI(pair->left));
  RIcon->setSprite(SpriteManager::GetDivineEquipUI(pair->right));
  if (box == ChristmasUpBox_A) RIcon->object().setPosition({-80, 0, 0});
}

}  // namespace game
