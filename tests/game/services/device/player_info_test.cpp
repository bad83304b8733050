/*
 * Parses the JSON text that describes the player and compares it with the account and the device.
 */
#include "game/services/device/player_info.h"

#include <nlohmann/json.hpp>

#include "engine/app/device.h"
#include "tests/game/data/player.h"

using namespace game;

TEST(ThePlayersInfo, NamesHimAsServerAndDeviceDo) {
  Player player;
  player->AccountInfo.UserID = 4711;
  const auto info = nlohmann::ordered_json::parse(GameUtils::User::GetPlayerInfo());
  // The number of the account is written as text.
  EXPECT_EQ(info["serveruserid"], "4711");
  EXPECT_EQ(info["uuid"], facts().deviceId);
  // Needs ordered_json above: plain json sorts its keys and would hide which one the text begins
  // with.
  EXPECT_EQ(info.begin().key(), "serveruserid");
  EXPECT_TRUE(info["ip"].is_null());
}
