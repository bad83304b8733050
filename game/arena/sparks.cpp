/*
 * Keeps effects as records in ones_ and draws them from one set of sheets. add() finds the kind
 * and returns a handle, step() ages the records and removes those whose time is up, end() removes
 * one by its handle, and look() fills seen_ for draw().
 */
#include "game/arena/sparks.h"

#include <algorithm>

#include "engine/scene/template.h"
#include "engine/ui/atlas.h"
#include "game/arena/crowd.h"
#include "game/arena/layers.h"
#include "game/battle/entities/go_manager.h"
#include "game/tables/resources.h"
#include "game/tables/stats.h"

namespace game {

AT_START(registerComponent<FxSpark>("FxSpark"));

const Sparks::Kind& Sparks::kindOf(int fxId) {
  const auto [at, isNew] = kinds_.try_emplace(fxId);
  Kind& kind = at->second;
  const FxRow* row = isNew ? CsvAssistant::GetFxCsv().GetRowByKey(fxId) : nullptr;
  const ResourcesRow* resource = row ? CsvAssistant::GetResourcesCsv().GetRowByKey(row->ResourceId) : nullptr;
  const Asset<Template> layout = resource ? load<Template>(resource->Path) : nullptr;
  const FxSpark* own = layout ? layout->pattern().get<FxSpark>() : nullptr;
  // Known ids return here with their cached kind, and ids that aren't sparks with a sheet of −1,
  // which has() reads as no.
  if (!own) return kind;
  const Asset<Sheet> sheet = load<Sheet>(resource->Path);
  kind = {.sheet = sheets_.of(resource->Path),
          .last = sheet ? float(sheet->frames - 1) : 0,
          .size = own->Size * row->Scale,
          .above = own->Above,
          .seconds = row->LifeTime,
          .turned = own->Turned};
  return kind;
}

FxHandle Sparks::add(const Fx& fx) {
  constexpr size_t most = 1000;  // more only of those that stay on a character
  const Kind& kind = kindOf(fx.id);
  // The 0 lacks the Mark bit, so isOne() is false for it and end() finds nothing. Kinds with
  // negative seconds are exempt from the limit.
  if (ones_.size() >= most && kind.seconds >= 0) return 0;
  ones_.push_back({++last_, &kind, fx.at, fx.on, fx.scale, 0, fx.seconds > 0 ? fx.seconds : kind.seconds});
  return last_;
}

void Sparks::end(FxHandle fx) {
  std::erase_if(ones_, [fx](const One& one) { return one.use == fx; });
}

void Sparks::step(float dt) {
  std::erase_if(ones_, [dt](One& one) { return (one.age += dt) >= one.seconds && one.seconds >= 0; });
}

void Sparks::look(vec2 middle, vec2 half) {
  seen_.clear();
  for (const One& one : ones_) {
    const Kind& kind = *one.kind;
    const float scale = one.scale * kind.size;
    // On a character, one.at is an offset from where it is seen; otherwise it is a place in the
    // world.
    const vec2 at = one.at + vec2(0, kind.above) + (one.on < 0 ? vec2(0) : crowd_.SeenAt(*characters_.GetData(one.on)));
    const vec2 from = glm::abs(at - middle);
    if (from.x > half.x + 1 || from.y > half.y + 1) continue;
    // The handle is fixed for the record's life, so a turned spark keeps its angle.
    const float chance = phaseOf(one.use);
    seen_.push_back({.at = {at.x, Layers::Sparks, at.y},
                     .angle = kind.turned ? 360 * chance : 0,
                     .size = vec2(scale),
                     .sheet = kind.sheet,
                     .last = kind.last,
                     .current = one.seconds > 0 ? 1 - one.age / one.seconds : -1 - chance});
  }
}

}  // namespace game
