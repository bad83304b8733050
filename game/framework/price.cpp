/*
 * Multiplies a price text and writes the result in the same style. GetMultiPrice() extracts the
 * digits, finds the currency and its side through GetPurchaseNumberSymbol(), and then picks one of
 * several ways to write the cents. That choice depends on the separator, the side of the currency,
 * and whether the new price is whole.
 */
#include "game/framework/price.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "game/framework/format.h"
#include "game/framework/numbers.h"
#include "game/framework/saturate.h"

namespace game {

namespace {

std::string joined(const std::string& amount, const std::string& symbol, bool symbolFirst) {
  return symbolFirst ? symbol + amount : amount + symbol;
}

}  // namespace

bool Utils::IsPurchaseNumber(char value) { return (value >= '0' && value <= '9') || value == '.'; }

std::pair<int, int> Utils::GetPurchaseNumberSymbolIndex(std::string_view value) {
  const auto first = std::find_if_not(value.begin(), value.end(), IsPurchaseNumber);
  if (first == value.end()) return {-1, -1};
  const auto last = std::find_if_not(value.rbegin(), value.rend(), IsPurchaseNumber);
  // Converts the reverse position to a normal index: in "$4.99" it is one step from the end of the
  // reversed text, so 1 - 1 gives 0.
  return {int(first - value.begin()), int(value.rend() - last) - 1};
}

std::pair<std::string, bool> Utils::GetPurchaseNumberSymbol(std::string_view value) {
  const auto [first, last] = GetPurchaseNumberSymbolIndex(value);
  if (first < 0) return {"", false};
  // The range includes blanks next to the symbol, so "4.99 €" yields " €" and keeps its spacing.
  return {std::string(value.substr(size_t(first), size_t(last - first + 1))), first == 0};
}

// The cents of the new price aren't the exact ones: stores use prices that end in 99, so the old price does too.
std::string Utils::GetMultiPrice(std::string_view value, float multiple) {
  const bool comma = value.find(',') != std::string_view::npos, point = value.find('.') != std::string_view::npos;
  std::optional<size_t> decimals;  // only set for prices with a comma
  // Counts all bytes after the last comma, including a currency behind the number, so it is only
  // used if the currency comes first.
  if (comma) decimals = value.size() - value.rfind(',') - 1;

  std::string pointed(value);
  // IsPurchaseNumber() doesn't know commas; unchanged, one would be taken for part of the
  // currency.
  std::replace(pointed.begin(), pointed.end(), ',', '.');
  std::string digits;
  std::copy_if(pointed.begin(), pointed.end(), std::back_inserter(digits), IsPurchaseNumber);
  float before;
  if (!TryParseFloat(digits, before)) return "";

  const auto [symbol, symbolFirst] = GetPurchaseNumberSymbol(pointed);
  const float price = std::trunc(before * multiple * 100) / 100;
  const int whole = saturated<int>(price);
  const bool even = price == std::trunc(price);
  const std::string separator = comma && !point ? "," : ".";

  // Prices without cents are rounded up to a whole number: "$5" × 1.5 is 7.5 and becomes "$8".
  if (!comma && !point) return joined(std::to_string(even ? whole : whole + 1), symbol, symbolFirst);
  if (!symbolFirst || !decimals) {
    // Whole results end in 00: "$5.00" × 2 is "$10.00".
    return joined(std::to_string(whole) + separator + (even ? "00" : "99"), symbol, symbolFirst);
  }
  if (even) return symbol + std::to_string(whole) + separator + std::string(*decimals, '0');
  const int64_t scale = saturated<int64_t>(std::pow(10., double(*decimals)));
  // Here the cents are calculated: "€4,50" × 1.5 is 6.75, scaled by 100 to 675, and split into 6
  // and 75 for "€6,75".
  const int64_t scaled = saturated<int64_t>(std::nearbyint(price * float(scale)));
  std::string cents = std::to_string(scaled % scale);
  // Restores leading zeros that the remainder lost; without them 9.05 would be written as "9,5".
  cents.insert(0, *decimals - std::min(*decimals, cents.size()), '0');
  return symbol + std::to_string(scaled / scale) + "," + cents;
}

}  // namespace game
