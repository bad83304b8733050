// One player during one request.
//
// The server stores only numbers for each player. Each has a name and, if there are several of a kind, an id:
//
//   player[Level], player[Item(Gold)], player[Worn(0)]
//
// A number that was never set is 0, and one that is set to 0 is deleted. Numbers of a day or a week return to 0 in the
// next one. Only save() stores changes: a rule that refuses throws, and its changes are lost.
#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "game/protocol/values.h"
#include "game/tables/cells.h"
#include "game/tables/choices.h"

namespace server {

using namespace game;

struct Server;

// Items with a special meaning.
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
inline constexpr Name Today{"today"};       // the current day by the clock, in days since 1970
inline constexpr Name Seen{"seen"};         // by day: 1 once the clock has left it, so that it never begins again
inline constexpr Name Days{"days"};         // number of days on which the player was here
inline constexpr Name TransId{"trans id"};  // number of requests that changed something
inline constexpr Name Level{"level"};
inline constexpr Name Exp{"exp"};
inline constexpr Name SparksSince{"sparks since"};  // start of the current 1200 seconds
inline constexpr Name SparksPaid{"sparks paid"};    // by day: see Player::grown()
inline constexpr Name Item{"item"};                 // by item: the amount
inline constexpr Name Piece{"piece"};               // of equipment, by row id: its `EquipCfg` id
inline constexpr Name PieceLevel{"piece level"};
inline constexpr Name LastRow{"last row"};
inline constexpr Name Worn{"worn"};          // by slot from 0: row id
inline constexpr Name Talents{"talents"};    // by line, 0 ordinary and 1 great: the last one learned
inline constexpr Name Unlocked{"unlocked"};  // a bit for each feature
inline constexpr Name PaidCents{"paid cents"};
inline constexpr Name LastRunGold{"last run gold"};    // of the daily run; 0 after an advert has doubled it
inline constexpr Name Adverts{"adverts", Lasts::Day};  // by place: how many were watched
inline constexpr Name SparksBought{"sparks bought", Lasts::Day};
inline constexpr Name Told{"told"};  // the last day whose news the game has received

// The mission record (totals.cpp). battles.cpp has the numbers of today's extra drops.
inline constexpr Name Chapter{"chapter"};           // the highest open one; one past the last if all are cleared
inline constexpr Name ChapterGift{"chapter gift"};  // the last one taken
inline constexpr Name BestWave{"best wave"};        // in the highest chapter
inline constexpr Name BestSeconds{"best seconds"};
inline constexpr Name TrialsWon{"trials won"}, TrialsPaid{"trials paid"};  // by chapter: a bit for each level
inline constexpr Name Evolved{"evolved"};                                  // by skill: 1 if the player has had it
inline constexpr Name GoldDropped{"gold dropped", Lasts::Day}, MeatDropped{"meat dropped", Lasts::Day},
    PatternsDropped{"patterns dropped", Lasts::Day};
inline constexpr Name PlannedPiece{"planned piece"};  // by place: equipment that can still drop

// What tasks count, by Deed.
inline constexpr Name Done{"done"}, DoneThisWeek{"done this week", Lasts::Week}, DoneToday{"done today", Lasts::Day};

// Places where adverts are offered.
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
  Player(Server& server, int64_t id);  // also applies the time since the last request

  Server& server;
  const int64_t id, time;

  int64_t& operator[](Key key);
  const Numbers& all(const Name& name) { return kind(name).numbers; }
  bool changed(const Name& name) const;  // since the last save
  bool changed() const;                  // of any number
  void save();

  // Adds an item, with the effect of its kind, and lists it among the request's rewards.
  void give(int item, int64_t count);
  void give(const IntGroups& rewards);  // item, count
  void pay(int item, int64_t count);    // refuses if the player has less
  void watch(Advert place);             // refuses if the day's adverts there are used up
  void count(Deed deed, int64_t times = 1);

  // How many seconds something has been growing, at most two days. If the clock is put back, time that has already paid
  // doesn't pay again: `paid` stores for each day until when it has paid. `pays` marks the time as paid now.
  int64_t grown(const Name& paid, int64_t since, int64_t until, bool pays = false);

  // For the answer.
  std::vector<Count> rewards, levelRewards;
  std::map<int, int64_t> costs;
  bool tellSparks = false, tellAll = false;  // totals to send even if they haven't changed
  bool born = false, gone = false;           // created by this request; deleted by it

 private:
  struct Kind {
    Lasts lasts;
    Numbers numbers;
  };
  Kind& kind(const Name& name);  // read from the database on first use
  void credit(int item, int64_t count, std::vector<Count>& list);

  std::map<std::string_view, Kind> kinds_;
};

}  // namespace server
