// Texts, rows and assets that the game's code and its layouts name outright.
#include "engine/base/files.h"
#include "tools/content/check.h"

namespace content {

namespace {

// What stands behind a word of the source, for Check::has().
struct Word {
  std::string_view word, what, folder = "";
};

const Word functions[] = {
    // as their first argument
    {"GetLanguageByTID", "Language.key"},
    {"languageText", "Language.key"},
    {"GetLanguageByID", "Language"},
    {"GetCurve", "curve"},
    {"load", "Path"},
    {"loadLater", "Path"},
};

const Word attributes[] = {{" key=", "Language.key"}, {" sprite=", "Path", "Atlas/"}, {" layout=", "Path"}};

// The first argument when it is a text or a number on its own: `"Time_S"` of `("Time_S", seconds)`.
std::string argument(std::string_view call) {
  if (call.starts_with('<')) call.remove_prefix(std::min(call.find('>'), call.size() - 1) + 1);  // load<Template>
  if (!call.starts_with('(')) return "";
  call = call.substr(1, call.find_first_of(",)") - 1);
  const bool text = call.size() > 2 && call.front() == '"' && call.find('"', 1) == call.size() - 1;
  if (text) return std::string(call.substr(1, call.size() - 2));
  return call.find_first_not_of("0123456789") == call.npos ? std::string(call) : "";
}

std::string attribute(std::string_view quoted) {
  return quoted.starts_with('"') ? std::string(quoted.substr(1, quoted.find('"', 1) - 1)) : "";
}

void checkFiles(Check& check, const std::filesystem::path& folder, const char* extension, std::span<const Word> words,
                std::string (*valueBehind)(std::string_view rest)) {
  std::error_code none;  // no folder, nothing to check
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none)) {
    if (entry.path().extension() != extension) continue;
    const std::string source = engine::readFile(entry.path()).value_or("");
    for (const auto& [word, what, below] : words) {
      for (size_t at = 0; (at = source.find(word, at)) != source.npos;) {
        at += word.size();
        const std::string name = valueBehind(std::string_view(source).substr(at));
        const bool number = what == "Language.key" && name.find_first_not_of("0123456789") == name.npos;
        const auto has = [&](const std::string& path) { return check.has(number ? "Language" : what, path); };
        if (name.empty() || has(std::string(below) + name) || has(name)) continue;
        const int line = 1 + int(std::count(source.begin(), source.begin() + std::ptrdiff_t(at), '\n'));
        check.wrong(
            {entry.path().lexically_normal().string(), line, std::string(game::trim(word)), "there is no " + name});
      }
    }
  }
}

}  // namespace

void checkSources(Check& check, const std::filesystem::path& project) {
  checkFiles(check, project / "game", ".cpp", functions, argument);
  checkFiles(check, project / "content/layout", ".xml", attributes, attribute);
}

}  // namespace content
