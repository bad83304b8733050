// Opens a page of the gallery in a window, or headless for a script.
#include <algorithm>
#include <cstdio>
#include <vector>

#include "engine/app/options.h"
#include "game/localisation/language_manager.h"
#include "game/tables/csv_assistant.h"
#include "tools/gallery/gallery.h"

namespace {

// Collects the pages and runs the one named on the command line. Pages register through addPage
// while static objects are initialised, in no fixed order between source files, so the list lives
// inside a function and exists from its first use. main() stores the page, its argument and the
// language in globals, from which begin reads them once the engine calls it.
std::vector<Page>& all() {  // filled before main(), see at_start.h
  static std::vector<Page> pages;
  return pages;
}

const Page* page = nullptr;
std::string argument, language = "en";

void begin() {
  game::CsvAssistant::Step();
  // A code that matches no language leaves the current one in place.
  for (const game::LanguageInfo& one : game::LanguageManager::SupportedLanguages()) {
    if (one.code == language) game::LanguageManager::Instance().SetLanguage(one.type);
  }
  page->open(argument);
}

}  // namespace

bool addPage(Page page) {
  all().push_back(page);
  return true;
}

int main(int count, char** given) try {
  std::vector<std::string> words(given + 1, given + count);
  engine::Start start = engine::takeOptions(words);
  // The distance is 0 without the option and 1 if it is the last word, so option[1] is read only
  // when a value follows.
  if (const auto option = std::ranges::find(words, "--language"); words.end() - option > 1) {
    language = option[1];
    words.erase(option, option + 2);
  }
  const auto found = std::ranges::find(all(), words.empty() ? "" : words[0], &Page::name);
  if (found == all().end()) {
    std::fprintf(stderr, "./play --gallery PAGE, with the engine's options and --language CODE:\n");
    for (const Page& one : all()) std::fprintf(stderr, "  %-10s %s\n", one.name.data(), one.about.data());
    return 2;
  }
  // Points into the vector, so no page may be added from here on.
  page = &*found;
  for (size_t i = 1; i < words.size(); ++i) argument += (i > 1 ? " " : "") + words[i];
  start.title = "Kestrune";
  return engine::run(start, engine::Delegate<>::to<&begin>());
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 2;
}
