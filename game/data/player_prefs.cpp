/*
 * Reads and writes the typed settings, plain or encrypted, and adds the few rules that go beyond
 * storing a value. Plain settings that belong to an account put their key on a shared list when
 * they are constructed, and a change of account erases whatever is on it. The red dot functions
 * store the flag first and then push an event for the icons.
 */
#include "game/data/player_prefs.h"

#include <type_traits>

#include "engine/base/settings.h"
#include "game/data/kept_offers.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/framework/saturate.h"

namespace game::PlayerPrefsMgr {

static std::vector<const char*>& keysOfAccount() {  // a function, since settings are initialised in no fixed order
  static std::vector<const char*> keys;
  return keys;
}

template <class T>
Pref<T>::Pref(const char* key, T otherwise, Lasts lasts) : key_(key), otherwise_(std::move(otherwise)) {
  if (lasts == WithAccount) keysOfAccount().push_back(key);
}

template <class T>
T Pref<T>::Get() const {
  if constexpr (std::is_same_v<T, bool>) {
    // Only 1 counts as true; another stored number reads as false.
    return settings().get<int>(key_, otherwise_) == 1;
  } else {
    return settings().get<T>(key_, otherwise_);
  }
}

template <class T>
void Pref<T>::Set(const T& value) const {
  settings().set<std::conditional_t<std::is_same_v<T, bool>, int, T>>(key_, value);
}

template <class T>
bool Pref<T>::SetIfChanged(const T& value) const {
  // With nothing stored this compares with the default: SetIfChanged(true) on an unset music
  // writes nothing and returns false.
  if (Get() == value) return false;
  Set(value);
  return true;
}

template <class T>
void Pref<T>::Reset() const {
  settings().erase(key_);
}

// The bodies are visible only here, so using a type that isn't instantiated below fails to link.
template class Pref<int>;
template class Pref<bool>;
template class Pref<int64_t>;
template class Pref<std::string>;

template <class T>
T EncryptedPref<T>::Get() const {
  if constexpr (std::is_same_v<T, std::string>) {
    return PlayerPrefsEncrypt::GetString(storedKey_);
  } else {
    return T(PlayerPrefsEncrypt::GetLong(storedKey_));
  }
}

template <class T>
void EncryptedPref<T>::Set(const T& value) const {
  if constexpr (std::is_same_v<T, std::string>) {
    PlayerPrefsEncrypt::SetString(storedKey_, value);
  } else {
    PlayerPrefsEncrypt::SetLong(storedKey_, value);
  }
}

template <class T>
void EncryptedPref<T>::Delete() const {
  PlayerPrefsEncrypt::DeleteKey(storedKey_);
}

template class EncryptedPref<int>;
template class EncryptedPref<int64_t>;
template class EncryptedPref<std::string>;

bool SetAchievementRedDot(bool flag) {
  const bool changed = TaskRedDot.SetIfChanged(flag);
  // Pushed even without a change, unlike in RaiseAchievementRedDot, which can't clear the dot
  // either.
  EventManager::Dispatcher().PushEvent(EventType::MainTaskIcon_RefreshRedDot);
  return changed;
}

void RaiseAchievementRedDot(bool flag) {
  if (flag && TaskRedDot.SetIfChanged(true))
    EventManager::Dispatcher().PushEvent(EventType::MainTaskIcon_RefreshRedDot);
}

void SetLevelInvestRedDot(bool flag) {
  LevelInvestRedDot.SetIfChanged(flag);
  EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
}

void SetShareRedNode(bool flag) {
  if (ShareRedNode.SetIfChanged(flag)) EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
}

bool UpdateBattleTransId(uint64_t id, bool force) {
  const int next = saturated<int>(id), current = BattleTransId.Get();
  // With 50 stored, 40 is refused unless force is set, and 50 itself is refused either way.
  if (next == current || (next < current && !force)) return false;
  BattleTransId.Set(next);
  return true;
}
int GetBattleTransId() { return BattleTransId.Get(); }

int AddResumeGameTimes() {
  const int times = ResumeGameTimes.Get() + 1;
  ResumeGameTimes.Set(times);
  return times;
}
void ResetResumeGameTimes() { ResumeGameTimes.Reset(); }

void SetSystemMask(int64_t mask) {
  SystemMask.Set(mask);
  // This can only switch debugging on: mask 6 has the bit and sets it, while mask 4 leaves the
  // switch as it was.
  if (mask & 2) DebugSwitch.Set(true);
}

void ResetForAccountChange() {
  for (const char* key : keysOfAccount()) settings().erase(key);
  // Encrypted settings don't join the list, so this one is named here. The keys of the offers
  // aren't on it either and need their own call.
  SystemMask.Delete();
  ClearLimitGifts();
}

}  // namespace game::PlayerPrefsMgr
