/*
 * Keeps one DailyPlayItem per row of the DailyConfig table and fills it from what the server
 * sends. RequestInfo asks for the data, UpdateDailyPlays takes the answer, and UpdateDailyPlay
 * copies one run into the entry that ItemOf finds or adds. The text getters read that entry and
 * the clock; an expired reset time leads back to RequestInfo, which closes the circle. Until the
 * first update the list is empty, so lookups find nothing and counts are 0.
 */
#include "game/data/rules/daily_play.h"

#include <algorithm>

#include "engine/app/frame.h"
#include "game/data/ask.h"
#include "game/data/server_clock.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/saturate.h"
#include "game/localisation/language_manager.h"
#include "game/protocol/mission.pb.h"
#include "game/tables/challenge.h"
#include "game/tables/choices.h"

namespace game {

using GameUtils::TimeMgr::FakeServeUTC;

namespace {

constexpr double FromAskToAsk = 60;  // seconds

}  // namespace

// ---- one daily run

bool DailyPlayItem::IsUnlocked() const {
  // Only gold runs depend on the player's progress. An item without Config counts as unlocked, but
  // its ChallengeCount of 0 still keeps it from being available.
  return !Config || Config->MissionType != DailyRunType::Gold || neighbours().isUnlocked(SystemType::DailyMission_Gold);
}
bool DailyPlayItem::IsAvailable() const { return IsUnlocked() && OpenTime <= 0 && ChallengeCount > 0; }

std::string DailyPlayItem::GetDescription() const { return say(Config->DescLanguageId); }
std::string DailyPlayItem::GetStartButtonText() const { return say(Config->startBtnLanguageId); }
std::string DailyPlayItem::GetBuyCountText() const { return say(297, BuyCount); }
std::string DailyPlayItem::GetChallengeCountText() const { return say(296, ChallengeCount); }

// Config must be set here, as in the other getters that read it. Asking again on each call after
// the time is up is fine, because RequestInfo drops calls that come too early. Meanwhile the clock
// shows zero.
std::string DailyPlayItem::GetResetTimeText() const {
  if (RefreshTime <= 0) return "";
  const int64_t left = RefreshTime - FakeServeUTC();
  if (left <= 0) DailyPlayManager::Instance().RequestInfo();
  return say(Config->ResetTimeLanguageId, FormatClock(left));
}
std::string DailyPlayItem::GetOpenTimeText() const {
  // Unlike the reset time, an opening time that has passed requests nothing. The text stays at
  // zero until an update changes OpenTime.
  return OpenTime <= 0 ? "" : say(300, FormatClock(OpenTime - FakeServeUTC()));
}

std::string DailyPlayItem::FormatClock(int64_t seconds) {
  constexpr int64_t ADay = 24 * 3600;
  // Negative values are raised to 0 before the remainder is taken, so the clock never runs below
  // zero. 90,061 seconds are a day and 3,661 seconds, and only the 3,661 are shown.
  return Utils::GetSecond3String(std::max<int64_t>(seconds, 0) % ADay);
}

// ---- all daily runs

DailyPlayItem& DailyPlayManager::ItemOf(int configId) {
  // The reference points into plays_ and is valid only until another run is added. Call this with
  // ids that have a row: an unknown id would add an entry with a null Config, which GetMissionData
  // and GetListItems would then dereference.
  for (DailyPlayItem& play : plays_) {
    if (play.Config && play.Config->ID == configId) return play;
  }
  return plays_.emplace_back(DailyPlayItem{.Config = CsvAssistant::GetDailyConfigCsv().GetRowByKey(configId)});
}

void DailyPlayManager::UpdateDailyPlays(const google::protobuf::RepeatedPtrField<Proto::Mission::DailyPlayDto>& all) {
  // Every row gets its entry first, so runs that the server leaves out are listed too, with counts
  // of 0 if they are new. Entries that exist already keep their old values.
  for (const DailyConfigRow& row : CsvAssistant::GetDailyConfigCsv().GetTable()) ItemOf(row.ID);
  for (const auto& play : all) UpdateDailyPlay(play);
}

void DailyPlayManager::UpdateDailyPlay(const Proto::Mission::DailyPlayDto& play) {
  const int id = saturated<int>(play.dailyconfigid());
  if (!CsvAssistant::GetDailyConfigCsv().GetRowByKey(id)) return;  // a newer server may send it
  DailyPlayItem& item = ItemOf(id);
  item.BuyCount = saturated<int>(play.buycnt());
  item.ChallengeCount = saturated<int>(play.challengecnt());
  item.RefreshTime = saturated<int64_t>(play.refreshtime());
  item.OpenTime = saturated<int64_t>(play.opentime());
  item.CostLifeValue = saturated<int>(play.configcostlifevalue());
  item.BuyCostDiamonds = saturated<int>(play.confgbuycostdiamonds());
  EventManager::Dispatcher().PushEvent(EventType::DailyChapterTipRedNodeRefresh);
}

void DailyPlayManager::RequestInfo() {
  // One request at a time, and the next no sooner than FromAskToAsk after the last was sent. The
  // wait starts at sending, so a failed request isn't repeated at once either.
  if (isRequesting_ || now().realTime < nextRequest_) return;
  isRequesting_ = true;
  nextRequest_ = now().realTime + FromAskToAsk;
  const auto came = [this](const Proto::Mission::MissionGetInfoResponse& answer) {
    isRequesting_ = false;
    UpdateDailyPlays(answer.dailyplays());
    EventManager::Dispatcher().PushEvent(EventType::UIMainRefreshMode);
  };
  // Both outcomes have to clear isRequesting_; if one didn't, no later request would get past the
  // check above.
  ask<Proto::Mission::MissionGetInfoResponse>(Proto::Mission::MissionGetInfoRequest(), true,
                                              std::function<void(const Proto::Mission::MissionGetInfoResponse&)>(came),
                                              [this](int) { isRequesting_ = false; });
}

// The pointer leads into plays_, so don't keep it across an update that may add runs.
const DailyPlayItem* DailyPlayManager::GetMissionData(int configId) const {
  const auto found =
      std::ranges::find_if(plays_, [=](const DailyPlayItem& play) { return play.Config->ID == configId; });
  return found == plays_.end() ? nullptr : &*found;
}

int DailyPlayManager::GetChallengeCount(int configId) const {
  const DailyPlayItem* play = GetMissionData(configId);
  return play ? play->ChallengeCount : 0;
}

bool DailyPlayManager::HasAvailablePlay() const { return std::ranges::any_of(plays_, &DailyPlayItem::IsAvailable); }

std::vector<DailyPlayItem> DailyPlayManager::GetListItems() const {
  std::vector<DailyPlayItem> list;
  for (const DailyPlayItem& play : plays_) {
    if (play.Config->Type != 0 && play.IsUnlocked()) list.push_back(play);
  }
  std::ranges::stable_sort(list, {}, [](const DailyPlayItem& play) { return play.Config->order; });
  // The blank entry has a null Config, so it must be added after the sort, which reads
  // Config->order. Users of the list have to expect it at the end, even when no run is shown.
  list.emplace_back();  // announces the next one
  return list;
}

}  // namespace game
