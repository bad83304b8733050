// The only place that calls the analytics service. It adds the data about the player, and what all events share.
//
// Events before Init() and after the end of a run are dropped. Nothing that gives access to an account is ever
// reported: no token, no receipt, and only the last characters of the sign-in id.
#pragma once

#include <cstdint>
#include <string_view>

#include "game/data/equipment/equip_item.h"
#include "game/services/analytics/properties.h"

namespace game::TGAManager {

void Init();
void Login(uint64_t account);
void Forget();          // when another player signs in
void UpdateUserData();  // call it when the player's data have changed
void Track(std::string_view event, const Properties& properties = {});

void OnAppStart(bool resumed);
void OnAppPause(bool paused);
void OnAppQuit();

// Groups of properties that several events share.
Properties gear();  // worn equipment and patterns
Properties wallet();

Json listOf(std::span<const EquipItemData> pieces);

}  // namespace game::TGAManager
