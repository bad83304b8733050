// Makes the game's pictures from the recipes in content/art, as many at a time as there are cores.
//
//   art ICONS                        brings build/content up to date
//   art ICONS show PATH [PICTURE]    then paints what lies at PATH ("Atlas/uicommon", "Game/Monster") on one sheet
//
// A picture is made again when its recipe, the icon packages or the sources in tools/art have changed:
// build/content/pictures remembers a hash of all three for each.
#include <fmt/format.h>
#include <png.h>

#include <atomic>
#include <cstdio>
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

const fs::path made = "build/content", memory = made / "pictures";

template <class Job>
void parallel(size_t count, Job job) {
  std::atomic<size_t> next = 0;
  std::exception_ptr fault;
  std::mutex guard;
  auto work = [&] {
    for (size_t i; (i = next++) < count;) try {
        job(i);
      } catch (...) {
        const std::lock_guard lock(guard);
        fault = std::current_exception();
        next = count;
      }
  };
  {
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) workers.emplace_back(work);
  }
  if (fault) std::rethrow_exception(fault);
}

std::string png(const Picture& picture) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = unsigned(picture.width);
  image.height = unsigned(picture.height);
  image.format = PNG_FORMAT_BGRA;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string bytes(size, '\0');
  if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, picture.pixels.data(), 0, nullptr))
    throw std::runtime_error(image.message);
  bytes.resize(size);
  return bytes;
}

template <size_t Count>
std::array<int, Count> integers(pugi::xml_node node, const char* name) {
  std::array<int, Count> found{};
  std::istringstream text(node.attribute(name).value());
  for (int& v : found) text >> v;
  return found;
}

// One picture to paint: a sprite, a frame or a picture by itself.
struct Job {
  size_t product;
  pugi::xml_node drawing;
  std::array<int, 2> size;
  Picture result;
};

void jobsOf(const Product& product, size_t index, std::vector<Job>& jobs) {
  const bool alone = product.recipe.name() == std::string_view("picture");
  const auto common = integers<2>(product.recipe, "size");
  auto add = [&](pugi::xml_node drawing) {
    const auto size = drawing.attribute("size") ? integers<2>(drawing, "size") : common;
    if (size[0] <= 0 || size[1] <= 0)
      throw std::runtime_error(fmt::format("{}/{} needs a size", product.path, drawing.attribute("name").value()));
    jobs.push_back({index, drawing, size, {}});
  };
  if (alone)
    add(product.recipe);
  else
    for (pugi::xml_node drawing : product.recipe.children()) add(drawing);
}

void write(const Product& product, std::span<Job> parts) {
  const std::string_view kind = product.recipe.name();
  Picture page;
  std::string list;
  if (kind == "picture") {
    page = std::move(parts[0].result);
  } else if (kind == "sheet") {
    const int columns = product.recipe.attribute("columns").as_int(4);  // and as many rows
    if (int(parts.size()) > columns * columns) throw std::runtime_error(product.path + " has too many frames");
    const auto [width, height] = parts[0].size;
    page = Picture(columns * width, columns * height);
    for (int i = 0; Job & part : parts) lay(part.result, page, i % columns * width, i / columns * height), ++i;
    const float unit = product.recipe.attribute("unit").as_float(48);  // pixels of a world unit
    list = fmt::format("{} {} {} {} {} {} {}\n", columns, columns, parts.size(),
                       product.recipe.attribute("fps").as_float(1), float(width) / unit, float(height) / unit,
                       product.recipe.attribute("pivot").as_string("0.5 0.5"));
  } else {
    std::vector<Sprite> sprites;
    for (Job& part : parts) {
      Sprite sprite{part.drawing.attribute("name").value(), std::move(part.result),
                    integers<4>(part.drawing, "border")};
      if (part.drawing.attribute("pivot")) {
        std::istringstream text(part.drawing.attribute("pivot").value());
        text >> sprite.pivot[0] >> sprite.pivot[1];
      }
      sprites.push_back(std::move(sprite));
    }
    Atlas atlas = pack(sprites);
    page = std::move(atlas.page);
    list = std::move(atlas.list);
  }
  const fs::path path = made / product.path;
  if (!engine::writeFile(path.string() + ".png", png(page)) ||
      (!list.empty() && !engine::writeFile(path.string() + ".txt", list)))
    throw std::runtime_error("can't write " + path.string());
}

std::string sources() {
  std::map<fs::path, std::string> files;
  for (const auto& entry : fs::recursive_directory_iterator("tools/art"))
    files[entry.path()] = engine::readFile(entry.path()).value_or("");
  std::string all;
  for (const auto& [path, text] : files) all += text;
  return all;
}

size_t hashOf(const Product& product, const std::string& tools) {
  std::ostringstream text;
  product.recipe.print(text, "", pugi::format_raw);
  return std::hash<std::string>()(text.str() + tools);
}

void bringUpToDate(const Recipes& recipes, const std::string& tools) {
  std::map<std::string, size_t> hashes;
  std::ifstream known(memory);
  for (std::string path; known >> path;) known >> hashes[path];

  std::vector<size_t> stale;
  std::map<std::string, size_t> now;
  for (size_t i = 0; i < recipes.products().size(); ++i) {
    const Product& product = recipes.products()[i];
    const size_t hash = now[product.path] = hashOf(product, tools);
    const auto old = hashes.find(product.path);
    if (old == hashes.end() || old->second != hash || !fs::exists(made / (product.path + ".png"))) stale.push_back(i);
  }
  for (const auto& [path, hash] : hashes)
    if (!now.contains(path))
      for (const char* ending : {".png", ".txt"}) fs::remove(made / (path + ending));
  if (stale.empty() && hashes.size() == now.size()) return;

  fmt::print(stderr, "Painting {} of {} pictures ...\n", stale.size(), recipes.products().size());
  std::vector<Job> jobs;
  std::vector<size_t> first;
  for (size_t i : stale) first.push_back(jobs.size()), jobsOf(recipes.products()[i], i, jobs);
  first.push_back(jobs.size());
  parallel(jobs.size(), [&](size_t i) {
    Job& job = jobs[i];
    try {
      job.result = paint(job.drawing, job.size[0], job.size[1]);
    } catch (const std::exception& fault) {
      throw std::runtime_error(fmt::format("{}/{}: {}", recipes.products()[job.product].path,
                                           job.drawing.attribute("name").value(), fault.what()));
    }
  });
  parallel(stale.size(), [&](size_t i) {
    write(recipes.products()[stale[i]], std::span(jobs).subspan(first[i], first[i + 1] - first[i]));
  });

  std::string remembered;
  for (const auto& [path, hash] : now) remembered += fmt::format("{} {}\n", path, hash);
  engine::writeFile(memory, remembered);
}

}  // namespace

int main(int count, char** words) try {
  if (count < 2) throw std::runtime_error("art ICONS [show PATH [PICTURE]]");
  const fs::path icons = words[1];
  setIconFolder(icons);
  const Recipes recipes("content/art");
  bringUpToDate(recipes, icons.string() + sources());
  if (count > 3) {
    const std::string path = count > 4 ? words[4] : "build/shown.png";
    engine::writeFile(path, png(show(made, words[3])));
    fmt::print("{}\n", path);
  }
} catch (const std::exception& fault) {
  fmt::print(stderr, "{}\n", fault.what());
  return 1;
}
