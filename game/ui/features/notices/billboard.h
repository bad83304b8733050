// An announcement with any text. So far only developers can open it:
//
//   UIManager::Instance().OpenUI(WindowID::BillboardPanel, BillboardData{.content = …});
#pragma once

#include <string>

namespace game {

struct BillboardData {
  std::string url, content;  // url: an https address with further information; empty: none
};

}  // namespace game
