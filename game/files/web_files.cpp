/*
 * Holds the one current source of web files; until another is set, get answers at once: done,
 * status 0, empty body.
 */
#include "game/files/web_files.h"

namespace game {

namespace {

struct NoWeb : WebFiles {
  std::shared_ptr<const File> get(const std::string&, size_t) override {
    return std::make_shared<File>(File{true, 0, "", ""});
  }
} noWeb;

WebFiles* current = &noWeb;

}  // namespace

WebFiles& webFiles() { return *current; }
void setWebFiles(WebFiles* files) { current = files ? files : &noWeb; }

}  // namespace game
