/*
 * Loads a player's numbers as they are needed, brings them up to the present and writes back what
 * has changed. The constructor comes first: it begins a new day if the clock has reached one, adds
 * the sparks that have grown, and saves. Rules then work on the numbers in memory through
 * operator[], give(), pay() and the like, which also collect rewards and costs for the answer. A
 * later save() stores the differences between each number's current and saved value.
 */
#include "server/player.h"

#include "game/tables/constants.h"
#include "game/tables/gift.h"
#include "game/tables/item.h"
#include "game/tables/stats.h"
#include "server/drops.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

namespace {

constexpr int64_t Most = 2147483647;  // the game uses 32-bit numbers
constexpr int64_t SparkSeconds = Constant::VitalityRecoveryDuration;

bool differs(const std::pair<const int64_t, Number>& entry) { return entry.second.now != entry.second.saved; }

int32_t shortageOf(int item) {
  switch (item) {
    case Diamonds:
      return NotEnoughDiamond;
    case Gold:
      return NotEnoughCoin;
    case Sparks:
      return NotEnoughPower;
    case SmallKey:
    case LargeKey:
      return NotEnoughKeys;
    default:
      return NotEnoughGoods;
  }
}

int mostAdverts(Advert place) {
  switch (place) {
    case Advert::Stall:
      return 2;
    case Advert::Sparks:
    case Advert::Revive:
      return 3;
    case Advert::SmallBox:  // these are limited by waiting time instead
    case Advert::LargeBox:
    case Advert::GoldRunRevive:
      return 999;
    default:
      return 1;
  }
}

constexpr int64_t LongAway = 7, Far = 30;  // days since the last visit; a corrected clock looks the same

// After a long gap, letters go on as if only a day had passed; after a very long one, month cards do, too.
void bridge(Player& player, int64_t last, int64_t today) {
  // Unclaimed letters from the last visit's day and the 30 days before it begin anew at the
  // present time. Older ones stay as they are.
  player.server.database.run("UPDATE mail SET begins = ? WHERE player = ? AND claimed = 0 AND begins BETWEEN ? AND ?",
                             player.time, player.id, (last - Far) * ADay, (last + 1) * ADay);
  if (today - last > Far) moveCards(player, last, today - 1);
}

void beginDay(Player& player, int64_t today) {
  Database& database = player.server.database;
  // The days come in ascending order, so the last assignment leaves the latest one before today.
  // The constructor has already marked the day just left as seen.
  int64_t last = 0;  // the player's last visit before today
  bool isNewWeek = true;
  for (const auto& [day, seen] : player.all(Seen)) {
    // Merely reading a number creates an entry of 0. The constructor has just asked for today's,
    // which would otherwise make every week look like an old one.
    if (!seen.now) continue;
    if (day < today) last = day;
    if (weekOf(day) == weekOf(today)) isNewWeek = false;
  }
  endFirstWeek(player);
  // This changes only the database. A kind that was read before keeps its old values in memory, so
  // numbers of a day or week should not be read in the constructor before this point.
  database.run("DELETE FROM number WHERE player = ? AND lasts = ?", player.id, int64_t(Lasts::Day));
  if (isNewWeek) database.run("DELETE FROM number WHERE player = ? AND lasts = ?", player.id, int64_t(Lasts::Week));
  // Answers to orders stay, since they keep an order from paying twice. After a gap of more than
  // 30 days nothing is deleted: if the clock has jumped, a recent answer only looks old.
  if (today - last <= Far) {
    database.run("DELETE FROM answered WHERE player = ? AND at < ? AND name NOT LIKE 'order %'", player.id,
                 player.time - Far * ADay);  // by now the game has sent everything again
  }
  if (today - last >= LongAway) writeAfterAbsence(player);
  player[Today] = today;
  ++player[Days];
  // Counting before the deletions would load the old day's and week's totals and carry them over.
  player.count(Deed::Visit);
  planDrops(player);
}

}  // namespace

void refuse(int32_t code) { throw Refusal{code}; }

void need(bool holds, int32_t otherwise) {
  if (!holds) refuse(otherwise);
}

Player::Player(Server& server, int64_t id) : server(server), id(id), time(server.now()) {
  Player& player = *this;
  if (player[Created] == 0) {
    born = true;
    player[Created] = time;
    player[Level] = player[Chapter] = 1;
    player[Item(Gold)] = 100;
    player[LastRow] = 10000;  // lower numbers are items: their row id is the item's id
  }

  const int64_t today = dayOf(time);
  // If the clock goes from day 100 to 99 and back, day 100 is already marked as seen and doesn't
  // begin again, so its daily limits aren't renewed by that return.
  if (player[Today] != today) {
    const int64_t last = player[Today];
    player[Seen(last)] = 1;
    if (!player[Seen(today)]) beginDay(*this, today);
    // A new player has no last day, only 0, and needs no bridge.
    if (last != 0 && today - last >= LongAway) bridge(*this, last, today);
    player[Today] = today;
  }

  // A new player's sparks seem to have grown since 1970, so they are full.
  const int64_t since = player[SparksSince], until = time - time % SparkSeconds;
  // This is negative if gifts have raised the sparks above the limit; they are then left alone.
  const int64_t room = mostSparks(player) - player[Item(Sparks)];
  if (room > 0 && until != since) {
    // From 1200 to 4800 are 3600 seconds, which give 3 sparks, or fewer if there is less room.
    player[Item(Sparks)] += std::min(grown(SparksPaid, since, until, true) / SparkSeconds, room);
  }
  player[SparksSince] = until;  // even if they are full
  // From here on, changed() tells only what the request itself changes.
  save();
}

