#include "game/features/mail/mail_manager.h"

#include "engine/app/device.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/localisation/language_manager.h"
#include "game/net/account.h"
#include "game/net/http/http_manager.h"
#include "game/net/http/path_object.h"
#include "game/net/network_global_define.h"
#include "game/net/network_manager.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/values.h"

namespace game::MailManager {

namespace {

constexpr float TimeOut = 60;
constexpr int NotThere = -1;  // the service answered without what was asked for

// What the service may want to know of the game; the last two stand for this way of distributing it.
struct MailClientData {
  std::string protocolVersion = std::to_string(NetworkGlobalDefine::HTTP_PROTO_VERSION);
  std::string appLanguage = LanguageManager::Instance().GetLanguageCode();
  std::string deviceId = GameUtils::Common::GetDeviceID();
  std::string appVersion = facts().version, osVersion = facts().system, systemLanguage = facts().language;
  std::string appBundle = facts().packageId, deviceModel = facts().model;
  int os = 2, channelId = 2;

  static constexpr auto members = std::tuple(FIELDS(MailClientData, protocolVersion, appLanguage, deviceId, appVersion,
                                                    osVersion, systemLanguage, appBundle, deviceModel, os, channelId));
};

std::string userId() {  // "0" before his record has been read
  const GameDataUser* user = VekGame::User();
  return std::to_string(user ? user->AccountInfo.UserID : 0);
}

struct MailRequest {
  std::string userId = MailManager::userId();
  MailClientData clientData;
  std::optional<std::vector<std::string>> mailIds, mails;
  std::optional<std::string> mailId;
  std::optional<int> mailScope;
  std::optional<std::string> announcementId;

  static constexpr auto members =
      std::tuple(FIELDS(MailRequest, userId, clientData, mailIds, mails, mailId, mailScope, announcementId));
};

// The data of all answers; each has one of these.
struct MailAnswer {
  std::optional<std::vector<MailData>> mails;
  struct Reward {
    int code = -1;
    struct Data {
      std::string customRewards;
      static constexpr auto members = std::tuple(FIELDS(Data, customRewards));
    } data;
    static constexpr auto members = std::tuple(FIELDS(Reward, code, data));
  };
  std::optional<std::vector<Reward>> rewards;
  std::optional<std::vector<AnnouncementObject>> list;
  std::optional<AnnouncementObject> item;
  std::optional<std::string> jsonStr;

  static constexpr auto members = std::tuple(FIELDS(MailAnswer, mails, rewards, list, item, jsonStr));
};

HttpManager& http() {
  static HttpManager only("QuorvelMail");
  only.SetPublicHeader("SDKVersion", "2.0");
  return only;
}

// Hands on one member of the answer.
template <class T, class Data>
void send(HTTPMethodType type, const std::string& url, const Data& request, std::optional<T> MailAnswer::*member,
          Answered<T> callback) {
  using Response = BaseResponse<MailAnswer>;
  const auto hear = [=](const Response* response, const std::string&, int errorCode) {
    if (!callback) return;
    const auto* data = response && response->code == 0 ? &(response->data.*member) : nullptr;
    const int code = response ? response->code : errorCode;
    callback(data && *data ? &**data : nullptr, data && !*data ? NotThere : code);
  };
  http().SetPublicHeader("AccessToken", VekGame::User() ? NetworkManager::GetCommonParams().accesstoken() : "");
  http().StartRequest<Response>(url, type, request, HttpManager::HttpResponseEvent<Response>(hear), TimeOut);
}

// What one player asked for is not another's.
template <class T>
Answered<T> forHim(Answered<T> callback) {
  return [=, asker = userId()](const T* answer, int code) {
    const bool isHis = asker == "0" || asker == userId();
    callback(isHis ? answer : nullptr, isHis ? code : int(NotConnect));
  };
}

std::string serverUrl() { return NetworkGlobalDefine::MailServerUrl(); }

}  // namespace

void GetMailList(Answered<std::vector<MailData>> callback) {
  send(HTTPMethodType::POST, serverUrl() + "/api/v1/mails/list", MailRequest(), &MailAnswer::mails, forHim(callback));
}

void MarkMailAsRead(const std::string& mailId, int mailScope) {
  MailRequest request;
  request.mailId = mailId;
  request.mailScope = mailScope;
  send(HTTPMethodType::PATCH, serverUrl() + "/api/v1/mails/read", request, &MailAnswer::item, {});
}

void DeleteMails(const std::vector<std::string>& mailIds) {
  MailRequest request;
  request.mails = mailIds;
  send(HTTPMethodType::DELETE, serverUrl() + "/api/v1/mails", request, &MailAnswer::item, {});
}

void GetMailReward(const std::vector<std::string>& mailIds, Answered<std::vector<MailRewardObject>> callback) {
  MailRequest request;
  request.mailIds = mailIds;
  const auto open = [=](const std::vector<MailAnswer::Reward>* rewards, int code) {
    if (!rewards) return callback(nullptr, code);
    std::vector<MailRewardObject> objects;
    for (const auto& reward : *rewards) objects.push_back({reward.code, reward.data.customRewards});
    callback(&objects, code);
  };
  send(HTTPMethodType::POST, serverUrl() + "/api/v1/mails/reward/receive", request, &MailAnswer::rewards,
       forHim(Answered<std::vector<MailAnswer::Reward>>(open)));
}

void GetAnnouncements(int state, Answered<std::vector<AnnouncementObject>> callback) {
  PathObject path("users/" + userId() + "/announcements", serverUrl());
  const MailClientData client;
  if (state != 0) path.AddKeyword("status", std::to_string(state));
  path.AddKeyword("store", "GooglePlay");
  path.AddKeyword("appLanguage", client.appLanguage);
  path.AddKeyword("systemLanguage", client.systemLanguage);
  path.AddKeyword("appVersion", client.appVersion);
  path.AddKeyword("deviceModel", client.deviceModel);
  path.AddKeyword("customData", R"({"os":2,"channelId":2})");
  send(HTTPMethodType::GET, path.GetRequestUrl(), NoData(), &MailAnswer::list, callback);
}

void MarkAnnouncementAsRead(const std::string& id, Answered<AnnouncementObject> callback) {
  MailRequest request;
  request.announcementId = id;
  PathObject path("users/" + userId() + "/announcements/" + EscapeURL(id), serverUrl());
  path.AddKeyword("action", "read");
  send(HTTPMethodType::PATCH, path.GetRequestUrl(), request, &MailAnswer::item, callback);
}

void GetConfig(Answered<std::string> callback) {
  MailRequest request;
  request.userId.clear();
  send(HTTPMethodType::POST, serverUrl() + "/api/v1/config", request, &MailAnswer::jsonStr, callback);
}

bool IsIdle() { return http().IsIdle(); }

}  // namespace game::MailManager
