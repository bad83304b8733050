// The mail service: mails, announcements and the game's configuration.
//
// Every callback runs once, with the code of the service; 0 is success. What an answer contains counts whatever its
// code, and is null if it isn't there. The last lists are cached, so marking a mail returns its current state.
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
  std::string serverUrl;  // without a trailing "/"
  std::string userId;     // "0": nobody has signed in yet
  std::string appLanguage, netVersion;
  std::string playerId;  // used in the addresses of announcements
  std::string storeChannel;
  std::string accessToken;  // from the login to the game server; identifies the player
};
inline std::function<MailSetting()> UpdateSettingDataEvent;  // if set, it is called before each request
void Init(const MailSetting& setting);
MailSetting Setting();

// Adds fields to the data that go with each request. The built-in fields can't be changed.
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
  const MailData* mail = nullptr;  // null: it wasn't in the last list
  std::string rewards;             // a CommonData in protobuf's JSON: the changes that the claim has made
};
// The callback always gets a list; it is empty if the request fails.
void GetMailReward(const std::vector<std::string>& mailIds, Answered<std::vector<MailRewardObject>> callback);

struct AnnouncementObject {  // unused
  std::string id, title, content, effectiveAt, expireAt;
  int status = -1;  // 1: read

  static constexpr auto members =
      std::tuple(FIELDS(AnnouncementObject, id, title, content, effectiveAt, expireAt, status));
};
void GetAnnouncements(int state, Answered<std::vector<AnnouncementObject>> callback);  // 0: all
void MarkAnnouncementAsRead(const std::string& id, Answered<AnnouncementObject> callback);

void GetConfig(Answered<std::string> callback);  // a JSON document
inline void GetMaintenanceNotice(Answered<std::string> callback) { GetConfig(std::move(callback)); }

// Content of the last lists; null for other ids.
void AddMailToCache(const MailData& mail);
void AddAnnouncementToCache(const AnnouncementObject& announcement);
MailData* GetMailDataFromCache(const std::string& id);
AnnouncementObject* GetAnnouncementFromCache(const std::string& id);
MailData* MarkCacheMailRead(const std::string& id);
MailData* MarkCacheMailReward(const std::string& id);

bool IsIdle();  // no request is under way

}  // namespace game::MailManager
