/*
 * Takes a link apart into path and query values, then calls the listeners registered for exactly
 * that path, followed by the default callback. Init subscribes to later links and also handles the
 * one the run was started with, which is why listeners have to be there before it.
 */
#include "game/framework/app_link_monitor.h"

#include <charconv>

#include "engine/app/link.h"
#include "engine/base/guard.h"
#include "engine/base/strings.h"
#include "game/framework/glog.h"

namespace game::AppLinkMonitor {

Action DefaultAppLinkCallback;

namespace {

std::map<std::string, std::vector<Action>> listeners;  // by path

std::string decoded(std::string_view text) {  // "%20" becomes a blank
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char byte = 0;
    const char* digits = text.data() + i + 1;
    // Both digits must exist and be hexadecimal; otherwise the percent sign stays as it is, so
    // "5%" remains "5%".
    const bool isCode =
        text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2;
    plain += isCode ? char(byte) : text[i];
    if (isCode) i += 2;
  }
  return plain;
}

std::map<std::string, std::string> parseQuery(std::string_view query) {
  std::map<std::string, std::string> values;
  query.remove_prefix(std::min(query.find_first_not_of('?'), query.size()));
  for (const std::string_view piece : split(query, '&')) {
    // Splitting comes before decoding, so a coded "&" or "=" inside a value doesn't cut it. A
    // piece without a value, such as "day", is kept with an empty text.
    std::vector<std::string_view> parts = split(piece, '=');
    std::erase(parts, "");
    if (parts.empty()) continue;
    values[std::string(trim(parts[0]))] = parts.size() == 2 ? trim(decoded(parts[1])) : "";
  }
  return values;
}

AppLinkResult parse(const std::string& url) {
  AppLinkResult link{.url = url};
  std::string_view rest = std::string_view(url).substr(0, url.find('#'));
  const size_t question = std::min(rest.find('?'), rest.size());
  link.Queries = parseQuery(rest.substr(question));
  rest = rest.substr(0, question);
  const size_t scheme = rest.find("://");
  if (scheme != 0 && scheme != rest.npos) link.path = rest.substr(std::min(rest.find('/', scheme + 3), rest.size()));
  return link;
}

void onDeepLinkActivated(const std::string& url) {
  const AppLinkResult link = parse(url);
  auto calls = listeners[link.path];  // a copy, since callbacks may add and remove listeners
  // A link without a path reaches nobody, since AddListener refuses empty paths too; it only gets
  // the warning.
  if (DefaultAppLinkCallback && !link.path.empty()) calls.push_back(DefaultAppLinkCallback);
  if (calls.empty()) GLog::LogWarning("The link {0} leads nowhere.", url);
  for (const Action& call : calls) guarded([&] { call(link); });
}

}  // namespace

void Init() {
  onLink += Delegate<const std::string&>::to<&onDeepLinkActivated>();
  if (!givenLink().empty()) onDeepLinkActivated(givenLink());
}

void AddListener(const std::string& path, const Action& action) {
  if (!path.empty() && action && !std::ranges::count(listeners[path], action)) listeners[path].push_back(action);
}
void RemoveListener(const std::string& path) { listeners.erase(path); }
void RemoveListener(const std::string& path, const Action& action) {
  std::vector<Action>& all = listeners[path];
  const auto removed = std::ranges::find(all, action);
  // An unknown action changes nothing.
  if (removed == all.end()) return;
  *removed = all.back();
  all.pop_back();
}

}  // namespace game::AppLinkMonitor
