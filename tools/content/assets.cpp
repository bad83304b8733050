// Lists pictures, sounds and layouts, going by their sources.
#include <nlohmann/json.hpp>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "tools/art/recipe.h"
#include "tools/content/check.h"

namespace content {

namespace {

// Sounds, by their first lines: "button back: short falls" in sound/effects.txt, "as Music/M1" in a score.
std::set<std::string> soundsIn(const std::filesystem::path& content) {
  std::set<std::string> sounds;
  const auto eachLine = [](const std::filesystem::path& file, auto&& take) {
    // A file that can't be read counts as empty and adds no names.
    const std::string text = engine::readFile(file).value_or("");
    for (std::string_view line : game::split(text, '\n')) take(line);
  };
  eachLine(content / "sound/effects.txt", [&](std::string_view line) {
    // Only an unindented line with a colon names a sound; lines with # are notes. "button back:
    // short falls" gives "Sound/Sfx/button back".
    const bool name = !line.empty() && line[0] != '#' && line[0] != ' ' && line.find(':') != line.npos;
    if (name) sounds.insert("Sound/Sfx/" + std::string(line.substr(0, line.find(':'))));
  });
  // With an error code, a missing music folder gives an empty loop instead of an exception.
  std::error_code none;
  for (const auto& score : std::filesystem::directory_iterator(content / "music", none)) {
    eachLine(score.path(), [&](std::string_view line) {
      if (line.starts_with("as ")) sounds.insert("Sound/" + std::string(game::trim(line.substr(3))));
    });
  }
  return sounds;
}

// The atlas of a figure, if it doesn't use its own pictures.
std::string atlasOf(const std::filesystem::path& content, const std::filesystem::path& figure) {
  // For the figure "a/b" this reads skeleton/a.json and takes "atlas" from its entry "b". A
  // missing file, entry or atlas gives an empty string.
  const auto file = engine::readFile(content / "skeleton" / (figure.parent_path().string() + ".json"));
  if (!file) return "";
  return engine::parseJson(*file)
      .value(figure.filename().string(), nlohmann::ordered_json::object())
      .value("atlas", "");
}

}  // namespace

// Registers one test for each first part of a path, and only where the folder of its sources
// exists. The tests outlive this call, so they capture by value.
Assets assetsIn(const std::filesystem::path& content) {
  Assets assets;
  if (const auto layouts = content / "layout"; std::filesystem::exists(layouts / "UI")) {
    assets.known["UI"] = [=](const std::string& path) { return std::filesystem::exists(layouts / (path + ".xml")); };
  }
  if (const auto art = content / "art"; std::filesystem::exists(art)) {
    // Loaded once and shared by the three tests below, which are copies of one lambda.
    const auto recipes = std::make_shared<art::Recipes>(art);
    const auto known = [=](const std::string& path) {
      const auto isFile = [&](const char* kind) { return std::filesystem::exists(content / kind / (path + ".xml")); };
      // The atlas comes last because looking it up parses a file; it is skipped when an earlier
      // source matches.
      return recipes->has(path) || isFile("layout") || isFile("material") || recipes->has(atlasOf(content, path));
    };
    for (const char* part : {"Atlas", "Game", "Texture"}) assets.known[part] = known;
  }
  if (std::filesystem::exists(content / "sound")) {
    assets.known["Sound"] = [sounds = soundsIn(content)](const std::string& path) { return sounds.contains(path); };
  }
  return assets;
}

}  // namespace content
