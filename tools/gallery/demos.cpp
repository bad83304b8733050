// Small parts of the game on their own, as examples of how to use them.
#include <cmath>

#include "engine/app/input.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/base/strings.h"
#include "engine/render/camera.h"
#include "game/spare/drop_item.h"
#include "game/spare/image_loader.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/menu.h"

namespace game {

namespace {

// Holds three separate pages: pickups from a pool, a loaded picture and a turning cloud of points.
// Each open function builds its own objects and hands over to a component. PoolTest takes an item
// from the pool on each frame while Q is held; TestMesh reads its points once and places them anew
// on each frame.
class PoolTest : public Component {  // Q creates pickups, which return by themselves
 protected:
  void created() override { pool_.PreCreateObj(3); }
  void frame(float) override {
    if (!keyHeld('q')) return;
    DropItem& item = *pool_.GetObj();
    item.object().setPosition({chance().range(0, 1), chance().range(0, 1), chance().range(0, 1)});
    item.Show();
  }

 private:
  SimplePool<DropItem>& pool_ = SimplePoolManager<DropItem>::Instance().GetPool(EntityType::DropItem);
};

void openPool(std::string) {
  Object& eye = create("Eye");
  // x and z are the middle of the range from 0 to 1 in which PoolTest places its items.
  eye.setPosition({0.5f, 1000, 0.5f});
  eye.add<Camera>().halfHeight = 2;
  create("Pool").add<PoolTest>();
}

void openPicture(std::string address) {
  Object& picture = create("Picture", &makeScreen());
  picture.rect()->setSizeDelta({600, 600});
  picture.add<Image>();
  picture.add<ImageLoader>().LoadIcon(address, "demo");
}

class TestMesh : public Component {  // turns, since a cloud of points needs different views
 public:
  void Read(const std::string& file) {
    // A file that can't be read counts as empty and ends in the error below.
    const std::string lines = readFile(file).value_or("");
    for (const std::string_view line : split(lines, '\n')) {
      const std::vector<std::string_view> pieces = split(line, '\t');
      if (pieces.size() < 3) continue;
      // Copied, because strtof needs a terminating zero, which a piece of a line lacks. Text that
      // is no number gives 0.
      const auto number = [&](size_t i) { return std::strtof(std::string(pieces[i]).c_str(), nullptr); };
      points_.emplace_back(number(0), number(1), number(2));
      // Child i must belong to point i, as frame finds the dots by index.
      Image& dot = create("Point", &object()).add<Image>();
      dot.setSprite("uicommon", "White");
      dot.object().rect()->setSizeDelta({9, 9});
    }
    if (points_.empty()) throw std::runtime_error("there are no points in " + file);
  }

 protected:
  void frame(float dt) override {
    angle_ += dt;
    for (size_t i = 0; i < points_.size(); ++i) {
      const vec3 at = points_[i];
      // Turns the point about the vertical axis, one radian a second, and drops its depth. The
      // point (1, 2, 3) starts at (100, 200) and is at (300, 200) after a quarter turn.
      const float x = at.x * std::cos(angle_) + at.z * std::sin(angle_);
      object().child(int(i)).rect()->setAnchored(100.f * vec2(x, at.y));
    }
  }

 private:
  std::vector<vec3> points_;
  float angle_ = 0;
};

void openPoints(std::string file) {
  Object& screen = makeScreen();
  paintDusk(screen);
  create("Mesh", &screen).add<TestMesh>().Read(file);
}

AT_START(addPage({"pool", "pickups from a pool; hold Q to see them", openPool}) &&
         addPage({"picture", "a picture from the web; add its address", openPicture}) &&
         addPage({"points",
                  "a cloud of points; add a file with a point in each line, such as tools/gallery/elephant.txt",
                  openPoints}));

}  // namespace
}  // namespace game
