// What awaits the player on the main screen, one after the other: once the story of his way, a battle to go on with,
// new levels, a new chapter, new features, and last the tutorial. Then it is the turn of a link (app_link.h).
//
// Each step waits until its pop-ups have closed. They say so themselves, in OnClose:
//
//   MainEntryFlow::ReleaseWaiting(EntryWaitSlot::LevelUp);
#pragma once

#include <functional>

#include "game/data/neighbours.h"

namespace game {

enum class EntryWaitSlot {
  BattleResume,
  LevelUp,
  ChapterUnlock,
  SystemUnlock,
  Story,
  LoginActivity,
  Rating,
  UpdateNotice
};

namespace MainEntryFlow {

void StartFlow();  // each time the main screen comes up
void StopFlow();   // as it goes: what hasn't been told by then awaits the player the next time
void Forget();     // another player signs in: none of it is for him
void ComeHomeFor(std::function<void()> what);  // leaves the battle; done once he has read all that, before any lesson
void AnnounceFeatures();                       // those that have just opened, all by one pop-up

bool IsWaiting(EntryWaitSlot slot);
void AddWaiting(EntryWaitSlot slot, int count);
void ReleaseWaiting(EntryWaitSlot slot);

bool CheckUnlockWithTip(SystemType unlockId);  // whether a feature is open; if not, he is told what opens it
int GetMainTabIndex();                         // with which the main screen comes up

}  // namespace MainEntryFlow
}  // namespace game
