// The data for the common pop-ups. Texts must be in the player's language.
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
  std::string SureText, CancelText;  // on the buttons; empty: "OK" and "Cancel", or "Yes, please" on a single button
  std::optional<DropItemData> Item;  // replaces the content
  std::optional<int> Cost;           // replaces the text on the single button
  CurrencyType CostCurrency = CurrencyType::Diamond;
  bool ShowCloseButton = true;
  bool TwoButtons = false;  // false: only the button that agrees
  bool IsFinal = false;     // agreeing gives something away, so keys wait for an arrow key first
  bool MaskCloses = true;   // a tap beside the pop-up works like the close button

  std::function<void()> OnOk, OnCancel;
  std::function<void()> OnCloseButton;  // empty: OnCancel is called
  std::function<void()> OnClosed;       // called last, however it was closed
};

enum class CommonRewardType { eInvalid, eCommon, eItemBack, eGooglePoint, eTower };  // determines the title

struct CommonRewardData {  // rewards that the player has already received
  std::vector<DropItemData> Rewards;
  CommonRewardType Type = CommonRewardType::eCommon;
  std::function<void()> OnClose;
  bool NoCurrencyFly = false;  // the currency bar shows the new amounts at once
  int TitleValue = 0;          // shown in the title of eTower
};

struct MaterialNeededData {  // what the player lacks, and where to get it
  std::function<void()> OnJump;
  std::vector<DropItemData> Items;  // only the most important one is shown
  int MissingCount = 0;
};

enum class PowerBuyOpenType { eBuy, eNotEnough };  // whether the player wants more power or lacks it
struct PowerBuyPanelData {
  PowerBuyOpenType OpenType = PowerBuyOpenType::eBuy;
  std::function<void()> OnClosed;
};

enum class NotificationKind { eServerOff, eBanned, eForceUpdate, eRecommendUpdate, eCheat, eLoginOnOtherDevice };

struct NotificationBoardData {  // why the player can't continue
  NotificationKind Kind = NotificationKind::eServerOff;
  std::string Message;  // from the server: when it is back, where to get the new version …
};

enum class NetDoingType { netdoing_http = 1, netdoing_purchase = 10, netdoing_sync = 20 };  // decides the text shown

}  // namespace game
