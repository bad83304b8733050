// Talents: there are two lines, each learned in order.
#include "game/protocol/talent.pb.h"
#include "game/tables/talent.h"
#include "server/rules.h"

namespace server {

using namespace Proto::Talent;

namespace {

void upgrade(Player& player, const TalentUpgradeRequest& request, TalentUpgradeResponse& answer) {
  // 0 means that nothing in this line has been learned, so the first id is used; after 1005 comes
  // 1006. The ids of a line must therefore have no gaps. An id without a row is refused, which
  // ends the line.
  int64_t& last = player[Talents(request.isadvanced())];
  const int64_t first = request.isadvanced() ? 2001 : 1001;
  const TalentRow* next = CsvAssistant::GetTalentCsv().GetRowByKey(int(last ? last + 1 : first));
  need(next && player[Level] >= next->LevelLimit);
  player.pay(next->NeedItem, next->ItemNum);
  last = next->Id;
  player.count(Deed::Talent);
  answer.set_talentordinary(uint32_t(player[Talents(0)]));
  answer.set_talentadvanced(uint32_t(player[Talents(1)]));
}

}  // namespace

Rules talentRules() { return {rule<upgrade>()}; }

}  // namespace server
