/*
 * Holds the rules for changing the player's stored data: limits, conversions, and who is told
 * about a change. Callers go through the setters of GameDataUser, which store a value through the
 * child records, then push events, refresh the user properties or write the log. Power recovers by
 * time, so its amount and its timestamp have to move together. After loading or a reset, attach
 * must run before the data is used, because it links the children to their owner and brings the
 * numbers into range.
 */
#include "game/data/user_data.h"

#include <algorithm>
#include <limits>

#include "game/data/neighbours.h"
#include "game/data/server_clock.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/storage/bson.h"
#include "game/tables/stats.h"

namespace game {

// The exp needed to get from this level to the next. Zero for an unknown level.
int GameUtils::User::GetExpByLevel(int level) {
  const LevelRow* row = CsvAssistant::GetLevelCsv().GetRowByKey(level);
  if (row) return row->exp;
  GLog::LogError("The Level table has no level {0}.", level);
  return 0;
}

// Relies on the table being in ascending order of id. The fallback of 1 keeps the range from 1 to
// MaxLevel valid for the clamps on Level.
int GameUtils::User::GetMaxLevel() {
  const auto& levels = CsvAssistant::GetLevelCsv().GetTable();
  return levels.empty() ? 1 : levels.back().id;
}

std::string AccountInfoData::ToString() const {
  return Utils::FormatString("----------AccountInfo----------\nDeviceID:{0}\nUserID:{1}\nRegisterTime:{2}\n", DeviceID,
                             UserID, RegisterTime);
}

// Walks through members, so a field added to that list is printed without a change here.
std::string UserInfoData::ToString() const {
  std::string lines = "----------UserInfo----------\n";
  const auto add = [&](const auto& member) {
    lines += Utils::FormatString("{0}:{1}\n", member.name, this->*member.place);
  };
  std::apply([&](const auto&... member) { (add(member), ...); }, members);
  return lines;
}

std::string ChallengeInfoData::ToString() const {
  std::string lines = "----------ChallengeInfo----------\n";
  for (const int id : FinishedChallenges) lines += std::to_string(id) + "\n";
  return lines;
}

void UserInfoData::SetGold(int value) {
  if (Change(Gold, value)) EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateRedNode);
}

void UserInfoData::SetDiamond(int value) {
  if (Change(Diamond, value)) EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateRedNode);
}

// Adds the exp of all the levels already passed. If levels 1 and 2 need 100 and 200, level 3 with
// 50 exp is 350 in total.
int UserInfoData::ToTotalExp(int level, int exp) const {
  if (level > MaxLevel) {
    GLog::LogError("Get LinearValueByLevel Error Level={0}", MaxLevel);
    level = MaxLevel;
  }
  for (int passed = 1; passed < level; ++passed) exp += GameUtils::User::GetExpByLevel(passed);
  return exp;
}

// The reverse of ToTotalExp: with needs of 100, 200 and 400, a total of 350 leaves 250, then 50,
// which gives level 3 with 50 exp.
UserInfoData::LevelExp UserInfoData::FromTotalExp(int total) const {
  int level = 1;
  for (int need; total >= (need = GameUtils::User::GetExpByLevel(level)); ++level) {
    // Stops the loop at the top even if the rest would pay for more; that surplus is dropped.
    if (level >= MaxLevel) return {level, 0};
    total -= need;
  }
  return {level, total};
}

void TalentInfoData::SetTalentOrdinary(int id) {
  if (Change(TalentOrdinary, id)) neighbours().refreshUserProperties();
}
void TalentInfoData::SetTalentAdvanced(int id) {
  if (Change(TalentAdvanced, id)) neighbours().refreshUserProperties();
}

// Adds the currency event and the log entry to what UserInfo.SetGold does. An unchanged amount
// returns early, so nobody is notified for nothing.
void GameDataUser::SetGold(int value) {
  if (value == UserInfo.Gold) return;
  UserInfo.SetGold(value);
  EventManager::Dispatcher().PushEvent(EventType::Main_Currency_SetGold, value);
  GLog::Log("set Gold : {0}", value);
}

