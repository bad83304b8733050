// What would make the hero stronger at once, and by how much: something better to wear, upgrades that he can pay, a
// merge, a talent.
#pragma once

#include <string>
#include <vector>

namespace game {

struct EquipItemData;

struct Growth {
  enum Way { Wear, Upgrade, Merge, Talent } way;
  double gain;             // of attack times health: 0.1 is a tenth more
  std::string piece = {};  // to be worn: its unique id
};

std::vector<Growth> WaysToGrow();  // the best one first
double HeroStrength();             // his attack times health, as it counts there

// By how much the hero's attack or health, whichever it is for, changes when he puts it on now.
int GainWhenWorn(const EquipItemData& piece);

}  // namespace game
