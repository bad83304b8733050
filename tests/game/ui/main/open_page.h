// A page of the main screen with a finger on it, and a new player on the real server.
//
//   withPage("PageEquip", {{2, 500}}, [](OpenPage& page) { … });      the player was given 500 gold
#pragma once

#include "game/features/battles/game_mode_data.h"
#include "game/net/vorneth_network.h"
#include "game/panels/ui_manager.h"
#include "game/ui/main/main_page.h"
#include "tests/game/net/client.h"
#include "tests/game/panels/widgets/finger.h"

namespace game {

using Gifts = std::initializer_list<std::pair<int, int>>;  // item, count
constexpr int Diamonds = 1, Gold = 2;
constexpr int Hour = 3600, Day = 24 * Hour;

inline bool isOpen(WindowID panel) { return UIManager::Instance().TryGetUI(panel); }

// Logs a new player in, hands out the gifts one by one and only then creates the page, so the page
// starts with what the player has. The destructor closes the page before the client, a member,
// goes.
struct OpenPage {
  OpenPage(const std::string& name, Gifts gifts) {
    client.login();
    for (const auto& [item, count] : gifts) {
      GameUtils::Develop::DoRequestChangeResource(count, item);
      client.settle();
    }
    page = UIResourceCreator::Create<MainUIPageBase>("UI/MainUI/" + name, &makeCanvas());
    page->Init();
    page->Show();
    page->OnLanguageChange();
    pass(5);
  }
  ~OpenPage() {
    page->Close();
    UIManager::Instance().Reset(-1);
  }

  // The path must exist, since what is found isn't checked. In the version below the panel must be
  // open as well.
  Object& at(const char* path) const { return *page->object().find(path); }
  Object& at(WindowID panel, const char* path) const {
    return *UIManager::Instance().TryGetUI(panel)->object().find(path);
  }
  void tap(Object& button) {  // then waits for the server and for animations
    finger.tap(button);
    client.settle();
    pass(60);
  }
  // Tells the server of a battle's start and its finished end without playing it. The start is
  // settled first, so the end is sent only after its answer.
  void win(GameMode mode, int id) {
    GameModeData::SetMode(mode, id);
    VornethNetwork::DoGameStart(GameModeData::Start());
    client.settle();
    VornethNetwork::DoGameEnd(GameModeData::Start(), {.finished = true});
    client.settle();
  }

  Client client;
  Finger finger;
  MainUIPageBase* page;
};

// If the panel doesn't open, the assertion leaves only this function and the calling test goes on.
inline void open(OpenPage& page, WindowID panel, PanelData data = {}) {
  ASSERT_TRUE(UIManager::Instance().OpenUI(panel, std::move(data)));
  page.client.settle();
  pass(60);
}

// The page lives inside the screen's callback, so it is closed while the screen still stands.
inline void withPage(const std::string& name, Gifts gifts, const std::function<void(OpenPage&)>& happens) {
  setContentFolder("build/content");
  onScreen({1080, 1920}, [&] {
    OpenPage page(name, gifts);
    happens(page);
  });
}

}  // namespace game
