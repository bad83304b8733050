// Numbers, signs and angles.
//
// Angles are in degrees and grow clockwise on the ground: 0 points along +z (or +y of a flat direction), 90 along +x.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

namespace VekMath {

int CeilToInt(float v);
int FloorToInt(float v);
int RoundToInt(float v);  // halves to even
float CeilBig(float v);   // away from zero

// 1 if positive, otherwise −1.
int GetSymbol(float v);
int GetSymbol(int v);
int GetSymbol(int64_t v);
int GetSymbol(std::string_view s);  // from "+" and "-"; 0 for anything else
std::string GetSymbolString(float v);
std::string GetSymbolString(int64_t v);

// Correct to six digits. The library's function is slower, and its last digit depends on the processor. Inline, since
// every shot and every walking monster uses it.
inline float Sin(float angle) {
  constexpr float Radian = 3.1415927f / 180;
  const float turns = std::rint(angle / 180), odd = std::abs(turns - 2 * std::rint(turns / 2));
  const float a = (angle - 180 * turns) * Radian, s = a * a;
  const float sine =
      a +
      a * s * (-0.16666667f + s * (0.0083333310f + s * (-0.00019840874f + s * (2.7525562e-6f + s * -2.3889859e-8f))));
  return sine * (1 - 2 * odd);
}
inline float Cos(float angle) { return Sin(angle + 90); }
float MoveTowardsAngle(float current, float target, float maxDelta);  // the shorter way around
float Pow(float f, float p);

template <class T>
T Abs(T value) {
  return value < 0 ? -value : value;
}
template <class T>
T Min(T a, T b) {
  return std::min(a, b);
}
template <class T>
T Max(T a, T b) {
  return std::max(a, b);
}
template <class T>
T Clamp(T value, T min, T max) {
  return value < min ? min : value > max ? max : value;
}
vec3 Clamp(vec3 value, float min, float max);
inline float Clamp01(float value) { return Clamp(value, 0.f, 1.f); }

int Random(int min, int max);        // excludes max; min if they are equal
float Random(float min, float max);  // includes both
int RandomSymbol();
bool RandomBool();
Colour RandomColor();

int GetLine(int count, int lineCount);  // rows needed for this many things

}  // namespace VekMath

struct Vector4Int {
  int x = 0, y = 0, z = 0, w = 0;
  std::string ToString() const;  // "(1,2,3,4)"
};

namespace NumberExtension {

float KeepDecimals(float value, int keepCount);  // truncated
vec3 GetHorizontalRandomPos(vec3 pos, float radius);

}  // namespace NumberExtension

namespace ExtensionMethods {

inline int ToInt(float value) { return VekMath::RoundToInt(value); }
bool Contains(int layerMask, int layer);  // always false for layer 31

}  // namespace ExtensionMethods

namespace GameTools {

inline bool IsHave(int64_t value, int index) { return uint64_t(value) >> (unsigned(index) % 64) & 1; }

}  // namespace GameTools

namespace Utils {

float GetAngle(float x, float y);  // truncated to two decimals
inline float GetAngle(vec2 dir) { return GetAngle(dir.x, dir.y); }
inline float GetAngle(vec3 dir) { return GetAngle(dir.x, dir.z); }
inline vec3 GetDirection(float angle) { return {VekMath::Sin(angle), 0, VekMath::Cos(angle)}; }

bool GetBigIntegerBoolByPos(std::span<const uint8_t> mask, int position);  // lowest byte first, any length

}  // namespace Utils
}  // namespace game
