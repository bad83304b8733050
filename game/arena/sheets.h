// The sheets that a crowd is drawn from, each with a number. A sheet that is added later is ready in the next picture,
// which then takes longer once.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "engine/render/batch.h"
#include "game/engine.h"

namespace game {

class Sheets {
 public:
  explicit Sheets(std::string material) : material_(std::move(material)) {}

  float of(int resourceId);  // a row of Resources; −1 when there is none
  float of(const std::string& path);
  void draw(std::span<const Instance> instances);

 private:
  std::string material_;
  std::vector<std::string> paths_;
  std::unordered_map<int, float> known_;
  std::unique_ptr<Batch> batch_;  // of all paths
};

// From 0 to 1, for things that shouldn't move in step.
inline float phaseOf(uint64_t number) { return float(uint32_t(number) * 2654435769u >> 8) * 0x1p-24f; }

}  // namespace game
