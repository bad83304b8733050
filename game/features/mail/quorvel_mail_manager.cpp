/*
 * Fetches the player's mails through MailManager, keeps those with a red point in PlayerPrefsMgr,
 * and rebuilds mailList from that store. A login, a language change and a timer all lead to
 * RequestMailList, whose answer reaches OnResponseMail and replaces the store. Methods that change
 * mails write to the store first and then call UpdateMailStates, which sorts the list and sends
 * MainMail_Update. Claiming a reward goes through CallReceiveReward, which ends by removing the
 * mail.
 */
#include "game/features/mail/quorvel_mail_manager.h"

#include <google/protobuf/util/json_util.h>

#include <algorithm>
#include <tuple>

#include "engine/app/routine.h"
#include "engine/text/markup.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/mail/mail_manager.h"
#include "game/framework/glog.h"
#include "game/framework/text.h"
#include "game/localisation/language_manager.h"
#include "game/net/audience.h"
#include "game/net/network_global_define.h"
#include "game/net/network_manager.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/values.h"

namespace game {

namespace {

constexpr float RefreshSeconds = 600;

// Waits before it asks, so its first request comes 600 seconds after the start. It never returns;
// stopping refreshing_ ends it.
Routine refreshForEver() {
  while (true) {
    co_await realSeconds(RefreshSeconds);
    QuorvelMailManager::Instance().RequestMailList();
  }
}

// The limits of 13 and 23 are 10 and 20 plus the three dots added for the test. If CutString gives
// the dotted text back unchanged, the title fits and is returned without dots.
std::string sliced(const std::string& title) {
  const bool isDense = LanguageManager::Instance().CurrentLanguage() == LanguageType::ChineseSimplified;
  const std::string dotted = title + "...", cut = Utils::CutString(dotted, (isDense ? 10 : 20) + 3);
  return cut == dotted ? title : cut;
}

// Sort key: lower ones come first.
auto order(const MailData& mail) {
  // false sorts before true, so mails with a red point lead. Within them the time is negated: a
  // mail that began at 200 comes before one that began at 100. The type and the start of the title
  // only decide ties.
  return std::tuple(!mail.IfShowRedPoint(), -mail.BeginTime(), mail.mailType, decode(mail.mailTitle).substr(0, 1));
}

// What the mail service needs to know about this game and the player; user "0": nobody has signed in yet.
MailManager::MailSetting settingOfNow() {
  const GameDataUser* user = VekGame::User();
  const std::string id = std::to_string(user ? user->AccountInfo.UserID : 0);
  return {.serverUrl = NetworkGlobalDefine::MailServerUrl(),
          .userId = id,
          .appLanguage = LanguageManager::Instance().GetLanguageCode(),
          .netVersion = std::to_string(NetworkGlobalDefine::HTTP_PROTO_VERSION),
          .playerId = id,
          .storeChannel = MailManager::StoreChannel::GooglePlay,
          .accessToken = user ? NetworkManager::GetCommonParams().accesstoken() : ""};
}

void InitMailExtraParameter() {  // both numbers stand for this way of distributing the game
  MailManager::SetCustomField("os", 2);
  MailManager::SetCustomField("channelId", 2);
}

void askAtLogin(const Proto::User::UserLoginResponse&, bool) { QuorvelMailManager::Instance().RequestMailList(); }
void askInNewLanguage(const Event&) { QuorvelMailManager::Instance().RequestMailList(); }
void clearMails() { QuorvelMailManager::Instance().ClearAll(); }

// The settings are built anew at each call of the hook, so a login or a new language counts from
// the next request without another MailManager::Init.
AT_START(MailManager::UpdateSettingDataEvent = settingOfNow, InitMailExtraParameter(),
         audience().loggedIn += Delegate<const Proto::User::UserLoginResponse&, bool>::to<&askAtLogin>(),
         onAnotherPlayer += Delegate<>::to<&clearMails>());

}  // namespace

// Shows the kept mails at once and sends no request itself; the first comes from a login, a
// language change or the timer.
void QuorvelMailManager::Init() {
  if (!mailEnabled) return;
  UpdateMailStates();
  // Ends the routine of an earlier Init, so that two timers don't run side by side.
  refreshing_.stop();
  refreshing_ = engine::start(refreshForEver());
  EventManager::Dispatcher().AddReceiver(EventType::Global_LanguageUpdate, EventDelegate::to<&askInNewLanguage>());
}

void QuorvelMailManager::RequestMailList() {
  if (!mailEnabled || !VekGame::User() || !NetworkManager::IsNetConnect()) return;
  MailManager::GetMailList([this](const std::vector<MailData>* mails, int code) { OnResponseMail(mails, code); });
}

void QuorvelMailManager::OnResponseMail(const std::vector<MailData>* mails, int code) {
  // A failed answer leaves the store and mailList as they were, so the kept mails stay visible.
  if (!mails || code != Success) {
    return GLog::LogError("QuorvelMail == OnResponseMail with null response, code = {0}", code);
  }
  GLog::Log("QuorvelMail == OnResponseMail Success: {0}", mails->size());
  // The answer replaces the whole store: a mail that is missing from it, or has no red point, is
  // gone afterwards.
  PlayerPrefsMgr::RemoveAllMails();
  for (MailData mail : *mails) {
    if (!mail.IfShowRedPoint()) continue;
    mail.mailTitleSliced = sliced(mail.mailTitle);
    PlayerPrefsMgr::AddMail(mail);
  }
  UpdateMailStates();
  EventManager::Dispatcher().PushEvent(EventType::MainUIIcon_Refresh);
}

// Replaces the content of mailList, so pointers from FindMail don't outlive this call. The sort is
// stable: mails with equal keys stay in the order of the store.
void QuorvelMailManager::UpdateMailStates() {
  mailList = PlayerPrefsMgr::GetLocalMails();
  std::stable_sort(mailList.begin(), mailList.end(),
                   [](const MailData& one, const MailData& other) { return order(one) < order(other); });
  EventManager::Dispatcher().PushEvent(EventType::MainMail_Update);
}

void QuorvelMailManager::ClearAll() {
  PlayerPrefsMgr::RemoveAllMails();
  UpdateMailStates();
}

const MailData* QuorvelMailManager::FindMail(std::string_view id) const {
  const auto found =
      std::find_if(mailList.begin(), mailList.end(), [&](const MailData& mail) { return mail.mailId == id; });
  return found == mailList.end() ? nullptr : &*found;
}

int QuorvelMailManager::NeedAttentionCount() const {
  return int(
      std::count_if(mailList.begin(), mailList.end(), [](const MailData& mail) { return mail.IfShowRedPoint(); }));
}

// An unknown id changes nothing and sends nothing. Otherwise the mail is marked here without
// waiting for the service, and a failed request doesn't undo that.
void QuorvelMailManager::MarkRead(const std::string& id) {
  auto mail = PlayerPrefsMgr::LoadMail(id);
  if (!mail) return;
  MailManager::MarkMailAsRead(id, mail->mailScope);
  PlayerPrefsMgr::MarkMailRead(*mail);
  UpdateMailStates();
}

// Removed locally at once. If the service fails to delete it, the next list can bring it back.
void QuorvelMailManager::RemoveMail(const std::string& id) {
  MailManager::DeleteMails({id});
  PlayerPrefsMgr::RemoveMail(id);
  UpdateMailStates();
}

void QuorvelMailManager::CallReceiveReward(const std::string& mailId,
                                           std::function<void(const Proto::Common::CommonData&)> onSuccess,
                                           std::function<void(int code)> onError) {
  using Rewards = std::vector<MailManager::MailRewardObject>;
  // opening_ holds the id from here until the answer, which keeps a double tap from claiming
  // twice.
  if (!opening_.insert(mailId).second) return;
  MailManager::GetMailReward({mailId}, [=, this](const Rewards* rewards, int code) {
    // Released before the outcome is known, so the player can try again after a failure.
    opening_.erase(mailId);
    Proto::Common::CommonData changes;
    const bool isClaimed = rewards->size() == 1 && rewards->front().code == 0 && !rewards->front().rewards.empty() &&
                           google::protobuf::util::JsonStringToMessage(rewards->front().rewards, &changes).ok();
    if (!isClaimed) {
      // The mail's own code goes before that of the request, which counts only if the list is
      // empty. Rewards that can't be parsed despite a code of Success also become
      // DataProcessingError.
      int why = !rewards->empty() ? rewards->front().code : code;
      if (why == Success) why = DataProcessingError;  // the service reports success but sends no reward
      GLog::LogError("QuorvelMailManager.GetMailReward. code:{0} != 0", why);
      if (onError) onError(why);
      return;
    }
    GLog::Log("QuorvelMail == RewardReceived:{0}Success", mailId);
    NetworkManager::ApplyChanges(changes, NetworkManager::ByMail);
    RemoveMail(mailId);
    if (onSuccess) onSuccess(changes);
  });
}

}  // namespace game
