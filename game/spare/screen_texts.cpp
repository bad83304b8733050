/*
 * Runs short-lived texts that stay at a world position. Init passes the content to begin, late
 * places the text in each frame, and when its time is over, Despawn returns the object to the
 * pool. Because objects are reused, each Init must reset what the last use changed.
 */
#include "game/spare/screen_texts.h"

#include "engine/anim/sequence.h"
#include "engine/ui/rect.h"
#include "game/framework/vek_math.h"
#include "game/resources/game_resources_mgr.h"
#include "game/spare/screen_place.h"

namespace game {

namespace {

AT_START(registerComponent<SpecialHittedTextCtrl>("SpecialHittedTextCtrl") &&
         registerComponent<AttackersEffectCtrl>("AttackersEffectCtrl"));

using VekMath::Random;

}  // namespace

void ScreenText::begin(vec3 worldPos, std::string_view text, Colour colour, float seconds) {
  worldPos_ = worldPos, time_ = 0, seconds_ = seconds;
  Text& words = *object().get<Text>();
  words.set(text);
  words.colour = colour;
}

void ScreenText::late(float dt) {
  if ((time_ += dt) >= seconds_) return Despawn();
  // Computed anew each frame, so the text keeps to its place in the world while the camera moves.
  const vec3 place = Utils::World2Screen(worldPos_);
  object().get<Rect>()->setAnchored(vec2(place.x, place.y) + beside(time_ / seconds_));
}

void ScreenText::Despawn() {
  // Must come before Push, or a running tween would go on scaling the object in its next use.
  killTweens(Ref<Thing>(this));
  GameResourcesMgr::Instance().Push(&object());
}

void SpecialHittedTextCtrl::Init(vec3 worldPos, std::string_view text, Colour colour, float fontSize) {
  begin(worldPos, text, colour, 0.4f);
  object().get<Text>()->size = std::trunc(fontSize);
  offset_ = {Random(-70.f, 70.f), Random(30.f, 50.f)};
  object().setScale(vec3(5));
  // Shrinks from 5 to 1 in the first half of its 0.4 seconds.
  sequence().append(scaleTo(&object(), 1, 0.2f).ease(Ease::Linear)).target(Ref<Thing>(this));
}

void AttackersEffectCtrl::Init(vec3 worldPos, std::string_view text) {
  begin(worldPos, text, {1, 1, 0, 1}, 1);
  // Counted in calls of beside, not in time: 14 steps of 8 raise the text by 112.
  movePer_ = {Random(-10.f, 10.f), 8}, moveAll_ = vec2(0), currentMoveCount_ = 14;
}

vec2 AttackersEffectCtrl::beside(float) {
  if (currentMoveCount_ > 0) --currentMoveCount_, moveAll_ += movePer_;
  return moveAll_;
}

}  // namespace game
