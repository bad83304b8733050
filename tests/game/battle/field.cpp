/*
 * Sets up a small battle with known numbers and writes down what it shows. The constructor
 * restores the shared tables, fixes the random seed and then changes the rows of the hero, the
 * onion, the darts and the mission; a test may change more of them, and start, until the first
 * call that reaches battle() creates and starts the battle. From then on frames() moves it forward
 * in equal steps. The battle's calls to View become lines of text, which seen() hands out and
 * clears. Warnings are also kept as areas on the ground, which warned() asks about.
 */
#include "tests/game/battle/field.h"

#include "engine/base/random.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/format.h"
#include "game/tables/stats.h"
#include "tests/game/tables/changes.h"

namespace game {

namespace {

std::string place(vec2 at) {
  // Rounds to hundredths so that lines can be compared as text. Adding 0 turns a negative zero
  // into a plain one: -0.001 would otherwise be printed with a minus sign.
  const auto number = [](float value) { return Utils::FormatString("{0}", std::round(value * 100) / 100 + 0.f); };
  return number(at.x) + " " + number(at.y);
}

}  // namespace

// Stands in for the screen and the speakers. Handles start at 1, so 0 means no effect, and scaling
// or ending that one leaves no line.
class Field::View : public BattleView {
 public:
  std::vector<std::string> lines;

  FxHandle ShowFx(const Fx& fx) override {
    // The place is already part of the format string, so {0} is left for the id. A negative slot
    // means the effect lies on the ground and belongs to nobody.
    say("fx {0} " + (fx.on < 0 ? "at " + place(fx.at) : "on " + std::to_string(fx.on)), fx.id);
    return ++last_;
  }
  void ScaleFx(FxHandle fx, float scale) override {
    if (fx) say("fx as large as {0}", scale);
  }
  void EndFx(FxHandle fx) override {
    if (fx) say("end of fx");
    for (Mark& mark : marks_) {
      // A circle, ring or sector is over with its effect, though Step() keeps it for another
      // moment. A box keeps its remaining time, because the rush it announces comes after the
      // picture is gone.
      if (mark.fx == fx && !mark.isBox()) mark.left = 0;
    }
  }
  FxHandle ShowWarningCircle(vec2 at, float size, float seconds) override {
    say("warning circle {0} at " + place(at), size);
    return mark({.at = at, .size = vec2(size), .left = seconds});
  }
  FxHandle ShowWarningBox(const WarningBox& box) override {
    say("warning box {0} at " + place(box.at), box.finish.y);
    // finish.x is the full width, and the mark wants half of it; finish.y is the length. A box
    // shown for 1 second counts for 1 + 3 seconds, plus the moment that Step() adds.
    const vec2 size(box.finish.x / 2, box.finish.y);
    constexpr float rush = 3;  // seconds: it tells where one will go next
    return mark({.at = box.at, .size = size, .angle = box.angle, .left = box.seconds + rush});
  }
  void MoveFx(FxHandle fx, vec2 at) override {
    for (Mark& mark : marks_) {
      if (mark.fx == fx) mark.at = at;
    }
  }
  void TurnWarningBox(FxHandle box, vec2 at, float angle) override {
    for (Mark& mark : marks_) {
      if (mark.fx == box) mark.at = at, mark.angle = angle;
    }
  }
  FxHandle ShowWarningHollowCircle(vec2 at, float seconds, float radius, float size) override {
    say("warning ring {0} at " + place(at), radius);
    // Reaches to the outer edge of the ring, half its thickness beyond the radius. The middle
    // counts as warned too.
    return mark({.at = at, .size = vec2(radius + size / 2), .left = seconds});
  }
  FxHandle ShowWarningSector(vec2 at, vec2 way, float seconds, float scale) override {
    say("warning sector {0} at " + place(at), scale);
    return mark({.at = at, .size = vec2(scale), .angle = MathVek::GetAngle(way), .opens = true, .left = seconds});
  }
  void Step(float deltaTime) override {
    for (Mark& mark : marks_) mark.left -= deltaTime;
    constexpr float moment = 0.5f;  // seconds: players remember them
    // left runs on below zero, so a mark is still found for half a second after its end. A blow
    // that lands just after the warning went out counts as warned.
    std::erase_if(marks_, [](const Mark& mark) { return mark.left < -moment; });
  }
  bool warned(vec2 at) const {
    return std::ranges::any_of(marks_, [at](const Mark& mark) { return mark.covers(at); });
  }
  void ShowFloatingText(vec2 at, int value, FloatingTextType type) override {
    // Picked by the number of the type, so the order has to be the same as in FloatingTextType.
    static constexpr const char* names[] = {"shield", "healed", "number", "crit", "supercrit", "seckill"};
    say(names[int(type)] + std::string(" {0} at ") + place(at), value);
  }
  void PlaySound(int id) override { say("sound {0}", id); }
  void PlaySoundAt(int id, vec2 at) override { say("sound {0} at " + place(at), id); }
  void PlayBossMusic(bool on) override { say(on ? "boss music" : "end of boss music"); }
  void Vibrate(VibrationType) override { say("vibration"); }
  void OpenSkillChoice() override { say("open cards"); }
  void OpenLottery(const LotteryPanelData& present) override {
    say("open present {0} {1}", int(present.skills.size()), present.gold);
  }
  void Flash(int slot, EShaderChangeType type) override { say("flash {0} {1}", slot, int(type)); }
  void Dissolve(int slot) override { say("dissolve {0}", slot); }
  std::unique_ptr<ActorModel> CreateModel(int slot, const EntityRow&) override {
    return std::make_unique<Model>(*this, slot);
  }

