#include "game/localisation/language_manager.h"

#include "engine/app/device.h"
#include "engine/base/settings.h"
#include "engine/text/text.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/tables/language.h"

namespace game {

namespace {

constexpr LanguageInfo languages[] = {
    {LanguageType::English, "en", "English", ", ", languageColumn("en")},
    {LanguageType::ChineseSimplified, "zh-CN", "简体中文", "、", languageColumn("zh-CN")},
    {LanguageType::ChineseTraditional, "zh-TW", "繁體中文", "、", languageColumn("zh-TW")},
    {LanguageType::Korean, "ko", "한국어", ", ", languageColumn("ko")},
    {LanguageType::Japanese, "ja", "日本語", "、", languageColumn("ja")},
    {LanguageType::French, "fr", "Français", ", ", languageColumn("fr")},
    {LanguageType::German, "de", "Deutsch", ", ", languageColumn("de")},
    {LanguageType::Spanish, "es", "Español", ", ", languageColumn("es")},
    {LanguageType::Portuguese, "pt", "Português", ", ", languageColumn("pt")},
    {LanguageType::Indonesian, "id", "Bahasa Indonesia", ", ", languageColumn("id")},
    {LanguageType::Russian, "ru", "русский", ", ", languageColumn("ru")},
    {LanguageType::Arabic, "ar", "العربية", "، ", languageColumn("ar")},
    {LanguageType::Thai, "th", "ไทย", ", ", languageColumn("th")},
    {LanguageType::Vietnamese, "vi", "Tiếng việt", ", ", languageColumn("vi")},
    {LanguageType::Italian, "it", "Italiano", ", ", languageColumn("it")},
    {LanguageType::Turkish, "tr", "Türkçe", ", ", languageColumn("tr")},
};

const LanguageInfo* info(LanguageType language) {
  for (const LanguageInfo& one : languages) {
    if (one.type == language) return &one;
  }
  return nullptr;
}

// "pt-BR" counts as Portuguese. For Chinese, the script or the country decides.
LanguageType ofDevice(std::string_view tag) {
  if (tag.starts_with("zh-Hant") || tag.starts_with("zh-TW") || tag.starts_with("zh-HK")) {
    return LanguageType::ChineseTraditional;
  }
  for (const LanguageInfo& one : languages) {
    if (tag.substr(0, 2) == std::string_view(one.code).substr(0, 2)) return one.type;
  }
  return LanguageType::English;
}

std::string textOf(const LanguageRow* row, LanguageType language) {
  const LanguageInfo* known = info(language);
  return row && known ? row->*known->column : "";
}

}  // namespace

std::span<const LanguageInfo> LanguageManager::SupportedLanguages() { return languages; }

void LanguageManager::Awake() {
  const int stored = settings().get<int>("language", -1);
  SetLanguage(stored >= 0 ? LanguageType(stored) : ofDevice(facts().language));
}

void LanguageManager::SetLanguage(LanguageType language) {
  if (!info(language)) return;
  current_ = language;
  settings().set("language", int(language));
  languageChanged();
  EventManager::Dispatcher().PushEvent(EventType::Global_LanguageUpdate);
}

const LanguageRow* LanguageManager::find(std::string_view key) {
  const LanguageRow* row = CsvAssistant::GetLanguageCsv().GetLanguageRowByKey(key);
  if (!row) GLog::LogError("GetLanguageByTID TID:[{0}] is invalid.", key);
  return row;
}

const LanguageRow* LanguageManager::find(int id) {
  const LanguageRow* row = CsvAssistant::GetLanguageCsv().GetLanguageRowByID(id);
  if (!row) GLog::LogError("GetLanguageByID ID:[{0}] is invalid.", id);
  return row;
}

std::string LanguageManager::fill(const LanguageRow* row, std::span<const Arg> args) const {
  std::string text;
  try {
    AppendFormat(text, textOf(row, current_), args);
  } catch (const FormatError&) {
    GLog::LogError("LanguageManager: Get LanguageString By ID Error - id {0} ", row->id);  // many have no key
    return "";
  }
  return withLineBreaks(std::move(text));
}

std::string LanguageManager::GetLanguageByTID(std::string_view key, LanguageType language) const {
  return withLineBreaks(textOf(find(key), language));
}

std::string LanguageManager::GetLanguageByID(int id, LanguageType language) const {
  return withLineBreaks(textOf(find(id), language));
}

std::string LanguageManager::GetLanguageName(LanguageType language) const {
  const LanguageInfo* known = info(language);
  return known ? known->name : "";
}

std::string LanguageManager::GetLanguageCode() const {
  const LanguageInfo* known = info(current_);
  return known ? known->code : "en";
}

std::string LanguageManager::GetLanguageFont() const {
  switch (current_) {
    case LanguageType::Korean:
      return "Fonts/Jua-Regular";
    case LanguageType::Japanese:
      return "Fonts/MochiyPopOne-Regular";
    default:
      return "Fonts/Alibaba-PuHuiTi-Heavy";
  }
}

std::string LanguageManager::FormatShare(const Arg& percent) const { return Utils::FormatString("{0}%", percent); }

std::string LanguageManager::FormatList(std::span<const std::string> items) const {
  std::string text;
  for (const std::string& item : items) text += (text.empty() ? "" : info(current_)->comma) + item;
  return text;
}

static std::string digits(int64_t number) { return Utils::FormatString("{0:D2}", number); }

std::string LanguageManager::FormatTimeSpan(std::chrono::seconds span) const {
  const int64_t all = span.count();
  if (all >= 86400) return GetLanguageByTID("Time_D_H", digits(all / 86400), digits(all / 3600 % 24));
  if (all >= 3600) return GetLanguageByTID("Time_H_M", digits(all / 3600), digits(all / 60 % 60));
  return GetLanguageByTID("Time_M_S", digits(all / 60), digits(all % 60));
}

std::string LanguageManager::FormatSeconds(int64_t all) const {
  if (all >= 86400) return GetLanguageByTID("Time_D_H", all / 86400, all / 3600 % 24);
  if (all >= 3600) return GetLanguageByTID("Time_H_M", all / 3600, all / 60 % 60);
  if (all >= 60) return GetLanguageByTID("Time_M_S", all / 60, all % 60);
  return GetLanguageByTID("Time_S", all);
}

}  // namespace game
