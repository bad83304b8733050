// The rules for requests. Each module of the protocol has one file here, and its rules are plain functions:
//
//   void openBox(Player& player, const ShopOpenBoxRequest& request, ShopOpenBoxResponse& answer);
//
// A rule changes the player and fills the answer's own fields. The caller handles totals, rewards and the transaction.
// A rule refuses by throwing (need, refuse, pay), and then nothing has changed.
#pragma once

#include <cstdint>
#include <vector>

#include "game/protocol/messages.h"
#include "server/player.h"

namespace Proto {
namespace Common {
class MonthCardDto;
}
namespace GiftPack {
class DailyGiftPackDto;
}
namespace GrowthFund {
class GrowthFundDto;
}
namespace HangUp {
class HangUpDto;
}
namespace Mission {
class DailyPlayDto;
}
namespace SevenDayTask {
class SevenDayDto;
}
namespace Shop {
class DailyStoreDto;
class DiamondsConfigDto;
class ShopChapterGift;
}  // namespace Shop
namespace SuperEquip {
class SuperEquipDto;
}
}  // namespace Proto
namespace game {
struct ChallengeRow;
}

namespace server {

struct Rule {
  uint16_t request;
  void (*act)(Player&, const Message& request, Message& answer);
  bool totals = false;      // the answer has all totals, even if it refuses
  bool developers = false;  // for developers only
};
using Rules = std::vector<Rule>;

template <auto Act>
struct RuleOf;
template <class Request, class Answer, void (*Act)(Player&, const Request&, Answer&)>
struct RuleOf<Act> {
  static void act(Player& player, const Message& request, Message& answer) {
    Act(player, static_cast<const Request&>(request), static_cast<Answer&>(answer));
  }
  static uint16_t id() { return GetMessageId(Request::default_instance()); }
};
template <auto Act>
Rule rule(bool totals = false, bool developers = false) {
  return {RuleOf<Act>::id(), &RuleOf<Act>::act, totals, developers};
}

Rules accountRules();    // 101, 108
Rules itemRules();       // 102
Rules equipmentRules();  // 103
Rules battleRules();     // 104: start, report, revive
Rules chapterRules();    // 104: gifts on the way, trials
Rules goldRunRules();    // 104: daily plays
Rules taskRules();       // 105
Rules shopRules();       // 106
Rules boxRules();        // 106, 113
Rules stallRules();      // 106: the daily store
Rules cardRules();       // 106: month cards
Rules purchaseRules();   // 107
Rules harvestRules();    // 109
Rules talentRules();     // 110
Rules fundRules();       // 111
Rules firstWeekRules();  // 112
Rules packRules();       // 114
Rules developerRules();  // 90

// Functions that modules use of each other. A write() fills a record of an answer; if it returns false, there is
// nothing to write.

// battles.cpp
struct PlannedDrops {  // today's extra drops in chapters, by the player's talents
  int64_t gold, meat, patterns;
  std::vector<int> pieces;  // of equipment
};
PlannedDrops plannedDrops(Player& player);
void planDrops(Player& player);      // call it once a day
int64_t finishGold(Player& player);  // gold for winning the highest open chapter

// letters.cpp
void writeAfterVictory(Player& player);  // after a victory in the highest open chapter
void writeAfterAbsence(Player& player);

// chapters.cpp
bool isWon(Player& player, const ChallengeRow& trial);
bool isOpen(Player& player, const ChallengeRow& trial);

// gold_run.cpp
void startGoldRun(Player& player);
void write(Player& player, Proto::Mission::DailyPlayDto& record);

// cards.cpp
enum class Privilege { DailyDiamonds = 1, Harvest = 2, QuickHarvests = 3, NoAdverts = 4, Sparks = 5 };
double privilege(Player& player, Privilege kind);  // of all running cards
int64_t mostSparks(Player& player);
bool buyCard(Player& player, int product);                 // false: the product isn't a card
void moveCards(Player& player, int64_t from, int64_t to);  // goes on with the cards of one day on another
enum : int { SmallCard = 7001, GreatCard = 7002 };
void write(Player& player, int card, Proto::Common::MonthCardDto& record);

// purchases.cpp
std::string orderName(uint64_t order);  // the name under which its answer is stored
std::vector<Proto::Shop::ShopChapterGift> chapterOffers(Player& player);
std::vector<Proto::Shop::DiamondsConfigDto> diamondPacks(Player& player);

// stall.cpp
std::vector<Proto::Shop::DailyStoreDto> stall(Player& player);

// fund.cpp
bool buyFund(Player& player, int product);
void write(Player& player, Proto::GrowthFund::GrowthFundDto& record);

// packs.cpp
void buyPack(Player& player, int product);  // every purchase counts for the ladder of gifts
void write(Player& player, Proto::GiftPack::DailyGiftPackDto& record);

// harvest.cpp
void write(Player& player, Proto::HangUp::HangUpDto& record);

// first_week.cpp
bool write(Player& player, Proto::SevenDayTask::SevenDayDto& record);
bool hasFirstWeekToClaim(Player& player);
void endFirstWeek(Player& player);  // before a new day begins, since its tasks may end

// boxes.cpp
struct BoxState {
  int64_t basketAdvert, parcelAdvert;  // when the next advert can open one
  int64_t untilPurple;                 // parcels left, at most
};
BoxState boxState(Player& player);
bool write(Player& player, Proto::SuperEquip::SuperEquipDto& record);
bool hasNewParcels(Player& player);  // once, when limited parcels have arrived

// tasks.cpp
bool hasTaskToClaim(Player& player);
int64_t done(Player& player, Deed deed);  // since the beginning

}  // namespace server
