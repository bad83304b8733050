// The name and picture that the player has chosen. They stay on this device, with the account.
#pragma once

#include <string>

#include "game/storage/record.h"
#include "game/tables/constants.h"

namespace game {

struct PersonalSettingsData {
  std::string name;  // empty: the hero's name is shown
  int portrait = Const::Portrait::PortraitDefaultId, portraitFrame = Const::Portrait::PortraitFrameDefaultId;

  static PersonalSettingsData Saved();
  void Save() const;  // also notifies everybody

  static constexpr auto members = std::tuple(FIELDS(PersonalSettingsData, name, portrait, portraitFrame));
};

}  // namespace game
