#include "engine/render/picture.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <climits>
#include <optional>

#include "engine/app/beat.h"
#include "engine/app/run.h"
#include "engine/app/script.h"
#include "engine/app/window.h"
#include "engine/base/log.h"
#include "engine/render/arena.h"
#include "engine/render/margins.h"
#include "engine/render/painter.h"
#include "engine/render/panels.h"
#include "engine/ui/canvas.h"

namespace engine {

Calls<> onPicture;

namespace {

SDL_GLContext context = nullptr;
bool uncovered = false;  // the window may have lost its contents, or its margins have changed
int widest = INT_MAX;    // pixels

struct Ui {  // never destroyed, since its buffers are on the graphics card
  Panels panels;
  Margins margins;
  Stream stream;
  uint64_t state = 0, sent = 0;  // changes whenever something looks different; `sent`: the state on the graphics card
  std::vector<Vertex> before;
  int lasts = 1;  // how many frames the last change is good for
};
Ui& ui() {
  static Ui& only = *new Ui;
  return only;
}

uint32_t prepare() {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  return SDL_WINDOW_OPENGL;
}

int watch(void*, SDL_Event* event) {
  uncovered |= event->type == SDL_WINDOWEVENT;
  return 0;
}

void open(SDL_Window* window) {
  uncovered = true;
  if (context) return void(SDL_GL_MakeCurrent(window, context));
  context = SDL_GL_CreateContext(window);
  if (!context) return log(Severity::Error, std::string("nothing can be drawn: ") + SDL_GetError());
  SDL_GL_SetSwapInterval(1);
  SDL_AddEventWatch(watch, nullptr);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  buildPrograms();
}

// How many frames one picture can stay. More than one if nothing was added or removed, no colour changed visibly, and
// everything moved by a few units at most.
int lasting(const std::vector<Vertex>& before, const std::vector<Vertex>& after) {
  constexpr float drift = 3;
  constexpr int shade = 8, most = 3;
  float way = drift / most;
  const bool isCalm = std::ranges::equal(before, after, [&](const Vertex& a, const Vertex& b) {
    way = std::max({way, std::abs(b.at.x - a.at.x), std::abs(b.at.y - a.at.y)});
    bool isNear = (way <= drift / 2) & (a.on == b.on) & (a.second == b.second);
    for (const int from : {0, 8, 16, 24}) {
      isNear &= std::abs(int(a.colour >> from & 255) - int(b.colour >> from & 255)) <= shade;
    }
    return isNear;
  });
  return isCalm ? int(drift / way) : 1;
}

void refreshUi() {
  Ui& all = ui();
  if (!all.panels.refresh()) return;
  ++all.state;
  if (camera()) return;  // battles change all the time
  const std::vector<Vertex>& now = all.panels.all().vertices;
  all.lasts = lasting(all.before, now);
  all.before = now;
}

void sendUi() {
  Ui& all = ui();
  if (std::exchange(all.sent, all.state) != all.state) all.stream.send(all.panels.all());
}

// Draws into the bound framebuffer, with the lower left corner at `at`.
void draw(ivec2 at, ivec2 size) {
  sendUi();
  glViewport(at.x, at.y, size.x, size.y);
  if (!camera()) tidyCard();
  wipe(at, size, vec3(0));
  if (const Camera* eye = camera()) {
    arena().refresh(*eye);
    arena().draw();
  }
  ui().stream.draw({2.f / toUi(screenSize()), vec2(-1)});
}

class Paper {  // an invisible framebuffer
 public:
  explicit Paper(ivec2 size) : size_(size) {
    glGenFramebuffers(1, &frame_);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    glGenRenderbuffers(1, &colours_);
    glBindRenderbuffer(GL_RENDERBUFFER, colours_);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, size_.x, size_.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colours_);
  }
  ~Paper() {
    glDeleteRenderbuffers(1, &colours_);
    glDeleteFramebuffers(1, &frame_);
  }
  Paper(const Paper&) = delete;

  ivec2 size() const { return size_; }
  uint32_t frame() const { return frame_; }
  SDL_Surface* read() const {
    const size_t row = size_t(size_.x) * 4;
    std::vector<uint8_t> pixels(row * size_t(size_.y));
    glReadPixels(0, 0, size_.x, size_.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, size_.x, size_.y, 32, SDL_PIXELFORMAT_RGBA32);
    for (int y = 0; picture && y < size_.y; ++y) {  // OpenGL counts rows from the bottom
      std::copy_n(&pixels[row * size_t(size_.y - 1 - y)], row,
                  static_cast<uint8_t*>(picture->pixels) + picture->pitch * y);
    }
    return picture;
  }

