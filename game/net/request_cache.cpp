/*
 * Keeps the names of one account's waiting requests in memory and writes the list and the frames
 * through to the settings. open has to come before the calls that change the list, since it sets
 * the account under which save files it. Reading prefers the protected settings and falls back to
 * the plain ones.
 */
#include "game/net/request_cache.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

#include "engine/base/settings.h"
#include "engine/base/strings.h"
#include "game/data/server_clock.h"
#include "game/engine.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/framework/bytes.h"

namespace game {

namespace {

std::string listOf(const std::string& account) { return account + "_CACHEKEY"; }
std::string firstFailureOf(const std::string& name) { return name + "_FAILED"; }

// Names are no secrets, so the plain settings have them as they are. Frames are disguised there.
constexpr Settings& (*places[])() = {protectedSettings, settings};

}  // namespace

std::string RequestCache::newName() {  // truly random: two runs with the same seed must not create the same name
  std::random_device chance;
  return fmt::format("{:08x}{:08x}{:08x}{:08x}", chance(), chance(), chance(), chance());
}

void RequestCache::open(const std::string& account) {
  account_ = account;
  names_.clear();
  // A list in the protected settings counts even if it is empty; the plain copy is used only when
  // the key is missing there.
  const bool isWhole = protectedSettings().has(listOf(account));
  const std::string list = (isWhole ? protectedSettings() : settings()).get<std::string>(listOf(account));
  if (list.empty()) return;
  for (const std::string_view name : split(list, '#')) names_.emplace_back(name);
}

void RequestCache::moveTo(const std::string& account) {
  if (names_.empty()) return open(account);
  // Frames are stored by name, not by account, so only the list moves: "c" of the new account and
  // "a#b" moved give "c#a#b".
  const std::deque<std::string> moved = std::move(names_);
  for (const auto place : places) place().erase(listOf(account_));
  open(account);
  names_.insert(names_.end(), moved.begin(), moved.end());
  save();
}

void RequestCache::append(std::string_view frame, const std::string& name) {
  if (std::ranges::find(names_, name) != names_.end()) return;
  const std::span bytes(reinterpret_cast<const uint8_t*>(frame.data()), frame.size());
  const std::string digits = Utils::ByteArray2String(bytes);
  protectedSettings().set(name, digits);
  PlayerPrefsEncrypt::SetString(name, digits);
  names_.push_back(name);
  save();
}

void RequestCache::remove(const std::string& name) {
  std::erase(names_, name);
  protectedSettings().erase(name);
  protectedSettings().erase(firstFailureOf(name));
  PlayerPrefsEncrypt::DeleteKey(name);
  save();
}

int64_t RequestCache::failingFor(const std::string& name) const {
  const int64_t time = GameUtils::TimeMgr::FakeServeUTC();
  // The first call finds nothing, stores the current time and returns 0. If that was at 1000, a
  // call at 1600 returns 600. remove clears the time.
  const int64_t since = protectedSettings().get(firstFailureOf(name), time);
  protectedSettings().set(firstFailureOf(name), since);
  return time - since;
}

std::optional<std::string> RequestCache::frame(const std::string& name) const {
  std::string digits = protectedSettings().get<std::string>(name);
  if (digits.empty()) digits = PlayerPrefsEncrypt::GetString(name);
  if (name.empty() || digits.empty()) return std::nullopt;
  const auto bytes = Utils::String2ByteArray(digits);
  return std::string(bytes.begin(), bytes.end());
}

void RequestCache::save() const {
  std::string list;
  // The "#" goes only between names, so that open can split the list; newName gives hex digits,
  // which never contain it.
  for (const std::string& name : names_) list += (list.empty() ? "" : "#") + name;
  for (const auto place : places) place().set(listOf(account_), list);
  protectedSettings().hurry();
}

}  // namespace game
