// Lets its object bob up and down in the picture, while the parent is at rest.
#include <cmath>

#include "engine/scene/fields.h"
#include "engine/scene/object.h"
#include "game/engine.h"

namespace game {

namespace {

class MonoFloat final : public Component {
 public:
  static void describe(Fields<MonoFloat>& f) { f.value(FIELDS(MonoFloat, LerpSpeed, MaxLocalY)); }
  float LerpSpeed = 0.03f;  // share of the way that is left, per frame
  float MaxLocalY = 0.15f;  // to both sides

 protected:
  void created() override { start_ = object().position(); }
  void frame(float dt) override {
    constexpr float turning = 0.45f, still = 0.001f;
    const vec3 carried = object().parent()->worldPosition();
    if (glm::distance(std::exchange(carried_, carried), carried) > still || !(dt > 0)) return;
    height_ += (end_ - height_) * LerpSpeed;
    if (std::abs(height_) > turning && height_ * end_ > 0) end_ = -end_;
    object().setPosition(start_ + vec3(0, 0, 2 * height_ * MaxLocalY));
  }

 private:
  vec3 start_{0}, carried_{0};
  float height_ = 0, end_ = 0.5f;  // from -0.5 to 0.5; where it is going
};

AT_START(registerComponent<MonoFloat>("MonoFloat"));

}  // namespace

}  // namespace game
