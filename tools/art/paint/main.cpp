// Paints the game's pictures from the recipes in content/art, on all cores.
//
//   art ICONS                        updates build/content
//   art ICONS show PATH [PICTURE]    then paints everything at PATH ("Atlas/uicommon", "Game/Monster") on one sheet
//
// A picture is painted again when its recipe, the icon packages or the sources in tools/art have changed:
// build/content/pictures stores a hash of all three for each picture.
#include <fmt/format.h>
#include <png.h>

#include <atomic>
#include <cstdio>
#include <deque>
#include <fstream>
#include <map>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "engine/base/files.h"
#include "tools/art/atlas.h"
#include "tools/art/paint/icons.h"
#include "tools/art/paint/painter.h"
#include "tools/art/paint/show.h"
#include "tools/art/recipe.h"

namespace fs = std::filesystem;
using namespace art;

namespace {

// Relative to the project's root, where the program has to run.
const fs::path output = "build/content", memory = output / "pictures";

// Returns the last exception, if there was one; then some jobs haven't run.
template <class Job>
std::exception_ptr parallel(size_t count, Job job) {
  // Hands out the jobs: each thread takes the next number, so slow jobs don't hold up the others.
  std::atomic<size_t> next = 0;
  std::exception_ptr fault;
  std::mutex guard;
  auto work = [&] {
    for (size_t i; (i = next++) < count;) try {
        job(i);
      } catch (...) {
        const std::lock_guard lock(guard);
        fault = std::current_exception();
        // Lets all threads find no more jobs. Those already running still finish.
        next = count;
      }
  };
  {
    // The end of this block joins the threads. Only then may the fault be read without the lock.
    std::vector<std::jthread> workers;
    // hardware_concurrency() may return 0 if it doesn't know.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) workers.emplace_back(work);
  }
  return fault;
}

std::string png(const Picture& picture) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = unsigned(picture.width);
  image.height = unsigned(picture.height);
  image.format = PNG_FORMAT_BGRA;
  image.flags = PNG_IMAGE_FLAG_FAST;  // speed matters more than size: a first start waits for these files
  // An upper bound for the buffer. Writing replaces it by the true size, to which the bytes are
  // then cut.
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, picture.pixels.data(), 0, nullptr))
    throw std::runtime_error(image.message);
  bytes.resize(size);
  return bytes;
}

template <size_t Count>
std::array<int, Count> integers(pugi::xml_node node, const char* name) {
  // What the attribute lacks stays 0: "8 8" read as four numbers gives 8, 8, 0, 0, and a missing
  // border means no nine-slice.
  std::array<int, Count> found{};
  std::istringstream text(node.attribute(name).value());
  for (int& v : found) text >> v;
  return found;
}

// A product in progress: its sprites or frames, or its only drawing.
struct Work {
  // Points into the recipes, which must outlive the work.
  const Product* product;
  std::vector<pugi::xml_node> drawings;
  std::vector<Picture> painted;
  // Drawings not yet painted. Whoever brings this to 0 writes the product.
  std::atomic<size_t> missing;

  explicit Work(const Product& of) : product(&of) {
    // A picture is its own drawing; other products have one drawing in each child.
    if (of.recipe.name() == std::string_view("picture"))
      drawings.push_back(of.recipe);
    else
      drawings.assign(of.recipe.begin(), of.recipe.end());
    // Makes room beforehand, so that threads can fill different places without a lock.
    painted.resize(drawings.size());
    missing = drawings.size();
  }
};

Picture paintOne(const Work& work, pugi::xml_node drawing) try {
  // A drawing without a size takes that of its product, as the frames of a sheet may.
  const auto size = integers<2>(drawing.attribute("size") ? drawing : work.product->recipe, "size");
  if (size[0] <= 0 || size[1] <= 0) throw std::runtime_error("needs a size");
  return paint(drawing, size[0], size[1]);
} catch (const std::exception& fault) {
  // Adds the product and the drawing to the message, which alone wouldn't tell where the fault is.
  const std::string name = drawing.attribute("name").value();
  throw std::runtime_error(fmt::format("{} {}: {}", work.product->path, name, fault.what()));
}

Atlas sheetOf(const Work& work) {
  const pugi::xml_node recipe = work.product->recipe;
  const int columns = recipe.attribute("columns").as_int(4);  // as many rows as columns
  if (work.painted.size() > size_t(columns * columns))
    throw std::runtime_error(work.product->path + ": too many frames");
  // The first frame sets the size of all cells.
  const int width = work.painted[0].width, height = work.painted[0].height;
  Atlas sheet{Picture(columns * width, columns * height), {}};
  // Row by row: with 4 columns, frame 5 goes to column 1 of row 1, counted from 0.
  for (int i = 0; i < int(work.painted.size()); ++i)
    lay(work.painted[size_t(i)], sheet.page, i % columns * width, i / columns * height);
  // A frame 96 pixels wide is 2 world units wide at 48.
  const float unit = recipe.attribute("unit").as_float(48);  // pixels for each world unit
  sheet.list =
      fmt::format("{} {} {} {} {} {} {}\n", columns, columns, work.painted.size(), recipe.attribute("fps").as_float(1),
                  float(width) / unit, float(height) / unit, recipe.attribute("pivot").as_string("0.5 0.5"));
  return sheet;
}

