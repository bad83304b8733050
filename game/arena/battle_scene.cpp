/*
 * Puts a running battle on screen and into the speakers. Enter builds one Shown, which holds the
 * scene's objects and subscribes to the battle's events. Step then copies the battle's state into
 * those objects each frame, while draw, called through onPicture, paints shots, pickups, crowd,
 * sparks and numbers for the camera's current view. Effects take one of two ways: ids known to
 * sparks are handled there, the others are objects that effects() finds by handle. Apart from
 * draw, the methods that use shown_ don't test it, so Enter has to come first.
 */
#include "game/arena/battle_scene.h"

#include "engine/anim/sequence.h"
#include "engine/app/window.h"
#include "engine/render/camera.h"
#include "engine/render/picture.h"
#include "engine/scene/template.h"
#include "game/arena/actor_figure.h"
#include "game/arena/arena_map.h"
#include "game/arena/crowd.h"
#include "game/arena/customizer_player.h"
#include "game/arena/floating_text_manager.h"
#include "game/arena/fx_manager.h"
#include "game/arena/hp_slider.h"
#include "game/arena/indicator_manager.h"
#include "game/arena/layers.h"
#include "game/arena/shots.h"
#include "game/arena/sparks.h"
#include "game/arena/warning_indicators.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/item_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/util/math_vek.h"
#include "game/data/player_prefs.h"
#include "game/sound/music.h"
#include "game/sound/sound_manager.h"
#include "game/tables/entity.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// The layouts of the first three must carry the matching MonoWarningIndicator component, because
// the ShowWarning methods use it without a test. A sector needs none: it is only scaled and
// turned.
constexpr int BoxFx = 1033, CircleFx = 1034, RingFx = 1038, SectorFx = 1039;
constexpr int HurtSound = 3907;
constexpr float BarBelow = 1.3f;  // from the hero's position

FxManager& effects() { return FxManager::Instance(); }

// Throws instead of returning null, so that the members of Shown can bind plain references to the
// result.
Object& layoutAt(std::string_view path, Object& parent) {
  const Asset<Template> layout = load<Template>(path);
  if (!layout) throw std::runtime_error("there is no layout " + std::string(path));
  return instantiate(*layout, &parent);
}

}  // namespace

struct BattleScene::Shown {
  // The members below are initialised before this body runs, so the callbacks may use all of them
  // from the first event on.
  explicit Shown(Battle& battle) : battle(battle) {
    hero.Init(battle);
    battle.player->OnPlayerCreated += Delegate<>::to<&Shown::onPlayerCreated>(this);
    battle.player->OnDamaged += Delegate<DamageSource, float>::to<&Shown::onDamaged>(this);
    battle.listener.Add("InGame_Event_WeaponAdd", Listener::Callback::to<&Shown::onWeaponAdd>(this));
    battle.listener.Add("InGame_Event_CollectEquipmentOrScroll", Listener::Callback::to<&Shown::onFound>(this));
  }
  // Runs before the members are destroyed. The root is reached through there, because the plain
  // reference would dangle if the scene had already been destroyed.
  ~Shown() {
    effects().Clear(false);
    if (Object* left = there.get()) destroy(*left);
  }

