// The mail service: mails, announcements and the game's configuration.
//
// Every callback comes once. Without an answer it gets none and a code that is not 0. What the last lists held is
// remembered, so that whoever marks a mail gets it as it is now.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/data/kept_mails.h"

namespace game::MailManager {

namespace StoreChannel {
inline constexpr const char *AppStore = "AppStore", *GooglePlay = "GooglePlay", *OneStore = "OneStore",
                            *HuaWei = "HuaWei", *FacebookCloudGame = "FacebookCloudGame";
}

struct MailSetting {
  std::string serverUrl;  // without "/" at the end
  std::string userId;     // "0": nobody yet
  std::string appLanguage, netVersion;
  std::string playerId;  // in the addresses of announcements
  std::string storeChannel;
  std::string accessToken;  // of the game server's login, which shows who asks
};
inline std::function<MailSetting()> UpdateSettingDataEvent;  // if set, it is asked before each request
void Init(const MailSetting& setting);
MailSetting Setting();

// What else the service is to know with each request. The fields that it always gets can't be changed.
void SetCustomField(const std::string& key, int value);
void SetCustomField(const std::string& key, const std::string& value);
void ClearCustomData();

template <class T>
using Answered = std::function<void(const T* answer, int code)>;

void GetMailList(Answered<std::vector<MailData>> callback);
void MarkMailAsRead(const std::string& mailId, int mailScope, Answered<MailData> callback = {});
void DeleteMails(const std::vector<std::string>& mailIds, std::function<void(int code)> callback = {});

struct MailRewardObject {
  int code = -1;                   // of this mail
  const MailData* mail = nullptr;  // none: the last list hasn't had it
  std::string rewards;             // a CommonData in protobuf's JSON: what the claim has changed
};
void GetMailReward(const std::vector<std::string>& mailIds, Answered<std::vector<MailRewardObject>> callback);

struct AnnouncementObject {  // nobody asks for them yet
  std::string id, title, content, effectiveAt, expireAt;
  int status = -1;  // 1 once it was read

  static constexpr auto members =
      std::tuple(FIELDS(AnnouncementObject, id, title, content, effectiveAt, expireAt, status));
};
void GetAnnouncements(int state, Answered<std::vector<AnnouncementObject>> callback);  // 0: all
void MarkAnnouncementAsRead(const std::string& id, Answered<AnnouncementObject> callback);

void GetConfig(Answered<std::string> callback);  // a JSON document
inline void GetMaintenanceNotice(Answered<std::string> callback) { GetConfig(std::move(callback)); }

// What the last lists held; none for others.
void AddMailToCache(const MailData& mail);
void AddAnnouncementToCache(const AnnouncementObject& announcement);
MailData* GetMailDataFromCache(const std::string& id);
AnnouncementObject* GetAnnouncementFromCache(const std::string& id);
MailData* MarkCacheMailRead(const std::string& id);
MailData* MarkCacheMailReward(const std::string& id);

bool IsIdle();  // nothing is on its way

}  // namespace game::MailManager
