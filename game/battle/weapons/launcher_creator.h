// Decides where the bullets of one volley aim and how they spread, as a row of Weapon or Bullet says.
//
// The main creator finds a target and makes one parameter for each bullet. The sub creator, if there is one, reshapes
// them into a fan, a ring or a wave. Both are numbers in the row; choices.h lists them, with the values that they take.
#pragma once

#include <vector>

#include "game/battle/stats/stats_group.h"
#include "game/battle/weapons/bullet_param.h"

namespace game {

class Battle;
enum class MainLauncher;
enum class SubLauncher;

// Values that some callers set instead of the row: an angle or a height; the positions of a drone and its target.
struct LauncherOther {
  std::optional<float> number;
  vec2 from{0}, to{0};
};

class LauncherCreator {
 public:
  LauncherCreator() = default;  // fires nothing
  LauncherCreator(int mainId, int subId, const JsonObject& param);
  static LauncherCreator Get(const JsonObject& param);  // param holds the ids, too

  std::vector<BulletParam> GetLauncherParams(Battle& battle, int trajectory, vec2 pos,
                                             const LauncherOther& other = {}) const;

  void FireBullet(Battle& battle, int trajectory, int bulletId, const StatsGroup& group, vec2 pos,
                  bool isPlayerFire) const;
  void FireBullet(Battle& battle, int trajectory, int bulletId, const WeaponStats& stats, vec2 pos,
                  bool isPlayerFire) const;

 private:
  MainLauncher main_{};  // none: fires nothing
  SubLauncher sub_{};
  int target_ = 0;
  float radius_ = 0, radiusAddition_ = 0, gravity_ = 0, angle_ = 0, angularSpacing_ = 0, acceleration_ = 0;
  float ignoreTrackDuration_ = 0, limitAngle_ = 0, totalAngle_ = 0, zScale_ = 1, xScale_ = 1, randomRadius_ = 0;

  BulletParam mainParam(Battle& battle, int i, int count, vec2 pos, const LauncherOther& other) const;
  void reshape(std::vector<BulletParam>& params, vec2 pos, const LauncherOther& other) const;
};

// How many shots one pull of the trigger takes from a clip, as LaunchType and LaunchParam of a Weapon row say; 0 if the
// type is unknown.
int GetLaunchCount(int launchType, int launchParam, int left);

// A target for something that is fired at pos.
vec2 GetTargetPos(Battle& battle, int targetType, vec2 pos);

}  // namespace game
