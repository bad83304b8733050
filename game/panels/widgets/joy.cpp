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
  return way == vec2(0) ? stick() : glm::normalize(way);
}

bool steersByKeys() {
  const Object* touched = hit(screenSize() / 2.f);
  return touched && touched->above<Joy>();
}

void JoyData::Sync(const JoyData& data) {
  *this = {std::move(name), data.direction, data.length, data.angle, data.screenPosition};
}

void JoyData::Rotate(float degrees) {
  angle += degrees;
  const float turn = glm::radians(degrees), sine = std::sin(turn), cosine = std::cos(turn);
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
  m_data.name = m_name;
  m_child = object().find("panel/bg");
  if (!m_child) return;
  m_touchNode = m_child->find("touch");
  m_dirNode = m_child->find("bgParent/direction");
  m_startPos = m_child->position();
  m_radius = m_radiusSmall = m_child->rect()->area().z / 2;
  if (IsTouchIn && m_touchNode) m_radiusSmall -= m_touchNode->rect()->area().z / 2 * m_touchNode->scale().x;
  if (m_dirNode) m_dirNode->setActive(IsShowDirection);
  showJoy(false);
}

void Joy::showJoy(bool show) {
  const bool shown = IsUsingJoyShow && (IsIdleJoyShow || show);
  if (m_child->activeSelf() != shown) m_child->setActive(shown);
}

vec2 Joy::GetPos(vec2 screen) const { return m_child->parent()->toLocal(vec3(toUi(screen), 0)); }

void Joy::down(Pointer& pointer) {
  if (m_touchID || !m_child) return;  // another finger uses it
  m_touchID = pointer.id;
  m_origin = GetPos(pointer.at);
  m_child->setPosition(vec3(m_origin, 0));
  showJoy(true);
  DealDrag(pointer.at);
  On_JoyTouchStart(m_data);
}

void Joy::drag(Pointer& pointer) {
  if (m_touchID != pointer.id) return;
  DealDrag(pointer.at);
  On_JoyTouching(m_data);
}

void Joy::up(Pointer& pointer) {
  if (m_touchID == pointer.id) Release();
}

void Joy::frame(float) {
  if (!m_child || (m_touchID && m_touchID != ByKeys)) return;
  const vec2 way = pressedWay();
  if (way == vec2(0) || !steersByKeys()) return Release();
  const bool begins = !m_touchID;
  m_touchID = ByKeys;
  showJoy(true);
  Push(way * m_radius);
  begins ? On_JoyTouchStart(m_data) : On_JoyTouching(m_data);
}

void Joy::DealDrag(vec2 screen) {
  const vec2 offset = GetPos(screen) - m_origin;
  const float length = glm::length(offset);
  if (IsJoyFollow && length > m_radiusSmall) {
    m_origin += offset * ((length - m_radiusSmall) / length);
    m_child->setPosition(vec3(m_origin, 0));
  }
  m_data.screenPosition = screen;
  Push(offset);
}

void Joy::Push(vec2 offset) {
  const vec2 reached = within(offset, m_radius);
  const float length = glm::length(offset);
  m_data.length = m_radius > 0 ? glm::length(reached) / m_radius : 0;
  m_data.direction = length > 0 ? offset / length : vec2(0);
  const float turn = 90 - glm::degrees(std::atan2(m_data.direction.y, m_data.direction.x));
  m_data.angle = std::fmod(turn + 360, 360.f) + JoyAngleOffset;
  if (m_touchNode) m_touchNode->setPosition(vec3(within(reached, m_radiusSmall), 0));
  if (m_dirNode) m_dirNode->setEuler({0, 0, -m_data.angle});
}

void Joy::Release() {
  if (!m_touchID) return;
  m_touchID.reset();
  if (m_touchNode) m_touchNode->setPosition(vec3(0));
  On_JoyTouchEnd(m_data);
  if (!m_child) return;  // the object is being destroyed
  m_child->setPosition(m_startPos);
  if (m_dirNode) m_dirNode->setEuler(vec3(0));
  showJoy(false);
}

}  // namespace game
