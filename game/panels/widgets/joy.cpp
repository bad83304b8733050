/*
 * Turns a finger or held keys into a direction, a length and an angle, and reports them as start,
 * move and end calls. Both ways of input meet in Push, which fills the shared record and moves the
 * knob and the direction mark. touchId_ tells who is steering: while one finger does, other
 * fingers and the keys are ignored. Release ends either kind of use, and also runs when the
 * component is disabled.
 */
#include "game/panels/widgets/joy.h"

#include <glm/trigonometric.hpp>

#include "engine/app/input.h"
#include "engine/ui/canvas.h"
#include "game/framework/format.h"

namespace game {

namespace {

constexpr int ByKeys = -1;

vec2 within(vec2 offset, float radius) {
  const float length = glm::length(offset);
  // The direction is kept and only the length is cut. The division is reached only with a length
  // above the radius, so never with 0.
  return length > radius ? offset * (radius / length) : offset;
}

AT_START(registerComponent<Joy>("Joy"));

}  // namespace

vec2 pressedWay() {
  const auto isPressed = [](int key) { return keyHeld(key) || keyDown(key); };  // a short tap ends within a frame
  const auto held = [&](int arrow, char letter, int cross) {
    return float(isPressed(arrow) || isPressed(letter) || isPressed(cross));
  };
  const vec2 way(held(keys::Right, 'd', keys::PadRight) - held(keys::Left, 'a', keys::PadLeft),
                 held(keys::Up, 'w', keys::PadUp) - held(keys::Down, 's', keys::PadDown));
  // Opposite keys cancel out. Right and up together give (0.71, 0.71) instead of (1, 1), so
  // diagonals aren't stronger. The stick counts only if no key gives a direction.
  return way == vec2(0) ? stick() : glm::normalize(way);
}

bool steersByKeys() {
  // The middle of the screen stands for the joystick's area: if something else is hit there, such
  // as a panel on top, the keys don't steer.
  const Object* touched = hit(screenSize() / 2.f);
  return touched && touched->above<Joy>();
}

void JoyData::Sync(const JoyData& data) {
  *this = {std::move(name), data.direction, data.length, data.angle, data.screenPosition};
}

void JoyData::Rotate(float degrees) {
  angle += degrees;
  const float turn = glm::radians(degrees), sine = std::sin(turn), cosine = std::cos(turn);
  // Clockwise: up, (0, 1), turned by 90 degrees becomes right, (1, 0).
  direction = {direction.x * cosine + direction.y * sine, direction.y * cosine - direction.x * sine};
}

std::string JoyData::ToString() const {
  return Utils::FormatString("name:{0},dir:{1},{2},length:{3}, angle:{4},screenPos:{5}", name, direction.x, direction.y,
                             length, angle, screenPosition);
}

void Joy::describe(Fields<Joy>& f) {
  f.value(FIELDS(Joy, m_name, IsTouchIn, IsIdleJoyShow, IsUsingJoyShow, IsShowDirection, IsJoyFollow, JoyAngleOffset));
}

void Joy::created() {
  data_.name = m_name;
  child_ = object().find("panel/bg");
  // Without a base the joystick stays idle, as down and frame test child_ first.
  if (!child_) return;
  touchNode_ = child_->find("touch");
  dirNode_ = child_->find("bgParent/direction");
  startPos_ = child_->position();
  radius_ = radiusSmall_ = child_->rect()->area().z / 2;
  // The knob's centre stops early enough to keep its edge inside: a base 200 wide and a knob 80
  // wide at scale 1 give 100 − 40 = 60.
  if (IsTouchIn && touchNode_) radiusSmall_ -= touchNode_->rect()->area().z / 2 * touchNode_->scale().x;
  if (dirNode_) dirNode_->setActive(IsShowDirection);
  showJoy(false);
}

void Joy::showJoy(bool show) {
  const bool shown = IsUsingJoyShow && (IsIdleJoyShow || show);
  if (child_->activeSelf() != shown) child_->setActive(shown);
}

vec2 Joy::GetPos(vec2 screen) const { return child_->parent()->toLocal(vec3(toUi(screen), 0)); }

void Joy::down(Pointer& pointer) {
  if (touchId_ || !child_) return;  // another finger uses it
  touchId_ = pointer.id;
  origin_ = GetPos(pointer.at);
  // The base jumps under the finger, so the start call reports length 0 and no direction.
  child_->setPosition(vec3(origin_, 0));
  showJoy(true);
  DealDrag(pointer.at);
  On_JoyTouchStart(data_);
}

void Joy::drag(Pointer& pointer) {
  if (touchId_ != pointer.id) return;
  DealDrag(pointer.at);
  On_JoyTouching(data_);
}

void Joy::up(Pointer& pointer) {
  if (touchId_ == pointer.id) Release();
}

void Joy::frame(float) {
  if (!child_ || (touchId_ && touchId_ != ByKeys)) return;
  const vec2 way = pressedWay();
  // Letting go of the keys ends the use here; when nothing is in use, Release returns at once.
  if (way == vec2(0) || !steersByKeys()) return Release();
  const bool begins = !touchId_;
  touchId_ = ByKeys;
  showJoy(true);
  Push(way * radius_);
  begins ? On_JoyTouchStart(data_) : On_JoyTouching(data_);
}

void Joy::DealDrag(vec2 screen) {
  const vec2 offset = GetPos(screen) - origin_;
  const float length = glm::length(offset);
  if (IsJoyFollow && length > radiusSmall_) {
    // The base moves by just the excess: with a limit of 60 and the thumb 100 away, it follows by
    // 40.
    origin_ += offset * ((length - radiusSmall_) / length);
    child_->setPosition(vec3(origin_, 0));
  }
  data_.screenPosition = screen;
  Push(offset);
}

void Joy::Push(vec2 offset) {
  const vec2 reached = within(offset, radius_);
  const float length = glm::length(offset);
  data_.length = radius_ > 0 ? glm::length(reached) / radius_ : 0;
  data_.direction = length > 0 ? offset / length : vec2(0);
  // atan2 counts anticlockwise from the right, while the angle counts clockwise from up. Left
  // gives 90 − 180 = −90, and adding 360 before fmod makes it 270. The offset is added after that,
  // so the sum may leave the range of 0 to 360.
  const float turn = 90 - glm::degrees(std::atan2(data_.direction.y, data_.direction.x));
  data_.angle = std::fmod(turn + 360, 360.f) + JoyAngleOffset;
  if (touchNode_) touchNode_->setPosition(vec3(within(reached, radiusSmall_), 0));
  if (dirNode_) dirNode_->setEuler({0, 0, -data_.angle});
}

void Joy::Release() {
  if (!touchId_) return;
  // The use is over before the listeners hear of it, so a listener that disables this object can't
  // cause a second end call.
  touchId_.reset();
  if (touchNode_) touchNode_->setPosition(vec3(0));
  On_JoyTouchEnd(data_);
  if (!child_) return;  // the object is being destroyed
  child_->setPosition(startPos_);
  if (dirNode_) dirNode_->setEuler(vec3(0));
  showJoy(false);
}

}  // namespace game
