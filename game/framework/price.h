// The price before a discount, in the format of the store's price: "$4.99" × 2 is "$9.99", "4,99 €" × 2 is "9,99 €".
#pragma once

#include <string>
#include <string_view>
#include <utility>

namespace game::Utils {

std::string GetMultiPrice(std::string_view value, float multiple);  // empty if the price can't be read

bool IsPurchaseNumber(char value);                                         // a digit or a decimal point
std::pair<int, int> GetPurchaseNumberSymbolIndex(std::string_view value);  // first and last other character, or −1
std::pair<std::string, bool> GetPurchaseNumberSymbol(std::string_view value);  // the currency; whether it comes first

}  // namespace game::Utils
