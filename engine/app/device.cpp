/*
 * Gathers the facts about the machine into one record, and wraps the clipboard, the wall clock and
 * the browser. readFacts() builds the record in layers: system values, then the stored or new
 * device name, then facts.json from two folders. recallDeviceId() may afterwards replace a name
 * that was made in this run. The headless flag of started() decides whether the system is asked,
 * so it must be settled before readFacts().
 */
#include "engine/app/device.h"

#include <SDL2/SDL.h>
#include <sys/utsname.h>

#include <chrono>
#include <nlohmann/json.hpp>
#include <random>
#include <set>

#include "engine/app/run.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/settings.h"
#include "engine/base/strings.h"

namespace engine {

namespace {

Facts known;
bool isNameNew = false;  // no name was known when this run began
std::string ownClipboard;

std::string systemLanguage() {
  SDL_Locale* const wanted = SDL_GetPreferredLocales();
  if (!wanted) return "en";
  std::string language = wanted->language ? wanted->language : "en";
  // The language alone doesn't tell which script is meant, so the country decides: zh with TW
  // gives zh-Hant, zh with CN or without a country gives zh-Hans. Other languages drop the
  // country: pt with BR stays pt.
  if (language == "zh") {
    const std::string_view country = wanted->country ? wanted->country : "";
    language += country == "TW" || country == "HK" || country == "MO" ? "-Hant" : "-Hans";
  }
  SDL_free(wanted);
  return language;
}

void askSystem(Facts& facts) {
  utsname system{};
  uname(&system);
  facts.system = std::string(system.sysname) + " " + system.release;
  facts.model = readFile("/sys/class/dmi/id/product_name").value_or("");
  while (facts.model.ends_with('\n')) facts.model.pop_back();
  facts.language = systemLanguage();
  facts.memoryMb = SDL_GetSystemRAM();
}

// Random, so that nobody can guess it. A headless run always gets the same one.
std::string newDeviceId() {
  std::random_device chance;
  Random repeated(started().seed);
  std::string id;
  // The low four bits pick one hex digit, so 32 digits hold 128 bits. A number that ends in 0xb
  // adds a "b".
  for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[(started().headless ? repeated.next() : chance()) & 15];
  return id;
}

// The file has the name three times. If one line is damaged, the two equal lines count.
std::filesystem::path nameFile() { return dataFolder() / "device-id"; }

// Returns the first line that occurs a second time: of a, b, a it is a. Without two equal lines,
// the settings are asked.
std::string storedDeviceId() {
  const std::string text = readFile(nameFile()).value_or("");
  std::set<std::string_view> seen;
  for (const std::string_view line : split(text, '\n')) {
    if (!line.empty() && !seen.insert(line).second) return std::string(line);
  }
  return settings().get<std::string>("deviceId");  // where earlier versions stored it
}

// Also runs after each reading, so a file with one damaged line gets three equal ones again. An
// unchanged file isn't rewritten.
void storeDeviceId(const std::string& id) {
  const std::string text = id + "\n" + id + "\n" + id + "\n";
  if (!dataFolder().empty() && readFile(nameFile()) != text) writeFile(nameFile(), text);
}

// Slashes and a leading dot are refused, so the name can't lead out of its parent folder:
// "1.2.0-rc1" passes, ".." doesn't.
bool namesAFolder(std::string_view version) {
  return !version.empty() && !version.starts_with('.') && std::ranges::all_of(version, [](unsigned char c) {
    return std::isalnum(c) || c == '.' || c == '-' || c == '_';
  });
}

// Calls set(name, field) for each fact.
template <class F>
void eachFact(Facts& facts, F&& set) {
  set("version", facts.version), set("versionCode", facts.versionCode), set("packageId", facts.packageId);
  set("platform", facts.platform), set("model", facts.model), set("system", facts.system), set("gpu", facts.gpu);
  set("language", facts.language), set("deviceId", facts.deviceId), set("memoryMb", facts.memoryMb);
  set("insetTop", facts.insetTop), set("insetBottom", facts.insetBottom), set("online", facts.online);
}

template <class T>
bool fits(const nlohmann::ordered_json& value, const T&) {
  if constexpr (std::is_same_v<T, std::string>) return value.is_string();
  if constexpr (std::is_same_v<T, bool>) return value.is_boolean();
  return value.is_number();
}

void replaceFacts(Facts& facts, std::string_view text) {
  const auto given = parseJson(text);
  for (const auto& [name, value] : given.items()) {
    bool taken = false;
    eachFact(facts, [&](std::string_view fact, auto& field) {
      if (fact != name || !fits(value, field)) return;
      value.get_to(field);
      taken = true;
    });
    // Checked after each entry, so a bad version is reported at its own line.
    if (!taken || !namesAFolder(facts.version)) {
      throw std::runtime_error(lineAt(text, text.find('"' + name + '"')) + ": no such fact, or not of its kind");
    }
  }
}

}  // namespace

const Facts& facts() { return known; }
void setFacts(Facts facts) { known = std::move(facts); }

void readFacts() {
  known = {};
  if (!started().headless) askSystem(known);
  known.deviceId = storedDeviceId();
  isNameNew = known.deviceId.empty();
  if (isNameNew) known.deviceId = newDeviceId();
  // Stored before facts.json is applied, so a deviceId given there isn't written to the file here.
  storeDeviceId(known.deviceId);
  for (const auto& folder : {contentFolder(), dataFolder()}) {
    const auto file = folder / "facts.json";
    const auto text = readFile(file);
    if (!text) continue;
    try {
      // Changes a copy, so one wrong entry discards its whole file but no facts from elsewhere.
      Facts replaced = known;
      replaceFacts(replaced, *text);
      known = replaced;
    } catch (const std::runtime_error& wrong) {
      log(Severity::Error, file.string() + ": " + wrong.what());
    }
  }
}

void recallDeviceId(const std::string& recorded) {
  // Even a call with an empty name clears the flag, so later calls in this run change nothing.
  if (!std::exchange(isNameNew, false) || recorded.empty()) return;
  known.deviceId = recorded;
  storeDeviceId(recorded);
}

int64_t utcMilliseconds() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::string clipboard() {
  if (started().headless) return ownClipboard;
  char* const text = SDL_GetClipboardText();
  std::string copy = text;
  SDL_free(text);
  return copy;
}

void setClipboard(std::string_view text) {
  // SDL wants a text that ends with a zero byte, which a string_view doesn't promise; the copy has
  // one.
  ownClipboard = text;
  if (!started().headless) SDL_SetClipboardText(ownClipboard.c_str());
}

void openPage(std::string_view httpsAddress) {
  const std::string address(httpsAddress);
  if (!address.starts_with("https://")) {
    report(Severity::Warning, "not opened, since it is no https address: " + address);
  } else if (started().headless) {
    report(Severity::Plain, "opens " + address);
  } else if (SDL_OpenURL(address.c_str()) != 0) {
    report(Severity::Warning, "no browser for " + address + ": " + SDL_GetError());
  }
}

}  // namespace engine
