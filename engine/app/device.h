// The device that the game runs on: facts about it, and the few services that the game uses.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// What a phone would report. The values come from the system. facts.json, in the content folder and then in the data
// folder, replaces single facts by name, so that you can imitate any phone. A headless run doesn't ask the system: it
// is the same device everywhere.
struct Facts {
  std::string version = "1.0.0";  // is used as a folder name, so only letters, digits, ".", "-" and "_"
  std::string packageId, platform = "Android", model, system, gpu;
  std::string language = "en";  // "en", "zh-Hant" …
  std::string deviceId;         // random, made once for each data folder
  int versionCode = 1, memoryMb = 4096;
  float insetTop = 0, insetBottom = 0;  // pixels of the screen behind a notch or a bar
  bool online = true;
};
const Facts& facts();
void setFacts(Facts facts);  // for facts that are known later or change: the graphics card, the network
void readFacts();            // at the start of a run, after the settings

// The server recognises the player by the device's name alone, so the name has a file of its own. If that file is lost,
// the game passes the name from its records here. Does nothing if the name is known.
void recallDeviceId(const std::string& recorded);

int64_t utcMilliseconds();  // wall clock
std::string clipboard();    // a headless run has its own
void setClipboard(std::string_view text);
void openPage(std::string_view httpsAddress);  // in the browser; other addresses are refused

}  // namespace engine
