/*
 * Keeps named values in a JSON object and writes it to a file from a background thread. Changes go
 * through change(), which alters the object under a lock, marks it and starts the thread when
 * first needed. save() makes the text under that lock but writes it after releasing it, so that
 * get() doesn't wait for the disk. With a key, each value is sealed on its own before writing and
 * unsealed in read().
 */
#include "engine/base/settings.h"

#include <chrono>
#include <condition_variable>
#include <limits>
#include <mutex>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/seal.h"
#include "engine/base/strings.h"

namespace engine {

namespace fs = std::filesystem;
using json = nlohmann::ordered_json;

namespace {

using namespace std::chrono_literals;
constexpr auto Gather = 100ms;  // collects changes before they are written
constexpr auto Retry = 1s;      // after a failed write

// Indent 1 gives each member a line of its own, which whatIsWhole() relies on. Bytes that aren't
// UTF-8 are replaced, where the default would throw.
std::string dump(const json& value) { return value.dump(1, ' ', false, json::error_handler_t::replace); }

// std::cmp_less compares by value even if the signs of the types differ: for int, 3000000000
// becomes 2147483647; for uint64_t, -1 becomes 0.
template <class T>
T clamped(const json& number) {
  const auto fit = [](auto value) {
    if (std::cmp_less(value, std::numeric_limits<T>::min())) return std::numeric_limits<T>::min();
    return std::cmp_greater(value, std::numeric_limits<T>::max()) ? std::numeric_limits<T>::max() : T(value);
  };
  return number.is_number_unsigned() ? fit(number.get<uint64_t>()) : fit(number.get<int64_t>());
}

}  // namespace

struct Settings::Store {
  fs::path file;    // empty: nothing is stored
  std::string key;  // empty: values are stored in plain text
  json values = json::object();
  bool changed = false, urgent = false;
  mutable std::mutex lock;  // for the values
  std::mutex writing;       // locked before `lock`, so that an older state never replaces a newer one
  bool writeFailed = false;
  std::condition_variable_any wake;
  std::jthread saver;

  ~Store() {
    saver.request_stop();
    if (saver.joinable()) saver.join();
    save();
  }

  // `how` runs under the lock, which isn't recursive, so it must not call methods that take the
  // lock again.
  void change(auto&& how) {
    const std::lock_guard guard(lock);
    how();
    changed = true;
    if (file.empty()) return;
    if (!saver.joinable()) saver = std::jthread([this](const std::stop_token& stop) { saveLater(stop); });
    wake.notify_one();
  }

  void saveLater(const std::stop_token& stop) {
    const auto never = [] { return false; };
    std::unique_lock guard(lock);
    while (wake.wait(guard, stop, [&] { return changed; }) && !stop.stop_requested()) {
      // The lock is free during this wait, so more changes can join. The deadline is fixed:
      // changes at 0, 40 and 90 ms share one write at about 100 ms, and a steady stream can't
      // postpone it.
      wake.wait_for(guard, stop, Gather, [&] { return urgent; });
      urgent = false;
      // save() takes `lock` itself, after `writing`, so holding it here would deadlock.
      guard.unlock();
      const bool saved = save();
      guard.lock();
      if (!saved) wake.wait_for(guard, stop, Retry, never);
    }
  }

  bool save() {
    bool first = false;
    {
      const std::lock_guard turn(writing);
      std::string text;
      {
        const std::lock_guard guard(lock);
        // Checked with `writing` held: a flush() during a write by the thread waits for that write
        // to end before it looks.
        if (!changed || file.empty()) return true;
        text = dump(key.empty() ? values : sealed()) + "\n";
        // Cleared in the same locked step that takes the text: a change made during the write sets
        // it again and isn't lost.
        changed = false;
      }
      if (writeFile(file, text)) {
        writeFailed = false;
        return true;
      }
      const std::lock_guard guard(lock);
      changed = true;
      // exchange() returns the former flag, so only the first of several failures in a row is
      // logged; a successful write resets it.
      first = !std::exchange(writeFailed, true);
    }
    if (first) log(Severity::Error, file.string() + " can't be written; it will be tried again");
    return false;
  }

  void read() {
    std::string trouble;
    if (const auto text = readFile(file)) {
      try {
        json read = parseJson(*text);
        if (!read.is_object()) throw std::runtime_error("line 1: not a JSON object");
        values = std::move(read);
        if (!key.empty()) trouble = unsealAll(*text);
      } catch (const std::runtime_error& failure) {
        trouble = failure.what();
        values = whatIsWhole(*text);
        if (!key.empty()) unsealAll(*text);
      }
    } else if (fs::exists(file)) {
      trouble = "can't be read";
    }
    if (trouble.empty()) return;
    const auto aside = keepAside(file);
    log(Severity::Error, file.string() + ": " + trouble +
                             (aside ? "; kept as " + aside->filename().string() + ", going on with what can be read"
                                    : "; nothing will be stored in this run"));
    if (!aside) file.clear();  // so that a file that may still be repaired by hand isn't overwritten
    // What was rescued has to be written anew. This doesn't start the thread, so it waits for the
    // next change() or save().
    changed = !values.empty();
  }

