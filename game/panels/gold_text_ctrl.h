// An amount with the icon of its currency beside it, both together in the middle: <use layout="UI/Common/GoldText"/>.
//
//   price->SetCurrencyType(CurrencyType::Gold);
//   price->SetValue(1200);
//   price->UseTextRed();          from now on red whenever the player has less gold
#pragma once

#include "engine/text/text.h"
#include "game/engine.h"
#include "game/panels/currency_type.h"

namespace game {

class GoldTextCtrl : public Component {
 public:
  static void describe(Fields<GoldTextCtrl>& f);
  bool bIconFront = true;  // else the icon stands behind the number. This and the gap count from the next text on
  float Interval = 0;      // between the two

  void SetCurrencyType(CurrencyType type);
  void SetValue(int value);              // "x1200"
  void SetValue(float value);            // the number alone; it is not compared with what the player has
  void SetValue(std::string_view text);  // any text
  void SetKeyValue(int a, int b);        // "3/5"
  void SetAdd(int value);                // "+5"
  void SetReduce(int value);             // "-5"

  void UseTextRed();
  void SetTextRed(bool red);
  void SetButtonEnable(bool enable);  // of a button with this price: off is never red, on when the gold doesn't suffice
  float GetWidth() const { return mWidth; }

 protected:
  void created() override;

 private:
  void SetText(std::string_view number, std::string_view prefix);
  void RefreshRed();
  bool IsTooMuchGold() const;

  Ref<Text> mText;
  Ref<Image> mIcon;
  Colour mTextColor;  // as the layout has them
  TextLook mLook;
  float mWidth = 0;
  int mValue = 0;
  CurrencyType mCurrencyType{};
  bool mUseRed = false;
};

}  // namespace game
