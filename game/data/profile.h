// How the player wants to be seen. It stays on this device, with his account.
#pragma once

#include <string>

#include "game/data/constants.h"
#include "game/storage/record.h"

namespace game {

struct PersonalSettingsData {
  std::string name;  // empty: he goes by the hero's
  int portrait = Const::Portrait::PortraitDefaultId, portraitFrame = Const::Portrait::PortraitFrameDefaultId;

  static PersonalSettingsData Saved();
  void Save() const;  // and tells everybody

  static constexpr auto members = std::tuple(FIELDS(PersonalSettingsData, name, portrait, portraitFrame));
};

}  // namespace game
