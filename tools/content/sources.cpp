// Texts, rows and assets that the game's code and layouts refer to by name.
#include "engine/base/files.h"
#include "game/tables/language.h"
#include "tools/content/check.h"

namespace content {

namespace {

// The meaning of the value after a word in the source, for Check::has().
struct Word {
  // `word` is searched for in the source, and `what` is where the value behind it must exist.
  // `folder` is put before the value for a first try; then the value is tried alone.
  std::string_view word, what, folder = "";
};

// "GetLanguage" is also found within "GetLanguageByID(", but what follows there is "ByID(" and no
// bracket, so argument() returns nothing and the place is skipped. The order of the words
// therefore doesn't matter.
const Word functions[] = {
    // as their first argument
    {"GetLanguageByTID", "Language.key"},
    {"languageText", "Language.key"},
    {"say", "Language.key"},
    {"GetLanguage", "Language.key"},
    {"GetLanguageByID", "Language"},
    {"GetCurve", "curve"},
    {"load", "Path"},
    {"loadLater", "Path"},
};

// The space in front keeps " key=" from matching the end of a longer attribute name.
const Word attributes[] = {
    {" key=", "Language.key"}, {" sprite=", "Path", "Atlas/"}, {" around=", "Path"}, {" layout=", "Path"}};

// The first argument, if it is a text or a number: `"Time_S"` of `("Time_S", seconds)`.
std::string argument(std::string_view call) {
  // If there is no '>', find() returns npos, and adding 1 would make it 0. The min() prevents that
  // and removes the whole text instead.
  if (call.starts_with('<')) call.remove_prefix(std::min(call.find('>'), call.size() - 1) + 1);  // load<Template>
  if (!call.starts_with('(')) return "";
  call = call.substr(1, call.find_first_of(",)") - 1);
  // The second quote must be the last letter, so `"a" + b` isn't taken for a text. A variable or
  // an expression ends up as an empty string, which checkFiles() skips.
  const bool text = call.size() > 2 && call.front() == '"' && call.find('"', 1) == call.size() - 1;
  if (text) return std::string(call.substr(1, call.size() - 2));
  return call.find_first_not_of("0123456789") == call.npos ? std::string(call) : "";
}

// The number of values that a call passes to fill its text.
int valuesGiven(std::string_view call) {
  // Counts the commas directly within the brackets of the call, which is the number of arguments
  // after the first: `("Time_S", f(a, b), c)` gives 2, as the comma in f() is one level deeper.
  int depth = 0, commas = 0;
  bool isQuoted = false;
  for (size_t at = 0; at < call.size(); ++at) {
    const char letter = call[at];
    // Skips the letter behind a backslash, so that an escaped quote doesn't end the text.
    if (isQuoted && letter == '\\') ++at;
    if (letter == '"') isQuoted = !isQuoted;
    if (isQuoted) continue;
    if (letter == ',' && depth == 1) ++commas;
    if (std::string_view("([{").find(letter) != std::string_view::npos) ++depth;
    // The view reaches to the end of the file, so the count must stop where the call closes.
    if (std::string_view(")]}").find(letter) != std::string_view::npos && --depth == 0) break;
  }
  return commas;
}

int valuesNeeded(const std::string& text) {
  const game::LanguageCsv& texts = game::CsvAssistant::GetLanguageCsv();
  const game::LanguageRow* row = texts.GetLanguageRowByKey(text);
  // A text of digits that isn't a key is taken as an id.
  if (!row && text.find_first_not_of("0123456789") == text.npos) row = texts.GetLanguageRowByID(std::stoi(text));
  int needed = 0;
  for (size_t at = 0; row && (at = row->EN.find('{', at)) != std::string::npos;) {
    // The highest placeholder counts, not how many there are: "{0} of {2}" needs 3 values. Moving
    // `at` past the brace first lets atoi() start at the number and keeps the next search from
    // finding the same brace.
    needed = std::max(needed, 1 + std::atoi(row->EN.c_str() + ++at));
  }
  return needed;
}

std::string attribute(std::string_view quoted) {
  return quoted.starts_with('"') ? std::string(quoted.substr(1, quoted.find('"', 1) - 1)) : "";
}

void checkFiles(Check& check, const std::filesystem::path& folder, const char* extension, std::span<const Word> words,
                std::string (*valueBehind)(std::string_view rest)) {
  std::error_code none;  // a missing folder has nothing to check
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none)) {
    if (entry.path().extension() != extension) continue;
    const std::string source = engine::readFile(entry.path()).value_or("");
    for (const auto& [word, what, below] : words) {
      for (size_t at = 0; (at = source.find(word, at)) != source.npos;) {
        const bool isPart = at > 0 && std::isalnum(word[0]) && std::isalnum(source[at - 1]);  // of a longer word
        // Must come before the first `continue`, or the search would find the same word for ever.
        at += word.size();
        if (isPart) continue;
        const std::string_view rest = std::string_view(source).substr(at);
        const std::string name = valueBehind(rest);
        // A text may also be given by its number; it is then looked up among the ids and not among
        // the keys.
        const bool number = what == "Language.key" && name.find_first_not_of("0123456789") == name.npos;
        const auto has = [&](const std::string& path) { return check.has(number ? "Language" : what, path); };
        if (name.empty()) continue;
        const bool isThere = has(std::string(below) + name) || has(name), isCall = rest.starts_with('(');
        // Attributes in layouts have no bracket behind them, so only calls have their values
        // counted.
        const bool lacksValues =
            isThere && isCall && what.starts_with("Language") && valuesGiven(rest) < valuesNeeded(name);
        if (isThere && !lacksValues) continue;
        const int line = 1 + int(std::count(source.begin(), source.begin() + std::ptrdiff_t(at), '\n'));
        check.wrong({entry.path().lexically_normal().string(), line, std::string(game::trim(word)),
                     isThere ? "too few values for " + name : "there is no " + name});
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
