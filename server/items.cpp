// Using items of the satchel.
#include "game/protocol/item.pb.h"
#include "game/tables/gift.h"
#include "server/rules.h"

namespace server {

using namespace Proto::Item;

namespace {

void use(Player& player, const ItemUseRequest& request, ItemUseResponse&) {  // a letter with a choice of several things
  const SelectGiftRow* gift = CsvAssistant::GetSelectGiftCsv().GetRowByKey(int(request.rowid()));
  need(gift && request.count() == 1 && request.selectidx() < gift->reward.size());
  player.pay(gift->id, 1);
  player.give({gift->reward[request.selectidx()]});
}

}  // namespace

Rules itemRules() { return {rule<use>()}; }

}  // namespace server
