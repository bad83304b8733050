// Mails that stay on the device between runs: a list of their ids, and one entry for each of them.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/storage/record.h"

namespace game {

struct MailReward {
  std::string id;
  uint64_t count = 0;
  std::string extraData;

  static constexpr auto members = std::tuple(FIELDS(MailReward, id, count, extraData));
};

struct MailData {
  std::string effectiveAt, expireAt;  // "2024-05-01T00:00:00Z", "2024-05-01T08:00:00.000+08:00"
  std::string mailContent, mailId;
  int mailScope = 0;
  std::string mailTitle;
  int mailType = 0;
  std::vector<MailReward> rewards;
  std::string userId;
  bool readed = false, claimed = false;
  std::string mailTitleSliced;  // shortened for the list

  bool IfHaveReward() const { return !rewards.empty(); }
  bool IfShowRedPoint() const { return !readed || (IfHaveReward() && !claimed); }
  int64_t BeginTime() const;  // in seconds since 1970; 0 when it can't be read
  int64_t EndTime() const;
  bool IfInTime() const;

  static constexpr auto members =
      std::tuple(FIELDS(MailData, effectiveAt, expireAt, mailContent, mailId, mailScope, mailTitle, mailType, rewards,
                        userId, readed, claimed, mailTitleSliced));
};

namespace PlayerPrefsMgr {

void AddMail(const MailData& mail);
void UpdateMail(const MailData& mail);  // only a mail that is kept already
void MarkMailRead(MailData& mail);
void RemoveMail(std::string_view id);
void RemoveAllMails();
std::optional<MailData> LoadMail(std::string_view id);

// Returns the kept mails that are valid now. `ids` receives the ids of all that can be read.
std::vector<MailData> GetLocalMails(std::vector<std::string>* ids = nullptr);

// Unused: after asking the server for its list, the game replaces everything that was kept by it.
void MarkMailRewardReceived(MailData& mail);

// Removes mails that the server no longer lists, and those that are read and claimed. Returns whether it removed any;
// an empty list removes all and returns false.
bool SyncMails(const std::vector<MailData>& fromServer);

// Takes over the texts of a mail that was fetched in another language. Returns none if the mail isn't kept.
std::optional<MailData> RefreshMailTexts(const MailData& fresh);

}  // namespace PlayerPrefsMgr
}  // namespace game
