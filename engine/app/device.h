// The device that the game runs on: what it is, and the few things that it does for a game.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// What a phone would answer. The system answers first; facts.json, in the content folder and then in the data folder,
// replaces single facts by name, so that any phone can be imitated. A headless run asks no system: it is the same
// device everywhere.
struct Facts {
  std::string version = "1.0.0";  // names folders, so it holds letters, digits, ".", "-" and "_" only
  std::string packageId, platform = "Android", model, system, gpu;
  std::string language = "en";  // "en", "zh-Hant" …
  std::string deviceId;         // random, made once for each data folder
  int versionCode = 1, memoryMb = 4096;
  float insetTop = 0, insetBottom = 0;  // pixels of the screen that a notch or a bar takes
  bool online = true;
};
const Facts& facts();
void setFacts(Facts facts);  // for what is known or changes later: the graphics card, the network
void readFacts();            // at the start of a run, after the settings

// The device's name is all that tells a server who plays, so it lies in a file of its own. Should that be gone, the game
// gives back what its records say: this does nothing while the name is known.
void recallDeviceId(const std::string& recorded);

int64_t utcMilliseconds();  // wall clock
std::string clipboard();    // a headless run has its own
void setClipboard(std::string_view text);
void vibrate(float seconds);  // a desktop has nothing for it, and does nothing
void openPage(std::string_view httpsAddress);  // in the browser; other addresses are refused

}  // namespace engine
