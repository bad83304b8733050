/*
 * Answers whether a feature is open to the player. Two switches come first, the remote
 * configuration and the presence of a store, and they can close even a feature that is already
 * recorded. Behind them, a bit in the player's mask is enough; without it, the feature's table row
 * is judged against the player's progress. SetServerUnlocked adds a bit, which from then on stands
 * in for the rule. Other subsystems can ask through the functions in neighbours().
 */
#include "game/features/guide/system_unlock.h"

#include "game/data/equipment/equip_manager.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/mail/remote_config_loader.h"
#include "game/features/shop/store.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/net/account.h"
#include "game/tables/panel.h"

namespace game {

namespace {

AT_START(
    neighbours().isUnlocked = [](SystemType type) { return SystemUnlock::Instance().IsUnlock(type); },
    neighbours().lockText = [](SystemType type) { return SystemUnlock::Instance().GetLockText(type); });

const FunctionCfgRow* rowOf(SystemType type) { return CsvAssistant::GetFunctionCfgCsv().GetRowByKey(int(type)); }

bool IsRemoteEnabled(SystemType type) {
  switch (type) {
    case SystemType::DailyPurchase:
      return RemoteConfigLoader::Config().month_gift;
    case SystemType::DailyMission:
      return RemoteConfigLoader::Config().daily_mission;
    case SystemType::Achievement:
      return RemoteConfigLoader::Config().achievement;
    case SystemType::MonthCard:
      return RemoteConfigLoader::Config().month_card;
    default:
      return true;
  }
}

bool IsEnabled(SystemType type) {
  using enum SystemType;
  constexpr SystemType forMoney[] = {ChapterBoxPurchase, LevelInvest, PackPush, FirstPayReward, MonthCard};
  // MonthCard is subject to both tests: it needs its remote switch and a store.
  return IsRemoteEnabled(type) && (hasStore() || !std::ranges::count(forMoney, type));
}

// Type 3 gives 1 << 3 = 8. The & 63 keeps the shift within the 64 bits, so ids must stay below 64
// to have a bit of their own.
uint64_t bitOf(SystemType type) { return uint64_t(1) << (int(type) & 63); }
uint64_t mask() { return uint64_t(VekGame::User()->UserInfo.SystemUnlockMask); }

bool CheckUnlockRule(SystemType type) {
  enum { ChapterPassed = 1, ChapterReached, WaveReached, FirstEquip };
  constexpr int Waves = 10000;  // a wave's id is chapter × 10000 + its number
  const FunctionCfgRow* row = rowOf(type);
  if (!row) return true;  // features without a row are always unlocked
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  const int chapter = progress.GetCurChapter(), wave = progress.GetWaveId(), needed = row->unlock_lv;
  switch (row->unlock_type) {
    case ChapterPassed:
      return chapter > needed;
    case ChapterReached:
      // With needed 3, wave 30001 / 10000 = 3 is enough. While the wave is still one of chapter 2,
      // chapter 3 counts only once it has been entered, but chapter 4 counts at once.
      return wave / Waves >= needed || chapter > needed || (chapter == needed && progress.GetIsEnter());
    case WaveReached:
      // With needed 30005, chapter 3 unlocks from wave id 30005 on, and chapter 4 at any wave.
      return chapter == needed / Waves ? wave >= needed : chapter > needed / Waves;
    case FirstEquip:
      return EquipManager::Instance().HasAnyEquip();
    default:
      GLog::LogError("SystemUnlock.IsUnlock id:[{0}] type:{1} error.", int(type), row->unlock_type);
      return false;
  }
}

}  // namespace

bool SystemUnlock::IsUnlock(SystemType type) const {
  return IsEnabled(type) && ((mask() & bitOf(type)) != 0 || CheckUnlockRule(type));
}

bool SystemUnlock::IsServerUnlocked(SystemType type) const { return IsEnabled(type) && (mask() & bitOf(type)) != 0; }

void SystemUnlock::SetServerUnlocked(SystemType type) {
  if (mask() & bitOf(type)) return;
  // Set in the player's data before the server is asked, so the checks above see the bit without
  // waiting for an answer.
  VekGame::User()->SetSystemUnlockMask(int64_t(mask() | bitOf(type)));
  if (int(type) < 2) return GLog::LogError("UpdateSystemMask Start From 2 but input {0}", int(type));
  GameUtils::User::DoRequestUserUpdateSystemMask(int(type), true);
}

std::string SystemUnlock::GetFunctionName(SystemType type) const {
  const FunctionCfgRow* row = rowOf(type);
  return row ? say(row->functionLanguageId) : "";
}

Picture SystemUnlock::GetFunctionIcon(SystemType type) const {
  const FunctionCfgRow* row = rowOf(type);
  return row ? SpriteManager::GetSprite(row->atlasName, row->resrouceName) : Picture();
}

std::string SystemUnlock::GetLockText(SystemType type) const {
  const FunctionCfgRow* row = rowOf(type);
  if (!row) return "";
  const LanguageManager& language = LanguageManager::Instance();
  const std::string name = GetFunctionName(type);
  std::vector<Arg> args(row->args.begin(), row->args.end());
  // The name goes last: with two args in the row, it is the third argument of the text.
  args.push_back(name);
  return Utils::FormatList(language.GetLanguageByID(row->lockLanguageId, language.CurrentLanguage()), args);
}

}  // namespace game
