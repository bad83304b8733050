/*
 * Turns the settings of a volley into one parameter for each bullet and hands the bullets to the
 * entity factory. The constructor reads the numbers from the JSON object once; after that a
 * creator's settings stay as they are, though random targets and angles are drawn anew for each
 * volley. GetLauncherParams lets mainParam build the list and then, if a sub launcher is set, lets
 * reshape rewrite it in place. Both FireBullet overloads end in that path. GetLaunchCount is
 * separate: a weapon's clip uses it to decide how many bullets to ask for.
 */
#include "game/battle/weapons/launcher_creator.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/util/game_assistant.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/glog.h"
#include "game/framework/saturate.h"
#include "game/tables/choices.h"
#include "game/tables/json_object.h"

namespace game {

namespace {

constexpr float endless = std::numeric_limits<float>::max();

using enum MainLauncher;
using enum SubLauncher;

// The enemy in view that is closest to the hero's line of aim.
vec2 aimAssisted(Battle& battle) {
  const vec2 from = battle.player->Position, aim = battle.player->AimDirection;
  // With no enemy close enough to the aim, the shot goes to this far point straight ahead.
  vec2 target = from + aim * 10000.f;
  // Enemies more than 45 off the aim don't count. After that the limit shrinks to the best angle
  // so far, and on a tie the later enemy wins.
  float best = 45;
  for (const int slot : battle.go->GetEnemiesInView()) {
    const vec2 enemy = battle.go->GetData(slot)->Position();
    const float off = std::abs(EcsMath::GetAngle_XZ(enemy - from, aim));
    if (off <= best) best = off, target = enemy;
  }
  return target;
}

}  // namespace

int GetLaunchCount(int launchType, int launchParam, int left) {
  switch (LaunchType(launchType)) {
    case LaunchType::All:
      return left;
    case LaunchType::Some:
      return std::min(launchParam, left);
    case LaunchType::Share:
      // The parameter is a percentage here: 25 of 8 shots left gives 2. With 2 left it would be
      // 0.5, and the minimum of 1 keeps a small rest from never being fired.
      return std::max(saturated<int>(float(launchParam) / 100 * float(left)), 1);
    default:
      return 0;
  }
}

// Some types give a real place, others only a point a short step from pos in the wanted direction.
// The latter suits Straight, which keeps just the direction; with Const or Bezier the bullet's
// target is that nearby point itself.
vec2 GetTargetPos(Battle& battle, int targetType, vec2 pos) {
  using enum TargetType;
  constexpr float away = 5;
  const vec2 aim = battle.player->AimDirection, ahead = pos + away * aim;  // if there is no target
  switch (TargetType(targetType)) {
    case Hero:
      return battle.player->Position;
    case NearestEnemy:
      return battle.go->NearestEnemyPos.value_or(ahead);
    case AnyEnemy: {
      const std::vector<int> enemies = battle.go->GetEnemiesInView();
      return enemies.empty() ? ahead : battle.go->GetData(GameAssistant::RandomOf(enemies))->Position();
    }
    case Aim:
      return pos + aim;
    case Anywhere:
      return pos + MathVek::GetDirection(MathVek::RandomAngle());
    case Here:
      return pos;
    case AwayFromHero:
      return pos + MathVek::normalised(pos - battle.player->Position);
    case AimedEnemy:
      return aimAssisted(battle);
    default:
      GLog::LogError("Can't find targetPos type - {0}, Make sure you already register it.", targetType);
      return ahead;
  }
}

// A main id outside the known range becomes the empty value, and the creator then fires nothing.
// The sub id is not checked here; one without a case in reshape leaves the parameters as mainParam
// made them.
LauncherCreator::LauncherCreator(int mainId, int subId, const JsonObject& param)
    : main_(mainId >= int(Straight) && mainId <= int(Bezier) ? MainLauncher(mainId) : MainLauncher()),
      sub_(SubLauncher(subId)) {
  const auto number = [&](const char* name, float otherwise = 0) { return float(param.number(name, otherwise)); };
  target_ = param.whole("TargetType", int(main_ == Const ? TargetType::Here : TargetType::Hero));
  radius_ = number("Radius"), radiusAddition_ = number("RadiusAddition"), randomRadius_ = number("RandomRadius");
  gravity_ = number("Gravity"), angle_ = number("Angle"), angularSpacing_ = number("AngularSpacing");
  acceleration_ = number("Acceleration"), ignoreTrackDuration_ = number("IgnoreTrackDuration");
  limitAngle_ = number("LimitAngle", endless), totalAngle_ = number("TotalAngle", endless);
  zScale_ = number("ZScale", 1), xScale_ = number("XScale", 1);
}

LauncherCreator LauncherCreator::Get(const JsonObject& param) {
  if (!param.has("MainLauncherId")) {
    std::string keys;
    for (const auto& member : param.members()) keys += (keys.empty() ? "" : ",") + member.name;
    GLog::LogError("Can't find the creator's main launcher id. All key - " + keys);
  }
  return {param.whole("MainLauncherId"), param.whole("SubLauncherId"), param};
}

BulletParam LauncherCreator::mainParam(Battle& battle, int i, int count, vec2 pos, const LauncherOther& other) const {
  switch (main_) {
    case Straight:
      return BulletParam_Straight{MathVek::normalised(GetTargetPos(battle, target_, pos) - pos)};
    case Satellite:
      // Satellites share the full turn evenly: 4 bullets start at 0, 90, 180 and 270. The hero's
      // BulletShapeRate scales the radius but not the addition to it.
      return BulletParam_Satellite{.Distance = radius_ * battle.stats->PlayerGroup.GetStat(StatsGroup::BulletShapeRate),
                                   .CurrentAngle = 360.f / float(count) * float(i),
                                   .DistanceAddition = radiusAddition_,
                                   .IsPlayerPos = true,
                                   .StartPos = pos};
    case Parabola:
      return BulletParam_Parabola{chance().range(-angle_, angle_), gravity_};
    case Const:
      return BulletParam_Const{GetTargetPos(battle, target_, pos)};
    case Bezier:
      return BulletParam_Bezier{GetTargetPos(battle, target_, pos), pos + vec2(0, other.number.value_or(2))};
    default:
      return BulletParam_OffsetWithPlayer{};
  }
}

// Needs at least one parameter, as it reads params[0] and divides by the count; GetLauncherParams
// returns early otherwise.
void LauncherCreator::reshape(std::vector<BulletParam>& params, vec2 pos, const LauncherOther& other) const {
  const auto count = float(params.size());
  const auto* first = std::get_if<BulletParam_Straight>(&params[0]);
  // Taken before the loop, because `first` points into params[0], which the loop may overwrite.
  const float heading = first ? MathVek::GetAngle(first->Direction) : 0;
  const bool still = first && first->Direction == vec2(0);
  const bool alone = params.size() == 1;
  // A fan needs a direction to open around, so only Straight parameters will do. A lone bullet has
  // no fan and passes without an error.
  if (sub_ == Sector && !alone && !first) {
    GLog::LogError("SubCreator_Straight_Sector handle param error - {0}", int(main_));
    return;
  }
  // Without a number from the caller the ring is turned at random by at most one gap, up to 90 for
  // 4 bullets; a larger turn would only repeat the same places.
  const float start = sub_ == FireBomb ? other.number.value_or(float(chance().pick(0, int(360 / count)))) : 0;

  for (size_t i = 0; i < params.size(); ++i) {
    BulletParam& param = params[i];
    const auto* straight = std::get_if<BulletParam_Straight>(&param);
    const float around = 360 / count * float(i);
    switch (sub_) {
      case Sector:
        if (alone || still) break;
        // With 4 bullets and a spacing of 10 the offsets are -20, -10, 0 and 10, so one of an even
        // number flies along the heading itself.
        param = BulletParam_Straight{MathVek::GetDirection(heading + (float(i) - count * 0.5f) * angularSpacing_)};
        break;
      case Circle:
        param = BulletParam_Straight{MathVek::GetDirection(around)};
        break;
      case FollowPlayer:
        param = BulletParam_FollowPlayer{};
        break;
      case TrackPlayer:
        param = BulletParam_TrackPlayer{ignoreTrackDuration_, limitAngle_, totalAngle_,
                                        straight ? straight->Direction : vec2(0)};
        break;
      case Sin:
        if (straight) param = BulletParam_Sin{zScale_, xScale_, straight->Direction};
        break;
      case Arc:
        param = BulletParam_Arc{MathVek::GetDirection(heading + around), angle_};
        break;
      case FlyBack:
        if (straight) {
          param = BulletParam_FlyBack{straight->Direction, acceleration_};
        } else {
          GLog::LogError("Can't convert param - {0} to Straight_FlyBack, make sure main creator is correct",
                         int(main_));
        }
        break;
      case SatelliteConst:
        if (auto* satellite = std::get_if<BulletParam_Satellite>(&param)) {
          // Distance, angle and StartPos stay as mainParam set them; only the flag changes.
          satellite->IsPlayerPos = false;
        } else {
          GLog::LogError("Convert satellite param failed.  param is not type of BulletParam_Satellite - {0}",
                         int(main_));
        }
        break;
      case FireBomb: {
        const vec2 target = pos + MathVek::GetDirection(start + around) * radius_;
        param = BulletParam_Bezier{target, EcsMath::GetBezierMiddlePos(pos, target, (target.x - pos.x) * 0.5f)};
        break;
      }
      case Drone: {
        // This curve ignores pos and uses the two positions that the caller sets. Its height is
        // signed: from x 2 to a target at x 5 gives 15, the other way round -15.
        const vec2 target = other.to + chance().inDisc() * randomRadius_;
        const float height = (target.x - other.from.x) * 5;
        param = BulletParam_Bezier{target, EcsMath::GetBezierMiddlePos(other.from, target, height)};
        break;
      }
      default:
        // sub_ is the same for the whole list, so the remaining bullets need no turn either.
        return;
    }
  }
}

std::vector<BulletParam> LauncherCreator::GetLauncherParams(Battle& battle, int trajectory, vec2 pos,
                                                            const LauncherOther& other) const {
  std::vector<BulletParam> params;
  if (main_ == MainLauncher() || trajectory < 1) return params;
  params.reserve(size_t(trajectory));
  for (int i = 0; i < trajectory; ++i) params.push_back(mainParam(battle, i, trajectory, pos, other));
  if (sub_ != SubLauncher()) reshape(params, pos, other);
  return params;
}

void LauncherCreator::FireBullet(Battle& battle, int trajectory, int bulletId, const StatsGroup& group, vec2 pos,
                                 bool isPlayerFire) const {
  for (const BulletParam& param : GetLauncherParams(battle, trajectory, pos)) {
    battle.factory->CreateBulletEntity(bulletId, group, pos, isPlayerFire, param);
  }
}

void LauncherCreator::FireBullet(Battle& battle, int trajectory, int bulletId, const WeaponStats& stats, vec2 pos,
                                 bool isPlayerFire) const {
  FireBullet(battle, trajectory, bulletId, battle.stats->groupOf(stats, isPlayerFire), pos, isPlayerFire);
}

}  // namespace game
