/*
 * Gives graphics another material while a component is enabled, and sets an empty material name
 * when it is disabled. GrayColor changes the one graphic on its own object, GrayChildColor the
 * graphics that are found below it at that moment. The list isn't kept, so disabling searches
 * again.
 */
#include "game/spare/gray_color.h"

#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "game/framework/format.h"

namespace game {

namespace {

void setGray(Graphic& graphic, std::string_view material) {
  graphic.setMaterial(material);
  // The material gets the graphic's colour as it is now; with an empty name, no colour is passed
  // on.
  if (!material.empty()) graphic.set("_Color", *graphic.colour);
}

void setAllGray(const Component& effect, std::string_view material, std::string_view when) {
  const std::vector<Graphic*> graphics = effect.object().allBelow<Graphic>();
  log(Severity::Plain, Utils::FormatString("GrayChildColor.{0}:{1}", when, graphics.size()));
  for (Graphic* graphic : graphics) setGray(*graphic, material);
}

AT_START(registerComponent<GrayColor>("GrayColor") && registerComponent<GrayChildColor>("GrayChildColor"));

}  // namespace

void GrayColor::enabled() {
  // An object without a graphic is left alone.
  if (Graphic* graphic = object().get<Graphic>()) setGray(*graphic, hueMaterial);
}
void GrayColor::disabled() {
  if (Graphic* graphic = object().get<Graphic>()) setGray(*graphic, "");
}

void GrayChildColor::enabled() { setAllGray(*this, hueMaterial, "OnEnable"); }
void GrayChildColor::disabled() { setAllGray(*this, "", "OnDisable"); }

}  // namespace game