  void onWeaponAdd(const EventArgs& args) {
    // The flag tells whether this is the weapon in hand. Only that one gets the slider, but the
    // effects below are preloaded for other weapons too.
    if (args.GetBool(2)) bar.SetSliderWeaponId(args.GetInt(0));
    const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(args.GetInt(0));
    const BulletRow* bullet = weapon ? CsvAssistant::GetBulletCsv().GetRowByKey(weapon->BulletID) : nullptr;
    if (!bullet) return;
    for (const int fx : {bullet->CreateEffect, bullet->HitEffect}) {  // now, so that the first shot doesn't wait
      // ShowFx sends ids that sparks has to sparks, so effects() never gets to show them and
      // needn't preload them.
      if (fx != 0 && !sparks.has(fx)) effects().PreloadFx(fx);
    }
  }
  // The colours of numbers compare damage with the hero's first attack, so they show how the hero grows.
  void onPlayerCreated() { numbers.SetDefaultDamageNumber(int(battle.stats->PlayerGroup.GetAp())); }
  void onDamaged(DamageSource, float damage) {
    if (damage <= 0) return;
    hero.Flash();
    // isDue has to come first, since it also sets the pitch that is passed on here.
    if (isDue(HurtSound)) SoundManager::Instance().PlayUI(HurtSound, 1, pitch);
  }
  // Shows an effect on the character in slot fx.on, scaled with that character, and notes it in
  // worn so that Step moves it along. Without a valid handle nothing is noted.
  FxHandle wear(const Fx& fx) {
    const EntityGoData& record = *battle.go->GetData(fx.on);
    const FxHandle made = effects().Get(fx.id, record.Position() + fx.at, fx.scale * record.Scale, fx.seconds);
    if (made) worn.push_back({made, fx.on, fx.at});
    return made;
  }
  void onFound(const EventArgs&) { bar.ShowGetEquip(); }
  ActorFigure* figureOf(int slot) const {  // null for ordinary monsters
    const auto of = [](const ActorFigure* one) { return one->record.Index; };
    const auto figure = std::ranges::find(figures, slot, of);
    return figure == figures.end() ? nullptr : *figure;
  }
  // Of sounds that come by the hundred, such as dying grumblers, only some are played, at irregular intervals.
  bool isDue(int sound) {
    // Seconds of battle time. If phaseOf gives 0.4, a sound played at 10 is due again at 10 + 0.1
    // + 0.06 = 10.16. When it is played before 11.16 its pitch is varied, and later it has the
    // plain pitch of 1.
    constexpr double apart = 0.1, more = 0.15, again = 1;
    // A sound that hasn't been heard yet gets 0 here, so it is due at once.
    double& next = nextSounds[sound];
    if (battle.time() < next) return false;
    pitch = battle.time() < next + again ? 1 + 0.12f * phaseOf(7 * soundsHeard) : 1;
    next = battle.time() + apart + more * phaseOf(++soundsHeard);
    return true;
  }

  struct Worn {  // an effect on a character
    FxHandle fx;
    int slot;
    // Added to the character's position as it is; unlike the effect's size, it isn't multiplied by
    // the character's scale.
    vec2 beside;
  };

  // The order of these members matters, as they are initialised from top to bottom and many use
  // earlier ones: arena, map and hero need root, eye and lamp need arena, bar needs bars, and
  // sparks needs crowd.
  Battle& battle;
  Object& root = create("Battle");
  Ref<Object> there = &root;  // none if the program has ended and destroyed the scene
  Object& arena = layoutAt("Game/Camera/InGameCamera", root);
  // The camera's layout must contain objects with these names, for they are dereferenced without a
  // test.
  Object &eye = *arena.find("Eye"), &mask = *arena.find("ScreenMask");
  Object* lamp[2] = {arena.find("LampLight"), arena.find("LampGlow")};  // in the hero's hand
  ArenaMap map{battle, root};
  MonoCustomizerPlayer& hero = *layoutAt("Game/Hero/Customizer", root).get<MonoCustomizerPlayer>();
  WorldCanvas canvas{&root}, bars{&root, 0};
  MonoHpSlider& bar = *bars.Push("UI/InGameUI/WorldCanvasUI/HeroBar", vec2(0))->get<MonoHpSlider>();
  UIIndicatorManager indicators{canvas};
  std::vector<ActorFigure*> figures;
  std::vector<Worn> worn;
  std::unordered_map<int, double> nextSounds;  // the time from which each may be heard again
  uint64_t soundsHeard = 0;
  float pitch = 1;  // of the sound that is due; varies if it often comes
  Crowd crowd{battle};
  Shots shots{battle, root};
  Pickups pickups{battle};
  Sparks sparks{*battle.go, crowd};
  FloatingTextManager numbers;
};

// The subscription lasts as long as the scene, so pictures may be due before Enter; draw then
// returns at once.
BattleScene::BattleScene() { onPicture += Delegate<>::to<&BattleScene::draw>(this); }
BattleScene::~BattleScene() { onPicture -= Delegate<>::to<&BattleScene::draw>(this); }

void BattleScene::Enter(Battle& battle) {
  shown_ = std::make_unique<Shown>(battle);
  // A step of no duration puts camera, hero and bar in place before the first picture.
  Step(0);
}

