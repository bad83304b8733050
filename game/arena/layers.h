// The drawing order in the arena: whatever has the lower height is drawn first.
#pragma once

namespace game::Layers {

constexpr float Ground = -100, Things = -95, SideEdges = -90, EndEdges = -85;
constexpr float LyingBullets = -25;
constexpr float Pickups = -12, Shadows = -11;
// The hero's layout puts the hero at 19, above whatever flies, with a shade below that dims the hero's own shots.
// Monsters' shots lie above the hero's bar, so that it hides none.
constexpr float Sparks = 17.5f, HeroBullets = 18, HeroBar = 18.92f, Bullets = 18.95f;
constexpr float Numbers = 18.89f;  // above the monsters that are hit, below the hero
constexpr float Effects = 25;
constexpr float Healing = 500;  // the numbers that rise from the hero

// Characters lie around 0. Those further up the picture are behind the others.
constexpr float depth(float z, float heroZ) { return (z - heroZ) * -0.2f; }
// The same for elites and others that no crowd may hide.
constexpr float strong(float z, float heroZ) { return 10 + depth(z, heroZ) / 2; }
// The same for bosses. The hero's own shots must not hide them either: they end at them. Warnings lie above.
constexpr float boss(float z, float heroZ) { return 18.25f + depth(z, heroZ) / 50; }

}  // namespace game::Layers
