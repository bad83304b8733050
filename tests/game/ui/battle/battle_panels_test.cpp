// What the player reads, chooses and does in a battle.
#include <gtest/gtest.h>

#include <thread>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/data/neighbours.h"
#include "game/data/rules/items.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/ads_button_util.h"
#include "game/protocol/mission.pb.h"
#include "game/resources/ui_resource_creator.h"
#include "game/tables/drop.h"
#include "game/ui/battle/buy_reborn_dialog_ctrl.h"
#include "game/ui/battle/skill_learn_item_ctrl.h"
#include "tests/game/features/adverts/fake_network.h"
#include "tests/game/panels/played.h"
#include "tests/game/ui/battle/battle_played.h"

using namespace game;

TEST(TheExperienceBar, HandsOverLevelsOneAfterTheOther) {
  EXPECT_EQ(playedInBattle("until InGameSkillLearn 5\n"
                           "wait 0.5\n"
                           "print Badge/Text\n"
                           "print Middle/Title\n"
                           "tap Cards/Card0\n"
                           "wait 0.6\n"
                           "until InGameSkillLearn 5\n"
                           "wait 0.5\n"
                           "print Badge/Text\n"
                           "tap Cards/Card0\n"
                           "wait 1\n"
                           "print Badge/Text\n"
                           "tell\n",
                           [](Battle& battle) {
                             while (battle.player->Level < 3) battle.player->AddExp(1);
                           }),
            "2\nLevel up!\n3\n3\nlevels 3, gold 0\n0\n");
}

TEST(TheExperienceBar, KeepsTheChoiceOfALevelWhileAnotherOneOpens) {
  const std::string choose = "until InGameSkillLearn 5\nwait 0.5\ntap Cards/Card0\nwait 0.6\n";
  EXPECT_EQ(playedInBattle(choose + choose + "tell\n",
                           [](Battle& battle) {
                             battle.choices->QueueStartSkillChoices(1);  // opens after 1.55 seconds
                             battle.after(1.45f, [&battle] {             // the bar is about to fill
                               battle.factory->CreateCharacterEntity(10101, {4, 4}, EntityBehaviourType::EnemyFollow);
                               while (battle.player->Level < 2) battle.player->AddExp(1);
                             });
                           }),
            "levels 3, gold 0\n0\n");
}

TEST(TheSkillChoice, TeachesOneOfThePacketsWhileTheBattleWaits) {
  EXPECT_EQ(playedInBattle("until InGameSkillLearn 5\n"
                           "wait 0.5\n"
                           "print Middle/Title\n"
                           "tell\n"
                           "tap Cards/Card1\n"
                           "key 51\n"  // too late: a card has been taken
                           "tell\n"
                           "wait 1\n"
                           "tell\n",
                           [](Battle& battle) { battle.choices->QueueLevelUpChoice(); }),
            "Head Start\nlevels 1, gold 0, paused\nlevels 2, gold 0, paused\nlevels 2, gold 0\n0\n");
}

TEST(TheSkillChoice, TakesNoTouchThatBeganBeforeTheCardsWereThere) {
  EXPECT_EQ(playedInBattle("drag 540 1200 540 1300 2\n"  // the cards appear below the thumb
                           "tell\n"
                           "drag 540 1300 540 1300 0.05\n"
                           "wait 1\n"
                           "tell\n",
                           [](Battle& battle) { battle.choices->QueueLevelUpChoice(); }),
            "levels 1, gold 0, paused\nlevels 2, gold 0\n0\n");
  EXPECT_EQ(playedInBattle("until InGameSkillLearn 5\n"
                           "wait 0.12\n"
                           "drag 540 1300 540 1300 0.02\n"
                           "wait 0.2\n"
                           "tell\n",
                           [](Battle& battle) { battle.choices->QueueLevelUpChoice(); }),
            "levels 1, gold 0, paused\n0\n");
}

TEST(TheSkillChoice, LeavesTheStickToAThumbThatComesBeforeTheCardsHaveGone) {
  float way = 0;
  playedInBattle(
      "until InGameSkillLearn 5\n"
      "wait 0.5\n"
      "tap Cards/Card1\n"
      "wait 0.1\n"
      "drag 540 500 540 900 2\n",
      [&way](Battle& battle) {
        battle.choices->QueueLevelUpChoice();
        battle.after(1.5f, [&] { way = battle.player->Position.y; });
      });
  EXPECT_GT(way, 1);
}