 private:
  ivec2 size_;
  uint32_t frame_ = 0, colours_ = 0;
};

// Draws fewer pixels, by that factor, and stretches them over the view.
void drawLarger(const View& view, float part) {
  static std::optional<Paper>& paper = *new std::optional<Paper>;  // never destroyed, since it is on the graphics card
  const ivec2 size = view.size * part, at = view.at, end = view.at + view.size;
  if (!paper || paper->size() != size) paper.emplace(size);
  glBindFramebuffer(GL_FRAMEBUFFER, paper->frame());
  draw({0, 0}, size);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, paper->frame());
  glBlitFramebuffer(0, 0, size.x, size.y, at.x, at.y, end.x, end.y, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

// Without a graphics card, Mesa draws to up to a dozen buffers in turn, and each keeps the pictures last drawn on it in
// memory. On the main screen the first buffer is always free, so the others would keep the pictures of a battle for
// good. This clears them while the first one is in use.
void wipeSheets() {
  static const Paper& dot = *new Paper(ivec2(1));
  glBindFramebuffer(GL_FRAMEBUFFER, dot.frame());
  for (int i = 0; i < 16; ++i) glClear(GL_COLOR_BUFFER_BIT), glFlush();
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

bool show(SDL_Window* window) {
  if (!context) return false;
  refreshUi();
  ivec2 size;
  SDL_GL_GetDrawableSize(window, &size.x, &size.y);
  uncovered |= ui().margins.refresh(size, ui().panels);
  constexpr uint64_t Moving = UINT64_MAX;
  static uint64_t shown = Moving;
  const uint64_t next = camera() ? Moving : ui().state;
  const bool isStill = next != Moving && next == shown && !uncovered;
  // If only a few fireflies drift, twenty pictures a second look like sixty. Such a picture is shown one frame after it
  // was drawn: without a graphics card, waiting for it would wake this thread once for each thread that draws.
  const int lasts = next == Moving || uncovered ? 1 : ui().lasts;
  static bool isDrawn = false;
  static int rest = 0;  // frames for which the last picture is still good
  rest = std::max(rest - 1, 0);
  if (std::exchange(isDrawn, false) && (isStill || lasts > 1)) {
    SDL_GL_SwapWindow(window);
    return false;
  }
  if (isStill || (rest > 0 && lasts > 1)) return false;
  rest = lasts;
  shown = next;
  uncovered = false;
  const View view = viewIn(size);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  ui().margins.draw();
  if (view.size.x > float(widest)) {
    drawLarger(view, float(widest) / view.size.x);
  } else {
    draw(view.at, view.size);
  }
  ui().margins.drawEdge();
  static int pictures = 0;
  if (next != Moving && ++pictures % 64 == 0) wipeSheets();
  isDrawn = lasts > 1;
  isDrawn ? glFlush() : SDL_GL_SwapWindow(window);
  return next == Moving;
}

AT_START(paintWith({prepare, open, show}));

Routine shot(std::string file, std::optional<float> share) {  // share: position between the last two frames
  pictureShare = share.value_or(1);
  const bool saved = savePicture(file);
  pictureShare = 1;
  if (!saved) throw std::runtime_error("there is no picture");
  co_return;
}

Routine shotOfWindow(std::string file, int width, int height) {
  if (!savePicture(file, ivec2(width, height))) throw std::runtime_error("there is no picture");
  co_return;
}
AT_START(word("shot", shot) && word("window", shotOfWindow));

}  // namespace

void wearIcon(std::string_view atlas, std::string_view sprite) {
  Picture icon;
  if (started().headless || !window()) return;
  const std::string path = std::string(atlas) + "/" + std::string(sprite);
  const Asset<Pixels> page = readValue(path, icon) && icon.sprite ? readPixels(icon.atlas->page) : nullptr;
  if (!page) return reportOnce(Severity::Warning, "there is no icon " + path);
  const ivec2 at = icon.sprite->at, size = icon.sprite->size;
  const std::vector<uint32_t> colours = page->colours();
  SDL_Surface* image = SDL_CreateRGBSurfaceWithFormat(0, size.x, size.y, 32, SDL_PIXELFORMAT_RGBA32);
  for (int y = 0; image && y < size.y; ++y) {
    const auto* from = reinterpret_cast<const uint8_t*>(&colours[size_t((at.y + y) * page->size.x + at.x)]);
    uint8_t* to = static_cast<uint8_t*>(image->pixels) + y * image->pitch;
    for (int i = 0; i < size.x * 4; ++i) {  // undoes the premultiplication
      const int alpha = from[i | 3];
      to[i] = i % 4 == 3 || alpha == 0 ? from[i] : uint8_t(std::min(from[i] * 255 / alpha, 255));
    }
  }
  SDL_SetWindowIcon(window(), image);
  SDL_FreeSurface(image);
}

void drawAtMost(int width) { widest = width; }

bool savePicture(const std::filesystem::path& png, std::optional<ivec2> whole) {
  if (!window() || !context) return false;
  const Paper paper(whole.value_or(started().screen));
  refreshUi();
  const View view = viewIn(paper.size());
  static Margins& margins = *new Margins;  // never destroyed, since its buffers are on the graphics card
  margins.showAtOnce(paper.size(), ui().panels);
  margins.draw();
  draw(view.at, view.size);
  margins.drawEdge();
  if (const uint32_t fault = glGetError()) {
    reportOnce(Severity::Error, "the picture is wrong: OpenGL answers " + std::to_string(fault));
  }
  SDL_Surface* picture = paper.read();
  const bool written = picture && IMG_SavePNG(picture, png.c_str()) == 0;
  if (!written) log(Severity::Error, png.string() + " can't be written: " + SDL_GetError());
  SDL_FreeSurface(picture);
  return written;
}

}  // namespace engine