void BattleScene::Step(float dt) {
  Shown& all = *shown_;
  const BattlePlayerState& player = *all.battle.player;
  const InGameCameraCtrl& camera = *all.battle.camera;
  const vec2 hero = player.Position;
  all.crowd.Step(dt);
  all.numbers.Step(dt);
  all.sparks.step(dt);
  all.map.Step();
  all.shots.step();
  all.pickups.step();

  // The battle's plane has x and y, the scene's ground x and z, so the battle's y becomes z here
  // and below. Eye, lights and mask keep the height that their layout gave them.
  all.eye.setPosition({camera.Position.x, all.eye.position().y, camera.Position.y});
  all.eye.get<Camera>()->halfHeight = camera.OrthographicSize();
  for (Object* light : all.lamp) light->setPosition({hero.x, light->position().y, hero.y});
  // For half sizes of 3 and 4 the length is 5 and reach is 20. If the mesh is one unit wide, that
  // is 10 to each side of the hero, as much as the picture's whole diagonal.
  const float reach = 4 * glm::length(camera.Boundary);  // covers the picture wherever the hero stands in it
  all.mask.setActive(camera.mask() > 0);
  all.mask.setPosition({hero.x, all.mask.position().y, hero.y});
  all.mask.setScale({reach, 1, reach});
  // Shrinks from 0.5 to 0 while the mask grows from 0 to 1; a mask of 0.4 gives 0.3.
  all.mask.get<MeshRenderer>()->set("_Radius", std::clamp(1 - camera.mask(), 0.f, 1.f) / 2);
  // A smoothness of 2 gives 0.2, and 5 or more gives the greatest value, 0.5.
  all.mask.get<MeshRenderer>()->set("_SmoothMax", std::clamp(camera.maskSmooth() / 5, 0.f, 1.f) / 2);
  all.eye.get<Camera>()->dark = std::clamp(2 * camera.mask(), 0.f, 1.f);  // at half its strength it hides the edges

  all.hero.object().setPosition({hero.x, 0, hero.y});
  all.hero.Step(dt);
  WorldCanvas::Place(all.bar.object(), hero - vec2(0, BarBelow), Layers::HeroBar);
  all.bar.object().setActive(!player.IsDead());
  all.bar.SetValue(player.GetHpCeil(), player.MaxHp);
  all.bar.UpdateWeaponSlider(player);
  all.indicators.UpdateDropItems(all.battle.items->Indicators, all.battle.time());
  for (ActorFigure* figure : all.figures) figure->Step(dt, hero);

  // An effect that has ended is no longer found by its handle. This is the only place where
  // entries leave worn.
  std::erase_if(all.worn, [&](const Shown::Worn& one) {
    FxBase* effect = effects().find(one.fx);
    if (!effect) return true;
    const vec2 at = all.battle.go->GetData(one.slot)->Position() + one.beside;
    effect->object().setPosition({at.x, 0, at.y});
    return false;
  });
}

void BattleScene::draw() {
  if (!shown_) return;
  const vec2 half = shown_->battle.camera->Boundary, middle = shown_->battle.camera->Position;
  // Each look comes before the first draw of the same object and gets the view for this picture.
  // Shots are looked up once but drawn in three groups: the lying ones before pickups and crowd,
  // the others after the sparks.
  shown_->shots.look(middle, half);
  shown_->pickups.look(middle, half);
  shown_->map.Draw(middle, half);
  shown_->shots.draw(Shots::Lying);
  shown_->sparks.look(middle, half);
  shown_->pickups.draw();
  shown_->crowd.Draw(middle, half);
  shown_->sparks.draw();
  shown_->shots.draw(Shots::Own);
  shown_->shots.draw(Shots::Theirs);
  shown_->numbers.Draw(middle, half);
}

// ---- effects

FxHandle BattleScene::ShowFx(const Fx& fx) {
  if (shown_->sparks.has(fx.id)) return shown_->sparks.add(fx);
  // A negative slot means that no character wears the effect, and fx.at is then a place in the
  // arena. Otherwise fx.at is an offset from the character.
  const FxHandle made = fx.on < 0 ? effects().Get(fx.id, fx.at, fx.scale, fx.seconds) : shown_->wear(fx);
  if (FxBase* effect = effects().find(made)) {
    effect->object().setEuler({0, fx.angle, 0});
    effect->SetLength(fx.length);
    if (auto* sweep = effect->object().get<FxSweep>()) sweep->Play(fx.angle, fx.turn, fx.seconds);
  }
  return made;
}

// Does nothing if the effect isn't found, as do the three methods below. An effect worn by a
// character is put back beside it by the next Step.
void BattleScene::MoveFx(FxHandle fx, vec2 at) {
  if (FxBase* effect = effects().find(fx)) effect->object().setPosition({at.x, 0, at.y});
}
void BattleScene::TurnFx(FxHandle fx, float angle) {
  if (FxBase* effect = effects().find(fx)) effect->object().setEuler({0, angle, 0});
}
void BattleScene::ScaleFx(FxHandle fx, float scale) {
  if (FxBase* effect = effects().find(fx)) effect->SetScale(scale);
}
void BattleScene::EndFx(FxHandle fx) {
  // Sparks have handles of their own kind, which effects() must not be asked about.
  if (Sparks::isOne(fx)) return shown_->sparks.end(fx);
  if (FxBase* effect = effects().find(fx)) effect->Recycle();
}

