// What a page of ours would be told about the player.
#include "game/net/account.h"

#include <nlohmann/json.hpp>

#include "engine/app/device.h"
#include "tests/game/data/player.h"

using namespace game;

TEST(ThePlayersInfo, IsOneObjectWhateverTheDeviceIsCalled) {
  Player player;
  const Facts before = facts();
  Facts phone = before;
  // Quotes would end a JSON string early, and the byte ff cannot occur in UTF-8, so a name copied
  // in unchanged would make the parse below throw.
  phone.model = "the \"best\" \xff";
  setFacts(phone);
  // The ordered kind keeps the members as written, so the comparison of keys also checks their
  // order.
  const auto info = nlohmann::ordered_json::parse(GameUtils::User::GetPlayerInfo());
  setFacts(before);
  std::string keys;
  for (const auto& [key, value] : info.items()) keys += key + " ";
  EXPECT_EQ(keys,
            "serveruserid serveruseridsub uuid platform sdklogintype sdkloginid devicemodel memorysize appversion "
            "operationsystem graphicsDeviceName nettype tga_deviceid tga_distinctid ip ");
  EXPECT_EQ(info["serveruserid"], before.deviceId) << "the server has no number for the player yet";
  // The member is present but null, not left out.
  EXPECT_TRUE(info["ip"].is_null());
}
