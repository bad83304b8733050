/*
 * Keeps mails on the device: one preference lists the ids, joined by '|', and each mail lies as
 * JSON in an encrypted entry of its own, named after its id. No list is held between calls; each
 * function that needs it reads it anew, and changes are written back at once. UpdateMail accepts
 * only a mail that is listed, so AddMail has to come first.
 */
#include "game/data/kept_mails.h"

#include <algorithm>
#include <cstring>
#include <ctime>

#include "engine/base/strings.h"
#include "game/data/player_prefs.h"
#include "game/framework/glog.h"
#include "game/framework/times.h"
#include "game/storage/json_text.h"

namespace game {

// Turns a date into seconds since the epoch, rounded by the first decimal digit. A time of
// 10:00:00.7+02:00 gives 08:00:01 UTC: one second more for the .7 and two hours less for the zone.
// An unreadable date is logged and gives 0.
static int64_t seconds(const std::string& date, const char* trouble) {
  std::tm at = {};
  const char* rest = ::strptime(date.c_str(), "%Y-%m-%dT%H:%M:%S", &at);
  if (!rest) {
    GLog::LogErrorOnce(trouble, date);
    return 0;
  }
  const int rounded = *rest == '.' && rest[1] >= '5';
  if (*rest == '.') rest += 1 + std::strspn(rest + 1, "0123456789");
  if (*rest == '\0') {  // a date without a zone is in the device's
    // With -1, mktime works out by itself whether daylight saving time applies.
    at.tm_isdst = -1;
    return ::mktime(&at) + rounded;
  }
  std::tm zone = {};
  ::strptime(rest, "%z", &zone);
  return ::timegm(&at) - zone.tm_gmtoff + rounded;
}

int64_t MailData::BeginTime() const { return seconds(effectiveAt, "QuorvelMail == BeginTime error:{0}"); }
int64_t MailData::EndTime() const { return seconds(expireAt, "QuorvelMail == expireAt error:{0}"); }
// Both ends are included. An unreadable start gives 0 and so counts as past, while an unreadable
// end makes the mail count as expired.
bool MailData::IfInTime() const {
  const int64_t now = Utils::GetLocalTime();
  return BeginTime() <= now && now <= EndTime();
}

namespace PlayerPrefsMgr {

namespace {

using Ids = std::vector<std::string>;

EncryptedPref<std::string> entry(std::string_view id) {
  return EncryptedPref<std::string>("mail_head" + std::string(id));
}

Ids readIds() {
  const std::string joined = quorvel_mailIds.Get();
  if (joined.empty()) return {};
  const auto ids = split(joined, '|');
  return {ids.begin(), ids.end()};
}

// An id must not contain '|', or readIds would return it in pieces.
void writeIds(const Ids& ids) {
  std::string joined;
  for (const std::string& id : ids) joined += (joined.empty() ? "" : "|") + id;
  quorvel_mailIds.Set(joined);
}

bool has(const Ids& ids, std::string_view id) { return std::find(ids.begin(), ids.end(), id) != ids.end(); }

}  // namespace

// A known id isn't listed twice, but its entry is overwritten with the new mail.
void AddMail(const MailData& mail) {
  if (mail.mailId.empty()) return;
  Ids ids = readIds();
  if (has(ids, mail.mailId)) {
    GLog::Log("QuorvelMail == Already Have Mail:{0}", mail.mailId);
  } else {
    ids.push_back(mail.mailId);
    writeIds(ids);
  }
  entry(mail.mailId).Set(ToJson(mail));
}

void UpdateMail(const MailData& mail) {
  if (!has(readIds(), mail.mailId)) {
    return GLog::LogError("QuorvelMail == UpdateMail cannot find id :{0}", mail.mailId);
  }
  GLog::Log("QuorvelMail == UpdateMail:{0}", mail.mailId);
  entry(mail.mailId).Set(ToJson(mail));
}

void MarkMailRead(MailData& mail) {
  if (!std::exchange(mail.readed, true)) UpdateMail(mail);
}
void MarkMailRewardReceived(MailData& mail) {
  if (!std::exchange(mail.claimed, true)) UpdateMail(mail);
}

void RemoveMail(std::string_view id) {
  Ids ids = readIds();
  if (std::erase(ids, id) == 0) GLog::Log("QuorvelMail == there is no mail {0} to remove", id);
  writeIds(ids);
  GLog::Log("QuorvelMail == RemoveMailToLocal:{0}", id);
  entry(id).Delete();
}

void RemoveAllMails() {
  // The entries are deleted before the list is emptied, since the list is what names them.
  for (const std::string& id : readIds()) entry(id).Delete();
  writeIds({});
}

std::optional<MailData> LoadMail(std::string_view id) {
  const std::string json = entry(id).Get();
  if (json.empty()) return std::nullopt;
  return FromJson<MailData>(json);
}

// Only removes: a kept mail stays if the server still sends it and IfShowRedPoint holds for that
// copy; new mails aren't added here. Returns whether the list got shorter, but false when an empty
// answer clears everything.
bool SyncMails(const std::vector<MailData>& fromServer) {
  if (fromServer.empty()) {
    RemoveAllMails();
    return false;
  }
  const Ids before = readIds();
  for (const std::string& id : before) {
    const bool wanted = std::any_of(fromServer.begin(), fromServer.end(),
                                    [&](const MailData& mail) { return mail.mailId == id && mail.IfShowRedPoint(); });
    if (!wanted) RemoveMail(id);
  }
  return readIds().size() < before.size();
}

std::vector<MailData> GetLocalMails(std::vector<std::string>* ids) {
  std::vector<MailData> mails;
  for (const std::string& id : readIds()) {
    auto mail = LoadMail(id);
    if (!mail) {
      GLog::LogError("QuorvelMail == GetMailFromLocal with no data:{0}", id);
      continue;
    }
    // `ids` also gets mails that are out of time, so it can be longer than the result.
    if (ids) ids->push_back(id);
    if (mail->IfInTime()) mails.push_back(std::move(*mail));
  }
  return mails;
}

std::optional<MailData> RefreshMailTexts(const MailData& fresh) {
  auto kept = LoadMail(fresh.mailId);
  if (!kept) return std::nullopt;
  // Only the texts are taken over, so the read and claimed marks of the kept copy survive.
  kept->mailTitle = fresh.mailTitle;
  kept->mailContent = fresh.mailContent;
  kept->mailTitleSliced = fresh.mailTitleSliced;
  UpdateMail(*kept);
  return kept;
}

}  // namespace PlayerPrefsMgr
}  // namespace game
