// A new player, with separate files, settings and tables.
//
//   Player player{{"Level", "id exp", {"1 100", "2 250"}}, …};
//
// A table has just these columns and rows; spaces separate the cells. All other tables are those of the game.
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <initializer_list>

#include "engine/base/files.h"
#include "engine/base/settings.h"
#include "game/data/battle_data.h"
#include "game/data/data_center.h"
#include "game/data/equipment/equip_manager.h"
#include "game/data/neighbours.h"
#include "game/data/rules/talents.h"
#include "game/data/user_data.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/storage/file_mgr.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/table.h"
#include "tests/game/log.h"
#include "tests/game/tables/changes.h"

struct SmallTable {
  std::string name, columns;
  std::vector<std::string> rows;
};

class Player {
 public:
  explicit Player(std::initializer_list<SmallTable> tables = {}) {
    game::setDataFolder(folder);
    game::settings().clear();
    game::restoreTables();
    for (const SmallTable& table : tables) use(table);
    load();
  }
  ~Player() {
    game::neighbours() = others_;
    game::DataCenter::Instance().Destroy();  // the next test begins without a player
    std::filesystem::remove_all(folder);
  }
  Player(const Player&) = delete;

  void load() {  // as the game does when it starts
    game::DataCenter::Instance().LoadAll();
    game::VornethOutside::TalentRules::Init();
    game::EquipManager::Instance().InitFromLocal();
  }
  game::GameDataUser* operator->() const { return game::DataCenter::Instance().User(); }

  const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("player-" + std::to_string(getpid()));

 private:
  const game::Neighbours others_ = game::neighbours();  // tests may put others in their place

  static void use(const SmallTable& table) {
    std::string text = "\n\n\n";
    const auto names = game::split(table.columns, ' ');
    for (const std::string& row : table.rows) {
      const auto cells = game::split(row, ' ');
      for (const game::Column& column : game::CsvFunctions::GetCsv(table.name)->columns()) {
        const size_t at = size_t(std::find(names.begin(), names.end(), column.name) - names.begin());
        text += (at < cells.size() ? game::escapeCommas(cells[at]) : "") + ",";
      }
      text += "\n";
    }
    text.pop_back();
    game::changeTable(table.name, text);
  }
};

// Collects events with these numbers while it lives: "1016:50 100012 ".
class Events {
 public:
  Events(std::initializer_list<int> numbers) : numbers_(numbers) {
    for (const int number : numbers) bus().AddReceiver(number, hear_);
  }
  ~Events() {
    for (const int number : numbers_) bus().RemoveReceiver(number, hear_);
  }
  std::string take() { return std::exchange(heard_, ""); }

 private:
  static game::EventDispatcher& bus() { return game::EventManager::Dispatcher(); }
  std::vector<int> numbers_;
  std::string heard_;
  game::EventDelegate hear_ = game::EventDelegate::with({}, [this](const game::Event& event) {
    heard_ += std::to_string(event.eventID);
    if (event.narg() > 0) heard_ += ":" + std::to_string(event.GetInt(0));
    heard_ += " ";
  });
};
