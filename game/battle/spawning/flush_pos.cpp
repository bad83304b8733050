#include "game/battle/spawning/flush_pos.h"

#include "game/framework/vek_math.h"

namespace game {

using VekMath::Random, VekMath::RandomBool, VekMath::RandomSymbol;

FlushPosRectangle::FlushPosRectangle(const std::vector<float>& sizes)
    : _min(sizes[0], sizes[2]), _max(sizes[1], sizes[3]) {}

vec2 FlushPosRectangle::GetFlushPos(vec2 pos, bool) const {
  if (RandomBool()) {
    const float z = float(RandomSymbol()) * Random(_min.y, _max.y);
    return pos + vec2(Random(-_max.x, _max.x), z);
  }
  const float x = float(RandomSymbol()) * Random(_min.x, _max.x);
  return pos + vec2(x, Random(-_max.y, _max.y));
}

std::vector<vec2> FlushPosRectangle::GetFlushPos(vec2 pos, int count, bool) const {
  const vec2 half = (_min + _max) / 2.f;
  const float aSide = float(count) / 4;
  std::vector<vec2> positions;
  for (int i = 0; float(i) < aSide; ++i) {
    const vec2 along = -half + 2.f * half * (float(i) / aSide);
    positions.push_back(pos + vec2(along.x, half.y));
    positions.push_back(pos + vec2(along.x, -half.y));
    positions.push_back(pos + vec2(-half.x, along.y));
    positions.push_back(pos + vec2(half.x, along.y));
  }
  return positions;
}

}  // namespace game
