/*
 * Animates the hero's figure, the held weapon and the marks on the ground. Init subscribes to the
 * battle's events, whose handlers start animations, swap the weapon or choose a crosshair. Step
 * reads the player's state each frame for the red of a hit, the directions, and throwing or
 * cheering. Both sides share movingSwitch_ and the flags for a playing attack and a started game.
 * Init must come before Step, which uses battle_ without a test.
 */
#include "game/arena/customizer_player.h"

#include <algorithm>

#include "engine/scene/template.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/util/math_vek.h"
#include "game/sound/sound_manager.h"
#include "game/tables/choices.h"
#include "game/tables/resources.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

AT_START(registerComponent<MonoCustomizerPlayer>("MonoCustomizerPlayer"));

// A zero direction has no angle, so the mark then keeps its last one.
void turn(const Ref<Object>& mark, vec2 direction) {
  if (mark && direction != vec2(0)) mark->setEuler({0, MathVek::GetAngle(direction), 0});
}

// An argument that the event leaves out counts as true.
bool boolAt(const EventArgs& args, int index) { return args.TryGetBool(index).value_or(true); }

}  // namespace

void MonoCustomizerPlayer::describe(Fields<MonoCustomizerPlayer>& f) {
  f.need(FIELDS(MonoCustomizerPlayer, avatar, hurt, aimRoot, moveRoot, crosshairs, dirIndicatorMove));
}

void MonoCustomizerPlayer::Init(Battle& battle) {
  battle_ = &battle;
  // The method is a template argument, which a lambda can only be given through the explicit
  // operator() calls below.
  const auto hear = [&]<auto Method>(const char* event) {
    battle.listener.Add(event, Listener::Callback::to<Method>(this));
  };
  hear.operator()<&MonoCustomizerPlayer::GameStart>("InGame_Event_GameStart");
  hear.operator()<&MonoCustomizerPlayer::PreDead>("InGame_Event_PlayerDead");
  hear.operator()<&MonoCustomizerPlayer::Revive>("InGame_Event_PlayerRevive");
  hear.operator()<&MonoCustomizerPlayer::OnWeaponAdd>("InGame_Event_WeaponAdd");
  hear.operator()<&MonoCustomizerPlayer::OnUpdateSkin>("InGame_Event_UpdateWeaponSkin");
  for (const char* attack : {"IG_E_CWF_Ktn", "IG_E_CWF_BB", "IG_E_CWF_LSB"}) {
    hear.operator()<&MonoCustomizerPlayer::OnWeaponAttack>(attack);
  }
  hear.operator()<&MonoCustomizerPlayer::OnRevolverFire>("IG_E_CWF_Rev");
  movingSwitch_.OnStateChange = Delegate<bool>::to<&MonoCustomizerPlayer::OnMovingChanged>(this);
  avatar->SetMoving(false);
  // Hides the marks until GameStart. A weapon that arrives before then stays visible, because show
  // looks at started_ too.
  show(false);
}

void MonoCustomizerPlayer::Step(float dt) {
  const BattlePlayerState& state = *battle_->player;
  // Falls from 1 to 0 in a quarter of a second. This stands before the test for death, so that the
  // last hit fades as well.
  hurt_ = std::max(hurt_ - 4 * dt, 0.f);
  hurt->colour = Colour{1, 1, 1, hurt_};
  if (auto* figure = avatar->object().below<Skeleton>()) {
    figure->set("_Black", Colour{1.7f * hurt_, 0, 0, 0});  // only the ink, so that the hero never pales
  }
  if (state.IsDead()) return;
  const vec2 way = state.MoveDirection, aim = state.AimDirection;
  avatar->object().setScale({state.FaceRight ? 1.f : -1.f, 1, 1});
  turn(moveRoot, way);
  // The switch calls OnMovingChanged when its state changes. It has to be set before cheer, which
  // reads it.
  way == vec2(0) ? movingSwitch_.TurnOff() : movingSwitch_.TurnOn();
  turn(aimRoot, aim);
  state.HasWon ? cheer() : throwInTime();
  if (!weaponCustomizer_) return;
  // Facing left is done by a scale of -1, so the aim is given as if the hero faced right: (-1, 0)
  // becomes (1, 0).
  weaponCustomizer_->SetAimDirection({state.FaceRight ? aim.x : -aim.x, aim.y});
  weaponCustomizer_->Step(state, dt);
}

// Weapons that are swung or drawn send an event for that. For all others the hero begins to throw a moment before the
// shot, so that the shot leaves the hand.
void MonoCustomizerPlayer::throwInTime() {
  constexpr float windUp = 0.15f;
  constexpr int telling[] = {HeldWeapon::Knife, HeldWeapon::Lightsaber, HeldWeapon::BaseballBat, HeldWeapon::Revolver};
  const WeaponStateData& weapon = battle_->player->MainWeaponState;
  const bool soon = weapon.Reloading && weapon.ReloadCounter <= windUp;
  // Goes on only in the frame in which soon turns true. If the counter runs 0.2, 0.14, 0.1, the
  // throw starts at 0.14 and isn't repeated at 0.1.
  if (std::exchange(throws_, soon) == soon || !soon) return;
  if (std::ranges::find(telling, weapon.WeaponSkillId) == std::end(telling)) avatar->PlayAttack();
}

