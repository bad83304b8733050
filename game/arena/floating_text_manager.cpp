/*
 * Keeps the numbers on show in a list ordered by age. CreateFloatingText settles place, colour,
 * glyphs and badge once, so a later change of the usual hit leaves numbers already on show as they
 * are. Step ages them and drops the expired ones. Draw changes no entry: it derives size, rise and
 * alpha from the age and hands all visible cells to the sheets together.
 */
#include "game/arena/floating_text_manager.h"

#include <algorithm>

#include "game/arena/layers.h"
#include "game/tables/stats.h"

namespace game {

namespace {

constexpr size_t Most = 1000;
constexpr float Duration = 0.63f, Rise = 0.8f, Spread = 1;  // seconds; units
// Fading is a share of the whole life, not seconds: the last 35 %, about 0.22 s.
constexpr float StartSize = 0.75f, FullSize = 1, Fading = 0.35f;
constexpr float Glyph = 0.32f;  // from one to the next
constexpr float FontSheet = 0, BadgeSheet = 1;

int badgeOf(FloatingTextType type) {
  switch (type) {
    case FloatingTextType::DamageCrit:
      return 0;
    case FloatingTextType::DamageSuperCrit:
      return 1;
    case FloatingTextType::DamageSecKill:
      return 2;
    default:
      return -1;
  }
}

}  // namespace

FloatingTextManager::FloatingTextManager() {
  sheets_.of("Game/UI/FloatingFont");
  sheets_.of("Game/UI/FloatingBadge");
  // The ranks keep the table's order, and GetDamageRankColor needs it to be ascending.
  for (const ColorDamageRow& row : CsvAssistant::GetColorDamageCsv().GetTable()) {
    if (row.damageRate > 0) colorRank_.push_back({row.damageRate, parseColour(row.colorNum).value_or(Colour{})});
  }
}

// The lowest rank that covers the damage, else the highest.
Colour FloatingTextManager::GetDamageRankColor(int damage) const {
  // With ranks 1 and 3 and a usual hit of 50, a damage of 120 is above 50 but within 150, so it
  // takes the second colour. The product is 64 bits wide because it can exceed an int.
  const auto reached = std::ranges::find_if(
      colorRank_, [&](const Rank& rank) { return int64_t(rank.rate) * defaultDamageNumber_ >= damage; });
  if (colorRank_.empty()) return {};
  return reached == colorRank_.end() ? colorRank_.back().colour : reached->colour;
}

Colour FloatingTextManager::GetFloatingTextColor(int damage) const {
  constexpr Colour red{1, 0.258f, 0.223f, 1}, yellow{1, 0.698f, 0.164f, 1};
  const int64_t usual = defaultDamageNumber_;
  return damage > 5 * usual ? red : damage > 2 * usual ? yellow : Colour{};
}

FloatingTextManager::Glyphs FloatingTextManager::GlyphsOf(int number) {
  constexpr int8_t Thousands = 10;
  Glyphs glyphs;
  // The cap leaves at most three digits plus the sign for thousands, which just fill the four
  // places. 12345 becomes 10, 2, 1; 9999 keeps its four digits; 0 and below give no glyphs.
  number = std::min(number, 999999);
  if (number >= 10000) glyphs.all[size_t(glyphs.count++)] = Thousands, number /= 1000;
  for (; number > 0; number /= 10) glyphs.all[size_t(glyphs.count++)] = int8_t(number % 10);
  return glyphs;
}

void FloatingTextManager::CreateFloatingText(vec2 position, int value, FloatingTextType type) {
  if (type == FloatingTextType::Shield || texts_.size() == Most) return;
  const vec2 beside(chance_.range(-Spread, Spread), chance_.range(-Spread, Spread));
  const Colour green{0, 1, 0, 1};
  const bool heals = type == FloatingTextType::Healing;
  texts_.push_back({.at = position + beside,
                    .height = heals ? Layers::Healing : Layers::Numbers,
                    .age = 0,
                    .colour = heals ? green : GetDamageRankColor(value),
                    .glyphs = type == FloatingTextType::DamageSecKill ? Glyphs{} : GlyphsOf(value),
                    .badge = badgeOf(type)});
}

void FloatingTextManager::Step(float dt) {
  for (Text& text : texts_) text.age += dt;
  // New numbers join at the end, so the expired ones all stand before the first live one.
  const auto alive = std::ranges::find_if(texts_, [](const Text& text) { return text.age < Duration; });
  texts_.erase(texts_.begin(), alive);
}

void FloatingTextManager::Draw(vec2 middle, vec2 half) {
  seen_.clear();
  bool heals = false;  // otherwise all have the same height
  for (const Text& text : texts_) {
    const vec2 from = glm::abs(text.at - middle);
    if (from.x > half.x + 2 || from.y > half.y + 2) continue;
    heals |= text.height == Layers::Healing;
    // up runs from 0 to 1 in the first half of the life, down in the second. At three quarters
    // they are 1 and 0.5: the size is 0.875 and the rise complete.
    const float done = text.age / Duration, up = std::min(done * 2, 1.f), down = std::max(done * 2 - 1, 0.f);
    const float size = StartSize + (FullSize - StartSize) * (up - down);
    const vec2 at = text.at + vec2(0, Rise * up);
    const float alpha = std::min((1 - done) / Fading, 1.f);
    // The badge goes in before the glyphs, which share its height, so that it lies behind them.
    if (text.badge >= 0) {
      seen_.push_back({.at = {at.x, text.height, at.y},
                       .size = vec2(size),
                       .sheet = BadgeSheet,
                       .current = float(text.badge),
                       .colour = {1, 1, 1, alpha}});
    }
    Colour colour = text.colour;
    colour.a = alpha;
    for (int i = 0; i < text.glyphs.count; ++i) {
      // Glyph 0 is the last digit and goes furthest right; the offsets are centred on the
      // position.
      const float right = Glyph * size * (float(text.glyphs.count - 1) / 2 - float(i));
      seen_.push_back({.at = {at.x + right, text.height, at.y},
                       .size = vec2(size),
                       .sheet = FontSheet,
                       .current = float(text.glyphs.all[size_t(i)]),
                       .colour = colour});
    }
  }
  if (heals) sortByHeight(seen_);
  sheets_.draw(seen_);
}

}  // namespace game