 private:
  // Writes its animations into the lines of the view and so must not outlive it.
  class Model : public ActorModel {
   public:
    Model(View& view, int slot) : view_(view), slot_(slot) {}
    void PlayAnimation(std::string_view name, bool) override { view_.say("{0} plays {1}", slot_, name); }

   private:
    View& view_;
    const int slot_;
  };
  template <class... A>
  void say(std::string_view format, const A&... args) {
    lines.push_back(Utils::FormatString(format, args...));
  }
  struct Mark {
    vec2 at, size;               // a circle's radius, or half a box's width and its length
    std::optional<float> angle;  // of a box or sector
    bool opens = false;          // a sector: its picture is a circle that begins there
    float left;                  // seconds
    FxHandle fx = 0;
    bool isBox() const { return angle && !opens; }
    // Tells whether a point lies in the mark. Without an angle it is a circle of radius size.x;
    // otherwise the point is split into its distance along the way and beside it. For a box with
    // the way (0, 1) and size (1, 5), the point (0.5, 3) is inside, and (0, -1) is behind the
    // start and outside.
    bool covers(vec2 place) const {
      if (!angle) return glm::distance(at, place) <= size.x;
      const vec2 way = MathVek::GetDirection(*angle), there = place - at;
      const float along = glm::dot(there, way), beside = std::abs(there.x * way.y - there.y * way.x);
      // The circle's centre lies one radius ahead of the start: with a scale of 2 it covers 0 to 4
      // units along the way.
      if (opens) return glm::length(there - size.x * way) <= size.x;
      return along >= 0 && along <= size.y && beside <= size.x;
    }
  };
  // Takes its handle from the same counter as ShowFx(), so no two effects share one and MoveFx()
  // finds the right mark.
  FxHandle mark(Mark mark) {
    mark.fx = ++last_;
    marks_.push_back(mark);
    return last_;
  }

  std::vector<Mark> marks_;

