// Currencies. The values are ids of items.
#pragma once

namespace game {

enum class CurrencyType : int {
  Diamond = 1,
  Gold = 2,
  Power = 4,
  WorldBossTicket = 1050004,
  PetBoxKey_Fire = 1050005,
  PetBoxKey_Ice = 1050006,
  PetBoxKey_Thunder = 1050007,
  PetBoxKey_Jungle = 1050008,
  TowerCoin = 1050010
};

}  // namespace game
