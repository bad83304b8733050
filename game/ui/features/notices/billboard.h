// A free announcement. Nothing opens it yet but developers:
//
//   UIManager::Instance().OpenUI(WindowID::BillboardPanel, BillboardData{.content = …});
#pragma once

#include <string>

namespace game {

struct BillboardData {
  std::string url, content;  // url: an https address to read on; empty: none
};

}  // namespace game
