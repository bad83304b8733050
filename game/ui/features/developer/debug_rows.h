// The content of the developers' panel: pages of rows, and the action of each button. To add a button, add a line in
// debug_rows.cpp. Anything that scripts can do (engine/app/script.h) needs no further code.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

struct DebugTap {
  std::string_view caption;  // empty: a switch, labelled "On" or "Off"
  std::function<void(const std::string& field)> act;
  std::function<bool()> isOn = {};  // only for switches, which are lit if it returns true
  bool leaves = false;              // closes the panel, since the effect is visible behind it
};

struct DebugRow {
  std::string_view name;
  std::vector<DebugTap> taps;
  std::optional<std::string> field = {};           // the initial text of the row's field, if it has one
  std::string (*tellAbout)(int number) = nullptr;  // explains the number in the field
};

struct DebugPage {
  std::string_view name;
  std::vector<DebugRow> rows;
};
std::vector<DebugPage> debugPages();  // in their current state

void sayToDeveloper(std::string_view what);  // shows a tip

int& AimSampleWindow();  // number of the hero's last aims to show

}  // namespace game
