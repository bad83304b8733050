// What the common pop-ups are opened with. Texts are in the player's language already.
//
//   UIManager::Instance().ShowPopCommon({.Title = …, .Content = …, .TwoButtons = true, .OnOk = [] { … }});
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game/data/item_data.h"
#include "game/panels/currency_type.h"

namespace game {

struct PopCommonData {  // a question or a notice
  std::string Title, Content;
  std::string SureText, CancelText;  // of the buttons; empty: "OK" and "Cancel", on a single one "Yes, please"
  std::optional<DropItemData> Item;  // shown in place of the content
  std::optional<int> Cost;           // shown on the single button in place of its text
  CurrencyType CostCurrency = CurrencyType::Diamond;
  bool ShowCloseButton = true;
  bool TwoButtons = false;  // else a single one that agrees
  bool MaskCloses = true;   // a tap beside the pop-up does what the close button does

  std::function<void()> OnOk, OnCancel;
  std::function<void()> OnCloseButton;  // none: OnCancel
  std::function<void()> OnClosed;       // last, whichever way it closes
};

enum class CommonRewardType { eInvalid, eCommon, eItemBack, eGooglePoint, eTower };  // chooses the title

struct CommonRewardData {  // what the player has won; he has it already
  std::vector<DropItemData> Rewards;
  CommonRewardType Type = CommonRewardType::eCommon;
  std::function<void()> OnClose;
  bool NoCurrencyFly = false;  // the currency bar shows the new amounts from the beginning
  int TitleValue = 0;          // in the title of eTower
};

struct MaterialNeededData {  // what he lacks, and where to get it
  std::function<void()> OnJump;
  std::vector<DropItemData> Items;  // the most important of them is shown
  int MissingCount = 0;
};

enum class PowerBuyOpenType { eBuy, eNotEnought };  // the player wants more power, or lacks it
struct PowerBuyPanelData {
  PowerBuyOpenType OpenType = PowerBuyOpenType::eBuy;
  std::function<void()> OnClosed;
};

enum class NotificationKind { eServerOff, eBaned, eForceUpdate, eRecommendUpdate, eCheat, eLoginOnOtherDevice };

struct NotificationBoardData {  // why the player can't go on
  NotificationKind Kind = NotificationKind::eServerOff;
  std::string Message;  // of the server: when it is back, where the new version is …
};

enum class NetDoingType { netdoing_http = 1, netdoing_purchase = 10, netdoing_sync = 20 };  // what the busy panel says

}  // namespace game
