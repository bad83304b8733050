#include "tests/game/tables/changes.h"

#include <gtest/gtest.h>

#include <vector>

#include "game/tables/csv_assistant.h"

namespace game {

static std::vector<std::function<void()>> changes;

void restoreLater(std::function<void()> restore) { changes.push_back(std::move(restore)); }

void restoreTables() {
  static const bool areRead = (CsvAssistant::Step(), true);
  for (; areRead && !changes.empty(); changes.pop_back()) changes.back()();
}

void changeTable(const std::string& name, std::string_view text) {
  BasicCsv& table = *CsvFunctions::GetCsv(name);
  restoreLater([&table] { table.InitCsv(); });
  EXPECT_TRUE(table.AnalysisCsv(text).empty()) << name;
}

}  // namespace game
