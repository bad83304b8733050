// The lights of the lucky dip.
#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/scene/object.h"
#include "game/resources/ui_resource_creator.h"
#include "game/ui/battle/slot_spin_controller.h"

using namespace game;

TEST(ALightOfTheLuckyDip, StopsOnTheSlotsItIsSentTo) {
  setContentFolder("build/content");
  const struct {
    int first, length, stop;
    float after;  // seconds until it is told
    bool slowsDown;
    std::vector<size_t> chosen;
  } cases[] = {{0, 1, 7, 3, true, {7}},
               {10, 1, 0, 0, false, {0}},
               {5, 1, 5, 1.23f, true, {5}},
               {6, 5, 2, 2, true, {0, 1, 2, 14, 15}}};  // a train, over the end of the ring
  for (const auto& c : cases) {
    SCOPED_TRACE(c.stop);
    Object& machine = create("Machine");
    SlotSpinController::Slots ring;
    // The ring has 16 slots, so positions wrap from 15 to 0.
    for (int i = 0; i < 16; ++i) {
      ring.push_back(UIResourceCreator::Create<LotteryUISlotTrainItem>("UI/InGameUI/LotterySlot", &machine));
    }
    int told = 0;
    SlotSpinController light(ring, [&] { ++told; });
    light.Decelerate = c.slowsDown;
    light.Begin(c.first, c.length);
    // However long it runs, the light must not report a stop before it is asked to.
    for (float time = 0; time < c.after; time += 1 / 60.f) light.Step(1 / 60.f);
    EXPECT_EQ(told, 0);
    light.RequestStop(c.stop);
    // Twenty seconds in steps of a sixtieth leave time for slowing down and for the whole train to
    // arrive.
    for (int i = 0; i < 60 * 20; ++i) light.Step(1 / 60.f);

    std::vector<size_t> chosen;
    for (size_t i = 0; i < ring.size(); ++i) {
      if (ring[i]->object().find("All/Weapon")->activeSelf()) chosen.push_back(i);
    }
    EXPECT_EQ(chosen, c.chosen);
    // There is one call for each light of the train. With stop 2 and length 5 they rest on 2, 1,
    // 0, 15 and 14, which the loop above collects in rising order.
    EXPECT_EQ(told, c.length);
    destroyAll();
  }
}
