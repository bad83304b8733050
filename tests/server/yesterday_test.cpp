// If the database is damaged, the server goes back to yesterday's copy, and players lose a day at most.
#include "server/yesterday.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>

#include "engine/base/files.h"
#include "tests/server/peer.h"

using namespace server;

namespace {

// Damages the player database in many ways and checks that a restart falls back on the copy in
// yesterday.db, and that the copy itself is made, renewed and kept at the right times. Each test
// closes the server before it touches the files, then reads hasGoneBack and logs in with the same
// device to see whose data came back. This struct plays a full disk for as long as it lives, by
// limiting how large a file the process may write.
struct SmallDisk {  // with room for an empty database, but not for one of a megabyte
  SmallDisk() {
    // By default this signal ends the process at the limit. Ignored, it lets the write fail with
    // an error that the server can handle.
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &all);
    // Only the soft limit is lowered; the hard one stays, so the destructor may raise it again.
    const rlimit little{500'000, all.rlim_max};
    setrlimit(RLIMIT_FSIZE, &little);
  }
  ~SmallDisk() { setrlimit(RLIMIT_FSIZE, &all); }
  rlimit all{};
};

}  // namespace

TEST(ADamagedDatabase, GivesWayToYesterdaysCopy) {
  House house;
  const auto file = house.folder / "players.db", copy = house.folder / "yesterday.db";
  Peer peer(house);
  peer.login();
  const int64_t player = peer.id;
  peer.own({{Gold, 1000}});
  house.restart();  // which copies it
  EXPECT_FALSE(house.server->hasGoneBack);
  // Comes after the copy, and the next restart is on the same day and makes no new one. These 5
  // coins are the ones lost below.
  peer.own({{Gold, 5}});
  house.restart();
  EXPECT_FALSE(house.server->hasGoneBack);

  const std::string whole = *engine::readFile(file);
  std::string flipped = whole;
  // Leaves the first 4096 bytes alone, so the file still begins like a database.
  std::fill(flipped.begin() + 4096, flipped.begin() + 4096 * 3, 'x');
  const auto with = [&](size_t place, int bits) {  // a wrong byte in the head of the file
    // Flipping bits makes the byte differ whatever it was, and the length stays the same.
    return whole.substr(0, place) + char(whole[place] ^ bits) + whole.substr(place + 1);
  };
  const struct {
    const char* what;
    std::optional<std::string> bytes;
  } cases[] = {{"pages are wrong", flipped},
               {"its beginning is wrong", "no database" + whole},
               {"it is cut off", whole.substr(0, whole.size() / 2)},
               {"it forbids writing", with(18, 4)},
               {"its format is unknown", with(47, 1)},
               {"its version is unknown", with(63, 8)},
               {"its index has another name for the player", with(whole.rfind("device device-1"), 1)},
               {"a player owns another number", with(whole.find("\x04\x51", whole.find("item")) + 1, 1)},
               {"it is empty", ""},
               {"it is gone", std::nullopt}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    house.server.reset();
    std::filesystem::remove(file);
    if (c.bytes) engine::writeFile(file, *c.bytes);
    house.restart();
    EXPECT_TRUE(house.server->hasGoneBack);
    peer.login();
    EXPECT_EQ(peer.id, player);
    // 100 coins of a new account and the 1000 from before the copy, without the later 5.
    EXPECT_EQ(peer.owned[Gold], 1100);
  }
  // The first damaged file is kept under this name, and the cases after it didn't overwrite it.
  EXPECT_EQ(engine::readFile(file.string() + ".bad"), flipped) << "somebody may still mend it";

  house.server.reset();
  std::filesystem::remove(file);
  std::filesystem::create_symlink("/proc/self/mem", file);  // its beginning can't be read, as on a damaged disk
  house.restart();
  EXPECT_TRUE(house.server->hasGoneBack);

  house.server.reset();
  engine::writeFile(file, "no database");
  engine::writeFile(copy, "nor this");
  house.restart();
  // With both files unreadable there is nothing to go back to, so the server starts empty.
  EXPECT_FALSE(house.server->hasGoneBack);
  peer.login();
  EXPECT_NE(peer.id, player) << "all begins anew";
}

TEST(YesterdaysCopy, IsRenewedWhileTheServerRunsForDays) {
  House house;
  Peer peer(house);
  peer.login();
  house.restart();
  const auto copy = house.folder / "yesterday.db";
  // The copy is made to look two days old, so that it is due again at the next login on a new day.
  const auto before = std::filesystem::last_write_time(copy) - std::chrono::seconds(2 * ADay);
  std::filesystem::last_write_time(copy, before);
  house.server->ahead += ADay;
  peer.login();
  EXPECT_GT(std::filesystem::last_write_time(copy), before);

  house.server.reset();
  const auto file = house.folder / "players.db";
  std::string bytes = *engine::readFile(file);
  bytes[bytes.rfind("device device-1")] ^= 1;
  engine::writeFile(file, bytes);
  // Again old enough to be renewed. Otherwise an unchanged time would prove nothing about the
  // damage.
  std::filesystem::last_write_time(copy, before);
  Database damaged(file);
  copyOnceADay(damaged, file);
  EXPECT_EQ(std::filesystem::last_write_time(copy), before) << "the older copy is the last whole one";
}

TEST(YesterdaysCopy, WaitsForRoomOnTheDisk) {
  House house;
  Peer peer(house);
  peer.login();
  const int64_t player = peer.id;
  // A blob of 1,000,000 bytes can't fit into a file limited to 500,000, so the copy must fail
  // halfway.
  house.server->database.run("INSERT INTO announcement (text) VALUES (zeroblob(1000000))");
  const auto file = house.folder / "players.db";
  {
    const SmallDisk disk;
    copyOnceADay(house.server->database, file);
  }
  EXPECT_FALSE(std::filesystem::exists(house.folder / "yesterday.db.new")) << "it keeps room from the players";
  house.restart();  // which copies it
  house.server.reset();
  engine::writeFile(file, "no database");
  {
    const SmallDisk disk;
    // Without room to bring the copy back, the server refuses to start instead of beginning with
    // no players. The copy survives that, as the next restart shows.
    EXPECT_THROW(house.restart(), StorageError);
  }
  house.restart();
  EXPECT_TRUE(house.server->hasGoneBack);
  peer.login();
  EXPECT_EQ(peer.id, player);
}
