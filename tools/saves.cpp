// Shows the player's save files as text, and writes them.
//
//   tools/saves                        lists them
//   tools/saves show user_v1           shows one
//   tools/saves write user_v1 <text    replaces one; unchanged text gives the same bytes
//
// With --data FOLDER, those in another folder. Don't use it while a game is running.
#include <cstdio>
#include <exception>
#include <iostream>
#include <iterator>

#include "engine/app/options.h"
#include "engine/base/files.h"
#include "game/data/battle_data.h"
#include "game/data/user_data.h"
#include "game/files/file_utils.h"
#include "game/storage/bson.h"
#include "game/storage/bson_text.h"

using namespace game;

static std::string read(const std::string& name) {
  const auto bytes = FileUtils::ReadFile("data/" + name);
  if (!bytes) throw std::runtime_error("there is no file " + name + " in " + dataFolder().string());
  return *bytes;
}

int main(int count, char** given) try {
  std::vector<std::string> words(given + 1, given + count);
  const std::string data = takeOptions(words).data;
  setDataFolder(data.empty() ? FileUtils::PlayersFolder() : data);
  if (words.empty()) {
    for (const std::string name : {GameDataUser().filename(), GameDataBattle().filename()}) {
      const auto bytes = FileUtils::ReadFile("data/" + name);
      std::printf("%-10s %s\n", name.c_str(), bytes ? (std::to_string(bytes->size()) + " bytes").c_str() : "not there");
    }
  } else if (words.size() == 2 && words[0] == "show") {
    std::cout << Bson::toText(Bson::withoutDigest(read(words[1])));
  } else if (words.size() == 2 && words[0] == "write") {
    const std::string text{std::istreambuf_iterator(std::cin), {}};
    if (!FileUtils::SaveFile("data/" + words[1], Bson::withDigest(Bson::fromText(text)), true)) {
      throw std::runtime_error(words[1] + " can't be written");
    }
  } else {
    throw std::runtime_error("tools/saves [show NAME | write NAME <text] [--data FOLDER]");
  }
  return 0;
} catch (const std::exception& wrong) {
  std::fprintf(stderr, "%s\n", wrong.what());
  return 1;
}
