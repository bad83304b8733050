// One player during one request.
//
// All that the server remembers of a player are numbers. Each has a name and, where there are several of a kind, an id:
//
//   player[Level], player[Item(Gold)], player[Worn(0)]
//
// A number that was never set is 0, and one that is set to 0 is forgotten. Those of a day or a week are 0 again in the
// next one. Nothing is kept before save(): a rule that refuses throws, and what it did until then is gone.
#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "game/protocol/values.h"
#include "game/tables/cells.h"

namespace server {

using namespace game;

struct Server;

// Items that have a meaning of their own.
enum : int { Diamonds = 1, Gold = 2, Strands = 3, Sparks = 4, Experience = 5, SmallKey = 6, LargeKey = 7, Candle = 12 };

enum class Lasts : uint8_t { Ever, Week, Day };

struct Name;
struct Key {
  constexpr Key(const Name& name, int64_t id = 0) : name(name), id(id) {}
  const Name& name;
  int64_t id;
};
struct Name {
  std::string_view text;
  Lasts lasts = Lasts::Ever;
  constexpr Key operator()(int64_t id) const { return {*this, id}; }
};

struct Number {
  int64_t now = 0, saved = 0;
};
using Numbers = std::map<int64_t, Number>;  // by id

inline constexpr Name Created{"created"};   // seconds since 1970, like all times here
inline constexpr Name Today{"today"};       // by the clock, in days since 1970
inline constexpr Name Seen{"seen"};         // by day: 1 once the clock has left it; it doesn't begin again for him
inline constexpr Name Days{"days"};         // on which the player was here
inline constexpr Name TransId{"trans id"};  // requests that changed something
inline constexpr Name Level{"level"};
inline constexpr Name Exp{"exp"};
inline constexpr Name SparksSince{"sparks since"};  // start of the running 1200 seconds
inline constexpr Name SparksPaid{"sparks paid"};    // by day: see Player::grown()
inline constexpr Name Item{"item"};                 // by item: how many
inline constexpr Name Piece{"piece"};               // of equipment, by row id: its `EquipCfg` id
inline constexpr Name PieceLevel{"piece level"};
inline constexpr Name LastRow{"last row"};
inline constexpr Name Worn{"worn"};          // by slot from 0: row id
inline constexpr Name Talents{"talents"};    // by line, 0 ordinary and 1 great: the last one learned
inline constexpr Name Unlocked{"unlocked"};  // a bit for each feature
inline constexpr Name PaidCents{"paid cents"};
inline constexpr Name LastRunGold{"last run gold"};    // of the daily run, until an advert doubled it
inline constexpr Name Adverts{"adverts", Lasts::Day};  // by place: how many were watched
inline constexpr Name SparksBought{"sparks bought", Lasts::Day};
inline constexpr Name Told{"told"};  // the day of which the game knows what is new

// The mission record. What a battle may drop beside its own is in battles.cpp.
inline constexpr Name Chapter{"chapter"};           // the highest one open; one past the last when all are cleared
inline constexpr Name ChapterGift{"chapter gift"};  // the last one taken
inline constexpr Name BestWave{"best wave"};        // in the highest chapter
inline constexpr Name BestSeconds{"best seconds"};
inline constexpr Name TrialsWon{"trials won"}, TrialsPaid{"trials paid"};  // by chapter: a bit for each level
inline constexpr Name Evolved{"evolved"};                                  // by skill: 1 once it was had
inline constexpr Name GoldDropped{"gold dropped", Lasts::Day}, MeatDropped{"meat dropped", Lasts::Day},
    PatternsDropped{"patterns dropped", Lasts::Day};
inline constexpr Name PlannedPiece{"planned piece"};  // by place: equipment that is still to drop
inline constexpr const Name* MissionRecord[] = {&Chapter,     &ChapterGift,  &BestWave,       &BestSeconds,
                                                &TrialsWon,   &TrialsPaid,   &Evolved,        &GoldDropped,
                                                &MeatDropped, &PlannedPiece, &PatternsDropped};

// What tasks count, by the numbers of `AccumulationType`.
enum class Deed {
  Visit = 1,
  Battle = 2,
  Win = 3,
  Kill = 4,
  Upgrade = 5,
  Box = 6,
  GoldSpent = 7,
  DiamondsSpent = 8,
  Harvest = 9,
  QuickHarvest = 10,
  GoldRun = 11,
  Trial = 12,
  Stall = 13,
  Merge = 14,
  Talent = 15,
  Chapter = 16,  // this and Level are read, not counted
  Task = 17,
  LargeKill = 18,
  Level = 19,
};
inline constexpr Name Done{"done"}, DoneThisWeek{"done this week", Lasts::Week}, DoneToday{"done today", Lasts::Day};

// Places of adverts.
enum class Advert {
  Stall = 1,
  GoldExchange = 2,
  QuickHarvest = 3,
  Sparks = 4,
  SmallBox = 5,
  LargeBox = 6,
  Revive = 7,
  GoldRun = 8,
  GoldRunRevive = 9,
  DayPack = 103,
};

struct Refusal {
  int32_t code;
};
[[noreturn]] void refuse(int32_t code = Refused);
void need(bool holds, int32_t otherwise = Refused);

struct Count {
  int item;
  int64_t count;
};

class Player {
 public:
  Player(Server& server, int64_t id);  // also does what time has done since the last request

  Server& server;
  const int64_t id, time;

  int64_t& operator[](Key key);
  const Numbers& all(const Name& name) { return kind(name).numbers; }
  bool changed(const Name& name) const;  // since the last save
  bool changed() const;                  // anything
  void save();

  // Credits an item, whatever that means for its kind, and lists it among the request's rewards.
  void give(int item, int64_t count);
  void give(const IntGroups& rewards);  // item, count
  void pay(int item, int64_t count);    // refuses when there is less
  void watch(Advert place);             // refuses when the day's adverts there are used up
  void count(Deed deed, int64_t times = 1);

  // For how many seconds something has been growing, two days at most. Time of the clock that has paid once pays
  // nothing when the clock is put back and comes there again: `paid` has until when it has, by day. With `pays` it has
  // now.
  int64_t grown(const Name& paid, int64_t since, int64_t until, bool pays = false);

  // For the answer.
  std::vector<Count> rewards, levelRewards;
  std::map<int, int64_t> costs;
  bool tellSparks = false, tellAll = false;  // totals that the game needs although they may not have changed
  bool born = false, gone = false;           // made with this request; deleted by it

 private:
  struct Kind {
    Lasts lasts;
    Numbers numbers;
  };
  Kind& kind(const Name& name);  // read when first asked for
  void credit(int item, int64_t count, std::vector<Count>& list);

  std::map<std::string_view, Kind> kinds_;
};

}  // namespace server