void GameDataUser::SetDiamond(int value) {
  if (value == UserInfo.Diamond) return;
  UserInfo.SetDiamond(value);
  EventManager::Dispatcher().PushEvent(EventType::Main_Currency_SetDiamond, value);
  GLog::Log("set Diamond : {0}", value);
}

// Only the upper end is capped, so callers must rule out negative sums first.
static int capped(int64_t sum) { return int(std::min<int64_t>(sum, std::numeric_limits<int>::max())); }

// Also used to pay, with a negative delta: from 100 gold, -100 succeeds and leaves 0, while -150
// returns false and changes nothing. The sum is made in 64 bits, so 2,000,000,000 plus 500,000,000
// is capped at 2,147,483,647 instead of overflowing.
bool GameDataUser::AddGold(int64_t delta) {
  if (UserInfo.Gold + delta < 0) return false;
  SetGold(capped(UserInfo.Gold + delta));
  return true;
}

bool GameDataUser::AddDiamond(int64_t delta) {
  if (UserInfo.Diamond + delta < 0) return false;
  SetDiamond(capped(UserInfo.Diamond + delta));
  return true;
}

void GameDataUser::SetLevel(int value) {
  if (value == UserInfo.Level) return;
  // Runs before the change, while UserInfo.Level still holds the old level.
  neighbours().levelChanges(UserInfo.Level, value);
  if (UserInfo.Change(UserInfo.Level, std::clamp(value, 1, UserInfo.MaxLevel))) neighbours().refreshUserProperties();
  GLog::Log("set Level : {0}", UserInfo.Level);
}

void GameDataUser::SetUserExp(int value) {
  GLog::Log("set Exp : {0}", value);
  UserInfo.Change(UserInfo.Exp, value);
}

// No point grows while power is full. Below the maximum, the countdown goes on in whole periods, as on the server.
void GameDataUser::SetPower(int value) {
  constexpr int Period = Constant::VitalityRecoveryDuration;
  // Only when power drops from full, and it must come before Change, which overwrites the old
  // amount. While power was full the timestamp stood still, and without this step RecoverPower
  // would pay out all that time at once.
  if (UserInfo.Power >= UserInfo.MaxPower && value < UserInfo.MaxPower) {
    const int64_t elapsed = std::max<int64_t>(GameUtils::TimeMgr::FakeServeUTC() - UserInfo.PowerTimestamp, 0);
    // The integer division drops the fraction: after 2.5 periods the timestamp moves by 2, and the
    // remaining half counts towards the next point.
    SetPowerTimestamp(UserInfo.PowerTimestamp + elapsed / Period * Period);
  }
  if (!UserInfo.Change(UserInfo.Power, value)) return;
  EventManager::Dispatcher().PushEvent(EventType::Main_Currency_SetVitality, value);
  GLog::Log("set Power : {0}", value);
}

void GameDataUser::SetMaxPower(int value) {
  if (!UserInfo.Change(UserInfo.MaxPower, value)) return;
  EventManager::Dispatcher().PushEvent(EventType::Main_Currency_UpdateKeyAndTime);
  GLog::Log("set MaxPower : {0}", value);
}

void GameDataUser::SetPowerTimestamp(int64_t value) {
  if (UserInfo.Change(UserInfo.PowerTimestamp, value)) GLog::Log("set PowerTimestamp : {0}", value);
}

void GameDataUser::SetLoginTotalDays(int value) {
  if (value == UserInfo.LoginTotalDays) return;
  // Called with the new number of days while the record still holds the old one.
  neighbours().loginDaysChange(value);
  EventManager::Dispatcher().PushEventDelay(EventType::MainLimitGiftCheck);
  UserInfo.Change(UserInfo.LoginTotalDays, value);
  GLog::Log("set loginTotalDays {0}", value);
}

void GameDataUser::SetSystemUnlockMask(int64_t value) {
  if (UserInfo.Change(UserInfo.SystemUnlockMask, value)) GLog::Log("SetSystemUnlockMask: {0}", value);
}

