// The window that blocks all input to the panels below it. It only needs its layout.
#include "game/panels/ui_base.h"

namespace game {

namespace {

class UIMask : public UIBase {};

AT_START(registerComponent<UIMask>("UIMask"));

}  // namespace
}  // namespace game
