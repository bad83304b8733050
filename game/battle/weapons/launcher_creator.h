// Where the bullets of one volley aim and how they spread, as a row of Weapon or Bullet asks for it.
//
// The main creator finds a target and gives one parameter for each bullet; the sub creator, if there is one, reshapes
// them: into a fan, a ring, a wave. Both are numbers with the values that their row names; choices.h lists them.
#pragma once

#include <span>
#include <vector>

#include "game/battle/stats/stats_group.h"
#include "game/battle/weapons/bullet_param.h"

namespace game {

class Battle;
enum class MainLauncher;
enum class SubLauncher;

// What some callers of a launcher know better than its row: an angle or a height; the places of a drone and its target.
struct LauncherOther {
  std::optional<float> number;
  vec2 from{0}, to{0};
};

class LauncherCreator {
 public:
  LauncherCreator() = default;  // fires nothing
  LauncherCreator(int mainId, int subId, const JsonObject& param);
  static LauncherCreator Get(const JsonObject& param);  // with the ids among the values

  std::vector<BulletParam> GetLauncherParams(Battle& battle, int trajectory, vec2 pos,
                                             const LauncherOther& other = {}) const;

  void FireBullet(Battle& battle, int trajectory, int bulletId, const StatsGroup& group, vec2 pos,
                  bool isPlayerFire) const;
  void FireBullet(Battle& battle, int trajectory, int bulletId, const WeaponStats& stats, vec2 pos,
                  bool isPlayerFire) const;

  int mainId() const { return int(main_); }

 private:
  MainLauncher main_{};  // none: fires nothing
  SubLauncher sub_{};
  int target_ = 0;
  float Radius = 0, RadiusAddition = 0, Gravity = 0, Angle = 0, AngularSpacing = 0, Acceleration = 0;
  float IgnoreTrackDuration = 0, LimitAngle = 0, TotalAngle = 0, ZScale = 1, XScale = 1, RandomRadius = 0;

  BulletParam mainParam(Battle& battle, int i, int count, vec2 pos, const LauncherOther& other) const;
  void reshape(std::vector<BulletParam>& params, vec2 pos, const LauncherOther& other) const;
};

// How many shots one pull of the trigger takes from a clip, as LaunchType and LaunchParam of a Weapon row say; 0 when
// nobody knows the type.
int GetLaunchCount(int launchType, int launchParam, int left);

// A target for something that is fired at pos.
vec2 GetTargetPos(Battle& battle, int targetType, vec2 pos);

}  // namespace game
