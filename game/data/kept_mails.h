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
  std::string mailTitleSliced;  // for the list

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
void UpdateMail(const MailData& mail);  // one that is kept
void MarkMailRead(MailData& mail);
void RemoveMail(std::string_view id);
void RemoveAllMails();
std::optional<MailData> LoadMail(std::string_view id);

// Of those that are kept, the ones whose time it is; and the ids of all that can be read.
std::vector<MailData> GetLocalMails(std::vector<std::string>* ids = nullptr);

// Nothing needs these yet: whoever asks the server for its list keeps that in place of all that was kept.
void MarkMailRewardReceived(MailData& mail);

// Forgets what the server no longer lists, and what has been read and paid. Whether there was such a mail; an empty
// list clears all and answers false.
bool SyncMails(const std::vector<MailData>& fromServer);

// Takes over the texts of a mail that was fetched in another language. None when it isn't kept.
std::optional<MailData> RefreshMailTexts(const MailData& fresh);

}  // namespace PlayerPrefsMgr
}  // namespace game
