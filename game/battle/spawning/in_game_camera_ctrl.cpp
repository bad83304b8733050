#include "game/battle/spawning/in_game_camera_ctrl.h"

#include <algorithm>

#include "engine/app/run.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/item_manager.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/tables/mission.h"

namespace game {

namespace {

constexpr float UsualSize = 20, SizeSpeed = 1.25f;  // units a second
constexpr float WidthPerSize = 0.5625f;
constexpr float Beyond = 3;  // units that can be seen beyond the edge of an arena
// The middle of the picture, where the hero stays: displays cover the top, the thumb the bottom. During a boss fight
// the hero stays lower, since the boss may stand above.
constexpr vec2 Middle(0.5f, 0.42f), UpWithBoss(0.5f, 0.25f);

float firstSize(const MissionRow& mission) {
  const WaveRow* wave =
      mission.WavePool.empty() ? nullptr : CsvAssistant::GetWaveCsv().GetRowByKey(mission.WavePool[0]);
  return wave && !wave->ViewNumber.empty() ? float(wave->ViewNumber[0]) : UsualSize;
}

}  // namespace

InGameCameraCtrl::InGameCameraCtrl(Battle& battle) : battle_(battle) {
  battle.listener.Add("InGame_Event_CameraSize", Listener::Callback::to<&InGameCameraCtrl::OnCameraSizeEvent>(this));
  if (!battle.mission.MapSize.empty()) SetMapWidth(Beyond + battle.mission.MapSize[0] / 2);
  SetSizeImmediately(firstSize(battle.mission));
}

bool InGameCameraCtrl::ContainInScreen(vec2 pos) const {
  const vec2 from = glm::abs(pos - Position);
  return from.x < Boundary.x && from.y < Boundary.y;
}

std::optional<vec2> InGameCameraCtrl::ArrowTo(vec2 place, float bars) const {
  const vec2 way = place - Eye, beyond = glm::abs(way) / (Boundary - 0.2f * Boundary.x);
  if (glm::all(glm::lessThan(glm::abs(way), Boundary))) return std::nullopt;
  const vec2 at = way / std::max(beyond.x, beyond.y);
  return Eye + vec2(at.x, std::min(at.y, Boundary.y * (1 - 2 * bars)));
}

vec2 InGameCameraCtrl::Stretch() const { return {1, std::max(Boundary.y * WidthPerSize / Boundary.x, 1.f)}; }

void InGameCameraCtrl::ApplyOrthographicSize(float size) {
  const vec2 screen = started().screen;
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
  maskStart_ = mask_, maskTarget_ = value;
  maskTime_ = maskDuration_ = duration;
  if (duration <= 0) mask_ = value;
}

void InGameCameraCtrl::LookAtArena(float dt) {
  constexpr float turning = 1.5f, wall = 1;  // seconds; units
  constexpr float below = 0.1f;              // the picture's middle, since bosses are tall and displays lie above
  const BattlePlayerState& hero = *battle_.player;
  atArena_ = std::clamp(atArena_ + (hero.BarrierActive ? dt : -dt) / turning, 0.f, 1.f);
  if (atArena_ == 0) return;
  const vec2 half(hero.BarrierSize.front(), hero.BarrierSize.back());
  const vec2 reach = glm::max(half + wall - Boundary, vec2(0));
  const vec2 middle = hero.BarrierCenter + vec2(0, below * Boundary.y);
  const vec2 aim = glm::clamp(Position, middle - reach, middle + reach);
  Position = glm::mix(Position, aim, atArena_ * atArena_ * (3 - 2 * atArena_));
}

// Keeps bosses in the picture from their announcement on. If not everything fits, the hero has priority.
void InGameCameraCtrl::LookAtBosses(float dt) {
  constexpr float haste = 5;                                         // per second: starts gently, takes about one
  constexpr vec2 left{0.2f, 0.3f}, right{0.2f, 0.2f}, air{0.5f, 1};  // hero's margins, as shares of the view; bosses'
  vec2 wanted = Position;
  if (const auto bosses = battle_.bosses->GetArea()) {
    const vec2 hero = battle_.player->Position, bars(0, 2 * Boundary.y * battle_.items->TopBarShare);
    const auto keep = [&](vec2 low, vec2 high) {
      wanted = glm::min(glm::max(wanted, high + bars - Boundary), low + Boundary);
    };
    keep(bosses->low - air, bosses->high + air);
    keep(hero - left * Boundary, hero + right * Boundary);
  }
  drift_ += haste * dt * (haste * (wanted - Position - aside_) - 2.f * drift_);
  aside_ += drift_ * dt;
  Eye = Position + aside_;
}

void InGameCameraCtrl::OnLateUpdate(float dt) {
  if (maskTime_ > 0) {
    maskTime_ = std::max(maskTime_ - dt, 0.f);
    mask_ = maskTarget_ + (maskStart_ - maskTarget_) * maskTime_ / maskDuration_;
  }
  if (!isFollowing_) return;
  const InGameMapCtrl& map = *battle_.map;
  const vec2 reach = glm::max(vec2(map.WalkableWidth, map.WalkableHeight) / 2.f + Beyond - Boundary, vec2(0));
  const vec2 from = battle_.player->BornPosition - reach, to = battle_.player->BornPosition + reach;
  Position = battle_.player->Position;
  if (map.LockLR) Position.x = std::clamp(Position.x, from.x, to.x);
  if (map.LockUD) Position.y = std::clamp(Position.y, from.y, to.y);
  LookAtArena(dt);
  const vec2 hero = battle_.player->Position;
  const vec2 up = glm::mix(Middle, UpWithBoss, atArena_);
  Position = glm::clamp(Position, hero - up * Boundary, hero + Middle * Boundary);
  LookAtBosses(dt);
  if (sizeTime_ > 0) {
    sizeTime_ = std::max(sizeTime_ - dt, 0.f);
    ApplyOrthographicSize(targetSize_ + (startSize_ - targetSize_) * sizeTime_ / sizeDuration_);
    if (sizeTime_ == 0) startSize_ = targetSize_;
  }
}

}  // namespace game
