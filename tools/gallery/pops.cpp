// Pop-ups over the home page, opened and closed by the panel manager as in the game:
//
//   ./play --gallery dialog             a question; "dialog other" an offer with its price
//   ./play --gallery unlock             a feature that has just opened; "unlock 3" that of another row
//   ./play --gallery rewards            gains, which fly into the currency bar; "rewards other" more than fit
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/ui_neighbours.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/home.h"

namespace game {

namespace {

void openDialog(std::string argument) {
  showHome(false);
  PopCommonData data{.Title = textOf("DiamondNotEnough_Title"), .Content = textOf("DiamondNotEnough_Content")};
  if (argument == "other") {
    data.Item = DropItemData{3010610, 1};
    data.Cost = 900;
  } else {
    data.TwoButtons = true;
  }
  UIManager::Instance().ShowPopCommon(std::move(data));
}

void openRewards(std::string argument) {
  showHome(false);
  std::vector<DropItemData> rewards{{1, 60}, {2, 20400}, {4, 5}, {1101, 3}, {3060104, 1}, {3010610, 1}, {3, 4}, {7, 2}};
  if (argument == "other") {
    for (int i = 0; i < 14; ++i) rewards.push_back({3020101 + i, 1});
  }
  UIManager::Instance().ShowRewards({.Rewards = rewards});
}

void openUnlock(std::string argument) {
  showHome(false);
  UIManager::Instance().OpenUI(WindowID::SystemUnlockUIPanel,
                               argument.empty() ? SystemType::Page_Talent : SystemType(std::stoi(argument)));
}

const bool known = addPage({"dialog", "a question over the main screen; 'other' is an offer", openDialog}) &&
                   addPage({"rewards", "what has been won; 'other' is a great deal", openRewards}) &&
                   addPage({"unlock", "a feature that has just opened, by its row", openUnlock});

}  // namespace
}  // namespace game
