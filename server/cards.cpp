// Month cards: thirty days of diamonds, one portion a day, and small privileges while they run.
#include "game/protocol/shop.pb.h"
#include "game/tables/gift.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

using namespace Proto::Common;
using namespace Proto::Shop;

namespace {

constexpr Name CardEnd{"card end"};
constexpr Name CardPaid{"card paid"};  // the last day whose diamonds were taken
constexpr int64_t Term = 30 * ADay, UsualSparks = 30;

const MonthCardRow* row(int64_t card, Privilege kind) {
  for (const MonthCardRow& row : CsvAssistant::GetMonthCardCsv().GetTable()) {
    if (row.CardType == card && row.EquityType == int(kind)) return &row;
  }
  return nullptr;
}

bool runs(Player& player, int64_t card) { return player[CardEnd(card)] > player.time; }

int64_t daysWaiting(Player& player, int64_t card) {
  if (!runs(player, card)) return 0;
  const int64_t last = std::min(player[Today], dayOf(player[CardEnd(card)]) - 1);
  return std::max<int64_t>(last - player[CardPaid(card)], 0);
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
  player[CardPaid(card)] += days;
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
    player[CardPaid(product)] = player[Today] - 1;  // the first portion waits already
  }
  player[CardEnd(product)] += Term;
  player.tellSparks = true;  // there may be room for more
  return true;
}

void write(Player& player, int card, MonthCardDto& record) {
  record.set_endtm(uint64_t(player[CardEnd(card)]));
  record.set_rewarddays(uint32_t(daysWaiting(player, card)));
}

Rules cardRules() { return {rule<getCards>(), rule<getReward>()}; }

}  // namespace server
