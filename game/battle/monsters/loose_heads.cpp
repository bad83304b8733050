// Sir Loosehead, Mighty Mitten, and Tick and Tock: bosses that stomp when the hero comes near. Two of them throw their
// heads, which fly on their own. Damage to a head hurts its body, too. The body runs about blindly until its head is
// back or dead.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go2ecs.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/monsters/brawler.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"
#include "game/tables/entity.h"

namespace game {

namespace {

// Refers to another monster while that one exists. Later its slot may belong to a different monster.
template <class Controller>
class Known {
 public:
  // A default one refers to nothing: get() gives null and slot() gives 0.
  Known() = default;
  explicit Known(const EntityGoData* record) : record_(record), entity_(record ? record->Entity : ecs::Entity()) {}
  // Compares the entity now in the slot with the one remembered, so a reused slot gives null. The
  // cast also gives null for a controller of another type. Ask again after every co_await, as the
  // monster may have vanished meanwhile.
  Controller* get() const {
    const bool there = record_ && record_->Entity == entity_;
    return there ? dynamic_cast<Controller*>(record_->Controller.get()) : nullptr;
  }
  // Unlike get(), this still answers after the monster is gone, so LoseHead can undo the link by
  // number.
  int slot() const { return record_ ? record_->Index : 0; }

 private:
  const EntityGoData* record_ = nullptr;
  ecs::Entity entity_;
};

// Stands before Head so that a head can find the neck it flies back to, while Stomper, which needs
// Head, comes after both.
class Body : public Brawler {
 public:
  // Beside mirrors the offset with the facing, so the neck jumps to the other side when the body
  // turns. At Scale 2, facing right, it is 0.44 to the right and 2.9 up.
  vec2 neck() const { return Beside(vec2(0.22f, 1.45f) * row().Scale); }
};

class Head : public ActingMonster {
 public:
  // ThrowHead calls this right after creating the head. Chase waits one step before it reads way_;
  // Cross ignores way_ and aims for itself.
  void Leave(const EntityGoData& body, vec2 way) { body_ = Known<Body>(&body), way_ = way; }
  vec2 place() const { return position(); }
  // The body polls both in Miss and out(). The first is set when the flight back begins, the
  // second when the head has died or its flight is over, even if its controller still exists.
  bool returns = false, gone = false;

  // Called when the body dies first. The orphan mark must come before the entity is destroyed,
  // because OnEntityDead reads it to decide whether the head is removed at once.
  void FallWithBody() {
    orphan_ = true;
    if (row().ControllerId != Chaser) lying_ = {.seconds = 1, .fades = false};
    SetEcsStateDisable(CommonState);
    battle().go2ecs->DestroyEntityByGoIndex(data().Index);
  }

 private:
  static constexpr int Chaser = 30005, Spinner = 30027;

  void OnInitBefore() override {
    deadAnimationName_ = "Bullet_Death";
    ActingMonster::OnInitBefore();
  }
  // A head killed on its own sets gone, which ends the body's wait in Miss.
  void OnEntityDead() override {
    gone = true;
    if (!orphan_ && row().ControllerId != Chaser) Remove();
  }

  Act Fight() override {
    const int kind = row().ControllerId;
    if (kind == Spinner) spinning_.begin(Spin(GetWeaponData("WeaponId")));
    buzzing_.begin(Buzz());
    PlayAnimation(kind == Chaser || kind == Spinner ? "Bullet_02" : "Bullet_01", true);
    // Both flights end in Return, so after this the head has reached the neck or its body no
    // longer exists.
    const Act flight = kind == Chaser ? Chase() : Cross();
    co_await flight;
    gone = true;
    Remove();
  }

  // Spin and Buzz run beside Fight and only move on when stepped here. An orphaned head falls
  // silent unless it is the chaser.
  void OnUpdate(float deltaTime) override {
    ActingMonster::OnUpdate(deltaTime);
    spinning_.step(deltaTime);  // also while it falls
    if (!orphan_ || row().ControllerId == Chaser) buzzing_.step(deltaTime);
  }

