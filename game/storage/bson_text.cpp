/*
 * Translates a save record between bytes and indented text. write() walks a decoded Value
 * recursively and puts each nested value on its own line, while Reader goes through the lines and
 * feeds a Writer. Both take type names and number formats from kindOf(), so renaming a kind makes
 * existing texts unreadable. toText() converts its own result back and compares it before
 * returning.
 */
#include "game/storage/bson_text.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "game/storage/bson.h"

namespace game::Bson {

namespace {

constexpr size_t Indent = 2, Deepest = 64;

// JSON escapes line breaks and quotes, so a text stays on one line.
std::string quoted(std::string_view text) { return nlohmann::json(text).dump(); }

// Calls `use` with a number of the type that a letter of Kind::number stands for.
template <class F>
void withNumber(char letter, F use) {
  switch (letter) {
    case 'b':
      return use(int8_t());
    case 'B':
      return use(uint8_t());
    case 'h':
      return use(int16_t());
    case 'H':
      return use(uint16_t());
    case 'i':
      return use(int32_t());
    case 'I':
      return use(uint32_t());
    case 'q':
      return use(int64_t());
    case 'Q':
      return use(uint64_t());
    case 'f':
      return use(float());
    default:
      return use(double());
  }
}

// Appends only the type and content; the caller has already written the line break, indentation
// and name.
void write(std::string& text, const Value& value, size_t depth) {
  const Kind* kind = kindOf(value.type);
  // The outermost value has depth 0. The limit bounds the recursion on damaged data.
  if (!kind || depth > Deepest) throw Damaged(kind ? "values within values without end" : "a kind that nobody knows");
  text += kind->name;
  for (std::string_view left = value.payload; kind->number && !left.empty();) {
    withNumber(kind->number, [&](auto number) {
      std::memcpy(&number, left.data(), sizeof number);
      left.remove_prefix(sizeof number);
      char digits[32];
      // to_chars gives the shortest digits that from_chars reads back as the same number.
      text += " " + std::string(digits, std::to_chars(digits, std::end(digits), number).ptr);
    });
  }
  const std::string indent = "\n" + std::string((depth + 1) * Indent, ' ');
  if (value.type == String) {
    std::string_view payload = value.payload;
    text += " " + quoted(takeText(payload));
  } else if (value.type == Char) {
    text += " " + quoted(value.payload);
  } else if (value.type == Array) {
    value.elements([&](const Value& element) {
      text += indent;
      write(text, element, depth + 1);
    });
  } else if (value.type == Record) {
    value.members([&](std::string_view name, const Value& member) {
      // word() ends an unquoted name at a blank and next() ends it at a line break, so such names
      // need quotes.
      const bool plain = !name.empty() && name.find_first_of(" \"\n") == std::string_view::npos;
      text += indent + (plain ? std::string(name) : quoted(name)) + " ";
      write(text, member, depth + 1);
    });
  }
}

class Reader {
 public:
  explicit Reader(std::string_view text) : left_(text) {}

  std::string read() {
    Writer out;
    next();
    value(out, 0);
    if (!done_) fail("nothing belongs here");
    return std::move(out.Bytes);
  }

 private:
  // Expects the current line to begin at the type, and leaves the following line loaded for the
  // caller.
  void value(Writer& out, size_t depth) {
    const std::string name = word();
    uint8_t type = 1;
    while (kindOf(type) && kindOf(type)->name != name) ++type;
    const Kind* kind = kindOf(type);
    if (!kind) fail("there is no kind " + name);
    if (type == Array || type == Record) {
      next();
      const auto inside = [&] {
        // The first line that isn't deeper than this value's own ends the content, and is left for
        // the caller.
        while (!done_ && depth_ > depth) {
          if (depth_ != depth + 1) fail("too far in");
          if (type == Record) out.name(word());
          value(out, depth + 1);
        }
      };
      return type == Array ? out.list(inside) : out.object(inside);
    }
    // For the line Gold int 250 the name is written already; int adds byte 7, and number() then
    // adds 0xFA and three zero bytes.
    out.Bytes += char(type);
    if (type == String) {
      out.name(word());
    } else if (type == Char) {
      out.Bytes += word();
    } else {
      for (int i = 0; i < kind->count; ++i) withNumber(kind->number, [&](auto number) { this->number(out, number); });
    }
    if (!line_.empty()) fail("more than " + name + " holds");
    next();
  }

  template <class T>
  void number(Writer& out, T number) {
    const std::string digits = word();
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    // Rejects trailing characters and overflow, such as 300 for a byte.
    if (error != std::errc() || end != digits.data() + digits.size()) fail("\"" + digits + "\" doesn't fit");
    out.Bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
  }

  // Reads up to the next blank; quoted words are as in JSON.
  std::string word() {
    size_t end = 0;
    if (line_.starts_with('"')) {
      // Steps over the character after a backslash, so an escaped quote doesn't end the word.
      for (end = 1; end < line_.size() && line_[end] != '"'; ++end) end += line_[end] == '\\';
      end = std::min(end + 1, line_.size());
    } else {
      end = std::min(line_.find(' '), line_.size());
    }
    const std::string_view taken = line_.substr(0, end);
    line_.remove_prefix(std::min(end + 1, line_.size()));
    if (taken.empty()) fail("something is missing");
    if (taken[0] != '"') return std::string(taken);
    // With exceptions off, bad JSON yields a discarded value, which isn't a string, so the error
    // comes from fail() and names the line.
    const auto json = nlohmann::json::parse(taken, nullptr, false);
    if (!json.is_string()) fail("a text without end");
    return json.get<std::string>();
  }

  void next() {  // skips empty lines
    do {
      // Becomes true only when a call finds nothing left, so the last line is still handled.
      done_ = left_.empty();
      ++number_;
      const size_t end = std::min(left_.find('\n'), left_.size());
      line_ = left_.substr(0, end);
      left_.remove_prefix(std::min(end + 1, left_.size()));
      const size_t blanks = std::min(line_.find_first_not_of(' '), line_.size());
      depth_ = blanks / Indent;
      line_.remove_prefix(blanks);
    } while (line_.empty() && !done_);
  }

  [[noreturn]] void fail(const std::string& why) const {
    throw std::runtime_error("line " + std::to_string(number_) + ": " + why);
  }

  // Views into the caller's text, which must outlive the Reader.
  std::string_view left_, line_;
  size_t depth_ = 0;
  int number_ = 0;
  bool done_ = false;
};

}  // namespace

std::string toText(std::string_view bytes) {
  std::string text;
  std::string_view left = bytes;
  write(text, Value(left), 0);
  text += "\n";
  // Bytes behind the first value, such as a digest, fail here too, so withoutDigest() has to come
  // first.
  if (fromText(text) != bytes) throw Damaged("it holds what no game writes");  // such as lengths with superfluous bytes
  return text;
}

// The result is the bare record; withDigest() makes it the content of a save file.
std::string fromText(std::string_view text) { return Reader(text).read(); }

}  // namespace game::Bson
