// What the developers' panel offers: pages of rows, and what a tap on each button does. To add something, add a line in
// debug_rows.cpp; whatever scripts can do (engine/app/script.h) is one without further code.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

struct DebugTap {
  std::string_view caption;  // none: it says "On" or "Off"
  std::function<void(const std::string& field)> act;
  std::function<bool()> isOn = {};  // of a switch, which is lit then
  bool leaves = false;              // there is something to see: the panel closes
};

struct DebugRow {
  std::string_view name;
  std::vector<DebugTap> taps;
  std::optional<std::string> field = {};           // what stands in its field, if it has one
  std::string (*tellAbout)(int number) = nullptr;  // what the number in the field stands for
};

struct DebugPage {
  std::string_view name;
  std::vector<DebugRow> rows;
};
std::vector<DebugPage> debugPages();  // as things are now

void sayToDeveloper(std::string_view what);  // as a tip

int& AimSampleWindow();  // so many of the hero's last aims are shown

}  // namespace game