  FxHandle last_ = 0;
};

Field::Field() : view_(std::make_unique<View>()) {
  // Has to come first, since it would undo the changes below. It also removes what the test before
  // left in the shared tables.
  restoreTables();
  // The same seed for every field, so a test draws the same numbers on each run.
  chance() = Random(1);

  EntityRow& hero = entity(Hero);
  hero.MaxHp = 100, hero.Ap = 10, hero.MoveSpeed = 6, hero.ColliderRadius = 0.5f, hero.Scale = 1;
  hero.WeaponId.clear();
  EntityRow& onion = entity(Onion);
  onion.MaxHp = 100, onion.Ap = 10, onion.ColliderRadius = 0.5f, onion.Scale = onion.Mass = 1;
  onion.MoveSpeed = 0, onion.MoveSpeedLimit = 100;
  onion.drop_id.clear();
  WeaponRow& darts = weapon(Darts);
  darts.ApRate = darts.ShapeRate = darts.SpeedRate = darts.CdTime = 1, darts.LimitCd = 0.1f;
  darts.LaunchType = 0, darts.LaunchInterval = 0, darts.Trajectory = 1;
  BulletRow& dart = bullet(Dart);
  dart.ModelScale = 1, dart.ShapeType = 0, dart.ShapeParam = {0.5f}, dart.Speed = 12;
  dart.LifeTime = 1, dart.LifeDistance = 0, dart.ThroughCount = 1, dart.HitMiddleTime = 1, dart.HitStrength = 0;
  mission().MapSize = {100}, mission().UDEdgeSize = mission().LREdgeSize = 0;
  // Without time parts and waves no monsters come by themselves. A test that wants them fills in
  // both.
  mission().TimePart.clear(), mission().WavePool.clear();
  mission().ExpStartRange.clear(), mission().ExpBattleRange.clear();
}

// Defined here because View is complete only in this file. The battle is declared after the view
// and so is destroyed first, while the view it was given still exists.
Field::~Field() = default;

EntityRow& Field::entity(int id) { return changeRow(CsvAssistant::GetEntityCsv(), id); }
BulletRow& Field::bullet(int id) { return changeRow(CsvAssistant::GetBulletCsv(), id); }
WeaponRow& Field::weapon(int id) { return changeRow(CsvAssistant::GetWeaponCsv(), id); }
WaveRow& Field::wave(int id) { return changeRow(CsvAssistant::GetWaveCsv(), id); }
// Follows the current start.missionId. The quiet settings of the constructor went to the mission
// that was set at that time.
MissionRow& Field::mission() { return changeRow(CsvAssistant::GetMissionCsv(), start.missionId); }
BattleItemRow& Field::item(int id) { return changeRow(CsvAssistant::GetBattleItemCsv(), id); }

// Throws on text that can't be parsed, so a typo in a test ends that test with the parser's
// reason.
JsonObject Field::json(std::string_view text) {
  JsonObject object;
  std::string reason;
  if (!object.parse(text, reason)) throw std::invalid_argument(reason);
  return object;
}

Battle& Field::battle() {
  // Starts on the first call only. Rows and start have to be ready by then, and even reading the
  // hero through -> counts as such a call.
  if (!battle_) {
    battle_ = std::make_unique<Battle>(start, *view_);
    battle_->StartBattle();
  }
  return *battle_;
}

// Each step is 1/60 of a second. A count of 0 or less does nothing and doesn't start the battle
// either.
void Field::frames(int count) {
  for (; count > 0; --count) battle().Update(1 / 60.f);
}

BattleResume Field::saved() {
  BattleResume all;
  for (const BattleModule* module : battle().modules) module->SaveResume(all);
  return all;
}

int Field::monster(vec2 at, int id, EntityBehaviourType type) {
  const EntityGoData* record = battle().factory->CreateCharacterEntity(id, at, type);
  // There is no record if the row is unknown or no slot is free; the caller then gets -1.
  return record ? record->Index : -1;
}

ecs::Entity Field::shot(vec2 from, vec2 way, int id, bool isHero) {
  return fire(BulletParam_Straight{way}, from, id, isHero);
}

ecs::Entity Field::fire(const BulletParam& launch, vec2 from, int id, bool isHero) {
  const StatsRegistry& stats = *battle().stats;
  // The stats come from the hero's darts or from an onion, whatever bullet id is fired. Both have
  // an attack of 10.
  const StatsGroup group = isHero ? stats.CreateForPlayerWeapon(Darts) : stats.CreateForEnemy(Onion, 0);
  return battle().factory->CreateBulletEntity(id, group, from, isHero, launch);
}

// A character that is fading after its death still has health as a component, but no longer counts
// as alive.
bool Field::alive(int slot) { return of<CHp>(slot) && !of<CDestroyDelay>(slot); }
int64_t Field::hp(int slot) { return of<CHp>(slot)->Value; }
vec2 Field::at(int slot) { return battle().go->GetData(slot)->Position(); }

bool Field::warned(vec2 at) const { return view_->warned(at); }

std::string Field::seen(std::string_view beginning) {
  std::string text;
  // Takes all lines out, also those that don't match. Asking for one beginning and then for
  // another without a frame between them finds nothing the second time.
  for (const std::string& line : std::exchange(view_->lines, {})) {
    if (line.starts_with(beginning)) text += line + "\n";
  }
  return text;
}

}  // namespace game
