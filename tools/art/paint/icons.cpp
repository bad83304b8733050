/*
 * Looks up icons in JSON packages, each of which is parsed once and then kept for the life of the
 * program. The folder has to be set before the first lookup and before threads start, since only
 * the packages are locked.
 */
#include "tools/art/paint/icons.h"

#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/base/files.h"

namespace art {

namespace {
std::filesystem::path folder;
}

void setIconFolder(std::filesystem::path path) { folder = std::move(path); }

Icon findIcon(const std::string& package, const std::string& name) {
  static std::mutex guard;
  static std::map<std::string, nlohmann::json> packages;
  const std::lock_guard lock(guard);
  // Creates an empty entry at first. If reading or parsing throws, it stays null, and the next
  // call tries again.
  nlohmann::json& all = packages[package];
  if (all.is_null()) {
    const auto text = engine::readFile(folder / (package + ".json"));
    if (!text) throw std::runtime_error(package + " misses in " + folder.string());
    all = nlohmann::json::parse(*text);
  }
  const auto icons = all.find("icons"), aliases = all.find("aliases");
  auto icon = icons->find(name);
  // An alias is followed one step: its parent must be an icon itself.
  if (icon == icons->end() && aliases != all.end() && aliases->contains(name))
    icon = icons->find((*aliases)[name]["parent"].get<std::string>());
  if (icon == icons->end()) throw std::runtime_error(package + " has no icon " + name);
  // The icon's own width goes first, then that of the package, then 16.
  return {(*icon)["body"], icon->value("width", all.value("width", 16.0f))};
}

}  // namespace art
