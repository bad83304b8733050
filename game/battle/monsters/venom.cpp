// The Draught, a boss that follows the hero, then throws rocks, spits venom, charges, jumps, or summons others. Its row
// tells how often in a row it does each; 0 is never. Its venom stays after its death.
#include <cmath>

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// Fight turns the boss's row into a list of moves, then alternates between following the hero and
// one drawn move, repeated as often as the row says. Jumps and summons share one pattern: mark the
// landing and the ring of pools first, strike at the marked point, and leave the pools last.
class VenomThrower : public ActingMonster {
  Act Fight() override {
    enum { Rocks, Venom, Others, Charges, Jumps };
    // The order here sets the order in the list below, and the draw is an index into that list,
    // not an enum value. With only VenomCount 3 and RockCount 1 set, the list is {Venom, 3},
    // {Rocks, 1}, and a draw of 1 means Rocks.
    constexpr std::pair<int, const char*> all[] = {{Venom, "VenomCount"},
                                                   {Jumps, "JumpCount"},
                                                   {Charges, "ChargeTime"},
                                                   {Others, "CallCount"},
                                                   {Rocks, "RockCount"}};
    const WeaponData rocks = GetWeaponData("WeaponId1");
    // Must be filled before the loop: Spit, Land and WarnOfPools dereference these without a
    // check.
    pools_ = GetWeaponData("WeaponId2"), blobs_ = GetWeaponData("WeaponId3"), landing_ = GetWeaponData("WeaponId4");
    Crowd crowd = GetCrowd(false);
    const Rush rush{.creep = 0.5f, .speed = 5, .where = Rush::InArena, .aims = "Skill01_1", .runs = "Skill01_2"};
    std::vector<std::pair<int, int>> skills;  // and how often
    for (const auto& [skill, param] : all) {
      // Fractions are cut off, so 0.9 counts as 0 and leaves the move out. Summoning is done once
      // per turn, however high its count.
      if (const int times = int(GetParam(param)); times > 0) skills.emplace_back(skill, skill == Others ? 1 : times);
    }
    WeightRandomCount turns(WeightRandomCount::AnyCount, int(skills.size()));

    for (;;) {
      AddAnimation("Move", true, 0);
      co_await Follow(chance().range(3, 5));
      // With no moves in the row there is nothing to index, and the boss just keeps following.
      if (skills.empty()) continue;
      const auto [skill, times] = skills[size_t(turns.GetRandom())];
      for (int i = 0; i < times; ++i) {
        switch (skill) {
          case Rocks:
            PlayAnimation("Atk01", false);
            co_await Wait(0.8f);
            Throw(rocks);
            co_await Wait(0.6f);
            break;
          case Venom:
            PlayAnimation("Atk02", false);
            co_await Wait(0.8f);
            Spit(1);
            co_await Wait(0.2f);
            break;
          case Others:
            // Without room the turn passes with no animation, and the boss goes back to following.
            if (HasRoom(crowd)) co_await Summon(crowd);
            break;
          case Charges:
            co_await Aim(rush);
            // Spat between aiming and running, so the hero has to dodge venom and the charge
            // together.
            Spit(0.8f);
            co_await Run(rush);
            PlayAnimation("Skill01_3", false);
            break;
          case Jumps:
            co_await JumpAtHero();
            break;
        }
      }
    }
  }

  void Throw(const WeaponData& rocks) {
    const vec2 hand = GetPartPosition("ShiTou");
    // The angle is measured from the boss's position, though the rocks leave from the hand. Their
    // number comes from the weapon's row, while WarnOfPools takes its count from the stats.
    FireFan(rocks, hand, AimFrom(position()) - 10, rocks.row->Trajectory, 20);
  }

  void Spit(float share) {  // around the hero
    constexpr float spread = 9;
    const vec2 hero = battle().player->Position, from = GetPartPosition("Venom");
    // Rounded up, so a smaller share of a positive count still gives at least one blob: 6 at a
    // share of 0.8 is 4.8, which makes 5.
    for (int left = int(std::ceil(float(blobs_->row->Trajectory) * share)); left > 0; --left) {
      const vec2 to = hero + chance().inDisc() * spread;
      battle().view.ShowWarningCircle(to, 2, 1);
      Leave(*blobs_, from, BulletParam_Bezier{.Target = to, .Middle = from + vec2(0, 2)});
    }
  }

  Act Summon(Crowd& crowd) {
    PlayAnimation("Jump", false);
    const std::vector<vec2> places = WarnOfPools(position());
    battle().view.ShowWarningCircle(position(), ReachOf(*landing_), FlightTime());
    // The call and the landing run side by side, and the pools appear when both are done. The
    // crowd is passed by reference and lives in Fight, which waits for this to end.
    co_await Together(Call(crowd, 2), ComeDown(position()));
    for (const vec2 at : places) Leave(*pools_, at);
  }
  Act ComeDown(vec2 at) {  // fixed, though the boss may be pushed meanwhile
    co_await Wait(FlightTime());
    Land(at);
  }

  Act JumpAtHero() {
    const vec2 hero = battle().player->Position;
    Face(ToPlayer());
    PlayAnimation("Jump", false);
    constexpr float crouch = 0.3f;
    const std::vector<vec2> places = WarnOfPools(hero + vec2(0, 3));
    // Lasts exactly as long as the crouch and the flight below. If Jump takes 1.3 s, the flight is
    // 0.8 s and the circle stays for 1.1 s. Change these times together.
    battle().view.ShowWarningCircle(hero, ReachOf(*landing_), crouch + FlightTime());
    co_await Wait(crouch);
    co_await Leap(hero, {.seconds = FlightTime(), .height = 4});
    Land(hero);
    for (const vec2 at : places) Leave(*pools_, at);
    co_await Wait(0.5f);
  }
  // The lower bound keeps the flight time positive for a short animation: 0.4 s would give −0.1
  // and becomes 0.1.
  float FlightTime() const { return std::max(GetAnimationTime("Jump") - 0.5f, 0.1f); }
  void Land(vec2 at) {
    Leave(*landing_, at);
    battle().view.PlaySound(StompSound);
  }

  std::vector<vec2> WarnOfPools(vec2 middle) {  // a ring of them
    constexpr float away = 6, wide = 3;
    const int count = pools_->stats.Trajectory;
    std::vector<vec2> places;
    for (int i = 0; i < count; ++i) {
      // Dividing by the count keeps the last place off the first: 6 pools stand at 0, 60 and so on
      // to 300 degrees. A count of 0 skips the loop, so nothing is divided by it.
      places.push_back(middle + away * MathVek::GetDirection(360 * float(i) / float(count)));
      battle().view.ShowWarningCircle(places.back(), wide, 1);
    }
    return places;
  }

  void Leave(const WeaponData& weapon, vec2 from, const BulletParam& launch = BulletParam_Const{}) {  // for good
    battle().factory->CreateBullet(weapon.row->BulletID, weapon.stats, from, false, launch);
  }

  std::optional<WeaponData> pools_, blobs_, landing_;
};
// Names the animations that the moves above play, and Death. A move with a new animation needs its
// name here.
AT_START(registerController<VenomThrower>(30056, "Death Move Skill01_1 Skill01_2 Skill01_3 Atk01 Atk02 Jump"));

}  // namespace

}  // namespace game
