// Battles: arena, schedule and waves; and the gifts along a chapter.
#pragma once

#include "game/tables/table.h"

namespace game {

struct MissionRow {
  int ID;  // 99999: "more to come"
  std::string Desc;
  int DescID;
  std::string Icon;
  IntGroups FinishReward;  // item, count
  std::vector<std::string> DifficultReward;
  int MapMatResourceId;
  int EdgeMatResourceId;  // left and right
  int UPEdgeMatResourceId, DownEdgeMatResourceId, BgMusicId;
  std::vector<float> MapSize;       // side length; or width, height
  float UDEdgeSize;                 // 0: open at the top and bottom
  float LREdgeSize;                 // 0: open at the sides
  JsonObject Goal;                  // by "Type": see goals in choices.h
  std::vector<int> ExpStartRange;   // dew at the start: inner and outer radius, Drop group, count
  std::vector<int> ExpBattleRange;  // dew during the battle: inner and outer radius, Drop group, seconds, count
  std::vector<int> TimePart;        // seconds at which the waves begin
  std::vector<int> WavePool;        // one wave for each of them
  std::vector<int> FirstFinishReward;
  std::vector<vec3> ItemPoison;  // where crates may stand
  int GoldLimit, MinAtk, ScrollLimit, ScrollLimit_old, EquipLimit, EquipLimit_old;
  float DropTimesScroll;  // rolls for each death; the fraction is the chance of one more
  float DropTimesEquip;
  std::vector<int> BlockArea;  // the pattern of obstacles repeats after this many widths and heights
  FloatGroups BlockPosition;   // x, z, Block id
  IntGroups StratSlotPool, SlotTimes;
  float SlotGoldRate;

  static constexpr auto columns =
      table("Mission",
            FIELDS(MissionRow, ID, Desc, DescID, Icon, FinishReward, DifficultReward, MapMatResourceId,
                   EdgeMatResourceId, UPEdgeMatResourceId, DownEdgeMatResourceId, BgMusicId, MapSize, UDEdgeSize,
                   LREdgeSize, Goal, ExpStartRange, ExpBattleRange, TimePart, WavePool, FirstFinishReward, ItemPoison,
                   GoldLimit, MinAtk, ScrollLimit, ScrollLimit_old, EquipLimit, EquipLimit_old, DropTimesScroll,
                   DropTimesEquip, BlockArea, BlockPosition, StratSlotPool, SlotTimes, SlotGoldRate));
};
class MissionCsv : public Table<MissionRow> {};

struct WaveRow {
  int ID;  // chapter × 10000 + number
  std::string min, sec;
  std::vector<int> CircleMonsterPool;    // spawned around the hero
  int CircleRefreshCount;                // refilled up to this number
  int CircleRefreshTime;                 // in milliseconds; 0: none
  std::vector<float> CircleRefreshType;  // inner and outer radius; or x from, to, z from, to
  std::vector<int> CircleMonsterPool2;
  int CircleRefreshCount2;
  int CircleRefreshTime2;  // in milliseconds
  std::vector<float> CircleRefreshType2;
  int DotMonsterPool;                 // appears at a few points
  std::vector<int> DotRefreshCount;   // number of points, monsters at each
  int DotRefreshTime;                 // in milliseconds; 0: none
  int DotMove_type;                   // 2 up, 3 down, 4 left, 5 right, others: towards the hero
  std::vector<vec3> DotRefresh_type;  // possible points
  std::vector<int> ElitePoll;         // one of them appears at the start
  IntGroups BossPool;                 // for chapters | for trials, which choose one | for the affix "One More"
  JsonObject MonsterAttr;             // stat, factor
  std::vector<int> ViewNumber;        // camera size
  IntGroups RoadBlockType;
  std::vector<int> RoadBlockNumber;  // number of crates at a time, seconds between them
  int Notice;                        // banner
  std::vector<int> RecycleMonster;   // monsters that leave when the wave ends
  bool IsKillDrop;
  std::vector<int> GetItemOnFinish;

  static constexpr auto columns = table(
      "Wave", FIELDS(WaveRow, ID, min, sec, CircleMonsterPool, CircleRefreshCount, CircleRefreshTime, CircleRefreshType,
                     CircleMonsterPool2, CircleRefreshCount2, CircleRefreshTime2, CircleRefreshType2, DotMonsterPool,
                     DotRefreshCount, DotRefreshTime, DotMove_type, DotRefresh_type, ElitePoll, BossPool, MonsterAttr,
                     ViewNumber, RoadBlockType, RoadBlockNumber, Notice, RecycleMonster, IsKillDrop, GetItemOnFinish));
};
class WaveCsv : public Table<WaveRow> {};

struct BlockRow {
  int ID;
  int Type;  // 0: round, others: a box
  float Scale;
  std::vector<float> Size;      // radius; or width, depth
  std::vector<float> Position;  // centre of the obstacle relative to the picture's
  int MatResourceId;

  static constexpr auto columns = table("Block", FIELDS(BlockRow, ID, Type, Scale, Size, Position, MatResourceId));
};
class BlockCsv : public Table<BlockRow> {};

struct MissionBoxRow {
  int ID;  // without gaps; the last one of a chapter is for clearing it
  int ChapterId;
  int WaveId;        // available once this wave is reached
  int MainReward;    // Reward id
  int Timedescribe;  // in seconds, for the text

  static constexpr auto columns =
      table("MissionBox", FIELDS(MissionBoxRow, ID, ChapterId, WaveId, MainReward, Timedescribe));
};
class MissionBoxCsv : public Table<MissionBoxRow> {};

struct MonsterPressureRow {
  int id;
  float value;

  static constexpr auto columns = table("MonsterPressure", FIELDS(MonsterPressureRow, id, value));
};
class MonsterPressureCsv : public Table<MonsterPressureRow> {};

namespace CsvAssistant {
const MissionCsv& GetMissionCsv();
const WaveCsv& GetWaveCsv();
const BlockCsv& GetBlockCsv();
const MissionBoxCsv& GetMissionBoxCsv();
const MonsterPressureCsv& GetMonsterPressureCsv();
}  // namespace CsvAssistant

}  // namespace game
