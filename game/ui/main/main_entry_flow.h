// What the player sees on arriving at the main screen, one after the other: the story (only once), a battle to resume,
// new levels, a new chapter, new features, and finally the tutorial. Links come after that (app_link.h).
//
// Each step waits until its pop-ups have closed. They report that in OnClose:
//
//   MainEntryFlow::ReleaseWaiting(EntryWaitSlot::LevelUp);
#pragma once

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

void StartFlow();         // each time the main screen opens
void StopFlow();          // when it closes; pop-ups that weren't shown come the next time
void Forget();            // when another player signs in
void AnnounceFeatures();  // newly unlocked features, a pop-up for each

bool IsWaiting(EntryWaitSlot slot);
void AddWaiting(EntryWaitSlot slot, int count);
void ReleaseWaiting(EntryWaitSlot slot);

bool CheckUnlockWithTip(SystemType unlockId);  // whether a feature is unlocked; if not, a message says how to unlock
int GetMainTabIndex();                         // the tab with which the main screen opens

}  // namespace MainEntryFlow
}  // namespace game
