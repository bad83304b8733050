// The player's language, and all texts of the game in it.
//
//   say("Time_H_M", 2, 30)
//
// A text is found by its key or its number in the Language table. If it is missing or can't be filled, that is logged
// and the text is empty.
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
  const char *code, *name;  // the name as its speakers write it
  const char* comma;        // between the items of a list
  std::string LanguageRow::*column;
};

class LanguageManager : public SingleClass<LanguageManager> {
 public:
  static std::span<const LanguageInfo> SupportedLanguages();  // in the order of the language picker

  void Awake() override;  // restores the stored choice, or uses the device's language, or English
  LanguageType CurrentLanguage() const { return current_; }
  void SetLanguage(LanguageType language);  // always notifies everybody, even without a change

  template <class... A>
  std::string GetLanguageByTID(std::string_view key, const A&... args) const {
    return fill(find(key), std::array<Arg, sizeof...(A)>{Arg(args)...});
  }
  template <class... A>
  std::string GetLanguageByID(int id, const A&... args) const {
    return fill(find(id), std::array<Arg, sizeof...(A)>{Arg(args)...});
  }
  std::string GetLanguageByTID(std::string_view key, LanguageType language) const;  // without filling placeholders
  std::string GetLanguageByID(int id, LanguageType language) const;

  std::string GetLanguageName(LanguageType language) const;
  std::string GetCurrentLanguageName() const { return GetLanguageName(current_); }
  std::string GetLanguageCode() const;  // "en", "zh-TW" …
  std::string GetLanguageFont() const;  // key of a font with its letters

  std::string FormatShare(const Arg& percent) const;  // "1.5%"
  std::string FormatList(std::span<const std::string> items) const;
  std::string FormatTimeSpan(std::chrono::seconds span) const;  // the two largest units, two digits each
  std::string FormatSeconds(int64_t seconds) const;  // the same without leading zeros; below a minute only seconds

 private:
  static const LanguageRow* find(std::string_view key);
  static const LanguageRow* find(int id);
  std::string fill(const LanguageRow* row, std::span<const Arg> args) const;

  LanguageType current_ = LanguageType::English;
};

// Returns a text by its key, or by the number that another table has for it, with its placeholders filled.
template <class... A>
std::string say(std::string_view key, const A&... args) {
  return LanguageManager::Instance().GetLanguageByTID(key, args...);
}
template <class... A>
std::string say(int id, const A&... args) {
  return LanguageManager::Instance().GetLanguageByID(id, args...);
}

}  // namespace game
