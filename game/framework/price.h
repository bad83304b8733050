// The price before a discount, written the way the store writes the price: "$4.99" × 2 is "$9.99", "4,99 €" × 2 is
// "9,99 €".
#pragma once

#include <string>
#include <string_view>
#include <utility>

namespace game::Utils {

std::string GetMutiPrice(std::string_view value, float multiple);  // empty when the price can't be read

bool isPurchaseNumber(char value);                                         // a digit or the point
std::pair<int, int> GetPurchaseNumberSymbolIndex(std::string_view value);  // first and last other character, or −1
std::pair<std::string, bool> getPurchaseNumberSymbol(std::string_view value);  // the currency; does it come first?

}  // namespace game::Utils
