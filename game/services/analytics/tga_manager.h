// The one place that talks to the analytics service. It knows what every event tells beside its own properties, and
// what is known of the player.
//
// Before Init() and after the end of a run events are dropped. Nothing that opens an account is ever told: no token, no
// receipt, and of the sign-in only the last letters.
#pragma once

#include <cstdint>
#include <string_view>

#include "game/data/equipment/equip_item.h"
#include "game/services/analytics/properties.h"

namespace game::TGAManager {

void Init();
void Login(uint64_t account);
void Forget();          // another player signs in
void UpdateUserData();  // after what is known of the player has changed
void Track(std::string_view event, const Properties& properties = {});

void OnAppStart(bool resumed);
void OnAppPause(bool paused);
void OnAppQuit();

// Groups of several events.
Properties gear();  // what he wears, and his patterns
Properties wallet();

Json listOf(std::span<const EquipItemData> pieces);

}  // namespace game::TGAManager