  Act Chase() {
    const float speed = entityStats_.MoveSpeed;
    co_await NextStep();  // by then its body has set the direction
    TurnTo(way_);
    // Counts steps, not seconds. The extra speed falls from 10 in the first step to 0.2 in the
    // last, so the throw slows down smoothly into the chase.
    for (int frames = 50; frames > 0; --frames) {
      const float deltaTime = co_await NextStep();
      Translate(way_ * (speed + float(frames) / 5) * deltaTime);
    }
    // For five seconds it aims anew at the hero in each step, then gives up and turns back.
    for (float left = 5; left > 0;) {
      const float deltaTime = co_await NextStep();
      TurnTo(ToPlayer());
      Translate(ToPlayer() * speed * deltaTime);
      left -= deltaTime;
    }
    co_await Return(speed);
  }

  // The direction is taken once, at the start, so the hero can sidestep it. The navmesh is
  // switched off because at() is written directly, and the check comes after the move, so it flies
  // at least one step.
  Act Cross() {  // flies across the arena
    constexpr float margin = 4;
    const vec2 way = ToPlayer();
    NavmeshEnable(false);
    do {
      const float deltaTime = co_await NextStep();
      at() += way * row().MoveSpeed * deltaTime;
    } while (battle().player->IsInBarrier(position(), margin));
    co_await Return(row().MoveSpeed);
  }

  Act Return(float speed) {
    returns = true;
    NavmeshEnable(false);
    // The body is looked up anew in each round because it may vanish during the co_await. The goal
    // moves with the body, and coming within 1 of the neck counts as arrival.
    for (const Body* body; (body = body_.get()) && glm::distance(body->neck(), position()) > 1;) {
      const vec2 way = MathVek::normalised(body->neck() - position());
      const float deltaTime = co_await NextStep();
      if (row().ControllerId == Chaser) TurnTo(way);
      at() += way * speed * deltaTime;
    }
  }

  Act Buzz() {
    constexpr int sound = 43;
    for (;;) {
      co_await Wait(0.33f);
      battle().view.PlaySound(sound);
    }
  }

  Act Spin(WeaponData weapon) {
    constexpr float interval = 0.3f;
    // One turn a second and a shot about every 0.3 seconds put some 108 degrees between shots.
    // Subtracting the interval keeps the remainder: a clock of 0.31 fires and goes on from 0.01. A
    // long step still fires only once.
    for (float heading = 0, clock = 0;;) {
      const float deltaTime = co_await NextStep();
      heading -= 360 * deltaTime;
      TurnFigure(heading);
      if ((clock += deltaTime) <= interval) continue;
      clock -= interval;
      Fire(weapon, position(), BulletParam_Straight{MathVek::GetDirection(heading)});
    }
  }

  vec2& at() { return battle().go->bodies.at[size_t(data().Index)]; }
  // Face already flips the figure, so the angle is taken from the direction mirrored to the right:
  // (-1, 1) and (1, 1) turn it equally far.
  void TurnTo(vec2 way) {
    Face(way);
    TurnFigure(MathVek::GetAngle({std::abs(way.x), way.y}) - 90);
  }

  Known<Body> body_;
  vec2 way_{0};
  bool orphan_ = false;
  Stage spinning_, buzzing_;
};

// Each round walks up to the hero, then stomps if he is near, or else punches or throws a head.
// While a head is out, the two share health through a link that LoseHead must undo.
class Stomper : public Body {
  static constexpr int Loosehead = 30004, Mitten = 30017;

  Act Fight() override {
    const int kind = row().ControllerId;
    const float near = float(GetParam("TriggerWarStompRange"));
    const WeaponData stomp = GetWeaponData("WeaponId");
    constexpr int punch = 0;  // anything else: the row of a head to throw
    WeightRandomCount attacks(kind == Loosehead ? WeightRandomCount::AnyCount : 2);
    if (kind == Loosehead) attacks.Add(30005, 1);
    if (kind == Loosehead || kind == Mitten) {
      attacks.Add(punch, 1);
    } else {
      attacks.Add(30027, 1), attacks.Add(30028, 1);
    }

    co_await NextStep();  // by now the boss has been announced
    for (;;) {
      PlayAnimation("Move", true);
      co_await Approach(near);
      // Approach ends by time or by nearness, so the distance is measured again. An attack is only
      // drawn when the hero is still too far away to stomp on.
      if (glm::distance(position(), battle().player->Position) < near) {
        SetAnimationSpeed(kind == Loosehead || kind == Mitten ? 1 : 1.2f);
        co_await Stomp(stomp);
        SetAnimationSpeed(1);
      } else if (const int head = attacks.GetRandom(); head == punch) {
        co_await Punch({.windUp = 1.2f, .speed = 4.5f});
      } else {
        co_await ThrowHead(head);
      }
    }
  }

