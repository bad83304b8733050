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
      return SpriteManager::GetUICommon(int(type));
  }
}

}  // namespace

void GoldTextCtrl::describe(Fields<GoldTextCtrl>& f) {
  f.value(FIELDS(GoldTextCtrl, bIconFront, Interval))
      .need("Text", &GoldTextCtrl::mText)
      .need("Image", &GoldTextCtrl::mIcon);
}

void GoldTextCtrl::created() {
  if (!mText) return;  // created by code, without a layout
  mTextColor = mText->colour;
  mLook = mText->look;
}

void GoldTextCtrl::SetCurrencyType(CurrencyType type) {
  mCurrencyType = type;
  mIcon->setSprite(iconOf(type));
}

void GoldTextCtrl::SetValue(int value) {
  mValue = value;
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
  mText->set(Utils::GetString(prefix, number));
  Rect &icon = *mIcon->object().rect(), &text = *mText->object().rect();
  const float iconWidth = icon.area().z, textWidth = mText->preferred().x;
  mWidth = iconWidth + textWidth + Interval;
  const float left = -mWidth / 2;
  icon.setAnchoredX(bIconFront ? left : left + textWidth + Interval);
  text.setAnchoredX(bIconFront ? left + iconWidth + Interval : left);
  text.setWidth(textWidth);
  object().rect()->setWidth(mWidth);
  object().rect()->setHeight(icon.area().w);
}

// ---- red

void GoldTextCtrl::UseTextRed() {
  mUseRed = true;
  RefreshRed();
}

bool GoldTextCtrl::IsTooMuchGold() const { return uiNeighbours().countOf(int(CurrencyType::Gold)) < mValue; }

void GoldTextCtrl::RefreshRed() {
  if (!mUseRed) return;
  if (mCurrencyType == CurrencyType::Diamond) SetTextRed(false);
  if (mCurrencyType == CurrencyType::Gold) SetTextRed(IsTooMuchGold());
}

void GoldTextCtrl::SetButtonEnable(bool enable) { SetTextRed(enable && IsTooMuchGold()); }

void GoldTextCtrl::SetTextRed(bool red) {
  mText->look = red ? UIAssistant::OnBlack(mLook) : mLook;
  mText->colour = red ? Red : mTextColor;
}

}  // namespace game
