/*
 * Works out where the bosses of a wave appear and which area is closed around that place. The
 * constructor does it all at once: it picks the place and the size, stores the arena in the hero's
 * state through close, and shows the outline if walls are due. Update then counts down and creates
 * the walls a single time, at positions computed beforehand. A map that is locked both ways gets
 * neither outline nor walls.
 */
#include "game/battle/spawning/flush_barrier.h"

#include <algorithm>
#include <numbers>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/systems/components.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/entity.h"

namespace game {

namespace {

constexpr float OutlineSeconds = 2.3f, WallSeconds = 1.8f;
constexpr float Step = 1.4f;  // from one wall to the next

// A box always counts as larger than a circle.
std::pair<size_t, float> sizeOf(const EntityRow* boss) {
  const std::vector<float>& range = boss->BlockRange1;
  // Pairs compare by their first part, the number of sizes. So a box of 5 and 5, as (2, 10), beats
  // a circle of 20, as (1, 20), and a boss without an arena comes last.
  return {range.size(), range.size() == 1 ? range[0] : range.empty() ? 0 : range[0] + range[1]};
}

}  // namespace

FlushBarrier::FlushBarrier(Battle& battle, const std::vector<const EntityRow*>& bosses) : battle_(battle) {
  const BattlePlayerState& hero = *battle.player;
  const InGameMapCtrl& map = *battle.map;
  const float halfWidth = map.WalkableWidth / 2;
  if (map.LockLR && map.LockUD) {
    BossBornPos = hero.BornPosition;
    // Sizes are measured from the center, hence the halves.
    close(0, BossBornPos, {halfWidth, map.WalkableHeight / 2});
    return;
  }
  // In a corridor the bosses appear in the column where the hero was born, 10 units further along
  // y than he is now.
  BossBornPos = map.LockLR ? vec2(hero.BornPosition.x, hero.Position.y + 10) : hero.Position;
  if (bosses.empty()) return;
  if (map.LockLR) {
    const EntityRow& widest = **std::ranges::max_element(bosses, {}, &EntityRow::BlockRange2);
    close(widest.BlockID, BossBornPos, {halfWidth, widest.BlockRange2});
  } else {
    const EntityRow& widest = **std::ranges::max_element(bosses, {}, sizeOf);
    // Moves the bosses and the center of the arena together, so this must come before close.
    BossBornPos.y += widest.UnlockZBetweenBossAndPlayer;
    if (!widest.BlockRange1.empty()) close(widest.BlockID, BossBornPos, widest.BlockRange1);
  }
  // The counter is only set at the end of close. It is still 0 if the boss brings no arena, and
  // then there is nothing to outline.
  if (waitFlushBarrierCounter_ > 0) showOutline();
}

// Obstacles that stood there vanish in dust.
void FlushBarrier::clearRing(vec2 center, float from, float to) const {
  constexpr int DustFx = 3205;
  // A copy, since ClearRing changes the list. Blocks whose position is no longer found afterwards
  // are the ones that get dust.
  const std::vector<InGameMapCtrl::Block> before = battle_.map->blocks;
  battle_.map->ClearRing(center, from, to);
  for (const InGameMapCtrl::Block& block : before) {
    const auto stands = [&block](const InGameMapCtrl::Block& other) { return other.at == block.at; };
    if (std::ranges::none_of(battle_.map->blocks, stands))
      battle_.view.ShowFx({.id = DustFx, .at = block.at, .scale = 3});
  }
}

void FlushBarrier::close(int wallId, vec2 center, std::vector<float> size) {
  BattlePlayerState& hero = *battle_.player;
  InGameMapCtrl& map = *battle_.map;
  hero.BarrierCenter = center;
  hero.BarrierSize = size;
  hero.BarrierActive = true;
  if (map.LockLR && map.LockUD) return;
  const EntityRow* post = CsvAssistant::GetEntityCsv().GetRowByKey(wallId);
  // The distance that the hero's center keeps from the center of a wall, so that the two just
  // touch.
  const float room = post ? post->ColliderRadius + hero.GetColliderRadius() : 0;
  // In a corridor there are walls only at the top and bottom, so the sides need no room.
  map.FenceRoom = vec2(map.LockLR ? 0 : room, room);
  // Clears enough for the hero to walk along the inside of the walls. With a radius of 10, walls
  // of 0.7 and a hero of 0.5, room is 1.2 and the ring from 8.3 to 10 is cleared.
  if (size.size() == 1) clearRing(center, size[0] - room - hero.GetColliderRadius(), size[0]);
  barrierId_ = wallId;
  // The arena's sizes are half extents, while the functions for straight walls take full widths
  // and heights.
  barrierPosArray_ = map.LockLR         ? GetTopBottomPos(center, map.WalkableWidth, 2 * size.back())
                     : size.size() == 1 ? GetCirclePos(center, size[0])
                                        : GetRectanglePos(center, 2 * size[0], 2 * size[1]);
  waitFlushBarrierCounter_ = WallSeconds;
}

void FlushBarrier::Update(float deltaTime) {
  if (waitFlushBarrierCounter_ <= 0) return;
  waitFlushBarrierCounter_ -= deltaTime;
  // Once the counter has run out it stays at 0 or below, so the check at the top keeps the walls
  // from being created again. The outline lasts half a second longer than this wait, so there is
  // no gap between the two.
  if (waitFlushBarrierCounter_ > 0) return;
  battle_.factory->CreateCharacterEntities(barrierId_, barrierPosArray_, EntityBehaviourType::EnemyFollow, 0);
}

void FlushBarrier::showOutline() const {
  constexpr int CornerFx = 1074, EdgeFx = 1075;
  const vec2 center = battle_.player->BarrierCenter;
  const std::vector<float>& size = battle_.player->BarrierSize;
  BattleView& view = battle_.view;
  if (size.size() == 1) {
    view.ShowWarningHollowCircle(center, OutlineSeconds, size[0], 1);
    return;
  }
  const vec2 half(size[0], size[1]);
  const auto edge = [&](vec2 side, float angle, float length) {
    view.ShowFx(
        {.id = EdgeFx, .at = center + side * half, .seconds = OutlineSeconds, .angle = angle, .length = length});
  };
  // Leaves one unit at each end for the corner pieces.
  const float corner = battle_.map->LockLR ? 0 : 1;  // in a corridor the edges reach from side to side
  edge({0, 1}, 90, half.x - corner);
  edge({0, -1}, 270, half.x - corner);
  if (battle_.map->LockLR) return;
  edge({-1, 0}, 0, half.y - corner);
  edge({1, 0}, 180, half.y - corner);
  // The order matters: each corner is turned 90 degrees further than the one before it.
  const vec2 corners[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
  for (int i = 0; i < 4; ++i) {
    view.ShowFx({.id = CornerFx, .at = center + corners[i] * half, .seconds = OutlineSeconds, .angle = 90 * float(i)});
  }
}

std::vector<vec2> FlushBarrier::GetCirclePos(vec2 center, float radius) {
  const float count = 2 * std::numbers::pi_v<float> * radius / Step;
  std::vector<vec2> walls;
  // The count is rounded up, so the last gap is the narrow one. A radius of 7 gives 31.4 steps and
  // therefore 32 walls, the last of them less than half a step from the first.
  for (int i = 0; float(i) < count; ++i) {
    walls.push_back(center + MathVek::GetDirection(360 / count * float(i)) * radius);
  }
  return walls;
}

// Opposite rows are shifted by one wall, so that the corners are closed.
std::vector<vec2> FlushBarrier::GetRectanglePos(vec2 center, float width, float height) {
  const vec2 half = vec2(width, height) / 2.f;
  std::vector<vec2> walls;
  // A width of 10 gives 8 walls a row: the upper row runs from -5 to 4.8, the lower one from -3.6
  // to 6.2. The lower left corner is filled by the first wall of the left column.
  for (int i = 0; float(i) < width / Step; ++i) {
    walls.push_back(center + vec2(-half.x + Step * float(i), half.y));
    walls.push_back(center + vec2(-half.x + Step * float(i + 1), -half.y));
  }
  for (int i = 0; float(i) < height / Step; ++i) {
    walls.push_back(center + vec2(-half.x, -half.y + Step * float(i)));
    walls.push_back(center + vec2(half.x, -half.y + Step * float(i + 1)));
  }
  return walls;
}

std::vector<vec2> FlushBarrier::GetTopBottomPos(vec2 center, float width, float height) {
  std::vector<vec2> walls;
  // The extra wall makes both rows reach the far side: a width of 10 gives 9 walls, from -5 to
  // 6.2.
  for (int i = 0; float(i) < width / Step + 1; ++i) {
    const float x = -width / 2 + Step * float(i);
    walls.push_back(center + vec2(x, height / 2));
    walls.push_back(center + vec2(x, -height / 2));
  }
  return walls;
}

}  // namespace game
