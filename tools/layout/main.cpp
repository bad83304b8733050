// Shows the trees of layout files, the fields that each node fills, and mistakes.
//
//   tools/layout/show UI/Common/Button/Yellow   one or more files
//   tools/layout/show                           the mistakes in all files
//   tools/layout/show --content FOLDER …        from another content folder
#include <algorithm>
#include <cstdio>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/scene/template.h"

using namespace engine;

namespace {

std::vector<std::string> allLayouts() {
  const auto folder = contentFolder() / "layout";
  std::vector<std::string> all;
  std::error_code none;  // a missing folder has no layouts
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none)) {
    if (entry.path().extension() != ".xml" || entry.path().stem() == "looks") continue;  // looks.xml isn't a layout
    all.push_back(std::filesystem::relative(entry.path(), folder).replace_extension().string());
  }
  std::sort(all.begin(), all.end());
  return all;
}

}  // namespace

int main(int count, char** given) {
  std::vector<std::string> paths(given + 1, given + count);
  if (paths.size() > 1 && paths[0] == "--content") {
    setContentFolder(paths[1]);
    paths.erase(paths.begin(), paths.begin() + 2);
  }
  const bool trees = !paths.empty();
  if (!trees) paths = allLayouts();
  logOff();  // mistakes are printed below, with the tree
  bool fine = true;
  for (const std::string& path : paths) {
    const Asset<Template> layout = load<Template>(path);
    fine = fine && layout && layout->faults().empty();
    if (!layout) {  // a damaged file has already been logged
      if (!std::filesystem::exists(contentFolder() / "layout" / (path + ".xml"))) {
        std::printf("%s: there is no such layout\n", path.c_str());
      }
      continue;
    }
    if (trees) std::printf("%s", outline(*layout).c_str());
    for (const std::string& fault : layout->faults()) std::printf("%s: %s\n", path.c_str(), fault.c_str());
  }
  return fine ? 0 : 1;
}
