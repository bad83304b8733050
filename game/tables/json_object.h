// A JSON object in a table's cell: names with numbers, sometimes texts.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

class JsonObject {
 public:
  struct Member {
    std::string name;
    double number = 0;  // true is 1; 0 if it isn't a number
    std::string text;   // as written; texts without their quotes
  };

  // Replaces the members. Returns false and sets `reason` if the text isn't an object.
  bool parse(std::string_view text, std::string& reason);

  const Member* find(std::string_view name) const;
  bool has(std::string_view name) const { return find(name); }
  double number(std::string_view name, double otherwise = 0) const;
  int whole(std::string_view name, int otherwise = 0) const;  // rounded toward 0

  const std::vector<Member>& members() const { return members_; }  // in the order of the file
  bool empty() const { return members_.empty(); }

 private:
  std::vector<Member> members_;
};

}  // namespace game
