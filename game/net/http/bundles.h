// Newer pictures from the content server, fetched while the game is played and used from its next start on.
//
// A bundle is one file, and a group is what is loaded at once. The server has a folder for each version of the game,
// which tools/bundles fills; its record says what there is. The game keeps a second record, of what has arrived, and
// fetches only what that lacks. Newer bundles take the place of the older ones once all of them are whole; whatever is
// wrong, the game goes on with what it had.
#pragma once

#include <map>
#include <string>

#include "engine/app/routine.h"
#include "game/engine.h"
#include "game/storage/record.h"

namespace game {

struct BundleInfo {
  std::string AssetName;  // what it replaces: "Game/Hero/Avatar.png"
  std::string HashCode;
  int Length = 0;

  bool operator==(const BundleInfo&) const = default;
  static constexpr auto members = std::tuple(FIELDS(BundleInfo, AssetName, HashCode, Length));
};
using BundleInfos = std::map<std::string, BundleInfo>;  // by the name of the file

struct VersionInfo {  // "version.inf", as the server has it
  std::string GameVersion;
  std::map<std::string, BundleInfos> BundleGroups;

  std::string GetAllInfo() const;  // for the log
  static constexpr auto members = std::tuple(FIELDS(VersionInfo, GameVersion, BundleGroups));
};

struct LocalResourceInfo {  // "resources.inf": what has arrived
  BundleInfos LocalResources;

  std::string GetAllInfo() const;
  static constexpr auto members = std::tuple(FIELDS(LocalResourceInfo, LocalResources));
};

struct BundleGroup {                              // how much of one has arrived
  BundleInfos RemoteBundleInfos, AllBundleInfos;  // what it needs; what there is of all groups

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

void Use();                                 // what was fetched; before the first picture is loaded
engine::Run Download(std::string address);  // of the server, with "/" at the end

// What of a group is still to be fetched, as far as the last list says; nothing of one that it doesn't name.
struct Missing {
  int files = 0;
  int64_t bytes = 0;
};
Missing CheckGroupResources(const std::string& group);

// For pictures that are loaded from then on. A bundle of several groups stays until the last of them is unloaded.
bool LoadBundleGroup(const std::string& group);  // false: there is no such group
bool UnloadBundleGroup(const std::string& group);

}  // namespace Bundles
}  // namespace game
