// Texts, rows and assets that the game's source names outright.
#include "engine/base/files.h"
#include "tools/content/check.h"

namespace content {

namespace {

// What the first argument of a function is, for Check::has().
const std::pair<std::string_view, std::string_view> functions[] = {
    {"GetLanguageByTID", "Language.key"},
    {"languageText", "Language.key"},
    {"GetLanguageByID", "Language"},
    {"GetCurve", "curve"},
    {"load", "Path"},
    {"loadLater", "Path"},
};

// The first argument when it is a text or a number on its own: `"Time_S"` of `("Time_S", seconds)`.
std::string literal(std::string_view call) {
  if (call.starts_with('<')) call.remove_prefix(std::min(call.find('>'), call.size() - 1) + 1);  // load<Template>
  if (!call.starts_with('(')) return "";
  call = call.substr(1, call.find_first_of(",)") - 1);
  const bool text = call.size() > 2 && call.front() == '"' && call.find('"', 1) == call.size() - 1;
  if (text) return std::string(call.substr(1, call.size() - 2));
  return call.find_first_not_of("0123456789") == call.npos ? std::string(call) : "";
}

}  // namespace

void checkCode(Check& check, const std::filesystem::path& folder) {
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".cpp") continue;
    const std::string source = engine::readFile(entry.path()).value_or("");
    for (const auto& [function, what] : functions) {
      for (size_t at = 0; (at = source.find(function, at)) != source.npos;) {
        at += function.size();
        const std::string name = literal(std::string_view(source).substr(at));
        if (name.empty() || check.has(what, name)) continue;
        const int line = 1 + int(std::count(source.begin(), source.begin() + std::ptrdiff_t(at), '\n'));
        check.wrong({entry.path().string(), line, std::string(function), "no " + std::string(what) + " " + name});
      }
    }
  }
}

}  // namespace content
