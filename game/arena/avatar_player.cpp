/*
 * Turns the hero's state into skins and animations of one skeleton. Moving sets the legs and,
 * unless an attack is running, the arms. An attack takes over the upper track and gives it back
 * through swingArms when it completes. Animations of the whole body clear the tracks first, so
 * SetMoving has to be called again before legs and arms play on their own.
 */
#include "game/arena/avatar_player.h"

#include "engine/render/renderer.h"
#include "game/tables/equip.h"
#include "game/tables/resources.h"

namespace game {

namespace {

constexpr int Whole = 0, TrackUp = 1, TrackDown = 2;

AT_START(registerComponent<AvatarPlayer>("AvatarPlayer"));

}  // namespace

void AvatarPlayer::created() { skeleton_ = object().below<Skeleton>(); }

void AvatarPlayer::SetSkin(int skinId, bool isBattle, bool isUpgrade) {
  config_ = CsvAssistant::GetEquipAvatarCsv().GetRowByKey(skinId);
  if (!config_) return SetSkinDefault();
  const std::string& other = isBattle ? config_->upgradeSkin : config_->showSkin;
  // In battle, the upgrade skin is used only if isUpgrade is set; elsewhere the show skin is used
  // whatever isUpgrade says. If the chosen name is empty, the plain skeletonSkin takes its place,
  // and if that is empty too, the default.
  const std::string& name = (!isBattle || isUpgrade) && !other.empty() ? other : config_->skeletonSkin;
  name.empty() ? SetSkinDefault() : SetSkin(name);
}

void AvatarPlayer::SetSkin(std::string_view name) {
  // The name is stored only after setSkin has succeeded, so a skin that failed can be tried again.
  if (name == currentSkinName_ || !skeleton_ || !skeleton_->setSkin(name)) return;
  currentSkinName_ = name;
  skeleton_->resetSlots();
  skeleton_->apply();
}

void AvatarPlayer::ShowWeapon(int skinId) {
  constexpr int Own = 101;
  const EquipAvatarRow* look = CsvAssistant::GetEquipAvatarCsv().GetRowByKey(skinId ? skinId : Own);
  const ResourcesRow* held = look ? CsvAssistant::GetResourcesCsv().GetRowByKey(look->weaponResId) : nullptr;
  Object* hand = GetWeaponHolder(0);
  if (!held || !hand) return;
  // Done only once the new weapon's rows are known, so an unknown id leaves the old one in the
  // hand.
  destroyChildren(*hand);
  const size_t name = held->Path.rfind('/');
  create("Weapon", hand)
      .add<SpriteRenderer>()
      .setSprite(held->Path.substr(0, name), held->Path.substr(name + 1) + "_Large");
}

Entry* AvatarPlayer::PlayAnimation(int track, std::string_view name, bool loop, Delegate<> done) {
  if (!skeleton_) return nullptr;
  Entry& entry = skeleton_->set(track, name, loop);
  if (done) entry.onComplete += done;
  return &entry;
}

void AvatarPlayer::swingArms() {
  isAttacking_ = false;
  PlayAnimation(TrackUp, isMoving_ ? "Swinging" : "Arms", true);
}

// The legs change at once, but a running attack keeps the arms. isMoving_ is remembered, so
// swingArms picks the fitting arms afterwards.
void AvatarPlayer::SetMoving(bool moving) {
  isMoving_ = moving;
  PlayAnimation(TrackDown, moving ? "Move_Down" : "Idle_Down", true);
  if (!isAttacking_) swingArms();
}

void AvatarPlayer::PlayAttack(Delegate<> done) {
  const bool own = config_ && !config_->attackAnimation.empty();
  Entry* entry = PlayAnimation(TrackUp, own ? config_->attackAnimation : "Atk01_Up", false, done);
  // Without this, isAttacking_ would stay set after the strike and SetMoving would no longer touch
  // the arms.
  if (entry) entry->onComplete += Delegate<>::to<&AvatarPlayer::swingArms>(this);
  isAttacking_ = entry != nullptr;
}

void AvatarPlayer::playWhole(std::string_view name, bool loop) {
  if (!skeleton_) return;
  // The upper tracks would otherwise go on covering the whole body's animation. An attack cut off
  // here must not keep its flag, or the arms would stay blocked.
  skeleton_->clearTracks();
  isAttacking_ = false;
  PlayAnimation(Whole, name, loop);
}

void AvatarPlayer::PlayDead() { playWhole("Death", false); }

void AvatarPlayer::PlayRevive() {
  if (skeleton_) skeleton_->resetPose();
  playWhole("Idle", false);
}

void AvatarPlayer::PlayIdle() { playWhole("Idle", true); }
void AvatarPlayer::PlayCheer() { playWhole("Cheer", true); }

void AvatarPlayer::PlayShow() {
  if (!skeleton_ || !config_ || !skeleton_->has(config_->showAnimation)) return;
  playWhole(config_->showAnimation, false);
  // Idle is queued with the show's own length as its time, so it follows once the show has played
  // through.
  skeleton_->queue(Whole, "Idle", true, skeleton_->duration(config_->showAnimation));
}

Object* AvatarPlayer::GetWeaponHolder(int type) const {
  return skeleton_ ? skeleton_->object().find("Holder_" + std::to_string(type)) : nullptr;
}

}  // namespace game
