// The growth fund: bought once, it pays at many account levels.
#include "game/protocol/growth_fund.pb.h"
#include "game/tables/gift.h"
#include "server/rules.h"

namespace server {

using namespace Proto::GrowthFund;

namespace {

constexpr Name FundBought{"fund bought"};
constexpr Name FundPaid{"fund paid"};  // a bit for each step
constexpr int FundProduct = 5001;

void getFund(Player& player, const GrowthFundGetInfoRequest&, GrowthFundGetInfoResponse& answer) {
  write(player, *answer.mutable_growthfunddto());
}

void receive(Player& player, const GrowthFundReceiveRewardRequest& request, GrowthFundReceiveRewardResponse& answer) {
  const GrowthFundRow* step = CsvAssistant::GetGrowthFundCsv().GetRowByKey(int(request.configid()));
  // Any level from the step's own upwards will do, so steps can be collected late and in any
  // order.
  need(step && player[FundBought] && player[Level] >= step->Level);
  // `%` comes before `<<`, so id 70 uses bit 6. The shift is unsigned to make bit 63 usable as
  // well.
  const int64_t bit = int64_t(uint64_t(1) << step->ID % 64);
  need(!(player[FundPaid] & bit), RewardAlreadyGot);
  // Set before `write`, so that the log in the answer includes this step.
  player[FundPaid] |= bit;
  player.give(step->Rewards);
  write(player, *answer.mutable_growthfunddto());
}

}  // namespace

// Returns false, without changing anything, if the product isn't the fund.
bool buyFund(Player& player, int product) {
  if (product != FundProduct) return false;
  player[FundBought] = 1;
  return true;
}

void write(Player& player, GrowthFundDto& record) {
  record.set_isbuy(player[FundBought] != 0);
  record.set_log(uint64_t(player[FundPaid]));
}

Rules fundRules() { return {rule<getFund>(), rule<receive>()}; }

}  // namespace server
