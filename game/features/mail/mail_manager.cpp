/*
 * Talks to the mail server and keeps the mails and announcements of the last lists by id. A public
 * call builds its request from the current settings; send() has the answer parsed into a
 * MailAnswer, and the call's handler updates the cache, where there is something to keep, before
 * it runs the caller's callback. Code 0 means success. Settings must be there before the first
 * request, through Init or UpdateSettingDataEvent.
 */
#include "game/features/mail/mail_manager.h"

#include <nlohmann/json.hpp>

#include "engine/app/device.h"
#include "game/net/account.h"
#include "game/net/http/http_manager.h"
#include "game/net/http/path_object.h"
#include "game/protocol/values.h"

namespace game::MailManager {

using Json = nlohmann::ordered_json;

namespace {

constexpr float TimeOut = 60;

struct Library {
  MailSetting setting;
  // Starts as an object and not as null, because the range insert in GetReqClientData accepts
  // objects only.
  Json customData = Json::object();
  std::map<std::string, MailData> mails;  // both: content of the last lists, by id
  std::map<std::string, AnnouncementObject> announcements;
};
Library& library() {
  static Library only;
  return only;
}

// The data of all answers; each answer has one of these members.
struct MailAnswer {
  std::optional<std::vector<MailData>> mails;
  struct Reward {
    // Stays -1 until the answer sets it, so that a reward without a code isn't taken for success,
    // which is 0.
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
  static HttpManager& only = *new HttpManager("QuorvelMail");  // never destroyed; a request may be under way at the end
  only.SetPublicHeader("SDKVersion", "2.0");
  return only;
}

Json GetReqClientData() {
  const MailSetting setting = Setting();
  Json data{{"protocolVersion", setting.netVersion},
            {"appLanguage", setting.appLanguage},
            {"deviceId", GameUtils::Common::GetDeviceID()},
            {"appVersion", facts().version},
            {"osVersion", facts().system},
            {"systemLanguage", facts().language},
            {"appBundle", facts().packageId},
            {"deviceModel", facts().model}};
  // insert() skips keys that data already has, so a custom field can't replace a standard one such
  // as "deviceId".
  data.insert(library().customData.begin(), library().customData.end());
  return data;
}

Json request(const Json& more = Json::object()) {
  Json all{{"userId", Setting().userId}, {"clientData", GetReqClientData()}};
  // update() overwrites, so a field in more wins over one set above; GetConfig replaces "userId"
  // this way.
  all.update(more);
  return all;
}

using Heard = std::function<void(const MailAnswer* data, int code)>;  // null: there was no answer

// Passes on the server's own code when there was an answer, even one that reports an error;
// otherwise hear gets null and the request's error code. hear is captured by copy, since it can
// run after this function has returned.
template <class Data>
void send(HTTPMethodType type, const std::string& url, const Data& request, Heard hear) {
  using Response = BaseResponse<MailAnswer>;
  const auto open = [=](const Response* response, const std::string&, int errorCode) {
    response ? hear(&response->data, response->code) : hear(nullptr, errorCode);
  };
  http().SetPublicHeader("AccessToken", Setting().accessToken);
  http().StartRequest<Response>(url, type, request, open, TimeOut);
}

// Passes one member of the answer on.
template <class T>
void tell(const Answered<T>& callback, const MailAnswer* data, std::optional<T> MailAnswer::*member, int code) {
  // The pointer leads into the answer and not to a copy, so a callback that keeps the value must
  // copy it. Null means no answer, or one without this member.
  if (callback) callback(data && data->*member ? &*(data->*member) : nullptr, code);
}

// Drops the answer if another player has signed in since the request.
Heard forAsker(Heard hear) {
  // The player's id is taken when the request is made and compared when the answer comes. Asked as
  // "17" and answered while "42" is signed in, hear gets null and NotConnect, and the new player's
  // cache isn't filled with foreign mails. A request made as "0" is passed on whoever is signed in
  // by then.
  return [=, asker = Setting().userId](const MailAnswer* data, int code) {
    const bool isSame = asker == "0" || asker == Setting().userId;
    hear(isSame ? data : nullptr, isSame ? code : int(NotConnect));
  };
}

// A map doesn't move its entries, so the pointer holds until the entry is erased or the list is
// cleared, as a new list does.
template <class T>
T* find(std::map<std::string, T>& list, const std::string& id) {
  const auto found = list.find(id);
  return found == list.end() ? nullptr : &found->second;
}

}  // namespace

void Init(const MailSetting& setting) { library().setting = setting; }
// The event, if set, takes precedence over what Init stored and is asked anew at each call.
MailSetting Setting() { return UpdateSettingDataEvent ? UpdateSettingDataEvent() : library().setting; }

void SetCustomField(const std::string& key, int value) { library().customData[key] = value; }
void SetCustomField(const std::string& key, const std::string& value) { library().customData[key] = value; }
void ClearCustomData() { library().customData.clear(); }

void AddMailToCache(const MailData& mail) { library().mails[mail.mailId] = mail; }
void AddAnnouncementToCache(const AnnouncementObject& announcement) {
  library().announcements[announcement.id] = announcement;
}
MailData* GetMailDataFromCache(const std::string& id) { return find(library().mails, id); }
AnnouncementObject* GetAnnouncementFromCache(const std::string& id) { return find(library().announcements, id); }
MailData* MarkCacheMailRead(const std::string& id) {
  MailData* mail = GetMailDataFromCache(id);
  if (mail) mail->readed = true;
  return mail;
}
MailData* MarkCacheMailReward(const std::string& id) {
  MailData* mail = GetMailDataFromCache(id);
  if (mail) mail->claimed = true;
  return mail;
}

void GetMailList(Answered<std::vector<MailData>> callback) {
  const auto hear = [=](const MailAnswer* data, int code) {
    // An answer without a list leaves the old one as it was. Otherwise the new mails are in the
    // cache before the callback runs, so it can look them up.
    if (data && data->mails) {
      library().mails.clear();
      for (const MailData& mail : *data->mails) AddMailToCache(mail);
    }
    tell(callback, data, &MailAnswer::mails, code);
  };
  send(HTTPMethodType::POST, Setting().serverUrl + "/api/v1/mails/list", request(), forAsker(hear));
}

void MarkMailAsRead(const std::string& mailId, int mailScope, Answered<MailData> callback) {
  send(HTTPMethodType::PATCH, Setting().serverUrl + "/api/v1/mails/read",
       request({{"mailId", mailId}, {"mailScope", mailScope}}), [=](const MailAnswer*, int code) {
         // Null also on success if the mail isn't in the cache.
         const MailData* mail = code == 0 ? MarkCacheMailRead(mailId) : nullptr;
         if (callback) callback(mail, code);
       });
}

void DeleteMails(const std::vector<std::string>& mailIds, std::function<void(int code)> callback) {
  send(HTTPMethodType::DELETE, Setting().serverUrl + "/api/v1/mails", request({{"mails", mailIds}}),
       [=](const MailAnswer*, int code) {
         if (callback) callback(code);
       });
}

void GetMailReward(const std::vector<std::string>& mailIds, Answered<std::vector<MailRewardObject>> callback) {
  const auto hear = [=](const MailAnswer* data, int code) {
    std::vector<MailRewardObject> objects;
    // The code is tested first because data is null when there was no answer. The callback then
    // gets an empty list, not null.
    if (code != 0 || !data->rewards) return callback(&objects, code);
    for (const MailAnswer::Reward& reward : *data->rewards) {
      // The number of objects so far is the index of this reward: the third one finds size 2 and
      // takes mailIds[2]. A reward beyond the ids gets an empty id.
      const std::string id = objects.size() < mailIds.size() ? mailIds[objects.size()] : "";  // they come in order
      // Only a reward with code 0 marks its mail as claimed; a refused one still names its mail.
      const MailData* mail = reward.code == 0 ? MarkCacheMailReward(id) : GetMailDataFromCache(id);
      objects.push_back({reward.code, mail, reward.data.customRewards});
    }
    callback(&objects, code);
  };
  send(HTTPMethodType::POST, Setting().serverUrl + "/api/v1/mails/reward/receive", request({{"mailIds", mailIds}}),
       forAsker(hear));
}

void GetAnnouncements(int state, Answered<std::vector<AnnouncementObject>> callback) {
  const MailSetting setting = Setting();
  PathObject path("users/" + setting.playerId + "/announcements", setting.serverUrl);
  if (state != 0) path.AddKeyword("status", std::to_string(state));
  path.AddKeyword("store", setting.storeChannel);
  path.AddKeyword("appLanguage", setting.appLanguage);
  path.AddKeyword("systemLanguage", facts().language);
  path.AddKeyword("appVersion", facts().version);
  path.AddKeyword("deviceModel", facts().model);
  path.AddKeyword("customData", ToJson(library().customData));
  send(HTTPMethodType::GET, path.GetRequestUrl(), NoData(), [=](const MailAnswer* data, int code) {
    // Pointers from GetAnnouncementFromCache end here, whatever the answer.
    library().announcements.clear();
    if (data && data->list) std::ranges::for_each(*data->list, AddAnnouncementToCache);
    tell(callback, data, &MailAnswer::list, code);
  });
}

void MarkAnnouncementAsRead(const std::string& id, Answered<AnnouncementObject> callback) {
  PathObject path("users/" + Setting().playerId + "/announcements/" + EscapeURL(id), Setting().serverUrl);
  path.AddKeyword("action", "read");
  send(HTTPMethodType::PATCH, path.GetRequestUrl(), request({{"announcementId", id}}),
       [=](const MailAnswer* data, int code) {
         AnnouncementObject* kept = GetAnnouncementFromCache(id);
         // Without a cached entry, or without an answer, the caller gets the item that the answer
         // holds, or null.
         if (!kept || !data) return tell(callback, data, &MailAnswer::item, code);
         kept->status = code == 0;
         if (callback) callback(kept, code);
       });
}

void GetConfig(Answered<std::string> callback) {
  send(HTTPMethodType::POST, Setting().serverUrl + "/api/v1/config", request({{"userId", ""}}),
       [=](const MailAnswer* data, int code) { tell(callback, data, &MailAnswer::jsonStr, code); });
}

bool IsIdle() { return http().IsIdle(); }

}  // namespace game::MailManager
