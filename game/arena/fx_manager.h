// Effects by their row in Fx, created once and reused. The first use of a row fills its pool, a few objects in each
// frame. Rows that load with the game keep their pool between battles.
//
// A row without a layout file only shows its picture, above the crowd.
#pragma once

#include <deque>
#include <map>

#include "engine/app/routine.h"
#include "engine/scene/template.h"
#include "game/arena/fx_base.h"
#include "game/tables/stats.h"

namespace game {

class FxManager;

class FxPool {
 public:
  FxPool(FxManager& manager, const FxRow& row);
  FxBase* Get();  // none when there is nothing to show
  void Recycle(FxBase& effect);
  void Clear(bool force);  // destroys all, also those in use; without force only those not kept between battles

 private:
  Routine preload();
  FxBase* make();  // inactive at first

  FxManager& manager_;
  const FxRow& row_;
  std::string path_;
  Asset<Template> template_;
  std::deque<Ref<FxBase>> idle_;
  std::vector<Ref<FxBase>> all_;
};

class FxManager {
 public:
  static FxManager& Instance();  // for the whole run

  // Starts an effect. The handle stands for this use only and is invalid once the effect has ended. With 0 seconds the
  // effect lasts as long as its row says.
  FxHandle Get(int fxId, vec2 position, float scale, float seconds = 0);
  FxBase* find(FxHandle use) const;
  void PreloadFx(int fxId) { poolOf(fxId); }
  void Clear(bool force);

 private:
  friend FxPool;
  FxManager();
  FxPool* poolOf(int fxId);

  std::map<int, FxPool> pools_;
  std::vector<Ref<FxBase>> effects_{Ref<FxBase>()};  // by the upper half of their handles; the lower half counts uses
};

}  // namespace game
