// The keys that JSON objects of a column need, by game/tables/choices.h and by the registered weapon classes.
#include "game/battle/weapons/weapon_base.h"
#include "game/tables/choices.h"
#include "game/tables/weapon.h"
#include "tools/content/check.h"

namespace content {

namespace {

using Choices = std::span<const game::Choice>;

// Ties a JSON column to the list of choices that explains it. The number under `by` selects one
// choice, whose keys the object then needs besides `by` itself.
const struct {
  const char *table, *column;
  std::string_view by;  // the key whose number decides which other keys are needed
  Choices choices;
} forms[] = {{"Entity", "ComponentParam", "Index", game::entityParts},
             {"Mission", "Goal", "Type", game::goals},
             {"Bullet", "Components", "Index", game::bulletParts},
             {"Bullet", "DeBuff", "Id", game::debuffs}};

// One JSON cell together with the place to blame for it. It holds only references, so it must not
// outlive the row.
struct Object {
  Check& check;
  const void* row;
  const char* column;
  const game::JsonObject& object;

  void wrong(const char* what, std::string_view name) {
    check.wrong(row, column, what + (" \"" + std::string(name)) + '"');
  }
  std::string_view keysOf(Choices choices, int number) {
    const auto found = std::ranges::find(choices, number, &game::Choice::number);
    // After the complaint, the empty text adds no keys to compare(). Keys meant for the unknown
    // choice are then reported as unread, unless another list knows them.
    if (found == choices.end()) return wrong("nobody knows what to do for", std::to_string(number)), "";
    return found->keys;
  }
  void compare(std::initializer_list<std::string_view> lists) {  // with the keys of everything that reads the object
    std::set<std::string_view> known;
    for (const std::string_view list : lists) {
      // Starts anew for each list. An opening bracket makes its key and all later keys of that
      // list optional, since a closing one doesn't switch back: in "Id [A B]", only Id is
      // required. Optional keys must therefore stand last.
      bool needed = true;
      for (std::string_view key : game::split(list, ' ')) {
        if (key.starts_with('[')) needed = false, key.remove_prefix(1);
        if (key.ends_with(']')) key.remove_suffix(1);
        known.insert(key);
        if (needed && !key.empty() && !object.has(key)) wrong("lacks", key);
      }
    }
    // The other direction finds keys that none of the lists mention. A misspelled required key is
    // thus reported twice, once as lacking and once as unread.
    for (const auto& member : object.members()) {
      if (!known.contains(member.name)) wrong("nobody reads", member.name);
    }
  }
};

}  // namespace

void checkKeys(Check& check) {
  for (const auto& form : forms) {
    const game::BasicCsv& table = tableNamed(form.table);
    for (size_t i = 0; i < table.size(); ++i) {
      for (const game::JsonObject* cell : objectsIn(table.row(i), columnNamed(table, form.column))) {
        Object object{check, table.row(i), form.column, *cell};
        object.compare({form.by, object.keysOf(form.choices, cell->whole(form.by))});
      }
    }
  }
  for (const game::BulletRow& row : game::CsvAssistant::GetBulletCsv().GetTable()) {
    const game::JsonObject& after = row.DestroyCreateBulletParams;
    // An empty object is allowed and needs none of the keys below.
    if (after.empty()) continue;
    Object object{check, &row, "DestroyCreateBulletParams", after};
    // Both launchers read the same object, so a key is known if either of them lists it, and
    // required if either needs it.
    object.compare({"Id MainLauncherId [SubLauncherId Trajectory]",
                    object.keysOf(game::launchers, after.whole("MainLauncherId")),
                    object.keysOf(game::launchers, after.whole("SubLauncherId"))});
  }
  for (const game::WeaponRow& row : game::CsvAssistant::GetWeaponCsv().GetTable()) {
    const auto* weapon = game::ClassHelper::Find<game::WeaponBase>(row.weapon_class_id);
    if (!weapon) check.wrong(&row, "weapon_class_id", "there is no such class");
    Object object{check, &row, "Params", row.Params};
    // The object must suit both launchers and the weapon class at once. Without a class, the empty
    // list adds no needs, and the launchers' keys are still compared.
    object.compare({object.keysOf(game::launchers, row.MainParamCreatorID),
                    object.keysOf(game::launchers, row.SubParamCreatorID), weapon ? weapon->needs : ""});
  }
}

}  // namespace content
