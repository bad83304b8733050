/*
 * Drives the radius of tiled images that cover the screen. TiledMaskTransition does it with
 * tweens: ShowTransition closes the tiles of two images one after the other, and HideTransition
 * opens them again using the second image. TiledMaskTransitionImage copies its own fields to the
 * image instead, so whatever changes Time controls the radius.
 */
#include "game/panels/tiled_mask_transition.h"

#include "engine/anim/sequence.h"

namespace game {

namespace {

AT_START(registerComponent<TiledMaskTransition>("TiledMaskTransition") &&
         registerComponent<TiledMaskTransitionImage>("TiledMaskTransitionImage"));

}  // namespace

void TiledMaskTransition::describe(Fields<TiledMaskTransition>& f) {
  f.need(FIELDS(TiledMaskTransition, ImageBg1, ImageBg2));
}

void TiledMaskTransition::ShowTransition() {
  // Stops a sequence that is still running, which would otherwise change the same radius as the
  // new one.
  killTweens(this);
  for (const Ref<Image>& image : {ImageBg1, ImageBg2}) {
    image->object().setActive(true);
    image->set("_Radius", 0.f);
  }
  // The first image grows from 0 to 0.3 s and the second from 0.4 to 0.8 s, both up to the radius
  // where the tiles meet.
  sequence()
      .append(propertyTo(ImageBg1, "_Radius", 0.5f, 0.3f).ease(Ease::InQuint))
      .insert(0.4f, propertyTo(ImageBg2, "_Radius", 0.5f, 0.4f))
      .real()
      .target(this);
}

void TiledMaskTransition::HideTransition(float time) {
  killTweens(this);
  // The first image can go at once, because the second covers the screen by itself at 0.5.
  ImageBg1->object().setActive(false);
  ImageBg2->object().setActive(true);
  ImageBg2->set("_Radius", 0.5f);
  sequence().append(propertyTo(ImageBg2, "_Radius", 1, time).ease(Ease::InQuint)).real().target(this);
}

void TiledMaskTransitionImage::describe(Fields<TiledMaskTransitionImage>& f) {
  f.need(FIELDS(TiledMaskTransitionImage, image))
      .value(FIELDS(TiledMaskTransitionImage, timeStart, Time))
      .set<&TiledMaskTransitionImage::readScales>("rediusScale")
      .keep(&TiledMaskTransitionImage::radiusScale_);
}

bool TiledMaskTransitionImage::readScales(std::string_view text) {
  radiusScale_.clear();
  for (std::string_view word = takeWord(text); !word.empty(); word = takeWord(text)) {
    // Stops at the first word that isn't a number and reports failure.
    if (!readValue(word, radiusScale_.emplace_back())) return false;
  }
  return true;
}

void TiledMaskTransitionImage::late(float) {
  // Until timeStart is set, the image keeps the values it has.
  if (!timeStart) return;
  image->set("_RdiusScale", radiusScale_);
  image->set("_Radius", std::clamp(Time, 0.f, 1.f));
}

}  // namespace game
