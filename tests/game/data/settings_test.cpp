// What the settings keep between runs.
#include "engine/base/settings.h"

#include "game/data/kept_mails.h"
#include "game/data/kept_offers.h"
#include "game/data/player_prefs.h"
#include "game/data/shop_records.h"
#include "game/framework/times.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/shop.pb.h"
#include "game/storage/json_text.h"
#include "tests/game/data/player.h"
#include "tests/game/log.h"

using namespace game;

namespace kept {  // the names of settings would hide others in the files that are compiled with this one

using namespace PlayerPrefsMgr;

// Reads settings before anything is stored, then after storing values of the right and of the
// wrong kind.
TEST(StoredSettings, AnswerTheirDefaultUntilTheyCanBeRead) {
  Player player;
  EXPECT_EQ(language.Get(), -1);
  EXPECT_TRUE(music.Get());
  EXPECT_EQ(TowerShopRefreshTime.Get(), "0");
  settings().set("music", 2);
  EXPECT_FALSE(music.Get()) << "only 1 is yes";
  // A word can't be read as a number, so the answer falls back to the default, which is true. The
  // 2 before it could be read, and counted as no.
  settings().set<std::string>("music", "loud");
  EXPECT_TRUE(music.Get());
  ChannelLoginId.Set("somebody");
  EXPECT_EQ(ChannelLoginId.Get(), "somebody");
  EXPECT_FALSE(settings().has("mChannelLoginID"));
  // Answers whether the text differed from the stored one, so repeating it gives false.
  EXPECT_TRUE(EquipJson.SetIfChanged("{}"));
  EXPECT_FALSE(EquipJson.SetIfChanged("{}"));
}

TEST(TheBattlesNumber, OnlyGrowsUnlessItIsForced) {
  Player player;
  const struct {
    uint64_t id;
    bool force, changed;
    int after;
  } cases[] = {{1, false, false, 1},
               {5, false, true, 5},
               {3, false, false, 5},
               {3, true, true, 3},
               {UINT64_MAX, false, true, 2147483647}};
  // The rows build on each other, so their order matters. A new player starts at 1, which makes
  // the first row no change; 3 after 5 is ignored until it is forced; and the largest 64-bit
  // number is cut to 2147483647, the largest int.
  for (const auto& c : cases) {
    EXPECT_EQ(UpdateBattleTransId(c.id, c.force), c.changed) << c.id;
    EXPECT_EQ(GetBattleTransId(), c.after);
  }
}

// Follows four stored mails through two syncs with the server's list and one expiry.
TEST(KeptMails, AreForgottenWhenNothingIsLeftToDo) {
  Player player;
  const auto mail = [](const char* id, bool read, bool reward, bool claimed) {
    MailData made{.effectiveAt = "2000-01-01T00:00:00Z", .expireAt = "2100-01-01T00:00:00Z", .mailId = id};
    made.readed = read;
    made.claimed = claimed;
    if (reward) made.rewards = {{"1", 50}};
    return made;
  };
  // The second d replaces or repeats nothing visible: four mails remain, one for each id.
  for (const char* id : {"a", "b", "c", "d", "d"}) AddMail(mail(id, false, true, false));
  EXPECT_EQ(GetLocalMails().size(), 4u);
  // Mail a stays, since its reward is unclaimed though it was read. Mail b is claimed, c is read
  // and has no reward, and d is missing from the server's list, so these three go.
  EXPECT_TRUE(SyncMails({mail("a", true, true, false), mail("b", true, true, true), mail("c", true, false, false)}));
  ASSERT_EQ(GetLocalMails().size(), 1u);
  EXPECT_EQ(GetLocalMails()[0].rewards.at(0).count, 50u);
  MailData late = mail("a", false, true, false);
  // Three spellings of one moment. Without a zone the time is taken as UTC, the fraction is
  // dropped, and 06:35:06 at +02:30 is 04:05:06 in UTC.
  for (const char* same : {"2001-02-03T04:05:06Z", "2001-02-03T04:05:06", "2001-02-03T06:35:06.120+02:30"}) {
    late.expireAt = same;
    EXPECT_EQ(late.EndTime(), 981173106) << same;
  }
  UpdateMail(late);
  std::vector<std::string> readable;
  EXPECT_TRUE(GetLocalMails(&readable).empty()) << "its time is over";
  // The list of ids also holds the expired mail, because its record can still be read; the mails
  // returned leave it out.
  EXPECT_EQ(readable, std::vector<std::string>{"a"});
  EXPECT_TRUE(LoadMail("a"));
  // Syncing with an empty list answers false, yet it does remove the stored mail.
  EXPECT_FALSE(SyncMails({}));
  EXPECT_FALSE(LoadMail("a"));
}

TEST(MailDates, AreHeardOfWhenTheyCannotBeRead) {
  const Heard log;
  const MailData mail{.effectiveAt = "today", .expireAt = "tomorrow"};
  // A date that can't be read counts as 0. The sum calls both functions, so each leaves its own
  // message with the text it failed on.
  EXPECT_EQ(mail.BeginTime() + mail.EndTime(), 0);
  EXPECT_TRUE(log.has("QuorvelMail == BeginTime error:today"));
  EXPECT_TRUE(log.has("QuorvelMail == expireAt error:tomorrow"));
}

TEST(Adverts, AreCountedByTheServer) {
  Player player;
  Proto::Common::AdDataDto counts;
  (*counts.mutable_addatamap())[7] = 5;
  EXPECT_TRUE(UpdateAdShowData(counts));
  // The same counts again are no change, so the answer is false.
  EXPECT_FALSE(UpdateAdShowData(counts));
  EXPECT_EQ(settings().get<std::string>("AdsShowTimeDic"), R"({"AdShowedDic":{"7":5}})");
  // The count may exceed the limit and the result isn't cut off at 0, so callers have to test for
  // more than 0, not for unequal to 0.
  EXPECT_EQ(GetAdShowTimesLeft(AdsShowType::eRevive), -2);
  EXPECT_EQ(GetAdShowTimesLeft(AdsShowType::eDailyStore1), 2) << "as long as the shop says nothing";
}

TEST(LimitedOffers, KeepTheirTextsTogether) {
  Player player;
  SetLimitGiftParam(3, "p");
  SetLimitGiftShow(4, "s");
  // Storing a parameter or a show text already enters the id in the set, so adding 3 again brings
  // nothing new.
  EXPECT_FALSE(AddLimitGiftId(3));
  EXPECT_EQ(settings().get<std::string>("Key_LimitGiftSet"), "3,4");
  EXPECT_EQ(GetLimitGiftParam(3), "p");
  ResetForAccountChange();
  EXPECT_EQ(GetLimitGiftParam(3) + GetLimitGiftShow(4), "");
  // The account change emptied the set as well as the texts, so 3 is new again.
  EXPECT_TRUE(AddLimitGiftId(3));
}

TEST(StoredRecords, CanBeBroughtUpToDate) {
  FirstChapterInfo info{.MaxChapter = 3, .Count = 1};
  // Fields that the text doesn't name keep their value: MaxChapter stays 3 while Count goes from 1
  // to 2.
  MergeFromJson(info, R"({"Count":2})");
  EXPECT_EQ(ToJson(info), R"({"MaxChapter":3,"Count":2})");
}

TEST(ShopRecords, ComeBackAsTheyWere) {
  // Just gift 11 has a row in the shop table. Gift 12 must still come through the text with its
  // reward, and gets priority 0.
  Player player{{"Shop", "ID Order", {"11 4"}}};
  google::protobuf::RepeatedPtrField<Proto::Shop::ShopChapterGift> gifts;
  for (const uint32_t id : {11, 12}) {
    auto& gift = *gifts.Add();
    gift.set_id(id);
    gift.set_productid("com");
    gift.add_rewards()->set_configid(2);
  }
  const std::string json = ToJson(ShopChapterData::CreateByResponse(gifts));
  const auto boxes = FromJson<ShopChapterData>(json).ChapterBoxDataList;
  ASSERT_EQ(boxes.size(), 2u);
  EXPECT_EQ(boxes[0].Priority, 4);
  EXPECT_EQ(boxes[1].Priority, 0) << "without a row";
  EXPECT_EQ(boxes[1].RewardList.at(0).DropId, 2);
  EXPECT_EQ(ToJson(ShopChapterData()), "");

  ShopDailyStoreInfo store{.DailyStoreDic = {{1, {}}}, .SystemResetTime = 9};
  EXPECT_TRUE(store.IfDataValid());
  // Validity isn't part of the text: the copy keeps its store entries but has to be refreshed
  // before it counts as valid.
  store = FromJson<ShopDailyStoreInfo>(ToJson(store));
  EXPECT_FALSE(store.IfDataValid()) << "it is of an earlier run";
  EXPECT_EQ(store.DailyStoreDic.size(), 1u);

  // The share is measured from the initial amount: (200 - 100) / (300 - 100) = 0.5, not 200 / 300.
  EXPECT_EQ(
      (PiggyBankItemData{.CurrentRewardCount = 200, .InitRewardCount = 100, .MaxRewardCount = 300}).RewardPercent(),
      0.5f);
  const Heard heard;
  EXPECT_EQ(QuorvelCloudConfigData::FromJson("{").upgradeType, 0);
  EXPECT_TRUE(heard.has("QuorvelCloudConfigInfo == Error : {"));
  // A key that the record doesn't have is passed over without spoiling the others.
  EXPECT_TRUE(QuorvelCloudConfigData::FromJson(R"({"IfShowGDPR":true,"more":1})").IfShowGDPR);
}

}  // namespace kept
