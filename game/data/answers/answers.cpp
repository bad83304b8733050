/*
 * Writes what the server reports into the player's record and into the stores for items,
 * equipment, talents and preferences, then tells the pages through events. ApplyLogin() fills
 * everything in a fixed order and sets the transaction from which later answers are measured.
 * After that, HandleResponse_CommonDataInternal() takes the blocks of changes and asks isNews()
 * about each total before applying it. Both share the map of transactions, which lives only in
 * memory and starts afresh with each login that names a user.
 */
#include "game/data/answers/answers.h"

#include <algorithm>

#include "game/data/equipment/equip_manager.h"
#include "game/data/kept_offers.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/data/rules/items.h"
#include "game/data/rules/knapsack.h"
#include "game/data/rules/talents.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/protocol/user.pb.h"

namespace game {

using namespace GameUtils::HandleResponse;
using namespace VornethOutside;

static GameDataUser& user() { return *VekGame::User(); }
// Gives four digits at most and pads short ones: 1234567 becomes 4567, and 5 becomes 0005.
static std::string lastDigits(uint64_t id) { return Utils::FormatString("{0:D4}", id % 10000); }

static void missing(const google::protobuf::Message& answer, const char* record) {
  GLog::LogError("{0} came without {1}", answer.GetDescriptor()->name(), record);
}

// AllAtLogin is no total of its own but the lower limit for the others. Stack and Piece are
// tracked for each item id and row id, the rest under id 0.
enum class Total { AllAtLogin, Currency, Level, Mission, Power, Adverts, Stack, Piece };
using Told = std::map<std::pair<Total, uint64_t>, uint64_t>;  // for each total and id, the last transaction that
                                                              // reported it
static Told told;

// Answers can arrive out of order. Each total keeps its newest value, whichever answer arrives last.
static bool isNews(const Proto::Common::CommonData& data, Total total, uint64_t id = 0) {
  // Without a transaction there is nothing to compare, so the block counts as new.
  if (!data.updatetransid().ischange()) return true;
  uint64_t& before = told[{total, id}];
  const uint64_t now = data.updatetransid().transid();
  // After a login at 100 and currency told at 105, currency from 103 is dropped, while a level
  // from 103 still passes. An equal number passes too. The reference taken above stays valid even
  // if this lookup inserts, as a std::map doesn't move its entries.
  if (now < std::max(before, told[{Total::AllAtLogin, 0}])) return false;
  before = now;
  return true;
}

static void setPower(const Proto::Common::UserLifeValue& power) {
  user().SetMaxPower(saturated<int>(power.maxvalue()));
  user().SetPower(saturated<int>(power.value()));
  user().SetPowerTimestamp(saturated<int64_t>(power.lifetimestamp()));
}

namespace GameUtils::HandleResponse {

void HandleResponse_UserCurrency(const Proto::Common::UserCurrency& currency) {
  user().SetGold(saturated<int>(currency.coins()));
  user().SetDiamond(saturated<int>(currency.diamonds()));
}

void HandleResponse_UserLevel(const Proto::Common::UserLevel& level) {
  user().SetLevel(saturated<int>(level.level()));
  user().SetUserExp(saturated<int>(level.exp()));
}

void HandleResponse_UserLife(const Proto::Common::UserLifeValue& power) {
  setPower(power);
  user().RecoverPower(TimeMgr::FakeServeUTC(), true);
}

void HandleResponse_CommonDataInternal(const Proto::Common::CommonData& data) {
  EventDispatcher& bus = EventManager::Dispatcher();
  // isNews() has to come last in the condition because it also notes the transaction. Noting it
  // for a record that isn't applied would make an older answer that has the record look outdated.
  if (const auto& update = data.updateusercurrency();
      update.ischange() && update.has_usercurrency() && isNews(data, Total::Currency)) {
    HandleResponse_UserCurrency(update.usercurrency());
  }
  if (const auto& update = data.updateuserlevel();
      update.ischange() && update.has_userlevel() && isNews(data, Total::Level)) {
    HandleResponse_UserLevel(update.userlevel());
  }
  if (const auto& update = data.updateusermission();
      update.ischange() && update.has_usermission() && isNews(data, Total::Mission)) {
    user().MissionInfo.UpdateFromServer(update.usermission());
    bus.PushEvent(EventType::UIMainRefresh);
    bus.PushEvent(EventType::MainBattle_MissionBox_Update);
    bus.PushEvent(EventType::UIMain_UpdateRedNode);
  }
  // These are copies, because the answer is const and outdated entries are taken out before the
  // stores see the lists.
  auto items = data.items();
  auto pieces = data.equipment();
  const auto isOldStack = [&](const auto& stack) { return !isNews(data, Total::Stack, stack.itemid()); };
  const auto isOldPiece = [&](const auto& piece) { return !isNews(data, Total::Piece, piece.rowid()); };
  items.erase(std::remove_if(items.begin(), items.end(), isOldStack), items.end());
  pieces.erase(std::remove_if(pieces.begin(), pieces.end(), isOldPiece), pieces.end());
  EquipManager::Instance().ApplyScrollItems(items);
  ItemRules::UpdateByResponse(items);
  if (!items.empty()) {
    bus.PushEvent(EventType::RefreshMainUIKnapsackRedNode, KnapsackManager::OptionalPropsItemsCount());
  }
  EquipManager::Instance().ApplyEquipmentList(pieces);
  if (const auto& update = data.updateuserlifevalue();
      update.ischange() && update.has_userlifevalue() && isNews(data, Total::Power)) {
    HandleResponse_UserLife(update.userlifevalue());
  }
  PlayerPrefsMgr::RaiseAchievementRedDot(data.taskredpoint());
  bus.PushEvent(EventType::MainTaskIcon_RefreshRedDot);
  if (data.updatetransid().ischange()) user().AccountInfo.SetTransId(data.updatetransid().transid());
  if (const auto& update = data.updateaddata();
      update.ischange() && update.has_addata() && isNews(data, Total::Adverts)) {
    PlayerPrefsMgr::UpdateAdShowData(update.addata());
  }
  bus.PushEvent(EventType::CarnivalData_RedeNode_Refresh, data.sevendaytaskredpoint());
}

}  // namespace GameUtils::HandleResponse

static bool dropOtherAccount(uint64_t userId) {
  const uint64_t before = user().AccountInfo.UserID;
  // A stored id of 0 means that there was no player yet, which is not a change of account.
  if (before == 0 || before == userId) return false;
  GLog::Log("[Login][ChangeAccount] userId:{0} -> {1}", lastDigits(before), lastDigits(userId));
  neighbours().forgetPlayer();
  return true;
}

bool ApplyLogin(const Proto::User::UserLoginResponse& answer, const std::string& deviceId) {
  if (answer.userid() == 0) {
    missing(answer, "userId");
    return false;
  }
  // This compares with the stored id, so it has to run before the account is overwritten. The
  // reference below is taken only after the old player was forgotten.
  const bool other = dropOtherAccount(answer.userid());
  AccountInfoData& account = user().AccountInfo;
  account.DeviceID = deviceId;
  account.UserID = answer.userid();
  account.RegisterTime = answer.registertimestamp();
  account.SetTransId(answer.transid());
  // The login becomes the lower limit for all totals: after a login at 200, a block from 199 is
  // refused. Numbers noted for a former player are gone, so they can't hold back the new one's
  // answers.
  told = {{{Total::AllAtLogin, 0}, answer.transid()}};
  user().UserInfo.IsNewUser = answer.isnewuser();
  user().UserInfo.SetBuyPowerCount(saturated<int>(answer.buylifevaluecount()));
  user().SetDirty();

  answer.has_usercurrency() ? HandleResponse_UserCurrency(answer.usercurrency()) : missing(answer, "userCurrency");
  answer.has_userlevel() ? HandleResponse_UserLevel(answer.userlevel()) : missing(answer, "userLevel");
  user().SetTotalRechargeAmount(answer.totalrechargeamount());
  user().SetLoginTotalDays(saturated<int>(answer.logindays()));
  // The values are set as sent, without RecoverPower(); the server's time is passed on only
  // further below.
  answer.has_userlifevalue() ? setPower(answer.userlifevalue()) : missing(answer, "userLifeValue");
  const auto mask = int64_t(answer.systemmask());  // the cast keeps all bits
  PlayerPrefsMgr::SetSystemMask(mask);
  PlayerPrefsMgr::UpdateAdShowData(answer.addata());
  user().SetSystemUnlockMask(user().UserInfo.SystemUnlockMask | mask);  // unlocks that the player has seen may still be
                                                                        // on their way to the server
  user().SetGuideMask(answer.guidemask());

  MissionInfoData& mission = user().MissionInfo;
  answer.has_usermission() ? mission.UpdateFromServer(answer.usermission()) : missing(answer, "userMission");
  // A selection beyond the current chapter falls back to it: chapter 3 with mission 5 selected
  // gives 3. After a change of player the selection is always reset.
  if (other || mission.GetCurChapter() < mission.SelectedMission) {
    mission.SetSelectedMission(mission.GetCurChapter());
  }
  // This has to follow the level and the missions above, since it takes both as the starting
  // point.
  if (mission.CelebratedChapter == 0) {  // first login: what the player already has isn't celebrated
    mission.SetCelebratedChapter(mission.GetCurChapter());
    user().UserInfo.SetCelebratedLevel(user().UserInfo.Level);
  }
  TalentRules::ApplyProgress(answer.talentordinary(), answer.talentadvanced());
  ItemRules::InitByLogin(answer.items());
  // The pieces go in before the row ids of those that are worn, which refer to them.
  EquipManager::Instance().OnLoginEquipUpdate(answer.equipments());
  EquipManager::Instance().OnLoginScrollUpdate(answer.items());
  EquipManager::Instance().OnLoginWearUpdate(answer.wearequiprowids());
  GameUtils::TimeMgr::SynTimestamp(saturated<int64_t>(answer.timestamp()));
  // The events come last, when all the stores are filled, so that a page which reads them finds
  // the new state.
  for (const int news : {EventType::CurrencyUpdate, EventType::UIMainRefresh, EventType::MainBattle_MissionBox_Update,
                         EventType::MainTalentItemRefresh, EventType::MainUIIcon_Refresh,
                         EventType::UIMain_UpdateSystemUnlock, EventType::UIMain_UpdateRedNode}) {
    EventManager::Dispatcher().PushEvent(news);  // all of it may belong to another player now
  }
  return other;
}

// Applies the answer as it is, without asking isNews() and without noting a transaction.
void ApplyUserInfo(const Proto::User::UserGetInfoResponse& answer) {
  EquipManager::Instance().ApplyScrollItems(answer.items());
  ItemRules::UpdateByResponse(answer.items());
  answer.has_usercurrency() ? HandleResponse_UserCurrency(answer.usercurrency()) : missing(answer, "userCurrency");
  answer.has_userlevel() ? HandleResponse_UserLevel(answer.userlevel()) : missing(answer, "userLevel");
  answer.has_userlifevalue() ? setPower(answer.userlifevalue()) : missing(answer, "userLifeValue");
}

}  // namespace game
