/*
 * Holds the latest hang-up state from the server and answers the questions that pages ask about
 * it. The three requests share one template, which stores the state from the answer with
 * UpdateHangUpData before it calls the caller's onSuccess. Whether the pile is full or due for a
 * reminder is worked out from StartTimestamp and the server's clock, so it changes without a new
 * answer.
 */
#include "game/data/rules/hang_up.h"

#include <algorithm>

#include "game/data/ask.h"
#include "game/data/kept_offers.h"
#include "game/data/rules/item_lists.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/saturate.h"
#include "game/protocol/hangup.pb.h"
#include "game/tables/talent.h"

namespace game {

using namespace Proto::HangUp;
using GameUtils::TimeMgr::FakeServeUTC;

// Everything is stored and the clock is set before the event is pushed, so listeners that ask
// IsFull or IsOverTwoHours get answers from the new data.
void HangUpManager::UpdateHangUpData(const HangUpDto& dto, bool keepRewards) {
  StartTimestamp = saturated<int64_t>(dto.timestamp());
  QuickCount = saturated<int>(dto.quickcount());
  QuickResetTime = saturated<int64_t>(dto.resettimestamp());
  GameUtils::TimeMgr::SynTimestamp(saturated<int64_t>(dto.nowtimestamp()));
  if (!keepRewards) {
    // The pile is replaced, not extended. Within one answer, += adds up entries that share an item
    // id.
    Rewards.clear();
    for (const auto& reward : dto.rewards())
      Rewards[saturated<int>(reward.configid())] += saturated<int>(reward.count());
  }
  EventManager::Dispatcher().PushEvent(EventType::UIMain_OfflineEarnsButton_Update);
}

template <class Answer, class Request>
static void request(Request message, bool busy, bool keepRewards, HangUpManager::Done onSuccess,
                    HangUpManager::Failed onError) {
  // The callbacks are captured by copy, because the answer may arrive after this function has
  // returned. An answer without the dto leaves the state as it is, but onSuccess is still called.
  ask<Answer>(
      std::move(message), busy,
      [=](const Answer& answer) {
        if (answer.has_hangupdto()) HangUpManager::Instance().UpdateHangUpData(answer.hangupdto(), keepRewards);
        if (onSuccess) onSuccess(answer);
      },
      onError);
}

void HangUpManager::RequestHangUpGetInfo(Done onSuccess, Failed onError) {
  request<HangUpGetInfoResponse>(HangUpGetInfoRequest(), false, false, onSuccess, onError);
}
void HangUpManager::RequestHangUpReceive(Done onSuccess, Failed onError) {
  request<HangUpReceiveResponse>(HangUpReceiveRequest(), true, false, onSuccess, onError);
}
// The two flags passed on are busy and keepRewards. This is the one request that keeps the pile;
// the other two take over the rewards from the answer.
void HangUpManager::RequestHangUpQuickReceive(bool isAd, Done onSuccess, Failed onError) {
  HangUpQuickRequest quick;
  quick.set_isad(isAd);
  request<HangUpQuickResponse>(quick, true, true, onSuccess, onError);
}

int HangUpManager::GetQuickLeft() const {
  // The daily base plus extras, minus those used: with a base of 3, 1 extra and 2 used, 2 are
  // left.
  return neighbours().extraQuickEarnings() - QuickCount + Constant::quick_idle_times;
}
bool HangUpManager::CanQuickByAd() const { return PlayerPrefsMgr::GetAdShowTimesLeft(AdsShowType::eQuickEarnings) > 0; }

// A start of 0 means that no data has come yet; without that check the difference would be huge
// and the pile would look full.
static bool isOver(int64_t start, int64_t seconds) { return start != 0 && FakeServeUTC() - start >= seconds; }
bool HangUpManager::IsOverTwoHours() const { return isOver(StartTimestamp, Constant::idle_red_time); }
bool HangUpManager::IsFull() const { return isOver(StartTimestamp, Constant::idle_time_max); }

std::vector<DropItemData> HangUpManager::GetRewardList() const {
  std::vector<DropItemData> list;
  for (const auto& [item, count] : Rewards) list.push_back({item, count});
  return list;
}

const OfflineEarnCfgRow* HangUpManager::GetOfflineConfigRow() const {
  const auto& table = CsvAssistant::GetOfflineEarnCfgCsv();
  if (table.GetTable().empty()) return nullptr;
  // Past the end of the table the last row applies: if it is for chapter 50, a player in chapter
  // 53 gets that one. This needs the highest chapter in the last row. A gap in the table can still
  // give null, which callers must check.
  return table.GetRowByKey(std::min(VekGame::User()->MissionInfo.GetCurChapter(), table.GetTable().back().chapter));
}

std::vector<DropItemData> HangUpManager::GetDisplayRewards() const {
  const OfflineEarnCfgRow* row = GetOfflineConfigRow();
  return row ? GameUtils::Item::ToDropItemDataList(row->other_display) : std::vector<DropItemData>();
}

}  // namespace game
