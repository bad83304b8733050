/*
 * Reads the source text of each registered table, runs the rule functions over the parsed rows and
 * gathers their complaints in one list. The constructor passes each table to read(), which keeps
 * its source and reading mistakes; run() then starts afresh, adds broken layouts and calls the
 * rules only if everything could be read. The rules call back into wrong(), missing() and has(),
 * which share found_ and the value cache with run(). The free functions at the end turn a cell
 * into texts, sizes or JSON objects, so that a rule can name a column instead of a C++ member.
 */
#include "tools/content/check.h"

#include "game/tables/csv_assistant.h"
#include "game/tables/csv_reader.h"

namespace content {

// `assets` is declared before project_ in the class, so assetsIn() still sees the full path before
// it is moved away. Swapping the two members would hand it a moved-from path.
Check::Check(std::filesystem::path project) : assets(assetsIn(project / "content")), project_(std::move(project)) {
  for (game::BasicCsv* table : game::CsvAssistant::all()) {
    read(*table, game::CsvReader::ReadCsvWithPath(sourceOf(table->name()), project_));
  }
}

// Clearing the complaints first keeps those about a former text from staying when a table is read
// twice. The new text shows up in found() only after the next run().
void Check::read(game::BasicCsv& table, std::string_view csv) {
  Read& read = read_[&table];
  read.complaints.clear();
  read.source = readSource(csv, table, read.complaints);
}

const std::vector<Complaint>& Check::run() {
  found_.clear();
  // read() may have replaced rows since the last run, so cached values could be out of date.
  values_.clear();
  for (const auto& [table, read] : read_) found_.insert(found_.end(), read.complaints.begin(), read.complaints.end());
  const std::vector<Complaint> unreadable = readLayouts(project_ / "content");
  found_.insert(found_.end(), unreadable.begin(), unreadable.end());
  // If a file can't be read, the other rules would only report follow-up mistakes and hide the cause.
  const auto isRead = [](const auto& one) { return !one.second.source.text.empty(); };
  if (unreadable.empty() && std::ranges::all_of(read_, isRead)) applyRules();
  std::stable_sort(found_.begin(), found_.end(), [](const Complaint& a, const Complaint& b) {
    return std::tie(a.file, a.line) < std::tie(b.file, b.line);
  });
  return found_;
}

void Check::applyRules() {
  checkForms(*this);
  checkLinks(*this);
  checkKeys(*this);
  checkBattle(*this);
  checkHome(*this);
  checkTexts(*this);
  checkPaths(*this);
  checkSources(*this, project_);
  checkMoves(*this, project_);
}

// The row is found by its address, so pass a reference into the table, never a copy: a copy
// matches no row and leaves no complaint. Index i also picks the line, so source.lines must run
// parallel to the rows.
void Check::wrong(const void* row, std::string column, std::string text) {
  for (const auto& [table, read] : read_) {
    for (size_t i = 0; i < table->size(); ++i) {
      if (table->row(i) != row) continue;
      found_.push_back({sourceOf(table->name()), read.source.lines[i], std::move(column), std::move(text)});
      return;
    }
  }
}

void Check::missing(const std::string& table, std::string text) {
  found_.push_back({sourceOf(table), 0, "", std::move(text)});
}

bool Check::has(std::string_view what, const std::string& name) {
  if (what == "Path") {
    // "UI/a/b" is looked up by "UI"; a name without a slash is looked up whole.
    const auto known = assets.known.find(name.substr(0, name.find('/')));
    return known == assets.known.end() || known->second(name);
  }
  // The first question about a table or column collects all its values, later ones in the same run
  // reuse the set. "Item" takes the first column, "Language.key" the column after the dot. Numbers
  // are kept as decimal text, so "7" is found but "07" isn't.
  const auto [values, fresh] = values_.try_emplace(std::string(what));
  if (fresh) {
    const size_t dot = what.find('.');
    const game::BasicCsv& table = tableNamed(what.substr(0, dot));
    const game::Column& column = dot == what.npos ? table.columns()[0] : columnNamed(table, what.substr(dot + 1));
    for (size_t i = 0; i < table.size(); ++i) {
      for (std::string& value : valuesIn(table.row(i), column)) values->second.insert(std::move(value));
    }
  }
  return values->second.contains(name);
}

const game::BasicCsv& tableNamed(std::string_view name) {
  if (const game::BasicCsv* table = game::CsvFunctions::GetCsv(name)) return *table;
  throw std::logic_error("no table " + std::string(name));
}

const game::Column* findColumn(const game::BasicCsv& table, std::string_view name) {
  for (const game::Column& column : table.columns()) {
    if (column.name == name) return &column;
  }
  return nullptr;
}

const game::Column& columnNamed(const game::BasicCsv& table, std::string_view name) {
  if (const game::Column* column = findColumn(table, name)) return *column;
  throw std::logic_error("no column " + table.name() + "." + std::string(name));
}

std::vector<std::string> valuesIn(const void* row, const game::Column& column, int place) {
  // column.place is a byte offset into the row struct, and column.cell must name the member's real
  // type, or the casts below read wrong memory.
  const void* member = static_cast<const char*>(row) + column.place;
  std::vector<std::string> values;
  // For the groups {5, 2} and {7, 1}, place 0 gives "5" and "7", and place 2 gives nothing. Floats
  // are rounded to whole numbers, as ids are compared as text.
  const auto add = [&](const auto& list) {
    for (size_t i = 0; i < list.size(); ++i) {
      if (place < 0 || size_t(place) == i) values.push_back(std::to_string(std::lround(list[i])));
    }
  };
  switch (column.cell) {
    case game::Cell::Int:
      values.push_back(std::to_string(*static_cast<const int*>(member)));
      break;
    case game::Cell::Text:
      values.push_back(*static_cast<const std::string*>(member));
      break;
    case game::Cell::Texts:
      values = *static_cast<const std::vector<std::string>*>(member);
      break;
    case game::Cell::Ints:
      add(*static_cast<const std::vector<int>*>(member));
      break;
    case game::Cell::Floats:
      add(*static_cast<const std::vector<float>*>(member));
      break;
    case game::Cell::IntGroups:
      for (const auto& group : *static_cast<const game::IntGroups*>(member)) add(group);
      break;
    case game::Cell::FloatGroups:
      for (const auto& group : *static_cast<const game::FloatGroups*>(member)) add(group);
      break;
    default:
      throw std::logic_error(std::string("no ids in column ") + column.name);
  }
  return values;
}

// The number of sizes is the number of entries: groups {1, 2} and {3} give 2 and 1, a plain list
// of three numbers gives 1, 1, 1.
std::vector<size_t> sizesIn(const void* row, const game::Column& column) {
  const void* member = static_cast<const char*>(row) + column.place;
  std::vector<size_t> sizes;
  if (column.cell == game::Cell::IntGroups) {
    for (const auto& group : *static_cast<const game::IntGroups*>(member)) sizes.push_back(group.size());
  } else if (column.cell == game::Cell::FloatGroups) {
    for (const auto& group : *static_cast<const game::FloatGroups*>(member)) sizes.push_back(group.size());
  } else {
    sizes.assign(valuesIn(row, column).size(), 1);
  }
  return sizes;
}

// The pointers lead into the row itself, so they last only until the table is read again. Any cell
// type but Object is taken for a list of objects, so call this for JSON columns only.
std::vector<const game::JsonObject*> objectsIn(const void* row, const game::Column& column) {
  const void* member = static_cast<const char*>(row) + column.place;
  if (column.cell == game::Cell::Object) return {static_cast<const game::JsonObject*>(member)};
  std::vector<const game::JsonObject*> objects;
  for (const auto& object : *static_cast<const std::vector<game::JsonObject>*>(member)) objects.push_back(&object);
  return objects;
}

}  // namespace content
