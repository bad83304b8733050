// A list's sort orders, which a button switches through. The player's choice is stored.
//
//   const StoredOrder order{"equip_sort_local", {"EquipUI_Sort_Quality", "EquipUI_Sort_Level"}};
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "game/files/player_prefs_encrypt.h"
#include "game/localisation/language_manager.h"

namespace game {

struct StoredOrder {
  const char* setting;
  std::vector<const char*> names;  // keys of texts

  int Get() const { return std::clamp(PlayerPrefsEncrypt::GetInt(setting), 0, int(names.size()) - 1); }
  void Next() const { PlayerPrefsEncrypt::SetInt(setting, (Get() + 1) % int(names.size())); }
  std::string Name() const { return say(names[size_t(Get())]); }
};

}  // namespace game
