#include "game/net/http/bundles.h"

#include <map>

#include "engine/app/device.h"
#include "engine/base/added_content.h"
#include "engine/base/log.h"
#include "engine/net/request.h"
#include "game/files/ciphers.h"
#include "game/files/file_utils.h"
#include "game/storage/json_text.h"

namespace game::Bundles {

namespace {

constexpr const char *Group = "mainmenu_heroui", *List = "bundles.inf";
constexpr int Longest = 32 << 20, Most = 64;  // bytes of a file; files

struct BundleInfo {
  std::string BundleName, HashCode;
  int Length = 0;

  static constexpr auto members = std::tuple(FIELDS(BundleInfo, BundleName, HashCode, Length));
};

struct VersionInfo {
  std::string GameVersion;
  std::map<std::string, std::vector<BundleInfo>> BundleGroups;

  static constexpr auto members = std::tuple(FIELDS(VersionInfo, GameVersion, BundleGroups));
};

// A name becomes a path, so nothing but a file of an atlas will do.
bool isAtlasFile(std::string_view name) {
  const std::string_view plain = name.substr(0, name.find('.'));
  const bool isPlain = std::ranges::all_of(plain, [](char c) { return std::isalnum(uint8_t(c)) || c == '_'; });
  const std::string_view ending = name.substr(plain.size());
  return !plain.empty() && isPlain && (ending == ".txt" || ending == ".png");
}

// None when the list is damaged, has a wrong entry, or is for another version of the game.
std::vector<BundleInfo> bundlesIn(const std::string& list) {
  VersionInfo version = FromJson<VersionInfo>(list);
  std::vector<BundleInfo> bundles = std::move(version.BundleGroups[Group]);
  const bool isRight = std::ranges::all_of(bundles, [](const BundleInfo& each) {
    return isAtlasFile(each.BundleName) && each.Length > 0 && each.Length <= Longest;
  });
  if (version.GameVersion != facts().version || !isRight || bundles.size() > Most) return {};
  return bundles;
}

std::string folderOf(const std::string& list) { return PlomtreeCrypto::MD5Encode(list); }
std::string fileOf(const std::string& list, const BundleInfo& bundle) {
  return "bundles/" + folderOf(list) + "/Atlas/" + bundle.BundleName;
}
bool isWhole(const BundleInfo& bundle, std::string_view bytes) {
  return bytes.size() == size_t(bundle.Length) && PlomtreeCrypto::MD5Verify(bytes, bundle.HashCode);
}

Routine download(std::string address) {
  if (address.empty()) co_return;
  const std::string folder = address + "bundles/" + facts().version + "/";
  const Request served = ask({.address = folder + "version.inf", .mostBytes = 1 << 20});
  co_await done(served);
  if (served.outcome() != Outcome::Ok) co_return;  // most servers have none
  const std::string list = served.body();
  if (list == FileUtils::ReadFile(List, false)) co_return;
  const std::vector<BundleInfo> bundles = bundlesIn(list);
  std::string wrong = bundles.empty() ? "their list" : "";
  for (const BundleInfo& bundle : bundles) {
    const Request file =
        ask({.address = folder + bundle.BundleName, .timeout = 0, .idleTimeout = 10, .mostBytes = Longest});
    co_await done(file);
    const bool isKept = file.outcome() == Outcome::Ok && isWhole(bundle, file.body()) &&
                        FileUtils::SaveFile(fileOf(list, bundle), file.body(), false);
    if (!isKept) wrong = bundle.BundleName;
    if (!isKept) break;
  }
  if (wrong.empty() && FileUtils::SaveFile(List, list, false)) co_return;
  FileUtils::DeleteDir("bundles/" + folderOf(list));
  reportOnce(Severity::Warning, "newer pictures can't be had: " + (wrong.empty() ? "the disk is full" : wrong));
}

}  // namespace

void Use() {
  addedContent().clear();
  const std::string list = FileUtils::ReadFile(List, false).value_or("");
  const std::vector<BundleInfo> bundles = bundlesIn(list);
  const bool isSet = !bundles.empty() && std::ranges::all_of(bundles, [&](const BundleInfo& bundle) {
    return isWhole(bundle, FileUtils::ReadFile(fileOf(list, bundle), false).value_or(""));
  });
  FileUtils::DeleteOthers("bundles", isSet ? folderOf(list) : "");
  if (isSet) addedContent() = FileUtils::GetPath() / "bundles" / folderOf(list);
  if (!isSet) FileUtils::DeleteFile(List);  // so that they are fetched again
}

Run Download(std::string address) { return start(download(std::move(address))); }

}  // namespace game::Bundles
