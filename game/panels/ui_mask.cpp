// The window that keeps everything below it from being touched. Its layout does all of it.
#include "game/panels/ui_base.h"

namespace game {

namespace {

class UIMask : public UIBase {};

AT_START(registerComponent<UIMask>("UIMask"));

}  // namespace
}  // namespace game
