// How far the player has come: chapter, waves, chests, and what may still drop today.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "game/storage/data_file.h"
#include "game/storage/record.h"
#include "game/tables/constants.h"

namespace Proto::Common {
class UserMission;
}

namespace game {

struct MissionInfoData : GameDataChildBase {
  int MaxChapterLimit = Const::Chapter::DefaultMissionId;  // the last chapter that exists
  int SelectedMission = -1, CurChapter = -1;               // −1: not known yet
  int SurvivalSeconds = 0, WaveId = 0;  // the best in this chapter; a wave is chapter × 10000 + number
  bool IsEnter = false;                 // this chapter has been tried
  int CelebratedChapter = 0;            // the last one that the main screen has celebrated; 0: not set before the first
                                        // login
  int BoxLog = 1;                       // the last chest that was opened
  int BestWaveInChapter = 0;            // despite its name, the highest level that the hero reached in a battle
  int ChapterLoseCount = 0;

  // How much of the daily share has dropped: now, and when the share was last renewed.
  int MeatDropCnt = 0, CoinDropCnt = 0, ScrollDropCnt = 0, EquipPurpleLimit = 0;
  uint64_t TalentDropItemRefreshTM = 0;
  std::vector<int> DropEquipIds, DropEquipIdsAtRefresh;
  int CoinDropCntAtRefresh = 0, ScrollDropCntAtRefresh = 0, MeatDropCntAtRefresh = 0;

  // From the server, not saved. Each mission has a bit for each level of its trials.
  std::map<int, uint32_t> ChallengeRecords, ChallengeRewardLogs;
  std::vector<int> BreakList;  // evolved weapons

  void Init();

  int GetCurChapter();
  void SetCurChapter(int chapter);
  int GetSelectedMission();
  void SetSelectedMission(int value);
  int GetPlayableChapter();
  bool HasClearedAll() { return GetCurChapter() > MaxChapterLimit; }
  int GetNextBoxIndex() const { return BoxLog + 1; }
  bool GetIsEnter() const { return IsEnter; }
  int GetSurvivalSeconds() const { return SurvivalSeconds; }
  int GetWaveId() const { return WaveId; }

  void SetWaveId(int value);
  void RaiseBestWave(int wave);
  void MarkEnter();
  void SetCelebratedChapter(int chapter) { Change(CelebratedChapter, chapter); }

  // These don't mark the record as changed: the battle does that when it saves.
  void AddChapterLose(int chapter);
  void ResetChapterLoseCount() { ChapterLoseCount = 0; }
  void SetMeatDropCnt(int value) { MeatDropCnt = value; }
  void SetCoinDropCnt(int value) { CoinDropCnt = value; }
  void SetScrollDropCnt(int value) { ScrollDropCnt = value; }
  void AddBreak(int id);
  void TakeDropSnapshot();
  void ClearDropSnapshot();

  void UpdateFromServer(const Proto::Common::UserMission& mission);  // replaces everything that the answer names

  bool IsChallengeFinish(int challengeId) const;
  bool IsChallengeRewarded(int challengeId) const;

  static constexpr auto members =
      std::tuple(FIELDS(MissionInfoData, MaxChapterLimit, SelectedMission, CurChapter, SurvivalSeconds, WaveId, IsEnter,
                        CelebratedChapter, BoxLog, BestWaveInChapter, ChapterLoseCount, MeatDropCnt, CoinDropCnt,
                        ScrollDropCnt, EquipPurpleLimit, TalentDropItemRefreshTM, DropEquipIds, DropEquipIdsAtRefresh,
                        CoinDropCntAtRefresh, ScrollDropCntAtRefresh, MeatDropCntAtRefresh));
};

}  // namespace game