Atlas atlasOf(Work& work) {
  std::vector<Sprite> sprites;
  for (size_t i = 0; i < work.painted.size(); ++i) {
    const pugi::xml_node drawing = work.drawings[i];
    // Moves the picture out, so the work can't be packed twice.
    Sprite sprite{drawing.attribute("name").value(), std::move(work.painted[i]), integers<4>(drawing, "border")};
    std::istringstream pivot(drawing.attribute("pivot").as_string("0.5 0.5"));
    pivot >> sprite.pivot[0] >> sprite.pivot[1];
    sprites.push_back(std::move(sprite));
  }
  return pack(sprites);
}

void write(Work& work) {
  const std::string_view kind = work.product->recipe.name();
  // A single picture has an empty list and therefore gets no .txt below.
  const Atlas made = kind == "picture" ? Atlas{std::move(work.painted[0]), {}}
                     : kind == "sheet" ? sheetOf(work)
                                       : atlasOf(work);
  const std::string path = (output / work.product->path).string();
  if (!engine::writeFile(path + ".png", png(made.page)) ||
      (!made.list.empty() && !engine::writeFile(path + ".txt", made.list)))
    throw std::runtime_error("can't write " + path);
  work.painted.clear();  // frees memory, since there are thousands
}

std::string sources() {
  // Sorted by path, because the order of a directory walk isn't fixed and would change the hash
  // without a change in the files.
  std::map<fs::path, std::string> files;
  for (const auto& entry : fs::recursive_directory_iterator("tools/art"))
    files[entry.path()] = engine::readFile(entry.path()).value_or("");
  std::string all;
  for (const auto& [path, text] : files) all += text;
  return all;
}

// The text of all tools is part of each hash, so one edited source repaints everything.
size_t hashOf(const Product& product, const std::string& tools) {
  std::ostringstream text;
  product.recipe.print(text, "", pugi::format_raw);
  return std::hash<std::string>()(text.str() + tools);
}

void bringUpToDate(const Recipes& recipes, const std::string& tools) {
  // The hashes of what is on disk, and those that the recipes ask for now.
  std::map<std::string, size_t> known, wanted;
  std::ifstream file(memory);
  // Pairs of path and hash, split at white space, so a path can't contain any. Without the file
  // nothing is known, and everything is painted.
  for (std::string path; file >> path;) file >> known[path];

  std::deque<Work> stale;
  for (const Product& product : recipes.products()) {
    const size_t hash = wanted[product.path] = hashOf(product, tools);
    // Also paints again what somebody has deleted.
    if (known[product.path] == hash && fs::exists(output / (product.path + ".png"))) continue;
    // Forgotten until it is written, so that a product that fails is tried again next time.
    known.erase(product.path);
    // A deque, since Work holds an atomic and can't be moved, and the jobs keep pointers to it.
    stale.emplace_back(product);
  }
  // Products whose recipe is gone lose their files and their entry.
  const size_t gone = std::erase_if(known, [&](const auto& old) {
    if (wanted.contains(old.first)) return false;
    for (const char* ending : {".png", ".txt"}) fs::remove(output / (old.first + ending));
    return true;
  });
  if (stale.empty() && gone == 0) return;

  // One job for each drawing and not for each product, so that a large atlas is spread over the
  // cores.
  std::vector<std::pair<Work*, size_t>> parts;
  for (Work& work : stale)
    for (size_t i = 0; i < work.drawings.size(); ++i) parts.push_back({&work, i});
  std::mutex guard;
  size_t done = 0;
  const std::exception_ptr fault = parallel(parts.size(), [&](size_t job) {
    auto [work, i] = parts[job];
    work->painted[i] = paintOne(*work, work->drawings[i]);
    // The count is atomic, so exactly one job sees 0, and by then the pictures of all others are
    // visible to it.
    const bool last = --work->missing == 0;
    // Before the lock, so that packing and compressing don't stop the other threads.
    if (last) write(*work);
    const std::lock_guard lock(guard);
    fmt::print("[{}/{}]\n", ++done, parts.size());  // tools/setup.sh reads this to show the progress
    if (!last) return;
    // Only now, after the files are written, does the product count as up to date.
    known[work->product->path] = wanted[work->product->path];
  });

  std::string remembered;
  for (const auto& [path, hash] : known) remembered += fmt::format("{} {}\n", path, hash);
  // Saved even after a fault, before it is thrown on, so the next run starts from what was
  // finished.
  engine::writeFile(memory, remembered);
  if (fault) std::rethrow_exception(fault);
}

}  // namespace

int main(int count, char** words) try {
  // Sends each line at once even into a pipe, where progress would otherwise wait for a full
  // buffer.
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  // The program's name counts too: 2 words only update, 4 or 5 also show, and 3 would be "show"
  // without a path.
  if (count < 2 || count == 3 || (count > 3 && std::string_view(words[2]) != "show")) {
    throw std::runtime_error("tools/pictures [show PATH [PICTURE]]");
  }
  const fs::path icons = words[1];
  setIconFolder(icons);
  const Recipes recipes("content/art");
  // The path of the icon folder goes into each hash, so another folder repaints everything.
  bringUpToDate(recipes, icons.string() + sources());
  if (count > 3) {
    const std::string path = count > 4 ? words[4] : "build/shown.png";
    // Comes after the update, because the sheet is made from the files in build/content.
    engine::writeFile(path, png(show(output, words[3])));
    fmt::print("{}\n", path);
  }
} catch (const std::exception& fault) {
  fmt::print(stderr, "{}\n", fault.what());
  return 1;
}
