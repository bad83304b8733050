/*
 * Fetches newer pictures from the content server, checks them and lets them stand in for the
 * game's own. Download only collects files in the Arriving folder and records them there. At the
 * next start, Use moves a complete set to Used, checks it again and fills versionInfo, from which
 * LoadBundleGroup and UnloadBundleGroup work. These two change addedContent, where an asset's name
 * leads to the file that replaces it, and keep loadedGroups and references in step with it.
 */
#include "game/net/http/bundles.h"

#include <deque>
#include <set>

#include "engine/app/device.h"
#include "engine/base/added_content.h"
#include "engine/base/log.h"
#include "engine/net/request.h"
#include "game/files/ciphers.h"
#include "game/files/file_utils.h"
#include "game/framework/format.h"
#include "game/framework/glog.h"
#include "game/storage/json_text.h"

namespace game {

namespace {

std::string infoOf(const char* line, const BundleInfos& bundles) {
  std::string text;
  for (const auto& [name, bundle] : bundles) text += Utils::FormatString(line, name, bundle.Length, bundle.HashCode);
  return text;
}

}  // namespace

std::string VersionInfo::GetAllInfo() const {
  std::string text = Utils::FormatString("[VersionInfo]:\n[GameVersion]:{0}\n[GroupCounts]:{1}\n[BundleGroups]:\n",
                                         GameVersion, BundleGroups.size());
  for (const auto& [name, bundles] : BundleGroups) {
    text += "[groupName]:" + name + "\n" + infoOf("[bundleName]:{0},[size]:{1},[hashCode]:{2} \n", bundles);
  }
  return text;
}

std::string LocalResourceInfo::GetAllInfo() const {
  return "[LocalResourceInfo]:\n" + infoOf("[bundleName]:{0},[length]:{1},[hashcode]:{2} \n", LocalResources);
}

// The whole entry is compared, so a bundle whose hash or length has changed in the server's list
// counts as missing. The name must be one of RemoteBundleInfos, otherwise at() can throw.
bool BundleGroup::IsReady(const std::string& bundle) const {
  const auto here = AllBundleInfos.find(bundle);
  return here != AllBundleInfos.end() && here->second == RemoteBundleInfos.at(bundle);
}
int BundleGroup::ReadyCount() const {
  return int(std::ranges::count_if(RemoteBundleInfos, [this](const auto& each) { return IsReady(each.first); }));
}
int64_t BundleGroup::TotalLength() const {
  int64_t bytes = 0;
  for (const auto& [name, bundle] : RemoteBundleInfos) bytes += bundle.Length;
  return bytes;
}
int64_t BundleGroup::ReadyLength() const {
  int64_t bytes = 0;
  for (const auto& [name, bundle] : RemoteBundleInfos) bytes += IsReady(name) ? bundle.Length : 0;
  return bytes;
}
// With 300 of 1200 bytes ready this is 0.25. A group without bytes counts as finished, which also
// avoids a division by zero.
float BundleGroup::Progress() const { return TotalLength() > 0 ? float(ReadyLength()) / float(TotalLength()) : 1; }

namespace Bundles {

namespace {

const std::string Used = "bundles/", Arriving = "bundles.new/";  // folders; each has both records
const std::string Plain = Used + "plain/";
const std::string VersionInfoFile = "version.inf", ResourceInfoFile = "resources.inf";
constexpr int Longest = 32 << 20, Most = 64;  // bytes of a file; files
constexpr int Tries = 4, Rounds = 3;          // for each file, with growing pauses in a round

VersionInfo versionInfo;  // of the bundles in use
std::set<std::string> loadedGroups;
std::map<std::string, int> references;  // bundle → number of loaded groups that contain it

std::string read(const std::string& name) { return FileUtils::ReadFile(name, false).value_or(""); }

// A name becomes a path, so only plain names of pictures are accepted.
bool isRight(const std::string& name, const BundleInfo& bundle) {
  // The name is split at its first dot, so "a.b.png" has the ending ".b.png" and is refused, and
  // so is "../a.png", whose first part is empty.
  const std::string plain = name.substr(0, name.find('.')), ending = name.substr(plain.size());
  const bool isPlain = std::ranges::all_of(plain, [](char c) { return std::isalnum(uint8_t(c)) || c == '_'; });
  return !plain.empty() && isPlain && (ending == ".txt" || ending == ".png") && bundle.AssetName.ends_with(ending) &&
         bundle.Length > 0 && bundle.Length <= Longest;
}

// Empty if the record is damaged, has an invalid entry, or is for another version of the game.
BundleInfos bundlesIn(const VersionInfo& version) {
  BundleInfos all;
  for (const auto& group : version.BundleGroups) all.insert(group.second.begin(), group.second.end());
  const bool areRight = std::ranges::all_of(all, [](const auto& each) { return isRight(each.first, each.second); });
  return version.GameVersion == facts().version && areRight && all.size() <= Most ? all : BundleInfos();
}

bool isWhole(const BundleInfo& bundle, std::string_view bytes) {
  return bytes.size() == size_t(bundle.Length) && PlomtreeCrypto::MD5Verify(bytes, bundle.HashCode);
}
bool isWhole(const std::string& folder) {
  const BundleInfos bundles = bundlesIn(FromJson<VersionInfo>(read(folder + VersionInfoFile)));
  // all_of is true for an empty list, so a missing or refused record must be ruled out separately.
  return !bundles.empty() && std::ranges::all_of(bundles, [&](const auto& each) {
    return isWhole(each.second, read(folder + each.first));
  });
}

// If the download breaks off, complete files stay, and the next start continues from there.
Routine download(std::string address) {
  if (address.empty()) co_return;
  address += "bundles/" + facts().version + "/";
  const Request served = ask({.address = address + VersionInfoFile, .mostBytes = 1 << 20});
  co_await done(served);
  if (served.outcome() != Outcome::Ok) co_return;  // most servers don't offer bundles
  const std::string list = served.body();
  // The same list as in use means that there is nothing to fetch. If an unfinished download has
  // another list, its files and records are dropped; with the same list it continues.
  if (list == read(Used + VersionInfoFile)) co_return;
  if (list != read(Arriving + VersionInfoFile)) FileUtils::DeleteDir(Arriving);

  const BundleInfos bundles = bundlesIn(FromJson<VersionInfo>(list));
  std::string wrong = bundles.empty() ? "their list" : "";
  if (wrong.empty() && !FileUtils::SaveFile(Arriving + VersionInfoFile, list, false)) wrong = "the disk is full";
  auto local = FromJson<LocalResourceInfo>(read(Arriving + ResourceInfoFile));
  const BundleGroup all{bundles, local.LocalResources};
  std::deque<std::pair<std::string, int>> waiting;  // with the number of failed tries
  for (const auto& each : bundles) {
    if (!all.IsReady(each.first)) waiting.emplace_back(each.first, 0);
  }
  // A failed file goes to the end of the queue with its count raised, so it doesn't hold up the
  // others. Even a file given up after 4 × 3 = 12 tries doesn't end the loop early; only a full
  // disk does.
  for (; wrong != "the disk is full" && !waiting.empty(); waiting.pop_front()) {
    const auto [name, tries] = waiting.front();
    const BundleInfo& bundle = bundles.at(name);
    std::string bytes = read(Used + name);  // the old file may still be the right one
    if (!isWhole(bundle, bytes)) {
      // The pauses are 0, 1, 2 and 3 seconds for the first four tries, then start again from 0.
      co_await realSeconds(float(tries % Tries));
      const Request file = ask({.address = address + name, .timeout = 0, .idleTimeout = 10, .mostBytes = Longest});
      co_await done(file);
      bytes = file.outcome() == Outcome::Ok ? file.body() : "";
    }
    if (isWhole(bundle, bytes)) {
      local.LocalResources[name] = bundle;
      // The file is written before the record that names it. If the game ends between the two, the
      // file is obtained again; the other order could record a file that isn't there.
      const bool isKept = FileUtils::SaveFile(Arriving + name, bytes, false) &&
                          FileUtils::SaveFile(Arriving + ResourceInfoFile, ToJson(local), false);
      if (!isKept) wrong = "the disk is full";
    } else if (tries + 1 < Tries * Rounds) {
      waiting.emplace_back(name, tries + 1);
    } else {
      wrong = name;
    }
  }
  if (wrong == "the disk is full") FileUtils::DeleteDir(Arriving);
  if (!wrong.empty()) reportOnce(Severity::Warning, "newer pictures can't be had: " + wrong);
}

// Copies bundles without their first byte. If the disk is full, the game uses its own pictures.
bool makePlain(const BundleInfos& bundles) {
  // Use has checked the files against their lengths, which are above 0, so there is a first byte
  // to remove.
  return std::ranges::all_of(bundles, [](const auto& each) {
    return FileUtils::SaveFile(Plain + each.first, read(Used + each.first).substr(1), false);
  });
}

// Once all new bundles have arrived, they replace the old ones.
void adopt() {
  const BundleInfos bundles = bundlesIn(FromJson<VersionInfo>(read(Arriving + VersionInfoFile)));
  const auto local = FromJson<LocalResourceInfo>(read(Arriving + ResourceInfoFile));
  // An unfinished download stays, so that Download can continue it. An empty list, or a set that
  // is recorded as complete but has damaged files, gets past here and is deleted below.
  if (!bundles.empty() && bundles != local.LocalResources) return;
  if (isWhole(Arriving)) {
    // A folder can't be renamed to one that still has files, so the old one goes first.
    FileUtils::DeleteDir(Used);
    std::error_code failure;
    std::filesystem::rename(FileUtils::GetPath() / "bundles.new", FileUtils::GetPath() / "bundles", failure);
  }
  FileUtils::DeleteDir(Arriving);
}

}  // namespace

void Use() {
  addedContent().clear(), loadedGroups.clear(), references.clear();
  // versionInfo is read after both steps that can change the folder. If the folder was deleted, it
  // stays empty and no group can be loaded. That also happens to a set for another version of the
  // game, as bundlesIn returns nothing for it.
  adopt();
  if (!isWhole(Used)) FileUtils::DeleteDir(Used);  // the next download fetches them again
  versionInfo = FromJson<VersionInfo>(read(Used + VersionInfoFile));
  if (LoadBundleGroup(MainMenuGroupName)) GLog::Log("newer pictures: {0}", versionInfo.GetAllInfo());
}

Run Download(std::string address) { return start(download(std::move(address))); }

Missing CheckGroupResources(const std::string& group) {
  const std::string folder = FileUtils::IsExistFile(Arriving + VersionInfoFile) ? Arriving : Used;
  const auto groups = FromJson<VersionInfo>(read(folder + VersionInfoFile)).BundleGroups;
  const auto found = groups.find(group);
  if (found == groups.end()) return {};
  const BundleGroup asked{found->second, FromJson<LocalResourceInfo>(read(folder + ResourceInfoFile)).LocalResources};
  return {asked.TotalCount() - asked.ReadyCount(), asked.TotalLength() - asked.ReadyLength()};
}

bool LoadBundleGroup(const std::string& group) {
  const auto found = versionInfo.BundleGroups.find(group);
  if (found == versionInfo.BundleGroups.end()) return false;
  // A second call must not count the bundles again, since one UnloadBundleGroup takes back only
  // one count. The group is entered after makePlain, so a failure leaves the counts as they were.
  if (loadedGroups.contains(group)) return true;
  if (versionInfo.IfEncryption && !makePlain(found->second)) return false;
  loadedGroups.insert(group);
  for (const auto& [name, bundle] : found->second) {
    ++references[name];
    addedContent()[bundle.AssetName] = FileUtils::GetPath() / ((versionInfo.IfEncryption ? Plain : Used) + name);
  }
  return true;
}

bool UnloadBundleGroup(const std::string& group) {
  if (loadedGroups.erase(group) == 0) return false;
  for (const auto& [name, bundle] : versionInfo.BundleGroups[group]) {
    // A bundle in two loaded groups has the count 2: the first unloading leaves 1 and the picture
    // stays, the second gives 0 and removes it.
    if (--references[name] == 0) addedContent().erase(bundle.AssetName);
  }
  return true;
}

}  // namespace Bundles
}  // namespace game
