// The player's language, and every text of the game in it.
//
//   LanguageManager::Instance().GetLanguageByTID("Time_H_M", 2, 30)
//
// A text is known by its key or by its number in the Language table. One that is missing or can't be filled is logged
// and reads as empty.
#pragma once

#include <chrono>
#include <span>

#include "game/engine.h"
#include "game/framework/format.h"
#include "game/framework/singleton.h"

namespace game {

struct LanguageRow;

enum class LanguageType {
  English,
  Spanish,
  ChineseSimplified,
  ChineseTraditional,
  Japanese,
  French,
  German,
  Italian,
  Russian,
  Arabic,
  Korean,
  Vietnamese,
  Indonesian,
  Portuguese,
  Thai,
  Turkish
};

struct LanguageInfo {
  LanguageType type;
  const char *code, *name;        // the name as its speakers write it
  const char *thousands, *comma;  // what parts those, and the items of a list
  const char* share;              // "{0}%"
  std::string LanguageRow::*column;
};

class LanguageManager : public SingleClass<LanguageManager> {
 public:
  static std::span<const LanguageInfo> SupportedLanguages();  // in the order of the language picker

  void Awake() override;  // the stored choice, else the device's language, else English
  LanguageType CurrentLanguage() const { return current_; }
  void SetLanguage(LanguageType language);  // and tells everybody, also when it stays the same

  template <class... A>
  std::string GetLanguageByTID(std::string_view key, const A&... args) const {
    return fill(find(key), std::array<Arg, sizeof...(A)>{Arg(args)...});
  }
  template <class... A>
  std::string GetLanguageByID(int id, const A&... args) const {
    return fill(find(id), std::array<Arg, sizeof...(A)>{Arg(args)...});
  }
  std::string GetLanguageByTID(std::string_view key, LanguageType language) const;  // not filled
  std::string GetLanguageByID(int id, LanguageType language) const;

  std::string GetLanguageName(LanguageType language) const;
  std::string GetCurrentLanguageName() const { return GetLanguageName(current_); }
  std::string GetLanguageCode() const;  // "en", "zh-TW" …
  std::string GetLanguageFont() const;  // key of the font that has its letters

  std::string FormatCount(int64_t count) const;       // "1,524"
  std::string FormatShare(const Arg& percent) const;  // "1.5%", "1,5 %", "%1,5"
  std::string FormatList(std::span<const std::string> items) const;
  std::string FormatTimeSpan(std::chrono::seconds span) const;  // the two largest units, of two digits each
  std::string FormatSeconds(int64_t seconds) const;  // the same without leading noughts; seconds alone below a minute

 private:
  static const LanguageRow* find(std::string_view key);
  static const LanguageRow* find(int id);
  std::string fill(const LanguageRow* row, std::span<const Arg> args) const;

  LanguageType current_ = LanguageType::English;
};

// Text of a key, filled with what stands in its places.
template <class... A>
std::string say(std::string_view key, const A&... args) {
  return LanguageManager::Instance().GetLanguageByTID(key, args...);
}

}  // namespace game