  Act Approach(float near) {
    for (float left = 1.5f; left > 0 && glm::distance(position(), battle().player->Position) >= near;) {
      const float deltaTime = co_await NextStep();
      Face(DOMoveFollowPlayer(deltaTime, 1));
      left -= deltaTime;
    }
  }

  // The direction is taken before the animation, so the chaser first flies to where the hero stood
  // when the throw began.
  Act ThrowHead(int id) {
    const vec2 way = ToPlayer();
    PlayAnimation("Atk02", false);
    co_await Event("Gone");
    head_ = Known<Head>(battle().factory->CreateCharacterEntity(id, position(), EntityBehaviourType::EnemyMonoControl));
    if (Head* head = head_.get()) {
      head->Leave(data(), way);
      battle().go2ecs->LinkEntity2EntityHp(head_.slot(), data().Index);
      deadAnimationName_ = "Death_NoHead";
    }
    co_await AnimationEnd();
    // RunAbout never ends by itself, so Miss decides when the body goes on.
    co_await Together(Miss(), RunAbout());
    SetAnimationSpeed(1);
    // Only Loosehead gets here with the head still out, since for the others Miss lasts until
    // out() is null.
    while (const Head* head = out()) {  // the head returns, and the body goes to meet it
      // Everything needed from the head is copied before the co_await, after which the pointer may
      // no longer be valid.
      const vec2 at = head->place(), way = MathVek::normalised(at - neck());
      const float deltaTime = co_await NextStep();
      Face(at - position());  // its neck is on the side that it faces, so by its neck it would turn back at once
      DOMoveDirection(way, deltaTime, 1);
    }
    LoseHead();
  }

  const Head* out() const {
    const Head* head = head_.get();
    return head && !head->gone ? head : nullptr;
  }

  Act Miss() {  // until the head is back; Loosehead stops when it starts to return
    while (out() && !(out()->returns && row().ControllerId == Loosehead)) co_await NextStep();
  }

  Act RunAbout() {
    const bool quick = row().ControllerId == Loosehead;
    const float speed = quick ? 4 : 3.5f;
    PlayAnimation("Move_NoHead", true);
    for (;;) {
      SetAnimationSpeed(speed);
      // Up to 90 degrees to either side of the hero, so the blind dash never leads straight away
      // from him.
      const float aim = AimFrom(position()) + float(chance().pick(-90, 91));
      co_await Dash(MathVek::GetDirection(aim), 1, speed);
      if (quick) SetAnimationSpeed(1);
      co_await Wait(quick ? 1 : 2);
    }
  }

  // The link must be undone before head_ is cleared, as the slot is read from it.
  void LoseHead() {
    battle().go2ecs->UnLinkEntity2EntityHp(head_.slot(), data().Index);
    deadAnimationName_ = "Death";
    head_ = {};
  }

  void OnEntityDead() override {
    // The head must fall first, because LoseHead forgets it.
    if (Head* head = head_.get()) head->FallWithBody();
    LoseHead();
  }

  Known<Head> head_;
};
AT_START(registerController<Stomper>(
             30004, "Death Death_NoHead Move Move_NoHead Jump: Atk02: Atk01_1 Atk01_2 Atk01_3 Atk01_4 Atk01_5") &&
         registerController<Stomper>(30017, "Death Move Jump: Atk01_1 Atk01_2 Atk01_3 Atk01_4 Atk01_5") &&
         registerController<Stomper>(30026, "Death Death_NoHead Move Move_NoHead Jump: Atk02: Atk01_1 Atk01_3") &&
         registerController<Head>(30005, "Bullet_Death Bullet_02") &&
         registerController<Head>(30027, "Bullet_Death Bullet_02") &&
         registerController<Head>(30028, "Bullet_Death Bullet_01"));

}  // namespace

}  // namespace game