// Whenever the victor stands still.
void MonoCustomizerPlayer::cheer() {
  const bool stands = !movingSwitch_.IsOn;
  // Acts only on a change. As cheers_ starts out false, a victor who is still running goes on
  // undisturbed.
  if (std::exchange(cheers_, stands) == stands) return;
  if (stands) return avatar->PlayCheer();
  avatar->PlayIdle();
  // This is reached only while the switch is on, so true matches its state.
  avatar->SetMoving(true);
}

void MonoCustomizerPlayer::OnMovingChanged(bool moving) {
  avatar->SetMoving(moving);
  dirIndicatorMove->setActive(moving && moveOnlyIndicator_);
}

void MonoCustomizerPlayer::show(bool value) {
  if (weaponCustomizer_) weaponCustomizer_->SetVisible(value || !started_);
  aimRoot->setActive(value);
  moveRoot->setActive(value);
  // An attack cut short might not report its end, and the flag would then hold back later ones.
  attackPlaying_ = false;
}

void MonoCustomizerPlayer::GameStart(const EventArgs&) {
  started_ = true;
  show(true);
}

void MonoCustomizerPlayer::PreDead(const EventArgs&) {
  show(false);
  avatar->PlayDead();
}

void MonoCustomizerPlayer::Revive(const EventArgs&) {
  constexpr int sound = 3806;  // of a find
  SoundManager::Instance().PlayUI(sound);
  show(true);
  avatar->PlayRevive();
  // The switch reports only changes, and Step leaves it alone while the hero is dead, so the
  // figure has to be told the state again.
  avatar->SetMoving(movingSwitch_.IsOn);
}

void MonoCustomizerPlayer::OnWeaponAdd(const EventArgs& args) {
  if (!args.GetBool(2)) return;  // only the weapon in hand
  const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(args.GetInt(0));
  switch (args.GetInt(1)) {
    case HeldWeapon::Shotgun:
      // A shotgun of quality 2 or more has no crosshair; one without a row in the table is treated
      // like a lower quality.
      return SetAimIndicatorType(weapon && weapon->Quality >= 2 ? MoveOnly : CrosshairShotgun);
    case HeldWeapon::BaseballBat:
      return SetAimIndicatorType(CrosshairBaseballBat);
    case HeldWeapon::Revolver:
      return SetAimIndicatorType(CrosshairRevolver);
    default:
      return SetAimIndicatorType(MoveOnly);
  }
}

void MonoCustomizerPlayer::SetAimIndicatorType(AimIndicatorType type) {
  moveOnlyIndicator_ = type == MoveOnly;
  // MoveOnly is -1 and must not be used as an index.
  if (!moveOnlyIndicator_) crosshairs[size_t(type)]->setActive(true);  // for the rest of the battle
  dirIndicatorMove->setActive(moveOnlyIndicator_ && movingSwitch_.IsOn);
}

void MonoCustomizerPlayer::OnUpdateSkin(const EventArgs& args) {
  SetSkinAddWeapon(args.GetInt(0), args.GetInt(1), args.GetInt(2));
}

void MonoCustomizerPlayer::SetSkinAddWeapon(int skinId, int visualId, int quality) {
  // Comes before the comparison below, because skin or quality can change while the weapon looks
  // the same.
  avatar->SetSkin(skinId, true, quality > 1);
  if (visualId == weaponCustomizerId_) return;
  weaponCustomizerId_ = std::max(visualId, 0);
  // The old weapon goes first, so an id without a resource or layout leaves the hero empty-handed.
  if (weaponCustomizer_) destroy(weaponCustomizer_->object());
  weaponCustomizer_ = nullptr;
  const ResourcesRow* resource = CsvAssistant::GetResourcesCsv().GetRowByKey(visualId);
  const Asset<Template> layout = resource ? load<Template>(resource->Path) : nullptr;
  if (!layout) return;
  Object& held = instantiate(*layout, &object());
  weaponCustomizer_ = held.get<WeaponCustomizerBase>();
  if (weaponCustomizer_) weaponCustomizer_->Init(*avatar.get());
}

// An attack that is playing continues, unless the new one may interrupt it.
void MonoCustomizerPlayer::OnWeaponAttack(const EventArgs& args) {
  if (battle_->player->IsDead()) return;
  const bool first = boolAt(args, 0), breaksIn = boolAt(args, 2);
  // Only the first attack of a series can be held back; those that follow go through. An event
  // without arguments counts as first and as breaking in, so it plays too.
  if (first && attackPlaying_ && !breaksIn) return;
  if (first) attackPlaying_ = true;
  avatar->PlayAttack(Delegate<>::to<&MonoCustomizerPlayer::OnAttackComplete>(this));
}

void MonoCustomizerPlayer::OnRevolverFire(const EventArgs& args) {
  if (weaponCustomizer_) weaponCustomizer_->Fire(boolAt(args, 0));
}

}  // namespace game