FxHandle BattleScene::ShowWarningCircle(vec2 at, float size, float seconds) {
  const FxHandle made = effects().Get(CircleFx, at, 1, seconds);
  if (FxBase* effect = effects().find(made)) effect->object().get<MonoWarningIndicatorCircle>()->Play(size, seconds);
  return made;
}

FxHandle BattleScene::ShowWarningBox(const WarningBox& box) {
  // The duration goes only to the charge animation, not to Get as with the other warnings.
  const FxHandle made = effects().Get(BoxFx, box.at, 1);
  if (FxBase* effect = effects().find(made)) {
    auto& indicator = *effect->object().get<MonoWarningIndicatorBox>();
    indicator.SetRotation(box.angle);
    indicator.PlayChargeAnimation(box.start, box.finish, box.seconds, true);
  }
  return made;
}

void BattleScene::TurnWarningBox(FxHandle box, vec2 at, float angle) {
  MoveFx(box, at);
  // A box is turned through its indicator, as in ShowWarningBox, and not by TurnFx, which would
  // turn the whole object.
  if (FxBase* effect = effects().find(box)) effect->object().get<MonoWarningIndicatorBox>()->SetRotation(angle);
}

FxHandle BattleScene::ShowWarningHollowCircle(vec2 at, float seconds, float radius, float size) {
  const FxHandle made = effects().Get(RingFx, at, 1, seconds);
  if (FxBase* effect = effects().find(made)) {
    effect->object().get<MonoWarningIndicatorHollowCircle>()->Play(radius, size, seconds);
  }
  return made;
}

FxHandle BattleScene::ShowWarningSector(vec2 at, vec2 forward, float seconds, float scale) {
  const FxHandle made = effects().Get(SectorFx, at, scale, seconds);
  if (FxBase* effect = effects().find(made)) effect->object().setEuler({0, MathVek::GetAngle(forward), 0});
  return made;
}

void BattleScene::ShowFloatingText(vec2 at, int value, FloatingTextType type) {
  shown_->numbers.CreateFloatingText(at, value, type);
}

void BattleScene::PlaySound(int id) {
  if (shown_->isDue(id)) SoundManager::Instance().PlayUI(id, 1, shown_->pitch);
}
void BattleScene::PlaySoundAt(int id, vec2 at) {
  // Limits go by id alone and are shared with PlaySound: the same sound at two places within a
  // tenth of a second is heard once.
  if (shown_->isDue(id)) SoundManager::Instance().Play3D(id, {at.x, 0, at.y}, 1, shown_->pitch);
}

void BattleScene::PlayBossMusic(bool on) { Music::Boss(on); }

// A warning pulses three times, at 0, 1 and 2 seconds; other types pulse once.
void BattleScene::Vibrate(VibrationType type) {
  if (!PlayerPrefsMgr::VibrationSetting.Get()) return;
  constexpr float apart = 1;
  const auto pulse = [] { vibrate(0.5f, 0.1f); };  // any shorter, a gamepad's motors have hardly begun to turn
  pulse();
  if (type != VibrationType::Warning) return;
  // Drops the pulses still to come from an earlier warning, so that two series don't mix.
  killTweens("VibrationTweeningId");
  const auto again = Delegate<>::with({}, pulse);
  sequence().wait(apart).call(again).wait(apart).call(again).id("VibrationTweeningId");
}

// ---- characters

void BattleScene::Flash(int slot, EShaderChangeType type) {
  // Characters with a figure flash in one way, whatever the type; for the crowd the type chooses
  // the colour.
  ActorFigure* figure = shown_->figureOf(slot);
  figure ? figure->Flash() : shown_->crowd.Flash(slot, type);
}
void BattleScene::Squash(int slot) { shown_->crowd.Squash(slot); }
void BattleScene::Dissolve(int slot) { shown_->crowd.Dissolve(slot); }

std::unique_ptr<ActorModel> BattleScene::CreateModel(int slot, const EntityRow&) {
  return std::make_unique<ActorFigure>(shown_->root, *shown_->battle.go->GetData(slot), shown_->figures);
}

}  // namespace game
