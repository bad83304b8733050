// Addresses with query parameters: "https://server/path?state=2&name=a+b".
//
//   PathObject path("users/7/announcements", server);
//   path.AddKeyword("status", "2");
//   path.GetRequestUrl()
//
// A key without a value, or a value without a key, is omitted.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace game {

std::string EscapeURL(std::string_view text);  // a blank becomes "+", reserved characters become codes such as "%2f"
std::string UnEscapeURL(std::string_view text);

class PathObject {
 public:
  explicit PathObject(std::string path, std::string_view server = {});

  void AddKeyword(std::string_view key, std::string_view value);      // replaces an earlier value
  void AddListKeyword(std::string_view key, std::string_view value);  // adds another value for the key, at the end
  void AddArray(std::string_view key, std::span<const std::string> items, std::string_view separator);
  std::string GetRequestUrl() const;

 private:
  using Values = std::vector<std::pair<std::string, std::string>>;
  std::string urlPath_;
  Values requestKey_, listKeyword_;
};

}  // namespace game