TEST(ACard, ShowsWhatASupplyEvolves) {
  constexpr int PepperMill = 10011, Crescent = 10071, Bellows = 11011, Slippers = 11061;  // the mill is held in hand
  const struct {
    int learned, card;
    std::string weapons;
  } cases[] = {{Crescent, Bellows, ""},
               {PepperMill, Bellows, "W01 "},
               {PepperMill, Slippers, "W07 "},
               {PepperMill, Crescent, ""}};
  for (const auto& c : cases) {
    std::string weapons;
    playedInBattle("wait 0.5", [&](Battle& battle) {
      battle.after(0.1f, [&] {
        battle.skills->LearnSkill(c.learned);
        Object& panel = UIManager::Instance().TryGetUI(WindowID::InGameBattle)->object();
        Object& card = *UIResourceCreator::Instantiate("UI/InGameUI/SkillCard", &panel);
        card.get<SkillLearnItemCtrl>()->Show(*battle.skills, c.card);
        for (const char* hint : {"Hint0", "Hint1"}) {
          const Object& shown = *card.find(std::string("Words/Evolves/Weapons/") + hint);
          for (const char* icon : {"W01", "W07"}) {
            const bool isIt = shown.find("Icon")->get<Image>()->picture() == UIAssistant::GetWeaponIcon(icon);
            if (shown.active() && isIt) weapons += std::string(icon) + " ";
          }
        }
      });
    });
    EXPECT_EQ(weapons, c.weapons) << c.card;
  }
}

TEST(TheHud, CountsUpWhatIsMuch) {
  const auto gain = [](int gold) { return [gold](Battle& battle) { battle.rewards->AddGold(gold, false, true); }; };
  const char* look = "wait 0.25\nprint Gold/Text\nwait 0.4\nprint Gold/Text";
  EXPECT_EQ(playedInBattle(look, gain(599)), "599\n599\n0\n");
  EXPECT_EQ(playedInBattle(look, gain(1000)), "500\n1000\n0\n");
}

TEST(APresent, GivesWhatItHoldsHoweverMuchOfTheShowIsSeen) {
  const auto find = [](Battle& battle) {
    constexpr int Fine = 151;
    battle.choices->QueueLottery(*CsvAssistant::GetBattleItemCsv().GetRowByKey(Fine));
  };
  const std::string ends = "tell\ntap End/Continue\nwait 0.2\ntell\n", touch = "drag 60 200 60 200 0.05\n";
  const std::string steers = "until InGameLottery\ndrag 540 300 700 400 1\n";  // steering opens nothing
  const std::string seen = playedInBattle(steers + "tap Begin/Start\nwait 14\n" + ends, find);
  for (const auto& haste : {std::string("tap Begin/Start\nwait 2\ntap Root/Skip\n"), touch + "wait 2\n" + touch}) {
    EXPECT_EQ(seen, playedInBattle(steers + haste + "wait 3\n" + ends, find)) << haste;
  }
  EXPECT_TRUE(seen.starts_with("levels 1, gold 0, paused\nlevels 4, gold ")) << seen;
  EXPECT_FALSE(seen.ends_with("paused\n0\n")) << seen;
}

TEST(ThePause, EndsTheBattleOnlyWhenAskedTwice) {
  EXPECT_EQ(playedInBattle("key 27\n"
                           "wait 0.6\n"
                           "tell\n"
                           "key 27\n"  // resumes
                           "wait 0.2\n"
                           "tell\n"
                           "key pad-start\n"
                           "wait 0.6\n"
                           "tap Card/Quit\n"
                           "wait 0.6\n"
                           "key pad-b\n"  // closes only the question
                           "wait 0.6\n"
                           "tell\n"
                           "key pad-start\n"
                           "wait 0.2\n"
                           "tell\n"
                           "tap Top/Pause\n"
                           "wait 0.6\n"
                           "tap Card/Quit\n"
                           "wait 0.6\n"
                           "tap Two/Cancel\n"
                           "wait 2\n"
                           "tell\n"),
            "levels 1, gold 0, paused\nlevels 1, gold 0\nlevels 1, gold 0, paused\nlevels 1, gold 0\nno battle\n0\n");
}

