// What of the arena lies above what: the lower height is drawn first.
#pragma once

namespace game::Layers {

constexpr float Ground = -100, Things = -95, SideEdges = -90, EndEdges = -85;
constexpr float LyingBullets = -25;
constexpr float LyingSparks = -14, Pickups = -12, Shadows = -11;
// The hero's own layout puts him at 19, above whatever flies, with a shade right below him that dims his own shots.
// Their shots lie above his bar, so that it hides none; elites' bars lie below that shade, so that they never hide him.
constexpr float Finds = 17, Sparks = 17.5f, HeroBullets = 18;
constexpr float EliteBar = 18.88f, HeroBar = 18.92f, Bullets = 18.95f;
constexpr float Effects = 25;
constexpr float Numbers = 500;
constexpr float Alone = 520;  // the one whose moment it is, before a dark that the camera's own layout puts at 510

// Among characters, who stand around 0, those further up the picture lie behind.
constexpr float depth(float z, float heroZ) { return (z - heroZ) * -0.2f; }
// The same among the strong ones, whom no crowd hides.
constexpr float strong(float z, float heroZ) { return 10 + depth(z, heroZ) / 2; }
// Among bosses, whom the hero's own shots don't hide either: they end at them. What warns of danger lies above.
constexpr float boss(float z, float heroZ) { return 18.25f + depth(z, heroZ) / 50; }

}  // namespace game::Layers
