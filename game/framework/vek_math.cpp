/*
 * Rounds, clamps and compares numbers, draws random ones, and works with angles and bit masks. The
 * functions keep no state of their own; the random ones draw from the common generator chance(),
 * so each call advances the sequence that other users of it see.
 */
#include "game/framework/vek_math.h"

#include <cmath>

#include "engine/base/random.h"
#include "game/framework/format.h"
#include "game/framework/glog.h"
#include "game/framework/numbers.h"
#include "game/framework/saturate.h"

namespace game {

namespace {
constexpr float PerRadian = 180 / 3.1415927f;
}

int VekMath::CeilToInt(float v) { return saturated<int>(std::ceil(v)); }
int VekMath::FloorToInt(float v) { return saturated<int>(std::floor(v)); }
int VekMath::RoundToInt(float v) { return saturated<int>(std::nearbyint(v)); }
// Rounds the size up and puts the sign back: -2.1 gives -1 * 3 = -3. For 0 the sign is -1, but the
// result still equals 0.
float VekMath::CeilBig(float v) { return float(GetSymbol(v)) * std::ceil(std::abs(v)); }

int VekMath::GetSymbol(float v) { return v > 0 ? 1 : -1; }
int VekMath::GetSymbol(int v) { return v > 0 ? 1 : -1; }
int VekMath::GetSymbol(int64_t v) { return v > 0 ? 1 : -1; }
int VekMath::GetSymbol(std::string_view s) { return s == "+" ? 1 : s == "-" ? -1 : 0; }
// Zero counts as positive here, whereas GetSymbol gives -1 for it.
std::string VekMath::GetSymbolString(float v) { return v >= 0 ? "+" : "-"; }
std::string VekMath::GetSymbolString(int64_t v) { return v >= 0 ? "+" : "-"; }

float VekMath::Pow(float f, float p) { return std::pow(f, p); }

float VekMath::MoveTowardsAngle(float current, float target, float maxDelta) {
  // remainder keeps the way within -180 to 180: from 350 to 10 the difference of -340 becomes 20.
  const float way = std::remainder(target - current, 360.f);
  // Returns the target as given, so the result may differ by a full turn from current: 350 towards
  // 10 with a maxDelta of 30 gives 10, not 370.
  if (std::abs(way) <= maxDelta) return target;
  return current + std::copysign(maxDelta, way);
}

vec3 VekMath::Clamp(vec3 value, float min, float max) {
  return {Clamp(value.x, min, max), Clamp(value.y, min, max), Clamp(value.z, min, max)};
}

int VekMath::Random(int min, int max) { return chance().pick(min, max); }
float VekMath::Random(float min, float max) { return chance().range(min, max); }
int VekMath::RandomSymbol() { return RandomBool() ? 1 : -1; }
bool VekMath::RandomBool() { return Random(0, 2) == 0; }

Colour VekMath::RandomColor() {
  const float r = Random(0.f, 1.f), g = Random(0.f, 1.f), b = Random(0.f, 1.f);
  return {r, g, b, 1};
}

int VekMath::GetLine(int count, int lineCount) {
  if (lineCount == 0) {
    GLog::LogError("VekMath.GetLine({0},{1}) error.", count, lineCount);
    return 0;
  }
  // Divided as floats to keep the fraction for rounding up: 7 things at 3 per line give 2.33,
  // hence 3 rows.
  return CeilToInt(float(count) / float(lineCount));
}

std::string Vector4Int::ToString() const { return Utils::FormatString("({0},{1},{2},{3})", x, y, z, w); }

float NumberExtension::KeepDecimals(float value, int keepCount) {
  const float factor = std::pow(10.f, float(keepCount));
  // With keepCount 2, 2.789 becomes 278.9, then 278, then 2.78. Negative values are cut towards
  // zero as well.
  return std::trunc(value * factor) / factor;
}

vec3 NumberExtension::GetHorizontalRandomPos(vec3 pos, float radius) {
  // The disc is flat: its y is laid along z, and the height of pos stays.
  const vec2 off = chance().inDisc() * radius;
  return {pos.x + off.x, pos.y, pos.z + off.y};
}

bool ExtensionMethods::Contains(int layerMask, int layer) {
  // The mask of 31 keeps the shift within the width of the type, so layer 33 tests bit 1. Bit 31
  // alone makes a negative int, which fails the comparison.
  return int(uint32_t(layerMask) & uint32_t(1) << (layer & 31)) > 0;
}

// atan2 grows counterclockwise from +x, so it is subtracted from 90. Adding 360 avoids negative
// angles: (-1, 0) gives 90 - 180 + 360 = 270. fmod takes off a surplus turn: (1, -1) gives 495,
// then 135.
float Utils::GetAngle(float x, float y) { return GetFloat2(std::fmod(90 - std::atan2(y, x) * PerRadian + 360, 360.f)); }

bool Utils::GetBigIntegerBoolByPos(std::span<const uint8_t> mask, int position) {
  const size_t byte = size_t(position) / 8;
  // Both range tests must come before the access; positions outside the mask read as false.
  // Position 10 is bit 2 of byte 1.
  return position >= 0 && byte < mask.size() && (mask[byte] >> (position % 8) & 1);
}

}  // namespace game
