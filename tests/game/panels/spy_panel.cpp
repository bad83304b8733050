/*
 * Gives tests a content folder in which each window of the panel table is a plain panel that
 * records its hooks. The folder is built first, then the manager is reset and loaded assets are
 * dropped, and only then the test's function runs on a screen. Afterwards the windows and the
 * recorded text are cleared.
 */
#include "tests/game/panels/spy_panel.h"

#include "engine/base/assets.h"
#include "engine/base/files.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/panel.h"
#include "game/tables/resources.h"

namespace game {

namespace {

AT_START(registerComponent<SpyPanel>("SpyPanel"));

}  // namespace

void withPanels(const std::function<void(UIManager&)>& happens) {
  setContentFolder("build/content");
  const auto folder = std::filesystem::temp_directory_path() / ("panels-" + std::to_string(::getpid()));
  std::filesystem::create_directories(folder);
  // Copied and not linked, because the loop below writes over the layouts.
  std::filesystem::copy("content/layout", folder / "layout", std::filesystem::copy_options::recursive);
  for (const std::filesystem::path part : {"clips", "CsvData"}) {
    std::filesystem::create_symlink(std::filesystem::absolute("build/content" / part), folder / part);
  }
  for (const PanelUIRow& row : CsvAssistant::GetPanelUICsv().GetTable()) {
    const std::string path = CsvAssistant::GetResourcesCsv().GetRowByKey(row.ResourceId)->Path;
    writeFile(folder / "layout" / (path + ".xml"),
              R"(<layout><node name="Panel" at="fill" size="0 0"><SpyPanel/><node name="Root"/></node></layout>)");
  }
  setContentFolder(folder);
  UIManager::Instance().Reset(-1);  // whatever an earlier test has left open
  unloadUnused();                   // other tests load the real ones under the same names
  onScreen({1080, 1920}, [&] { happens(UIManager::Instance()); });
  UIManager::Instance().Reset(-1);
  SpyPanel::take();
  // Removes the links themselves and leaves the folders they point to.
  std::filesystem::remove_all(folder);
}

}  // namespace game
