// The mail service: mails, announcements and the game's configuration.
//
// Every callback comes once. Without an answer it gets none and a code that is not 0.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/data/kept_mails.h"

namespace game::MailManager {

template <class T>
using Answered = std::function<void(const T* answer, int code)>;

void GetMailList(Answered<std::vector<MailData>> callback);
void MarkMailAsRead(const std::string& mailId, int mailScope);
void DeleteMails(const std::vector<std::string>& mailIds);

struct MailRewardObject {
  int code = -1;        // of this mail
  std::string rewards;  // a CommonData in protobuf's JSON: what the claim has changed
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

bool IsIdle();  // nothing is on its way

}  // namespace game::MailManager
