/*
 * Builds the messages that tell the server about a battle and hands them to the request code.
 * DoGameStart remembers the transaction id of the start in the player prefs and reportOf reads it
 * back, so the start has to come before the result of the same battle. DoGameEnd sends the report
 * at once, while ReportOf turns the same message into base64 text, which KeepReport can decode
 * later and put in the queue.
 */
#include "game/net/vorneth_network.h"

#include "engine/base/strings.h"
#include "game/data/ask.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/daily_play.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/glog.h"
#include "game/net/audience.h"
#include "game/net/http_net_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests.h"
#include "game/protocol/mission.pb.h"
#include "game/protocol/values.h"

namespace game::VornethNetwork {

using namespace Proto::Mission;

namespace {

// The message fields are unsigned, so -3 would arrive as 4294967293. A negative value is logged
// and becomes 0, and the rest of the report still goes out.
uint32_t count(int value, const char* what) {
  if (value < 0) GLog::LogError("a battle's {0} can't be {1}", what, value);
  return uint32_t(std::max(value, 0));
}

}  // namespace

void DoGameStart(const GameStartData& start, std::function<void()> success, std::function<void()> fail) {
  MissionStartRequest request;
  request.set_battletype(NetworkManager::GetBattleType(start.mode));
  PlayerPrefsMgr::UpdateBattleTransId(NetworkManager::GetCommonParams().transid(), false);
  const std::function<void(const MissionStartResponse&)> started = [=](const MissionStartResponse& answer) {
    if (answer.has_dailyplaydto()) DailyPlayManager::Instance().UpdateDailyPlay(answer.dailyplaydto());
    if (success) success();
  };
  // The caller's fail runs first, whatever the mode. After that only a daily run and an unpaid
  // main mission need more work.
  ask(request, false, started, [=, paid = start.isPaid, mode = start.mode](int code) {
    if (fail) fail();
    // The run wasn't available any more: an earlier start had counted, but its answer was lost.
    if (mode == GameMode::Daily && code < DataProcessingError) DailyPlayManager::Instance().RequestInfo();
    if (mode != GameMode::MainMission || paid) return;
    using namespace VornethOutside::Currency;
    // The start of a main mission stays stored and counts later, so its cost is taken from the
    // local power now.
    SetPower(GetPower() - Constant::VitalityCostMainMission);
  });
}

// Reads the start id and the BreakList as they are at the time of the call, so it has to run
// before another start replaces the id.
static std::shared_ptr<MissionCompleteRequest> reportOf(const GameStartData& start, const GameOverData& over) {
  const auto request = std::make_shared<MissionCompleteRequest>();
  MissionCompleteDto& report = *request->mutable_missioncompletedto();
  const bool isChapter = start.mode == GameMode::MainMission;
  report.set_battletype(NetworkManager::GetBattleType(start.mode));
  report.set_chapterid(count(isChapter ? start.missionId : start.challengeId, "number"));
  report.set_battlestarttransid(uint32_t(PlayerPrefsMgr::GetBattleTransId()));
  report.set_iswin(over.finished);
  report.set_survivalseconds(count(over.surviveSeconds, "length"));
  report.set_waveid(count(over.waveId, "last wave"));
  report.set_killmonstercnt(count(over.killCount, "number of dead monsters"));
  report.set_extar(over.rewardsReport);
  for (const int evolved : VekGame::User()->MissionInfo.BreakList) report.add_breaklist(uint32_t(evolved));
  // The report of a challenge carries no item list.
  if (start.mode != GameMode::Challenge) {
    for (const auto& [item, number] : over.reportItems) {
      Proto::Common::RewardDto& reward = *report.add_rewards();
      reward.set_configid(count(item, "reward"));
      reward.set_count(count(number, "reward"));
    }
  }
  return request;
}

void DoGameEnd(const GameStartData& start, const GameOverData& over, const std::string& name) {
  NetworkManager::RequestMissionComplete(reportOf(start, over), name);
  audience().battleEnds(over.finished);
}

std::string ReportOf(const GameStartData& start, const GameOverData& over) {
  return toBase64(reportOf(start, over)->SerializeAsString());
}

void KeepReport(std::string_view text, const std::string& name) {
  MissionCompleteRequest report;
  const auto bytes = fromBase64(text);
  // Text that isn't base64 and bytes that don't parse both end here, and nothing is queued.
  if (!bytes || !report.ParseFromString(*bytes)) return GLog::LogError("the report of the last battle is damaged");
  HttpNetManager::Instance().Keep(report, name);
}

}  // namespace game::VornethNetwork
