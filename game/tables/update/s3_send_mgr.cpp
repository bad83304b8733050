/*
 * Keeps a folder of downloaded tables for the running version of the game in step with the
 * server's list. Send first clears out other versions and selects what is already stored, then
 * starts update, which gathers all files in memory before it touches the folder. The list file
 * doubles as the mark of a complete set: it is deleted first and written last, and chooseTables
 * goes by its presence.
 */
#include "game/tables/update/s3_send_mgr.h"

#include "engine/app/device.h"
#include "game/files/file_utils.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/framework/glog.h"
#include "game/framework/numbers.h"
#include "game/tables/cells.h"
#include "game/tables/csv_reader.h"
#include "game/tables/update/s3_send_client.h"

namespace game::S3SendMgr {

using S3SendClient::arrived, S3SendClient::fetch;

namespace {

constexpr const char *listName = "excellist.txt", *listSetting = "PlayerPrefsMgr_Aws_ExcelList";

// A name becomes a path, so only names of table files are accepted.
bool isTableFile(std::string_view name) {
  // "Block.bytes" passes; ".bytes" alone, "a/b.bytes" and "a.b.bytes" don't, as only letters,
  // digits and underscores may precede the ending.
  constexpr std::string_view ending = ".bytes";
  if (!name.ends_with(ending) || name == ending) return false;
  name.remove_suffix(ending.size());
  return std::all_of(name.begin(), name.end(), [](char c) { return std::isalnum(uint8_t(c)) || c == '_'; });
}

// If the list is missing, storing was cut short and the set is incomplete. Then the game uses its own tables.
void chooseTables() {
  const std::string folder = "excel/" + facts().version;
  const bool whole = FileUtils::IsExistFile(folder + "/" + listName);
  CsvReader::setDownloads(whole ? folder : "");
  // Without the setting, GetVersion no longer reports the unusable set, and update can't take its
  // list for known.
  if (!whole) PlayerPrefsEncrypt::DeleteKey(listSetting);
}

Routine update(std::string address) {
  const std::string folder = "excel/" + facts().version + "/";
  const Request served = fetch(address + folder + listName);
  co_await done(served);
  if (!arrived(listName, served)) co_return;

  // An empty answer stands for the list that is already stored. If there is none, the list stays
  // empty and the update ends below.
  const std::string list =
      served.body().empty() ? FileUtils::ReadFile(folder + listName, false).value_or("") : served.body();
  // The stored list must exist and equal the setting, which is written after it. If a run ended
  // between the two, the tables are fetched again.
  const bool known = FileUtils::IsExistFile(folder + listName) && list == PlayerPrefsEncrypt::GetString(listSetting);
  if (list.empty() || known) co_return;

  std::map<std::string, std::string> files;
  const auto lines = split(list, '\n');
  for (size_t i = 1; i < lines.size(); ++i) {
    const std::string name(trim(lines[i]));
    if (!isTableFile(name)) {
      GLog::LogError("[eS3] the list names \"{0}\", which is no table", name);
      co_return;
    }
    const Request table = fetch(address + folder + name);
    co_await done(table);
    // A single missing or empty table gives up the whole update, while the folder is still
    // unchanged.
    if (!arrived(name, table) || table.body().empty()) co_return;
    files[name] = table.body();
  }

  // From here until the list is saved again, the set counts as incomplete. chooseTables therefore
  // turns the downloads off before the first file is overwritten.
  FileUtils::DeleteFile(folder + listName);
  chooseTables();
  for (const auto& [name, body] : files) {
    if (!FileUtils::SaveFile(folder + name, body, false)) co_return;
  }
  if (!FileUtils::SaveFile(folder + listName, list, false)) co_return;
  PlayerPrefsEncrypt::SetString(listSetting, list);
  chooseTables();
}

}  // namespace

Run Send(std::string address) {
  FileUtils::DeleteOthers("excel", facts().version);  // deletes tables for other versions of the game
  chooseTables();
  return start(update(std::move(address)));
}

std::string GetVersion() {
  const std::string list = PlayerPrefsEncrypt::GetString(listSetting);
  // For a first line of "1.4.27", the result is "27".
  const std::string_view version = trim(split(list, '\n')[0]);
  return std::to_string(GameTools::ParseToInt(split(version, '.').back(), 0));
}

}  // namespace game::S3SendMgr

namespace game::ExcelDownloadMgr {

static std::map<std::string, bool> downloadDic;
void SetDownload(const std::string& name, bool flag) { downloadDic[name] = flag; }
// Checks contains() first, so asking for an unknown name adds no entry.
bool GetDownload(const std::string& name) { return downloadDic.contains(name) && downloadDic.at(name); }

}  // namespace game::ExcelDownloadMgr
