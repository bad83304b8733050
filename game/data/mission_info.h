// How far the player has come: chapter, waves, chests, and what may still drop today.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "game/data/constants.h"
#include "game/storage/data_file.h"
#include "game/storage/record.h"

namespace Proto::Common {
class UserMission;
}

namespace game {

struct MissionInfoData : GameDataChildBase {
  int MaxChapterLimit = Const::Chapter::DefaultMissionId;  // the last chapter that there is
  int SelectedMission = -1, CurChapter = -1;               // −1: not yet asked for
  int SurvivalSeconds = 0, WaveId = 0;  // the best in this chapter; a wave is chapter × 10000 + number
  bool IsEnter = false;                 // this chapter has been tried
  int CelebratedChapter = 0;            // the last one that the main screen has told of; 0: nobody knows him yet
  int BoxLog = 1;                       // the last chest that was opened
  int BestWaveInChapter = 0;            // for all its name the highest level that the hero had in a battle
  int ChapterLoseCount = 0;
  std::map<int, int> BossLeft;  // by chapter: percent that its last boss had left, the time when it was least

  // What has dropped of the day's share, now and when it was last renewed.
  int MeatDropCnt = 0, CoinDropCnt = 0, ScrollDropCnt = 0, EquipPurpleLimit = 0;
  uint64_t TalentDropItemRefreshTM = 0;
  std::vector<int> DropEquipIds, DropEquipIdsAtRefresh;
  int CoinDropCntAtRefresh = 0, ScrollDropCntAtRefresh = 0, MeatDropCntAtRefresh = 0;

  // From the server, and not saved. Trials are bits by their level, for each mission.
  std::map<int, uint32_t> ChallengeRecords, ChallengeRewardLogs;
  std::vector<int> BreakList;  // evolved weapons

  void Init();

  int GetCurChapter();
  void SetCurChapter(int chapter);
  int GetSelectedMission();
  void SetSelectedMission(int value);
  int GetPlayableChapter();
  int GetNextBoxIndex() const { return BoxLog + 1; }
  bool GetIsEnter() const { return IsEnter; }
  int GetSurvivalSeconds() const { return SurvivalSeconds; }
  int GetWaveId() const { return WaveId; }

  void SetWaveId(int value);
  void RaiseBestWave(int wave);
  void MarkEnter();
  std::optional<int> KeepBossLeft(int chapter, int percent);  // answers what it was before
  void SetCelebratedChapter(int chapter) { change(CelebratedChapter, chapter); }

  // These don't mark the record: the battle does when it saves.
  void AddChapterLose(int chapter);
  void ResetChapterLoseCount() { ChapterLoseCount = 0; }
  void SetMeatDropCnt(int value) { MeatDropCnt = value; }
  void SetCoinDropCnt(int value) { CoinDropCnt = value; }
  void SetScrollDropCnt(int value) { ScrollDropCnt = value; }
  void AddBreak(int id);
  void TakeDropSnapshot();
  void ClearDropSnapshot();

  void UpdateFromServer(const Proto::Common::UserMission& mission);  // takes the place of all that it names

  bool IsChallengeFinish(int challengeId) const;
  bool IsChallengeRewarded(int challengeId) const;

  static constexpr auto members =
      std::tuple(FIELDS(MissionInfoData, MaxChapterLimit, SelectedMission, CurChapter, SurvivalSeconds, WaveId, IsEnter,
                        CelebratedChapter, BoxLog, BestWaveInChapter, ChapterLoseCount, BossLeft, MeatDropCnt,
                        CoinDropCnt, ScrollDropCnt, EquipPurpleLimit, TalentDropItemRefreshTM, DropEquipIds,
                        DropEquipIdsAtRefresh, CoinDropCntAtRefresh, ScrollDropCntAtRefresh, MeatDropCntAtRefresh));
};

}  // namespace game
