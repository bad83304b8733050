// Newer pictures from the content server. They are downloaded while the game runs, and used from its next start on.
//
// A bundle is one file; a group is a set of bundles that is loaded together. The server has a folder for each version
// of the game, which tools/bundles fills, with a record of its content. The game keeps a second record, of the bundles
// that have arrived, and downloads only what is missing. Newer bundles replace the old ones once all of them are
// complete. If anything fails, the game keeps using the old ones.
#pragma once

#include <map>
#include <string>

#include "engine/app/routine.h"
#include "game/engine.h"
#include "game/storage/record.h"

namespace game {

struct BundleInfo {
  std::string AssetName;  // the asset that it replaces: "Game/Hero/Avatar.png"
  std::string HashCode;
  int Length = 0;

  bool operator==(const BundleInfo&) const = default;
  static constexpr auto members = std::tuple(FIELDS(BundleInfo, AssetName, HashCode, Length));
};
using BundleInfos = std::map<std::string, BundleInfo>;  // by file name

struct VersionInfo {  // "version.inf", the server's record
  std::string GameVersion;
  bool IfEncryption = false;  // each file begins with an extra byte
  std::map<std::string, BundleInfos> BundleGroups;

  std::string GetAllInfo() const;  // for the log
  static constexpr auto members = std::tuple(FIELDS(VersionInfo, GameVersion, IfEncryption, BundleGroups));
};

struct LocalResourceInfo {  // "resources.inf": bundles that have arrived
  BundleInfos LocalResources;

  std::string GetAllInfo() const;
  static constexpr auto members = std::tuple(FIELDS(LocalResourceInfo, LocalResources));
};

struct BundleGroup {                              // the progress of one group
  BundleInfos RemoteBundleInfos, AllBundleInfos;  // its bundles; all that have arrived

  bool IsReady(const std::string& bundle) const;
  int TotalCount() const { return int(RemoteBundleInfos.size()); }
  int ReadyCount() const;
  bool IsReady() const { return ReadyCount() == TotalCount(); }
  int64_t TotalLength() const;  // bytes
  int64_t ReadyLength() const;
  float Progress() const;  // 0 … 1
};

namespace Bundles {

constexpr const char* MainMenuGroupName = "mainmenu_heroui";  // the hero's pictures

void Use();                                 // activates downloaded bundles; call it before the first picture is loaded
engine::Run Download(std::string address);  // address of the server, with "/" at the end

// What a group still lacks, according to the last list; nothing for unknown groups.
struct Missing {
  int files = 0;
  int64_t bytes = 0;
};
Missing CheckGroupResources(const std::string& group);

// Affects pictures that are loaded afterwards. A bundle in several groups stays until the last of them is unloaded.
bool LoadBundleGroup(const std::string& group);  // false: there is none, or the disk is full
bool UnloadBundleGroup(const std::string& group);

}  // namespace Bundles
}  // namespace game
