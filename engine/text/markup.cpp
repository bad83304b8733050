/*
 * Turns rich text into plain UTF-16 and two lists, of colour changes and of pictures, whose
 * entries point to positions in that text. The text is first cut into pieces at each valid tag,
 * then tags without a partner become words again, and only then is the result put together, with
 * the open colours on a stack.
 */
#include "engine/text/markup.h"

#include <unicode/ustring.h>

namespace engine {

namespace {

constexpr std::string_view Open = "<color=", Close = "</color>", Inline = "<q=";

struct Piece {
  enum { Words, Opening, Closing, Inlay } kind = Words;
  std::string_view text;  // including its tag
  Colour colour;
  Picture picture;
};

// The tag at the beginning of the text, if there is one.
std::optional<Piece> tagAt(std::string_view text) {
  if (text.starts_with(Close)) return Piece{Piece::Closing, Close};
  const size_t end = text.find('>');
  if (end == text.npos) return {};
  const std::string_view whole = text.substr(0, end + 1);
  // In "<color=red>" the end is at 10 and the beginning takes 7 characters, so the value is the 3
  // characters "red".
  const auto value = [&](std::string_view before) { return whole.substr(before.size(), end - before.size()); };
  if (text.starts_with(Open)) {
    const auto colour = parseColour(value(Open));
    if (colour) return Piece{Piece::Opening, whole, *colour};
  } else if (text.starts_with(Inline)) {
    const std::string name(value(Inline));
    Piece inlay{Piece::Inlay, whole};
    if (readValue(name.find('/') == name.npos ? "text/" + name : name, inlay.picture)) return inlay;
  }
  return {};
}

std::vector<Piece> split(std::string_view text) {
  std::vector<Piece> pieces;
  size_t begin = 0;
  for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at)) {
    const auto tag = tagAt(text.substr(at));
    if (!tag) {
      // This "<" stays part of the current words, and the search goes on behind it.
      ++at;
      continue;
    }
    pieces.push_back({Piece::Words, text.substr(begin, at - begin)});
    pieces.push_back(*tag);
    begin = at += tag->text.size();
  }
  pieces.push_back({Piece::Words, text.substr(begin)});
  return pieces;
}

void dropHalves(std::vector<Piece>& pieces) {  // turns tags without a partner into plain text
  std::vector<Piece*> open;
  for (Piece& piece : pieces) {
    // The pointers stay valid because the vector doesn't grow in here.
    if (piece.kind == Piece::Opening) open.push_back(&piece);
    if (piece.kind != Piece::Closing) continue;
    if (open.empty()) {
      // The piece's text still holds the tag, so a change of kind is enough to show it.
      piece.kind = Piece::Words;
    } else {
      open.pop_back();
    }
  }
  // A closing tag takes the latest open one, so in "<color=red><color=blue>x</color>" the red tag
  // is left over.
  for (Piece* piece : open) piece->kind = Piece::Words;
}

}  // namespace

std::u16string decode(std::string_view utf8) {
  std::u16string text(utf8.size(), u'\0');  // UTF-16 never has more units
  int32_t length = 0;
  UErrorCode error = U_ZERO_ERROR;
  u_strFromUTF8WithSub(text.data(), int32_t(text.size()), &length, utf8.data(), int32_t(utf8.size()), 0xFFFD, nullptr,
                       &error);
  text.resize(size_t(length));
  return text;
}

Marked readMarkup(std::string_view text) {
  std::vector<Piece> pieces = split(text);
  dropHalves(pieces);
  Marked marked;
  std::vector<Colour> colours;
  const auto tint = [&] {
    // "a<color=red>b</color>c" gives red from 1 and no colour from 2.
    marked.tints.push_back({marked.text.size(), colours.empty() ? std::nullopt : std::optional(colours.back())});
  };
  for (const Piece& piece : pieces) {
    switch (piece.kind) {
      case Piece::Words:
        marked.text += decode(piece.text);
        break;
      case Piece::Opening:
        colours.push_back(piece.colour);
        tint();
        break;
      case Piece::Closing:
        // There is always a colour to remove, since dropHalves() left only closing tags with a
        // partner before them.
        colours.pop_back();
        tint();
        break;
      case Piece::Inlay:
        // Pictures are listed in text order, and shape() counts on that.
        marked.pictures.push_back({marked.text.size(), piece.picture});
        marked.text += u'\uFFFC';
    }
  }
  return marked;
}

}  // namespace engine
