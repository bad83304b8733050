// Month cards: diamonds for thirty days, collected daily, and small privileges while a card runs.
#include "game/protocol/shop.pb.h"
#include "game/tables/constants.h"
#include "game/tables/gift.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

using namespace Proto::Common;
using namespace Proto::Shop;

namespace {

constexpr Name CardEnd{"card end"};
constexpr Name CardPaid{"card paid"};  // the last day whose diamonds were collected
constexpr Name CardPaidToday{"card paid today", Lasts::Day};
constexpr int64_t Term = 30 * ADay, UsualSparks = Constant::VitalityMax;

const MonthCardRow* row(int64_t card, Privilege kind) {
  for (const MonthCardRow& row : CsvAssistant::GetMonthCardCsv().GetTable()) {
    if (row.CardType == card && row.EquityType == int(kind)) return &row;
  }
  return nullptr;
}

int64_t daysLeft(Player& player, int64_t card) { return dayOf(player[CardEnd(card)]) - 1 - player[CardPaid(card)]; }

// The clock was put back after the card was bought or paid, so its days seem to be in the future. The card then pays
// one day at a time from today on, so that no day is lost, whichever time was wrong.
bool isAhead(Player& player, int64_t card) { return player[CardPaid(card)] > player[Today]; }

int64_t endOf(Player& player, int64_t card) {
  if (!isAhead(player, card)) return player[CardEnd(card)];
  return (player[Today] + player[CardPaidToday(card)] + daysLeft(player, card)) * ADay;
}

bool runs(Player& player, int64_t card) { return endOf(player, card) > player.time; }

int64_t daysWaiting(Player& player, int64_t card) {
  if (!runs(player, card)) return 0;
  if (isAhead(player, card)) return 1 - player[CardPaidToday(card)];
  return std::min(player[Today] - player[CardPaid(card)], daysLeft(player, card));
}

void getCards(Player& player, const ShopGetMonthCardInfoRequest&, ShopGetMonthCardInfoResponse& answer) {
  write(player, SmallCard, *answer.mutable_ordinarymonthcard());
  write(player, GreatCard, *answer.mutable_advancedmonthcard());
}

void getReward(Player& player, const ShopGetMonthCardRewardRequest& request, ShopGetMonthCardRewardResponse& answer) {
  need(request.type() == 1 || request.type() == 2);
  const int card = request.type() == 1 ? SmallCard : GreatCard;
  const int64_t days = daysWaiting(player, card);
  need(days > 0, RewardAlreadyGot);
  player.give(Diamonds, days * int64_t(row(card, Privilege::DailyDiamonds)->EquityPara));
  player[CardPaidToday(card)] = 1;
  if (isAhead(player, card)) {
    player[CardEnd(card)] -= ADay;
  } else {
    player[CardPaid(card)] += days;
  }
  write(player, card, *answer.mutable_monthcard());
}

}  // namespace

double privilege(Player& player, Privilege kind) {
  double sum = 0;
  for (const int card : {SmallCard, GreatCard}) {
    const MonthCardRow* found = row(card, kind);
    if (found && runs(player, card)) sum += found->EquityPara;
  }
  return sum;
}

int64_t mostSparks(Player& player) { return UsualSparks + int64_t(privilege(player, Privilege::Sparks)); }

bool buyCard(Player& player, int product) {
  if (product != SmallCard && product != GreatCard) return false;
  if (!runs(player, product)) {
    player[CardEnd(product)] = player.time;
    player[CardPaid(product)] = player[Today] - 1;  // the first day's diamonds can be collected at once
  }
  player[CardEnd(product)] += Term;
  player.tellSparks = true;  // the limit may have risen
  return true;
}

void moveCards(Player& player, int64_t from, int64_t to) {
  for (const int card : {SmallCard, GreatCard}) {
    if (dayOf(player[CardEnd(card)]) <= from || player[CardPaid(card)] > from) continue;
    player[CardEnd(card)] += (to - from) * ADay;
    player[CardPaid(card)] += to - from;
  }
}

void write(Player& player, int card, MonthCardDto& record) {
  record.set_endtm(uint64_t(endOf(player, card)));
  record.set_rewarddays(uint32_t(daysWaiting(player, card)));
}

Rules cardRules() { return {rule<getCards>(), rule<getReward>()}; }

}  // namespace server
