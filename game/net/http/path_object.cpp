/*
 * Builds addresses with a query. Keywords are collected first, in the order of their arrival;
 * GetRequestUrl then joins them to the path and escapes the values, while keys are used as they
 * are.
 */
#include "game/net/http/path_object.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

namespace game {

std::string EscapeURL(std::string_view text) {
  constexpr std::string_view special = "&;:<>=?'/\\!#%+$,{}|^[]@\"`";
  std::string escaped;
  for (const char c : text) {
    if (c == ' ') {
      escaped += '+';
    } else if (c < 0x20 || c > 0x7E || special.find(c) != special.npos) {
      // A char may be signed, so bytes above 0x7F are caught either as negative or as too large:
      // "é" in UTF-8 becomes "%c3%a9".
      escaped += fmt::format("%{:02x}", uint8_t(c));
    } else {
      escaped += c;
    }
  }
  return escaped;
}

std::string UnEscapeURL(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    uint8_t byte = 0;
    const char* const digits = text.data() + i + 1;
    // Both characters must be hexadecimal digits; otherwise the percent sign stays as it is, as in
    // "100%" or "%4z".
    if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
      plain += char(byte);
      i += 2;
    } else {
      plain += text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

PathObject::PathObject(std::string path, std::string_view server)
    : urlPath_(server.empty() ? std::move(path) : std::string(server) + "/" + path) {}

void PathObject::AddKeyword(std::string_view key, std::string_view value) {
  if (key.empty() || value.empty()) return;
  const auto known =
      std::find_if(requestKey_.begin(), requestKey_.end(), [&](const auto& pair) { return pair.first == key; });
  // A repeated key gets the new value but keeps its place; AddListKeyword adds another pair
  // instead.
  if (known != requestKey_.end()) {
    known->second = value;
  } else {
    requestKey_.emplace_back(key, value);
  }
}

void PathObject::AddListKeyword(std::string_view key, std::string_view value) {
  if (!key.empty() && !value.empty()) listKeyword_.emplace_back(key, value);
}

void PathObject::AddArray(std::string_view key, std::span<const std::string> items, std::string_view separator) {
  std::string joined;
  for (const std::string& item : items) {
    if (item.empty()) continue;
    if (!joined.empty()) joined += separator;
    joined += item;
  }
  AddKeyword(key, joined);
}

std::string PathObject::GetRequestUrl() const {
  std::string url = urlPath_;
  char before = '?';
  for (const Values* values : {&requestKey_, &listKeyword_}) {
    for (const auto& [key, value] : *values) {
      // The first pair gets '?', the others '&': "list" with the keyword id=7 and the list entries
      // tag=a and tag=b gives "list?id=7&tag=a&tag=b".
      url += std::exchange(before, '&') + key + "=" + EscapeURL(value);
    }
  }
  return url;
}

}  // namespace game
