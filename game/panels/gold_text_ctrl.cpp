/*
 * Shows an amount next to its currency icon and can turn it red if the player has too little gold.
 * The setters turn their value into text and pass it to SetText, which writes it and lays out both
 * parts again. The SetValue overloads then call RefreshRed, while SetAdd and SetReduce leave the
 * colour alone. The currency should be set first, as SetCurrencyType changes the icon but
 * refreshes neither the layout nor the colour.
 */
#include "game/panels/gold_text_ctrl.h"

#include "game/panels/ui_assistant.h"
#include "game/panels/ui_neighbours.h"
#include "game/resources/sprite_manager.h"

namespace game {

namespace {

constexpr Colour Red{1, 0, 0};

AT_START(registerComponent<GoldTextCtrl>("GoldTextCtrl"));

Picture iconOf(CurrencyType type) {
  switch (type) {
    case CurrencyType::Diamond:
      return SpriteManager::GetUICommon("Currency_Diamond");
    case CurrencyType::Gold:
      return SpriteManager::GetUICommon("Currency_Gold");
    case CurrencyType::Power:
      return SpriteManager::GetUICommon("Currency_Power");
    case CurrencyType::TowerCoin:
      return SpriteManager::GetUICommon("Currency_Tower");
    case CurrencyType::WorldBossTicket:
      return SpriteManager::GetWorldBossTicket();
    default:
      // The remaining currencies are looked up by their item id, so PetBoxKey_Fire asks for
      // 1050005.
      return SpriteManager::GetUICommon(int(type));
  }
}

}  // namespace

void GoldTextCtrl::describe(Fields<GoldTextCtrl>& f) {
  f.value(FIELDS(GoldTextCtrl, bIconFront, Interval))
      .need("Text", &GoldTextCtrl::text_)
      .need("Image", &GoldTextCtrl::icon_);
}

void GoldTextCtrl::created() {
  if (!text_) return;  // created by code, without a layout
  // SetTextRed overwrites both, so the layout's values are kept to go back to.
  textColor_ = text_->colour;
  look_ = text_->look;
}

void GoldTextCtrl::SetCurrencyType(CurrencyType type) {
  currencyType_ = type;
  icon_->setSprite(iconOf(type));
}

void GoldTextCtrl::SetValue(int value) {
  value_ = value;
  SetText(Utils::GetString(value), "x");
  RefreshRed();
}
void GoldTextCtrl::SetValue(float value) { SetValue(std::string_view(Utils::GetString(value))); }
void GoldTextCtrl::SetValue(std::string_view text) {
  SetText(text, "");
  RefreshRed();
}
void GoldTextCtrl::SetKeyValue(int a, int b) { SetValue(std::string_view(Utils::FormatString("{0}/{1}", a, b))); }
void GoldTextCtrl::SetAdd(int value) { SetText(Utils::GetString(value), "+"); }
void GoldTextCtrl::SetReduce(int value) { SetText(Utils::GetString(value), "-"); }

void GoldTextCtrl::SetText(std::string_view number, std::string_view prefix) {
  text_->set(Utils::GetString(prefix, number));
  Rect &icon = *icon_->object().rect(), &text = *text_->object().rect();
  const float iconWidth = icon.area().z, textWidth = text_->preferred().x;
  width_ = iconWidth + textWidth + Interval;
  // Both parts are centred as one: with an icon of 40, a text of 60 and a gap of 10 the width is
  // 110, so an icon in front is placed at -55 and the text at -5.
  const float left = -width_ / 2;
  icon.setAnchoredX(bIconFront ? left : left + textWidth + Interval);
  text.setAnchoredX(bIconFront ? left + iconWidth + Interval : left);
  text.setWidth(textWidth);
  object().rect()->setWidth(width_);
  object().rect()->setHeight(icon.area().w);
}

// ---- red

void GoldTextCtrl::UseTextRed() {
  useRed_ = true;
  RefreshRed();
}

// Having exactly the price is enough: with 1200 gold, a value of 1200 isn't too much.
bool GoldTextCtrl::IsTooMuchGold() const { return uiNeighbours().countOf(int(CurrencyType::Gold)) < value_; }

void GoldTextCtrl::RefreshRed() {
  if (!useRed_) return;
  if (currencyType_ == CurrencyType::Diamond) SetTextRed(false);
  if (currencyType_ == CurrencyType::Gold) SetTextRed(IsTooMuchGold());
}

void GoldTextCtrl::SetButtonEnable(bool enable) { SetTextRed(enable && IsTooMuchGold()); }

void GoldTextCtrl::SetTextRed(bool red) {
  // Starts from the saved look and not the present one, so repeated calls don't add up.
  text_->look = red ? UIAssistant::OnBlack(look_) : look_;
  text_->colour = red ? Red : textColor_;
}

}  // namespace game
