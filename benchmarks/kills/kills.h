// Kills the game again and again without warning, and checks the player's record.
//
// Each time, a separate process plays in real time and changes the whole record in every frame. It is killed at a
// random moment, or as soon as it writes a file. Then the record is read as at a start: everything in it must be from
// the same frame. Its age is the number of frames lost.
#pragma once

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "game/data/battle_data.h"
#include "game/data/data_center.h"
#include "game/data/user_data.h"
#include "game/files/file_utils.h"
#include "game/framework/glog.h"
#include "game/storage/file_mgr.h"

namespace kills {

using namespace game;
using namespace std::chrono_literals;

struct Outcome {
  int kills = 0, inWrite = 0;
  int oldest = 0;  // in frames; a second has sixty
};

inline GameDataUser& user() { return *DataCenter::Instance().User(); }
inline GameDataBattle& battle() { return *DataCenter::Instance().BattleData(); }

[[noreturn]] inline void play(std::atomic<int>& frame) {
  FileMgr::Instance().Awake();
  DataCenter::Instance().LoadAll();
  user().ItemInfo.Items.resize(1000);
  now().dt = 1 / 60.f;
  for (auto next = std::chrono::steady_clock::now();; next += 16667us) {
    std::this_thread::sleep_until(next);
    const int number = frame + 1;
    user().AccountInfo.TransId = uint64_t(number);
    user().MissionInfo.WaveId = number;
    for (ItemData& item : user().ItemInfo.Items) item.Count = number;
    user().SetDirty();
    battle().Counters.KillCount = battle().Progress.MeatDropCount = number;
    battle().SetDirty();
    frame = number;
    DataCenter::Instance().OnUpdate(now().dt);
  }
}

// Loads the record as a start does, and returns its frame.
inline int load() {
  DataCenter::Instance().LoadAll();
  const int frame = user().MissionInfo.WaveId;
  bool whole =
      user().AccountInfo.TransId == uint64_t(frame) && battle().Counters.KillCount == battle().Progress.MeatDropCount;
  for (const ItemData& item : user().ItemInfo.Items) whole = whole && item.Count == frame;
  if (!whole) throw std::runtime_error("the record of frame " + std::to_string(frame) + " is not whole");
  return frame;
}

inline Outcome run(int times) {
  GLog::Instance().enabled(false);
  const auto folder = std::filesystem::temp_directory_path() / ("kills-" + std::to_string(::getpid()));
  setDataFolder(folder);
  const auto files = FileUtils::GetPath() / FileUtils::GetEncryptPath("data", true);
  const auto writes = [&] {
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(files, none)) {
      if (entry.path().extension().string().starts_with(".new")) return true;
    }
    return false;
  };
  auto& frame =
      *new (::mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
          std::atomic<int>(0);

  Outcome outcome;
  for (; outcome.kills < times; ++outcome.kills) {
    frame = load();
    const pid_t game = ::fork();
    if (game == 0) play(frame);
    std::this_thread::sleep_for(std::chrono::duration<float>(chance().range(0, 1)));
    const auto patience = std::chrono::steady_clock::now() + 10s;
    const bool aimed = outcome.kills % 2 == 0;
    while (aimed && !writes() && std::chrono::steady_clock::now() < patience) continue;
    ::kill(game, SIGKILL);
    int end = 0;
    ::waitpid(game, &end, 0);
    if (WTERMSIG(end) != SIGKILL) throw std::runtime_error("the game ended by itself");
    outcome.inWrite += writes();
    removeUnfinished(files);
    outcome.oldest = std::max(outcome.oldest, frame - load());
  }
  std::filesystem::remove_all(folder);
  GLog::Instance().enabled(true);
  return outcome;
}

}  // namespace kills
