// Numbers as players read them, and parsing numbers. All texts use a decimal point and no digit grouping.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game {

namespace Utils {

// Short, and never rounded up: 9999, 12.3K, 1234K, 12.3M, 1234M, 12.3B.
std::string FormatNumber(int64_t num);
double FormatNumberValue(int64_t num, int64_t valueA, int64_t valueB);
int64_t GetFormatNumberKey(int64_t num);  // changes whenever the short text may change

// Truncated to one, two or three decimals.
float GetFloat1(float f);
float GetFloat2(float f);
float GetFloat3(float f);

int Ceil(float value);
int Floor(float value);

// Blanks around the number are allowed, anything else isn't.
bool TryParseInt(std::string_view str, int& value);
bool TryParseFloat(std::string_view str, float& value);
float ParseInt(std::string_view str);  // 0 if it isn't a number
float ParseFloat(std::string_view str);

}  // namespace Utils

namespace GameTools {

bool TryParseToInt(std::string_view text, int& value);
bool TryParseToLong(std::string_view text, int64_t& value);
bool TryParseToFloat(std::string_view text, float& value);
bool TryParseToDouble(std::string_view text, double& value);
int ParseToInt(std::string_view text, int fallback);
int64_t ParseToLong(std::string_view text, int64_t fallback);
float ParseToFloat(std::string_view text, float fallback);
double ParseToDouble(std::string_view text, double fallback);

std::vector<int> GetListInt(std::string_view str, char splitChar);  // skips and logs pieces that aren't integers

}  // namespace GameTools

namespace ConvertExtension {

std::vector<int> Convert_Str2IntArray(std::string_view str);  // "1,2,3"; throws if a piece isn't an integer
std::vector<std::vector<int>> Convert_StrArray2ListIntArray(const std::vector<std::string>& strs);

}  // namespace ConvertExtension

}  // namespace game
