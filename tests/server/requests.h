// All requests and answers by their short names.
#pragma once

#include "game/protocol/activity.pb.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/develop.pb.h"
#include "game/protocol/equip.pb.h"
#include "game/protocol/gift_pack.pb.h"
#include "game/protocol/growth_fund.pb.h"
#include "game/protocol/hangup.pb.h"
#include "game/protocol/item.pb.h"
#include "game/protocol/mission.pb.h"
#include "game/protocol/pay.pb.h"
#include "game/protocol/seven_day_task.pb.h"
#include "game/protocol/shop.pb.h"
#include "game/protocol/super_equip.pb.h"
#include "game/protocol/talent.pb.h"
#include "game/protocol/task.pb.h"
#include "game/protocol/user.pb.h"

namespace server {

using namespace Proto::Activity;
using namespace Proto::Common;
using namespace Proto::Develop;
using namespace Proto::Equip;
using namespace Proto::GiftPack;
using namespace Proto::GrowthFund;
using namespace Proto::HangUp;
using namespace Proto::Item;
using namespace Proto::Mission;
using namespace Proto::Pay;
using namespace Proto::SevenDayTask;
using namespace Proto::Shop;
using namespace Proto::SuperEquip;
using namespace Proto::Talent;
using namespace Proto::Task;
using namespace Proto::User;

}  // namespace server
