// Loads what every battle needs while the game starts. There is a stock for each kind of thing that a battle holds by
// the thousand. The things themselves are rows in arrays and cost nothing, so a stock loads the files with their looks.
#include "engine/scene/template.h"
#include "game/arena/fx_manager.h"
#include "game/battle/entities/go_manager.h"
#include "game/framework/class_registry.h"
#include "game/resources/preload_base.h"
#include "game/tables/resources.h"

namespace game {

namespace {

template <int Units>
class PreloadStock : public PreloadBase {
 public:
  int LoopTime() const override { return Units; }
  void SingleFunction(int currentTime) override {
    const size_t from = files_.size() * size_t(currentTime) / Units,
                 to = files_.size() * size_t(currentTime + 1) / Units;
    for (size_t i = from; i < to; ++i) files_[i]();
  }

 protected:
  // All rows of Resources whose path begins like this.
  template <class T>
  void loadAll(std::string_view folder) {
    for (const ResourcesRow& row : CsvAssistant::GetResourcesCsv().GetTable()) {
      if (row.Path.starts_with(folder)) files_.push_back([&row] { keep(load<T>(row.Path)); });
    }
  }
  std::vector<std::function<void()>> files_;

 private:
  static void keep(Asset<void> asset) {  // otherwise the next clean-up would unload it
    static std::vector<Asset<void>> kept;
    if (asset) kept.push_back(std::move(asset));
  }
};

class PreloadBulletHost final : public PreloadStock<4096> {
  void Init() override { loadAll<Template>("Game/Bullet/"), loadAll<Sheet>("Game/Bullet/"); }
};
class PreloadEntityObject final : public PreloadStock<GoManager::MAX> {
  void Init() override { loadAll<Sheet>("Game/Monster/"), loadAll<Template>("Game/Hero/"); }
};
class PreloadFloatingText final : public PreloadStock<1000> {
  void Init() override { loadAll<Template>("UI/InGameUI/WorldCanvasUI/"); }
};
class PreloadGoMove final : public PreloadStock<1024> {  // effects that are there from the start
  void Init() override {
    files_.push_back([] { FxManager::Instance(); });
  }
};
class PreloadItemMesh final : public PreloadStock<20480> {
  void Init() override { loadAll<Sheet>("Game/Pickup/"); }
};

AT_START(ClassHelper::registerClass<PreloadBase, PreloadBulletHost>(1) &&
         ClassHelper::registerClass<PreloadBase, PreloadEntityObject>(2) &&
         ClassHelper::registerClass<PreloadBase, PreloadFloatingText>(3) &&
         ClassHelper::registerClass<PreloadBase, PreloadGoMove>(4) &&
         ClassHelper::registerClass<PreloadBase, PreloadItemMesh>(5));

}  // namespace
}  // namespace game
