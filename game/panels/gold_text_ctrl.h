// An amount with the icon of its currency, centred together: <use layout="UI/Common/GoldText"/>.
//
//   price->SetCurrencyType(CurrencyType::Gold);
//   price->SetValue(1200);
//   price->UseTextRed();          from now on red if the player has less gold
#pragma once

#include "engine/text/text.h"
#include "game/engine.h"
#include "game/panels/currency_type.h"

namespace game {

class GoldTextCtrl : public Component {
 public:
  static void describe(Fields<GoldTextCtrl>& f);
  bool bIconFront = true;  // false: after the number. Changes to this and the gap apply from the next text on
  float Interval = 0;      // gap between icon and number

  void SetCurrencyType(CurrencyType type);
  void SetValue(int value);              // "x1200"
  void SetValue(float value);            // only the number, which never turns red
  void SetValue(std::string_view text);  // any text
  void SetKeyValue(int a, int b);        // "3/5"
  void SetAdd(int value);                // "+5"
  void SetReduce(int value);             // "-5"

  void UseTextRed();
  void SetTextRed(bool red);
  void SetButtonEnable(bool enable);  // for a button with this price; off: never red, on: red if the player has less
  float GetWidth() const { return width_; }

 protected:
  void created() override;

 private:
  void SetText(std::string_view number, std::string_view prefix);
  void RefreshRed();
  bool IsTooMuchGold() const;

  Ref<Text> text_;
  Ref<Image> icon_;
  Colour textColor_;  // from the layout
  TextLook look_;
  float width_ = 0;
  int value_ = 0;
  CurrencyType currencyType_{};
  bool useRed_ = false;
};

}  // namespace game