  static json whatIsWhole(const std::string& text) {  // works since each value has a line of its own
    json all = json::object();
    for (std::string_view line : split(text, '\n')) {
      if (line.ends_with(',')) line.remove_suffix(1);
      // The line `"a": 1,` becomes `{"a": 1}`. The outer braces and damaged lines fail to parse,
      // which gives a discarded value here, not an exception.
      const json one = json::parse("{" + std::string(line) + "}", nullptr, false);
      if (one.is_object()) all.update(one);
    }
    return all;
  }

  json sealed() const {
    json all = json::object();
    // dump() keeps the kind of a value: the text "5" is sealed with its quotes, the number 5
    // without.
    for (const auto& [name, value] : values.items()) all[name] = seal(key, name, dump(value));
    return all;
  }

  // Removes values that this key can't read. Returns the error of the first one.
  std::string unsealAll(const std::string& text) {
    std::string trouble;
    for (auto entry = values.begin(); entry != values.end();) {
      const auto plain = entry->is_string() ? unseal(key, entry.key(), entry->get_ref<std::string&>()) : std::nullopt;
      if (plain) {
        *entry++ = json::parse(*plain);
        continue;
      }
      if (trouble.empty()) trouble = lineAt(text, text.find(json(entry.key()).dump())) + ": not enciphered here";
      entry = values.erase(entry);
    }
    return trouble;
  }
};

Settings::Settings() : store_(std::make_unique<Store>()) {}
Settings::~Settings() = default;

// No other thread may use these settings meanwhile, since store_ is replaced without a lock. The
// key is set before read(), which needs it to unseal.
void Settings::open(const fs::path& file, const fs::path& keyFile) {
  store_ = nullptr;  // saves first, since it may be the same file
  store_ = std::make_unique<Store>();
  store_->file = file;
  if (!keyFile.empty()) {
    if (const auto key = keyFrom(keyFile)) {
      store_->key = *key;
    } else {
      log(Severity::Error, keyFile.string() + " can't be used; protected settings last for this run only");
      // With an empty key, save() would write plain text, so the values stay in memory.
      store_->file.clear();
      return;
    }
  }
  store_->read();
}

template <Storable T>
T Settings::get(std::string_view key, T fallback) const {
  const std::lock_guard guard(store_->lock);
  const auto found = store_->values.find(key);
  if (found == store_->values.end()) return fallback;
  if constexpr (std::same_as<T, bool>) {
    return found->is_boolean() ? found->get<bool>() : fallback;
  } else if constexpr (std::same_as<T, std::string>) {
    return found->is_string() ? found->get<std::string>() : fallback;
  } else if constexpr (std::same_as<T, double>) {
    return found->is_number() ? found->get<double>() : fallback;
  } else {
    return found->is_number_integer() ? clamped<T>(*found) : fallback;
  }
}

template <Storable T>
void Settings::set(std::string_view key, T value) {
  store_->change([&] { store_->values[std::string(key)] = std::move(value); });
}

#define KIND(T)                                           \
  template T Settings::get<T>(std::string_view, T) const; \
  template void Settings::set<T>(std::string_view, T)
KIND(bool);
KIND(int);
KIND(int64_t);
KIND(uint64_t);
KIND(double);
KIND(std::string);
#undef KIND

bool Settings::has(std::string_view key) const {
  const std::lock_guard guard(store_->lock);
  return store_->values.contains(key);
}

void Settings::erase(std::string_view key) {
  if (has(key)) store_->change([&] { store_->values.erase(std::string(key)); });
}

void Settings::clear() {
  store_->change([&] { store_->values.clear(); });
}

void Settings::hurry() {
  const std::lock_guard guard(store_->lock);
  // Not simply true: with nothing to write, it would cut short the gathering of a later change.
  store_->urgent = store_->changed;
  store_->wake.notify_one();
}

void Settings::flush() { store_->save(); }

Settings& settings() {
  static Settings plain;
  return plain;
}

Settings& protectedSettings() {
  static Settings enciphered;
  return enciphered;
}

void openSettings() {
  const fs::path folder = dataFolder();
  if (!folder.empty()) removeUnfinished(folder);
  // Empty paths keep both in memory: open() then asks for no key, and change() starts no thread.
  const auto in = [&](const char* name) { return folder.empty() ? fs::path() : folder / name; };
  settings().open(in("settings.json"));
  protectedSettings().open(in("protected.json"), in("protected.key"));
}

}  // namespace engine
