/*
 * Runs a clock through the current animation and answers from the figure's data, while the picture
 * is merely told what to play. at_ counts seconds times speed since the start and isn't wrapped in
 * a loop; ended, takeEvent and placeOf derive from it. begin resets the clock and the event count
 * together.
 */
#include "game/battle/actors/motion.h"

#include <cmath>

namespace game {

// Steps add up inexactly, so a moment this close counts as reached.
constexpr float Tolerance = 1e-4f;  // seconds

Motion::Motion(std::string_view figure, std::unique_ptr<ActorModel> shown)
    : picture(std::move(shown)), figure_(findFigure(figure)) {
  if (has(figure_ ? figure_->play : "")) now_ = made(figure_->play, true);  // the picture starts it by itself
}

const Animation* Motion::find(std::string_view animation) const {
  if (!figure_) return nullptr;
  const auto found = figure_->animations.find(animation);
  return found == figure_->animations.end() ? nullptr : &found->second;
}

float Motion::length(std::string_view animation) const {
  const Animation* found = find(animation);
  return found ? found->length : 0;
}

// The animation must exist; callers check has() first. One of zero length never loops, because
// queue and placeOf divide by the length of a loop.
Motion::Playing Motion::made(std::string_view animation, bool loop) const {
  const auto found = figure_->animations.find(animation);  // its key outlives the argument
  return {&found->second, found->first, loop && found->second.length > 0};
}

void Motion::play(std::string_view animation, bool loop) {
  if (has(animation)) begin(made(animation, loop), 0);
}

void Motion::queue(std::string_view animation, bool loop, float delay) {
  if (!has(animation)) return;
  next_ = made(animation, loop);
  const float length = now_.animation ? now_.animation->length : 0;
  // A loop finishes its current round: with length 2 and at_ 5, the next is due at 6.
  next_.due = delay > 0 ? delay : now_.loop ? (std::floor(at_ / length) + 1) * length : length;
}

void Motion::begin(const Playing& next, float late) {
  now_ = next;
  next_ = {};
  at_ = late;
  told_ = 0;
  ++number_;
  picture->PlayAnimation(now_.name, now_.loop);
}

void Motion::setSpeed(float speed) {
  speed_ = speed;
  picture->SetAnimationSpeed(speed);
}

void Motion::step(float deltaTime) {
  at_ += deltaTime * speed_;
  // The excess carries over: due at 1 and reached at 1.03, the next starts at 0.03.
  if (next_.animation && at_ > next_.due - Tolerance) begin(next_, std::max(at_ - next_.due, 0.f));
}

bool Motion::ended() const { return !now_.animation || at_ > now_.animation->length - Tolerance; }

bool Motion::takeEvent(std::string_view name) {
  // told_ counts on through the rounds: with two events, 5 means round 2, second event. At length
  // 2 and event time 0.5, that is due at 4.5. Reached events with other names are passed over for
  // good.
  for (; now_.animation && !now_.animation->events.empty(); ++told_) {
    const auto& events = now_.animation->events;
    const size_t round = told_ / events.size();
    const AnimationEvent& event = events[told_ % events.size()];
    if (round > 0 && !now_.loop) return false;
    if (at_ < float(round) * now_.animation->length + event.at - Tolerance) return false;
    if (name.empty() || event.name == name) return ++told_, true;
  }
  return false;
}

vec2 Motion::placeOf(std::string_view bone) const {
  if (!now_.animation) return vec2(0);
  const float length = now_.animation->length;
  const float at = now_.loop ? std::fmod(at_, length) : std::min(at_, length);
  return figure_->placeOf(bone, *now_.animation, at) / PixelsPerUnit;
}

}  // namespace game
