/*
 * Keeps the middle of the picture and half its size, against which places in the world are
 * compared. A size comes from the mission's first wave, later from the camera event, and
 * ApplyOrthographicSize turns it into Boundary. OnLateUpdate moves the picture with the hero and
 * advances changes of size and mask; the mask fades even while following is off.
 */
#include "game/battle/spawning/in_game_camera_ctrl.h"

#include <algorithm>

#include "engine/app/run.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/tables/mission.h"

namespace game {

namespace {

constexpr float UsualSize = 20, SizeSpeed = 1.25f;  // units a second
constexpr float WidthPerSize = 0.5625f;
constexpr float Beyond = 3;  // units that can be seen beyond the edge of an arena
// How far from the picture's middle the hero may get, up or down: displays cover the top, the thumb the bottom.
constexpr float Free = 0.42f;

float firstSize(const MissionRow& mission) {
  const WaveRow* wave =
      mission.WavePool.empty() ? nullptr : CsvAssistant::GetWaveCsv().GetRowByKey(mission.WavePool[0]);
  return wave && !wave->ViewNumber.empty() ? float(wave->ViewNumber[0]) : UsualSize;
}

}  // namespace

InGameCameraCtrl::InGameCameraCtrl(Battle& battle) : battle_(battle) {
  battle.listener.Add("InGame_Event_CameraSize", Listener::Callback::to<&InGameCameraCtrl::OnCameraSizeEvent>(this));
  // Must come before the first size, as only ApplyOrthographicSize applies the limit.
  if (!battle.mission.MapSize.empty()) SetMapWidth(Beyond + battle.mission.MapSize[0] / 2);
  SetSizeImmediately(firstSize(battle.mission));
}

bool InGameCameraCtrl::ContainInScreen(vec2 pos) const {
  const vec2 from = glm::abs(pos - Position);
  return from.x < Boundary.x && from.y < Boundary.y;
}

// Depends only on the screen's shape: 1 at 9:16, 1.25 at 9:20.
vec2 InGameCameraCtrl::Stretch() const { return {1, std::max(Boundary.y * WidthPerSize / Boundary.x, 1.f)}; }

void InGameCameraCtrl::ApplyOrthographicSize(float size) {
  const vec2 screen = started().screen;
  // Size 20 gives half a width of 11.25, and on a 9:20 screen half a height of 25. A limited width
  // lowers the height too, which keeps the screen's proportions.
  Boundary.x = std::min(maxHalfWidth_, size * WidthPerSize);
  Boundary.y = Boundary.x * screen.y / screen.x;
}

void InGameCameraCtrl::SetSizeImmediately(float size) {
  startSize_ = targetSize_ = size;
  sizeTime_ = 0;
  ApplyOrthographicSize(size);
}

void InGameCameraCtrl::SetSize(float size) {
  targetSize_ = size;
  // From 20 to 25 takes 4 seconds. An unchanged size takes 0, and OnLateUpdate then skips the
  // division.
  sizeTime_ = sizeDuration_ = std::abs(size - startSize_) / SizeSpeed;
}

void InGameCameraCtrl::ResetCameraSize() {
  targetSize_ = UsualSize;
  sizeTime_ = 0;
  ApplyOrthographicSize(UsualSize);
}

void InGameCameraCtrl::OnCameraSizeEvent(const EventArgs& args) {
  const auto* sizes = args.GetValue<std::vector<int>>(0);
  if (sizes && !sizes->empty() && (*sizes)[0] > 0) SetSize(float((*sizes)[0]));
}

void InGameCameraCtrl::SetMask(float value, float smooth, float duration) {
  maskSmooth_ = smooth;
  // Starting from the present darkness lets a new fade interrupt another without a jump.
  maskStart_ = mask_, maskTarget_ = value;
  maskTime_ = maskDuration_ = duration;
  if (duration <= 0) mask_ = value;
}

void InGameCameraCtrl::OnLateUpdate(float dt) {
  if (maskTime_ > 0) {
    maskTime_ = std::max(maskTime_ - dt, 0.f);
    mask_ = maskTarget_ + (maskStart_ - maskTarget_) * maskTime_ / maskDuration_;
  }
  if (!isFollowing_) return;
  const InGameMapCtrl& map = *battle_.map;
  // An arena 40 wide and a Boundary.x of 11.25 leave 11.75 to each side. If the picture is wider
  // than the arena, 0 keeps it centred; a negative reach would swap the limits of clamp.
  const vec2 reach = glm::max(vec2(map.WalkableWidth, map.WalkableHeight) / 2.f + Beyond - Boundary, vec2(0));
  const vec2 from = battle_.player->BornPosition - reach, to = battle_.player->BornPosition + reach;
  const vec2 hero = Position = battle_.player->Position;
  if (map.LockLR) Position.x = std::clamp(hero.x, from.x, to.x);
  if (map.LockUD) Position.y = std::clamp(hero.y, from.y, to.y);
  // Comes after the arena's limits because it overrules them: with a Boundary.y of 20, the hero is
  // at most 8.4 from the middle.
  Position.y = std::clamp(Position.y, hero.y - Free * Boundary.y, hero.y + Free * Boundary.y);
  if (sizeTime_ > 0) {
    sizeTime_ = std::max(sizeTime_ - dt, 0.f);
    ApplyOrthographicSize(targetSize_ + (startSize_ - targetSize_) * sizeTime_ / sizeDuration_);
    if (sizeTime_ == 0) startSize_ = targetSize_;
  }
}

}  // namespace game
