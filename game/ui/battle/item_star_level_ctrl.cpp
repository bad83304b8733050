/*
 * Shows a level as a row of stars, each with a plain and an evolved picture. The stars are looked
 * up once on creation; ShowStar then sets the row, PlayStarFade makes one star pulse, and
 * PlayStarAdd lets that same star pop. They share pendingStar_, which ShowStar clears, so
 * PlayStarAdd does nothing unless PlayStarFade came after the last ShowStar. Each of them stops
 * the running animation before it starts its own.
 */
#include "game/ui/battle/item_star_level_ctrl.h"

#include "engine/anim/sequence.h"
#include "game/framework/glog.h"
#include "game/panels/ui_assistant.h"

namespace game {

AT_START(registerComponent<ItemStarLevelCtrl>("ItemStarLevelCtrl"));

void ItemStarLevelCtrl::describe(Fields<ItemStarLevelCtrl>& f) { f.maybe(FIELDS(ItemStarLevelCtrl, StarAddPartice)); }

void ItemStarLevelCtrl::created() {
  for (int i = 0; i < Most; ++i) {
    const std::string path = "Star" + std::to_string(i);
    Object *root = object().find(path), *icon = object().find(path + "/ImageIcon"),
           *evolved = object().find(path + "/ImageIconEnhance");
    // Ends the search but keeps the stars found so far, so stars_ can be shorter than Most and the
    // other methods go by its size.
    if (!root || !icon || !evolved || !icon->get<Image>() || !evolved->get<Image>()) {
      return GLog::LogError("{0} has no {1} with its two pictures", object().name, path);
    }
    stars_.push_back({root, icon->get<Image>(), evolved->get<Image>()});
  }
}

void ItemStarLevelCtrl::ShowStar(int level, int maxLevel, bool evolved) {
  if (level > Most) GLog::LogError("LevelStar Current Level Error:{0}", level);
  if (maxLevel > Most) GLog::LogError("LevelStar Max Level Error:{0}", maxLevel);
  stop();
  if (StarAddPartice) StarAddPartice->object().setActive(false);
  pendingStar_ = -1;
  for (int i = 0; i < int(stars_.size()); ++i) {
    const Star& star = stars_[size_t(i)];
    // Level 2 of 5 gives five active stars, of which the first two have a picture.
    star.root->setActive(i < level || i < maxLevel);
    star.icon->object().setActive(i < level && !evolved);
    star.evolved->object().setActive(i < level && evolved);
  }
}

void ItemStarLevelCtrl::stop() {
  killTweens(this);
  for (const Star& star : stars_) {
    // A fade that is cut short would leave its picture half transparent.
    for (const auto& image : {star.icon, star.evolved}) {
      if (image) UIAssistant::SetAlpha(*image, 1);  // when the panel is destroyed, images may be gone already
    }
  }
}

void ItemStarLevelCtrl::PlayStarFade(int star) {
  if (star < 1 || star > int(stars_.size())) {
    GLog::LogError("LevelStar PlayFadeError:{0}", star);
    star = 1;
  }
  stop();
  // Even the fallback to star 1 needs a star to exist.
  if (stars_.empty()) return;
  pendingStar_ = star;
  Image& image = stars_[size_t(star - 1)].shown();
  UIAssistant::SetAlpha(image, 0.3f);
  sequence().append(fade(&image, 0.8f, 0.2f)).append(fade(&image, 0.3f, 0.5f)).loop().real().target(this);
}

void ItemStarLevelCtrl::PlayStarAdd() {
  // pendingStar_ is kept afterwards, so another call repeats the pop.
  if (pendingStar_ < 1) return;
  stop();
  const Ref<Object> star = stars_[size_t(pendingStar_ - 1)].root;
  sequence().append(scaleTo(star, 1.5f, 0.166f)).append(scaleTo(star, 1, 0.08f)).real().target(this);
  if (!StarAddPartice) return;
  StarAddPartice->object().setWorldPosition(star->worldPosition());
  StarAddPartice->object().setActive(true);
}

}  // namespace game
