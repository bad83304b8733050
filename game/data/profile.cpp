/*
 * Keeps the player's chosen name and pictures as one JSON setting, which Saved parses afresh on
 * each call.
 */
#include "game/data/profile.h"

#include "game/data/player_prefs.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/storage/json_text.h"

namespace game {

PersonalSettingsData PersonalSettingsData::Saved() {
  return FromJson<PersonalSettingsData>(PlayerPrefsMgr::PersonalSettingsConfig.Get());
}

void PersonalSettingsData::Save() const {
  PlayerPrefsMgr::PersonalSettingsConfig.Set(ToJson(*this));
  // Pushed after storing, so that a listener calling Saved gets the new values.
  EventManager::Dispatcher().PushEvent(EventType::UI_UpdatePersonalSettings);
}

}  // namespace game