TEST(ARevive, IsPaidWithCoinsBeforeDiamondsAndAlsoWhenTheServerCannotAnswer) {
  using namespace VornethOutside;
  constexpr int RebornCoin = 12, Timeout = -3, Refused = 500;
  const struct {
    int coins, diamonds, code;
    const char* happens;  // the way of paying, and what is left
  } cases[] = {
      {1, 100, Timeout, "revived by 4: 0 100"},
      {0, 100, Timeout, "revived by 2: 0 20"},
      {0, 100, Refused, "declined: 0 100"},
      {0, 50, Timeout, ""},  // the shop is offered
  };
  const auto ask = neighbours().ask;
  for (const auto& c : cases) {
    SCOPED_TRACE(c.happens);
    std::string happened;
    const auto tell = [&](const std::string& what) {
      happened +=
          what + ": " + std::to_string(ItemRules::GetCount(RebornCoin)) + " " + std::to_string(Currency::GetDiamond());
    };
    playedInBattle(c.coins > 0 ? "tap Coins/Button\nwait 0.2" : "tap Diamonds/Button\nwait 0.2", [&](Battle&) {
      ItemRules::AddCount(RebornCoin, c.coins - ItemRules::GetCount(RebornCoin));
      Currency::AddDiamond(c.diamonds - Currency::GetDiamond());
      neighbours().ask = [&](auto, bool, const Neighbours::Answered& answered) { answered(nullptr, c.code); };
      BuyRebornDialogCtrl::TryOpenBuyRebornDialog(
          [&](EReviveType type) { tell("revived by " + std::to_string(int(type))); }, [&] { tell("declined"); });
    });
    neighbours().ask = ask;
    EXPECT_EQ(happened, c.happens);
  }
}

TEST(ARevive, TakesACoinThatWasBoughtForIt) {
  constexpr int RebornCoin = 12;
  const auto ask = neighbours().ask;
  bool isRevived = false;
  playedInBattle("tap Coins/Button\nwait 0.2", [&](Battle&) {
    neighbours().ask = [](auto, bool, const Neighbours::Answered& answered) { answered(nullptr, 0); };
    VornethOutside::ItemRules::AddCount(RebornCoin, -VornethOutside::ItemRules::GetCount(RebornCoin));
    BuyRebornDialogCtrl::TryOpenBuyRebornDialog([&](EReviveType) { isRevived = true; }, [] {});
    VornethOutside::ItemRules::AddCount(RebornCoin, 1);
    EventManager::Dispatcher().PushEvent(EventType::BuyRebronResetTime);  // as the shop closes
  });
  neighbours().ask = ask;
  EXPECT_TRUE(isRevived);
}

TEST(ARevive, ComesOnceForAnAdvertThatWasWatchedWhateverTheNetworkTells) {
  const struct {
    std::string events;
    const char* happens;
  } cases[] = {{"OC", ""}, {"F", ""}, {"ORC", "revived "}, {"OCRRCR", "revived "}};
  const auto ask = neighbours().ask;
  for (const auto& c : cases) {
    FakeNetwork network;
    std::string happened;
    const auto offer = [&]() -> Routine {
      destroy(AdsRequestHelper::Instance().object());  // the game's own adverts
      co_await frames(2);
      AdsRequestHelper::Instance().Init(network.load);
      for (const auto& ad : std::vector(network.ads)) ad->tell(AdEvent::Loaded);
      co_await frames(2);
      BuyRebornDialogCtrl::TryOpenBuyRebornDialog([&](EReviveType) { happened += "revived "; }, [] {});
      const auto isShown = [&] { return std::ranges::any_of(network.ads, &FakeNetwork::Ad::isShown); };
      co_await until(isShown);
      const auto ad = *std::ranges::find_if(network.ads, &FakeNetwork::Ad::isShown);
      std::thread([&] { std::ranges::for_each(c.events, [&](char event) { ad->tell(adEvents.at(event)); }); }).join();
    };
    const std::string seen = playedInBattle("wait 1\ntap Ads/Button\nwait 2\nuntil BuyRebornDialog 0.1", [&](Battle&) {
      neighbours().ask = [&](auto, bool, const Neighbours::Answered& answered) { answered(nullptr, 0); };
      start(offer());
    });
    neighbours().ask = ask;
    EXPECT_EQ(happened, c.happens) << c.events;
    EXPECT_EQ(seen == "0\n", happened.empty()) << "the player may still choose: " << seen;
  }
}

TEST(ARevive, IsStillOfferedWhenItsClockHasRunDown) {
  std::string happened;
  const auto offer = [&](Battle&) {
    BuyRebornDialogCtrl::TryOpenBuyRebornDialog([](EReviveType) {}, [&] { happened += "declined "; });
  };
  EXPECT_EQ(playedInBattle("wait 10.5\nprint Clock/Time\nwait 2\ntap Corner/Close\nwait 0.5", offer), "0\n0\n");
  EXPECT_EQ(happened, "declined ");
}

