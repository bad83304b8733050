// Shortcuts to the common pop-ups.
#include "game/panels/pop_data.h"

#include "engine/app/routine.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_neighbours.h"

namespace game {

namespace {

// The pop-up appears after the wait. Its callbacks ask whether a battle is running when they are
// called, not when this routine starts. OnOk opens the shop as a pop-up in battle and sends
// GotoShop elsewhere. OnClosed runs after either answer, so onClose is told even if the player
// goes to the shop.
Routine openPurchaseDiamond(float seconds, std::function<void()> onClose) {
  co_await engine::seconds(seconds);
  const auto go = [] {
    if (uiNeighbours().isInBattle()) {
      UIManager::Instance().OpenUI(WindowID::ShopPop);
    } else {
      EventManager::Dispatcher().PushEvent(EventType::GotoShop, "ShopPurchaseDiamondPanel");
    }
  };
  const auto closed = [onClose = std::move(onClose)] {
    if (uiNeighbours().isInBattle()) EventManager::Dispatcher().PushEvent(EventType::BuyRebronResetTime);
    if (onClose) onClose();
  };
  UIManager::Instance().ShowPopCommon({.Title = say("DiamondNotEnough_Title"),
                                       .Content = say("DiamondNotEnough_Content"),
                                       .TwoButtons = true,
                                       .OnOk = go,
                                       .OnClosed = closed});
}

PopCommonData complete(PopCommonData data) {
  // If both callbacks are empty, OnCloseButton stays empty.
  if (!data.OnCloseButton) data.OnCloseButton = data.OnCancel;
  return data;
}

}  // namespace

void UIManager::ShowPopCommon(PopCommonData data) { OpenUI(WindowID::PopCommon, complete(std::move(data))); }
void UIManager::ShowPopListCommon(PopCommonData data) {
  OpenUI(WindowID::PopListCommonUIPanel, complete(std::move(data)));
}

void UIManager::ShowRewards(CommonRewardData data) {
  // The currency isn't rolled back yet for rewards that have to wait. That happens when
  // ShowNextRewards passes them through here again.
  if (TryGetUI(WindowID::CommonRewardUIPanel)) return nextRewards_.push_back(std::move(data));
  if (!data.NoCurrencyFly) uiNeighbours().rollBackCurrency(data.Rewards);
  OpenUI(WindowID::CommonRewardUIPanel, std::move(data));
}

void UIManager::ShowNextRewards() {
  if (nextRewards_.empty()) return;
  // Taken out of the queue before the call, because ShowRewards puts the rewards at the back again
  // if the panel is still open.
  CommonRewardData next = std::move(nextRewards_.front());
  nextRewards_.pop_front();
  ShowRewards(std::move(next));
}

void UIManager::ShowRewardsQueued(UIScene scene, CommonRewardData data) {
  // Rolled back here because the queue opens the panel with OpenUI and doesn't pass through
  // ShowRewards.
  if (!data.NoCurrencyFly) uiNeighbours().rollBackCurrency(data.Rewards);
  TryOpenPopDelayFirst({.Scene = scene, .WindowId = WindowID::CommonRewardUIPanel, .Data = std::move(data)});
}

void UIManager::ShowMaterialNeeded(std::function<void()> onJump, int missingCount, const std::vector<int>& itemIds) {
  MaterialNeededData data{.OnJump = std::move(onJump), .Items = {}, .MissingCount = missingCount};
  for (const int id : itemIds) {
    // Negative ids are skipped, so {5, -1} gives one item. The count in each item stays 0, as the
    // missing amount is passed separately in MissingCount.
    if (id >= 0) data.Items.push_back({id, 0});
  }
  OpenUI(WindowID::PopMaterialNeededPanel, std::move(data));
}

void UIManager::DelayOpenPurchaseDiamondUIPop(float seconds, std::function<void()> onClose) {
  start(openPurchaseDiamond(seconds, std::move(onClose)));
}

}  // namespace game