// Reads all ids of a name at once, and only once per request. The map keeps a view of the name's
// text, so that text must outlive the player.
Player::Kind& Player::kind(const Name& name) {
  const auto [place, first] = kinds_.try_emplace(name.text, Kind{name.lasts, {}});
  if (first) {
    Rows rows = server.database.read("SELECT id, value FROM number WHERE player = ? AND name = ?", id, name.text);
    while (rows.next()) place->second.numbers[rows.number(0)] = {rows.number(1), rows.number(1)};
  }
  return place->second;
}

// References stay valid while other numbers are added, because a std::map doesn't move its
// entries; pay() and watch() rely on this.
int64_t& Player::operator[](Key key) { return kind(key.name).numbers[key.id].now; }

bool Player::changed(const Name& name) const {
  const auto known = kinds_.find(name.text);
  return known != kinds_.end() && std::any_of(known->second.numbers.begin(), known->second.numbers.end(), differs);
}

bool Player::changed() const {
  return std::any_of(kinds_.begin(), kinds_.end(), [](const auto& kind) {
    const Numbers& numbers = kind.second.numbers;
    return std::any_of(numbers.begin(), numbers.end(), differs);
  });
}

void Player::save() {
  // Saving would put back rows of a player who has just been deleted.
  if (gone) return;
  for (auto& [name, kind] : kinds_) {
    for (auto& [number, value] : kind.numbers) {
      if (value.now == value.saved) continue;
      if (value.now == 0) {
        server.database.run("DELETE FROM number WHERE player = ? AND name = ? AND id = ?", id, name, number);
      } else {
        server.database.run("INSERT OR REPLACE INTO number (player, name, id, lasts, value) VALUES (?, ?, ?, ?, ?)", id,
                            name, number, int64_t(kind.lasts), value.now);
      }
      value.saved = value.now;
    }
  }
}

void Player::give(int item, int64_t count) { credit(item, count, rewards); }

void Player::give(const IntGroups& all) {
  for (const auto& reward : all) give(reward[0], reward[1]);
}

void Player::credit(int item, int64_t count, std::vector<Count>& list) {
  Player& player = *this;
  const ItemRow* row = CsvAssistant::GetItemCsv().GetRowByKey(item);
  // Unknown items and counts of 0 or less are passed over without a refusal.
  if (!row || count <= 0) return;
  if (row->useable == 1) {  // a pack: gives its contents instead
    const RandomGiftRow* pack = CsvAssistant::GetRandomGiftCsv().GetRowByKey(item);
    // Each pack is drawn separately, and what it contains may itself be a pack. The list gets the
    // contents, not the pack.
    for (; pack && count > 0; --count) {
      const Count drawn = draw(server.dice, pack->reward);
      credit(drawn.item, drawn.count, list);
    }
    return;
  }
  list.push_back({item, count});
  if (row->type == 1) {
    for (; count > 0; --count) {
      // Each piece gets its own row, even if several are alike. As LastRow starts at 10000, the
      // first is 10001.
      const int64_t row = ++player[LastRow];
      player[Piece(row)] = item;
      player[PieceLevel(row)] = 1;
    }
  } else if (item == Experience) {
    player[Exp] += count;
    const LevelCsv& levels = CsvAssistant::GetLevelCsv();
    // One gift can raise several levels: if levels 1 and 2 need 100 and 200, 350 points lead to
    // level 3 with 50 left. At the last level, points just collect. The level is read anew each
    // time, as a level's rewards may contain experience.
    while (true) {
      const LevelRow* level = levels.GetRowByKey(int(player[Level]));
      if (!level || player[Exp] < level->exp || !levels.GetRowByKey(level->id + 1)) break;
      player[Exp] -= level->exp;
      ++player[Level];
      for (const auto& reward : level->Rewards) credit(reward[0], reward[1], levelRewards);
    }
  } else {
    int64_t& owned = player[Item(item)];
    owned = std::min(owned + count, Most);
  }
}

void Player::pay(int item, int64_t count) {
  int64_t& owned = (*this)[Item(item)];
  // A negative count is refused, since subtracting it would add to the amount.
  need(count >= 0 && owned >= count, shortageOf(item));
  owned -= count;
  costs[item] += count;
  if (item == Gold) this->count(Deed::GoldSpent, count);
  if (item == Diamonds) this->count(Deed::DiamondsSpent, count);
}

void Player::watch(Advert place) {
  int64_t& watched = (*this)[Adverts(int(place))];
  need(watched < mostAdverts(place));
  ++watched;
}

int64_t Player::grown(const Name& paid, int64_t since, int64_t until, bool pays) {
  int64_t seconds = 0;
  // Looks at the day of `until` and the one before. From 18:00 to 06:00, each gives 6 hours, 12 in
  // all. If today has paid until 11:00 and the clock is put back to 10:00, today gives nothing.
  for (const int64_t day : {dayOf(until), dayOf(until) - 1}) {
    const int64_t from = std::max({since, day * ADay, (*this)[paid(day)]}), to = std::min(until, (day + 1) * ADay);
    if (to <= from) continue;
    if (pays) (*this)[paid(day)] = to;
    seconds += to - from;
  }
  return seconds;
}

void Player::count(Deed deed, int64_t times) {
  for (const Name* name : {&Done, &DoneThisWeek, &DoneToday}) (*this)[(*name)(int(deed))] += times;
}

}  // namespace server