void GameDataUser::SetGuideMask(uint64_t value) {
  if (UserInfo.Change(UserInfo.GuideMask, value)) GLog::Log("SetGuideMask: {0}", value);
}

void GameDataUser::SetTotalRechargeAmount(double value) {
  if (UserInfo.Change(UserInfo.TotalRechargeAmount, value)) neighbours().refreshUserProperties();
}

// Works out the power at the time now; with apply false it leaves the player's data alone. At 10
// of 30 power and 2.5 periods after the timestamp, the result is 12 power, a timestamp moved by 2
// periods, and half a period to the next point.
GameDataUser::Recovery GameDataUser::RecoverPower(int64_t now, bool apply) {
  Recovery result{.power = UserInfo.Power, .maxPower = UserInfo.MaxPower, .timestamp = UserInfo.PowerTimestamp};
  if (result.power >= result.maxPower) return result;
  constexpr int Period = Constant::VitalityRecoveryDuration;
  const int64_t elapsed = std::max<int64_t>(now - result.timestamp, 0);  // a clock that was put back costs nothing
  const int64_t points = elapsed / Period;
  // Between 1 and Period, never 0: exactly at the end of a period the next one starts in full.
  result.secondsToNext = int(Period - elapsed % Period);
  if (points == 0) return result;
  result.recovered = true;
  result.power = int(std::min<int64_t>(result.maxPower, result.power + points));
  // Moves by whole periods only, so that the time already waited for the next point isn't lost.
  result.timestamp += points * Period;
  if (apply) {
    // Power only rises here, from below the maximum, so SetPower doesn't move the timestamp itself
    // and the value set next is the one that stays.
    SetPower(result.power);
    SetPowerTimestamp(result.timestamp);
  }
  return result;
}

// An edited file may hold any number. Negative amounts are invalid, and values near the limit of int would overflow.
template <class Record>
static void bound(Record& record, int least = 0) {
  constexpr int most = 2'000'000'000;
  const auto hold = [&](auto& value) {
    // Only plain int members are limited; those of other types, such as int64_t or double, pass
    // through unchanged.
    if constexpr (std::same_as<decltype(value), int&>) value = std::clamp(value, least, most);
  };
  std::apply([&](const auto&... member) { (hold(record.*member.place), ...); }, Record::members);
}

// Shared by Init and ResetChildren. The order matters: MaxLevel comes from the table and must be
// set before the levels are clamped to it.
void GameDataUser::attach() {
  for (GameDataChildBase* child : std::initializer_list<GameDataChildBase*>{&AccountInfo, &UserInfo, &MissionInfo,
                                                                            &TalentInfo, &ItemInfo, &ChallengeInfo}) {
    child->SetGameDataBase(this);
  }
  bound(UserInfo);
  // In these records -1 is a permitted value, so it must survive.
  bound(MissionInfo, -1);
  for (ItemData& item : ItemInfo.Items) bound(item);
  UserInfo.MaxLevel = GameUtils::User::GetMaxLevel();
  UserInfo.Level = std::clamp(UserInfo.Level, 1, UserInfo.MaxLevel);  // the main screen celebrates each level between
                                                                      // these two
  UserInfo.CelebratedLevel = std::clamp(UserInfo.CelebratedLevel, 0, UserInfo.MaxLevel);
  UserInfo.PowerTimestamp = GameUtils::TimeMgr::LocalUTC() - 1;  // until the server sends the real time
  // Last, once the link to the owner and the limited numbers are in place.
  MissionInfo.Init();
}

// Assigning {} puts every child back to its defaults, which is why attach has to link them and set
// MaxLevel and the timestamp again.
void GameDataUser::ResetChildren() {
  AccountInfo = {};
  UserInfo = {};
  MissionInfo = {};
  TalentInfo = {};
  ItemInfo = {};
  ChallengeInfo = {};
  attach();
}

void GameDataUser::Init() { attach(); }

std::string GameDataUser::buildPacket() const { return Bson::ToBson(*this); }

}  // namespace game
