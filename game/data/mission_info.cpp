/*
 * Tracks chapter progress, daily drops and trial results in one record. Init fits the saved values
 * to the mission table, and UpdateFromServer later overwrites many of them. The getters for
 * chapter and selection aren't const: a value of −1 is replaced on first use through the matching
 * setter. A change of chapter resets the figures tied to it and tells analytics through
 * neighbours().
 */
#include "game/data/mission_info.h"

#include <algorithm>

#include "game/data/neighbours.h"
#include "game/framework/class_name.h"
#include "game/framework/collections.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/protocol/common.pb.h"
#include "game/tables/challenge.h"
#include "game/tables/mission.h"

namespace game {

void MissionInfoData::Init() {
  MaxChapterLimit = 0;
  for (const MissionRow& row : CsvAssistant::GetMissionCsv().GetTable()) {
    // Counts only an unbroken run from 1: the IDs 1, 2, 3, 5 give a limit of 3.
    if (row.ID != MaxChapterLimit + 1) break;
    MaxChapterLimit = row.ID;
  }
  // Anything below 1 becomes −1, so that the getters fill in a default later.
  const auto within = [](int chapter, int last) { return chapter < 1 ? -1 : std::min(chapter, last); };
  CurChapter = within(CurChapter, MaxChapterLimit + 1);  // one past the last chapter once all are cleared
  SelectedMission = within(SelectedMission, MaxChapterLimit);
  BoxLog = std::max(BoxLog, 0);
  constexpr int manyADay = 10'000;  // a battle plans each drop, so a damaged record must not ask for more
  for (int* count : {&MeatDropCnt, &CoinDropCnt, &ScrollDropCnt, &MeatDropCntAtRefresh, &CoinDropCntAtRefresh,
                     &ScrollDropCntAtRefresh}) {
    *count = std::min(*count, manyADay);
  }
}

int MissionInfoData::GetCurChapter() {
  if (CurChapter < 0) SetCurChapter(Const::Chapter::DefaultMissionId);
  return CurChapter;
}

void MissionInfoData::SetCurChapter(int chapter) {
  // Setting the same chapter again keeps the losses and the best level, so a repeated server
  // answer doesn't wipe them.
  if (!Change(CurChapter, chapter)) return;
  IsEnter = false;
  BestWaveInChapter = ChapterLoseCount = 0;
  neighbours().refreshUserProperties();
}

int MissionInfoData::GetSelectedMission() {
  if (SelectedMission < 0) SetSelectedMission(GetCurChapter());
  return SelectedMission;
}

void MissionInfoData::SetSelectedMission(int value) {
  // Once all is cleared, the current chapter is one past the last: with 30 chapters, current 31
  // and value 31 select 30.
  if (!Change(SelectedMission, std::min({GetCurChapter(), MaxChapterLimit, value}))) return;
  GLog::Log("{0}.SelectedMission:{1}", className<MissionInfoData>(), SelectedMission);
}

int MissionInfoData::GetPlayableChapter() {
  // The outer max holds the result at the default chapter or above, even if the table gave a limit
  // of 0.
  return std::max(std::min(MaxChapterLimit, GetCurChapter()), Const::Chapter::DefaultMissionId);
}

void MissionInfoData::SetWaveId(int value) {
  if (Change(WaveId, value)) neighbours().refreshUserProperties();
}

void MissionInfoData::RaiseBestWave(int wave) {
  if (wave > BestWaveInChapter) {
    BestWaveInChapter = wave;
    neighbours().refreshUserProperties();
  }
  // Marked even when the wave is no new best.
  SetDirty();
}

void MissionInfoData::MarkEnter() {
  IsEnter = true;
  SetDirty();
}

// Adds 1 or 0: a loss in a chapter other than the current one isn't counted.
void MissionInfoData::AddChapterLose(int chapter) { ChapterLoseCount += chapter == GetCurChapter(); }

void MissionInfoData::AddBreak(int id) { ListExtension::AddUniqueValue(BreakList, id); }

void MissionInfoData::TakeDropSnapshot() {
  DropEquipIdsAtRefresh = DropEquipIds;
  CoinDropCntAtRefresh = CoinDropCnt;
  ScrollDropCntAtRefresh = ScrollDropCnt;
  MeatDropCntAtRefresh = MeatDropCnt;
}

void MissionInfoData::ClearDropSnapshot() {
  DropEquipIdsAtRefresh.clear();
  CoinDropCntAtRefresh = ScrollDropCntAtRefresh = MeatDropCntAtRefresh = 0;
}

void MissionInfoData::UpdateFromServer(const Proto::Common::UserMission& mission) {
  SetCurChapter(saturated<int>(mission.missionid()));
  SurvivalSeconds = saturated<int>(mission.survivalseconds());
  SetWaveId(saturated<int>(mission.waveid()));
  BoxLog = saturated<int>(mission.boxlog());
  ChallengeRecords = {mission.challengerecords().begin(), mission.challengerecords().end()};
  ChallengeRewardLogs = {mission.challengerewardlogs().begin(), mission.challengerewardlogs().end()};
  DropEquipIds = {mission.dropequipids().begin(), mission.dropequipids().end()};
  MeatDropCnt = saturated<int>(mission.meatdropcnt());
  CoinDropCnt = saturated<int>(mission.coindropcnt());
  ScrollDropCnt = saturated<int>(mission.scrolldropcnt());
  EquipPurpleLimit = saturated<int>(mission.equippurplelimit());
  // The exchange stores the new time and returns the old one, so a snapshot is taken just when
  // they differ. This must follow the counts above, which the snapshot copies: going from time 100
  // to 200 keeps the counts just received, and another answer with 200 leaves that snapshot alone.
  if (std::exchange(TalentDropItemRefreshTM, mission.talentdropitemrefreshtm()) != mission.talentdropitemrefreshtm()) {
    TakeDropSnapshot();
  }
  BreakList = {mission.breaklist().begin(), mission.breaklist().end()};
  SetDirty();
}

static bool hasBit(const std::map<int, uint32_t>& levels, const ChallengeRow& row) {
  const auto found = levels.find(row.MissionID);
  // Level 3 tests bit 3, the value 8; the & 31 keeps the shift within the 32 bits. A mission
  // without an entry has no level done.
  return found != levels.end() && (found->second >> (row.Level & 31) & 1) != 0;
}

bool MissionInfoData::IsChallengeFinish(int challengeId) const {
  const ChallengeRow* row = CsvAssistant::GetChallengeCsv().GetRowByKey(challengeId);
  if (!row) GLog::LogError("MissionInfo_Update.IsChallengeFinish:{0} tableData == null", challengeId);
  return row && hasBit(ChallengeRecords, *row);
}

bool MissionInfoData::IsChallengeRewarded(int challengeId) const {
  const ChallengeRow* row = CsvAssistant::GetChallengeCsv().GetRowByKey(challengeId);
  return row && hasBit(ChallengeRewardLogs, *row);
}

}  // namespace game