TEST(ARevive, IsntDeclinedByOnePressTooMany) {  // if nothing is free, keys begin nowhere, not even on "Close"
  std::string happened;
  const auto offer = [&](Battle&) {
    PlayerPrefsMgr::SetAdShowTimes(AdsShowType::eRevive, 100);
    BuyRebornDialogCtrl::TryOpenBuyRebornDialog([&](EReviveType) { happened += "revived "; },
                                                [&] { happened += "declined "; });
  };
  playedInBattle("wait 1\nkey enter\nwait 1\nkey enter\nwait 1\nkey enter\nwait 1", offer);
  EXPECT_EQ(happened, "");
  playedInBattle("wait 1\nkey enter\nwait 1\nkey down\nwait 1\nkey up\nwait 1\nkey enter\nwait 1", offer);
  EXPECT_EQ(happened, "declined ");
}

TEST(AResult, TellsOfANewRecordAndLeadsHome) {
  for (const std::string leave : {"tap Buttons/OK\n", "key 27\n"}) {
    EXPECT_EQ(playedInBattle("play 5\n"
                             "hurt 100000\n"
                             "until InGameGameOver 5\n"
                             "wait 3\n"
                             "print NewRecord/Text\n"
                             "print Best/Text\n"
                             "print Rest/Time\n" +
                             leave +
                             "until InGameGameOver 0.1\n"  // until the screen is covered
                             "wait 3\n"
                             "tell\n"),
              "New record!\nBest time:\u00a0<color=#96FF08>00:05</color>\n00:05\nno battle\n0\n");
  }
}

TEST(AResult, CallsTheWholeOfAClearedChapterItsBest) {
  const auto clear = [](Battle&) { VekGame::User()->MissionInfo.SetCurChapter(2); };
  EXPECT_EQ(playedInBattle("play 5\nhurt 100000\nuntil InGameGameOver 5\nwait 3\nprint Best/Text\n", clear),
            "Best time:\u00a0<color=#96FF08>04:00</color>\n0\n");
}

TEST(AResult, ShowsWhatCountsInItsKindOfBattle) {
  const struct {
    const char *enter, *shown, *hidden;
  } cases[] = {{"battle 1\n", "Stage/Best", "Stage/Difficulty"},
               {"battle 101\nuntil InGameChallengeInfo/Close\nkey 27\n", "Stage/Difficulty", "Stage/Rewards"},
               {"battle 4001\n", "Stage/Rewards", "Stage/Best"}};
  for (const auto& c : cases) {
    const std::string seen = played(std::string("wait 1\n") + c.enter +
                                    "wait 1\nplay 20\nhurt 1000000\nuntil InGameGameOver 5\nwait 3\nuntil " + c.shown +
                                    " 0.1\nuntil " + c.hidden + " 0.1\n");
    EXPECT_NE(seen.find(c.hidden + std::string(" has not become active")), seen.npos) << c.enter << seen;
  }
}

TEST(AGoldRun, PaysOnceMoreForAnAdvertIfTheLayoutOffersIt) {
  using namespace Proto::Mission;
  const auto ask = neighbours().ask;
  int asked = 0;
  const auto serve = [&](const std::shared_ptr<Message>& request, bool busy, const Neighbours::Answered& answered) {
    if (!dynamic_cast<const MissionDailyPlayAdCoinsRequest*>(request.get())) return ask(request, busy, answered);
    MissionDailyPlayAdCoinsResponse gold;
    auto& reward = *gold.mutable_commondata()->add_reward();
    reward.set_configid(Constant::ItemGoldId);
    reward.set_count(uint32_t(++asked));
    answered(&gold, Success);
  };
  const auto showOffer = []() -> Routine {
    UIBase* result = nullptr;
    while (!(result = UIManager::Instance().TryGetUI(WindowID::InGameGameOver))) co_await nextFrame();
    result->object().below<AdsButtonUtil>()->object().setActive(true);
  };
  const std::string seen = played(
      "wait 1\nbattle 4001\nwait 1\nplay 20\nhurt 1000000\nuntil InGameGameOver 5\nwait 3\n"
      "tap Again/Button\nwait 8\nclose CommonRewardUIPanel\nwait 3\ntell\n",
      [&] { neighbours().ask = serve, start(showOffer()); });
  neighbours().ask = ask;
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(seen.ends_with("no battle\n0")) << seen;
}
