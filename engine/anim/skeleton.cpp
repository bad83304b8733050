/*
 * Plays keyed animations on numbered tracks and draws the figure as textured quads. Each frame,
 * pose() advances the tracks and apply() rebuilds pose_ from rest, lower tracks first. settle()
 * then turns it into bone axes, moves the child objects and chooses sprites again if slots show
 * something else; draw() only reads these results. Events are queued with tellAfterPoses(), so
 * receivers run after the poses. A track's line is never empty once set, which is why line[0] is
 * used without a check.
 */
#include "engine/anim/skeleton.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/anim/tween.h"
#include "engine/base/log.h"
#include "engine/render/fill.h"
#include "engine/ui/canvas.h"

namespace engine {

namespace {

constexpr double Rounding = 1e-5;  // seconds

AT_START(registerComponent<Skeleton>("skeleton"));

// Masks have 64 bits, so a bone's index must be below 64.
uint64_t bit(size_t bone) { return uint64_t(1) << bone; }

uint64_t bonesOf(const Animation& animation) {
  uint64_t all = 0;
  for (const Animation::Bone& one : animation.moves->bones) all |= bit(one.bone);
  return all;
}

}  // namespace

struct Skeleton::Playing : Entry {
  std::string name;
  Animation animation;
  bool loop;
  double due = 0;  // starts when the entry before it has played for this time
  double at = 0;   // seconds since it began
  int round = 0;
  size_t event = 0;     // the next one to report in this round
  bool ended = false;   // holds its last pose
  bool silent = false;  // replaced or cleared, so it reports nothing

  // An animation of length 0 never loops: tell() would find round ends without end, and queue()
  // would divide by zero.
  Playing(std::string_view named, const Animation& what, bool again)
      : name(named), animation(what), loop(again && what.length > 0) {}
  // With length 2, at 4.5 and round 2, this is 0.5 times the pace. The limits matter because
  // tell() counts a round slightly early, within Rounding, which would give a time just below 0.
  float now() const {  // on the time line of the keys
    const double time = std::min<double>(at - round * double(animation.length), animation.length);
    return (ended ? animation.length : float(std::max(time, 0.0))) * animation.pace;
  }
};

Skeleton::Skeleton() { setMaterial("skeleton"); }

void Skeleton::describe(Fields<Skeleton>& f) {
  f.also<Renderer>()
      .value(FIELDS(Skeleton, time, colour))
      .value("data", &Skeleton::figure_)
      .value("skin", &Skeleton::skin_)
      .value("play", &Skeleton::play_);
}

void Skeleton::setFigure(std::string_view path) {
  figure_ = findFigure(path);
  if (!figure_) reportOnce(Severity::Warning, "there is no figure " + std::string(path));
  build();
}

void Skeleton::created() { build(); }

void Skeleton::build() {
  if (!figure_) figure_ = std::make_shared<Figure>();
  // Has to come before the figure's data is used anew, because the old tracks refer to bones and
  // slots by index.
  clearTracks();
  objects_.clear();
  parts_.clear();
  dressed_.clear();
  for (const Figure::Bone& bone : figure_->bones) {
    // A child that already has the bone's name is reused, so building again doesn't add a second
    // one.
    Object* child = bone.object ? object().find(bone.name) : nullptr;
    objects_.push_back(bone.object && !child ? &create(bone.name, &object()) : child);
  }
  resetPose();
  // Makes begin() store no pose to blend from, so the first animation shows at once instead of
  // blending in from rest.
  posed_ = false;
  const std::string& first = play_.empty() ? figure_->play : play_;
  if (!first.empty()) set(0, first, true);
  apply();
}
void Skeleton::enabled() {
  Renderer::enabled();
  wake(*this);
}
void Skeleton::disabled() {
  Renderer::disabled();
  sleep();
}

// ---- what plays

const Animation* Skeleton::find(std::string_view animation) const {
  const auto found = figure_->animations.find(animation);
  return found == figure_->animations.end() ? nullptr : &found->second;
}
bool Skeleton::has(std::string_view animation) const { return find(animation); }
float Skeleton::duration(std::string_view animation) const {
  const Animation* found = find(animation);
  return found ? found->length : 0;
}

std::shared_ptr<Skeleton::Playing> Skeleton::made(std::string_view animation, bool loop) const {
  if (const Animation* found = find(animation)) return std::make_shared<Playing>(animation, *found, loop);
  reportOnce(Severity::Warning, object().name + " has no animation " + std::string(animation));
  return nullptr;
}

// With an unknown name, the track goes on as before and the caller gets a blank shared entry,
// cleared each time so that earlier handlers don't stay in it.
Entry& Skeleton::set(int track, std::string_view animation, bool loop) {
  static Entry nobody;
  const std::shared_ptr<Playing> next = made(animation, loop);
  if (!next) return nobody = {};
  Track& on = tracks_[track];
  const auto old = std::exchange(on.line, {next});
  // News already queued for this frame checks this flag on delivery, so it is dropped too.
  for (const auto& one : old) one->silent = true;
  begin(on, old.empty() ? nullptr : old[0].get());
  return *next;
}

Entry& Skeleton::queue(int track, std::string_view animation, bool loop, float delay) {
  const auto found = tracks_.find(track);
  const std::shared_ptr<Playing> next = found == tracks_.end() ? nullptr : made(animation, loop);
  if (!next) return set(track, animation, loop);
  const Playing& before = *found->second.line.back();
  const double length = before.animation.length;
  // Counted in the time of the entry before. A loop of length 2 that is at 4.5 gives (floor(2.25)
  // + 1) * 2 = 6, the end of its current round. Rounding makes a time just short of a round's end
  // count as the next round.
  next->due = delay > 0 ? delay : before.loop ? (std::floor(before.at / length + Rounding) + 1) * length : length;
  found->second.line.push_back(next);
  moves_ = true;
  return *next;
}

Entry* Skeleton::current(int track) {
  const auto found = tracks_.find(track);
  return found == tracks_.end() ? nullptr : found->second.line[0].get();
}

void Skeleton::clearTracks() {
  for (const auto& [number, track] : tracks_) {
    // Remembered so that the next animation to begin, on whatever track, can blend these bones
    // back.
    loose_ |= bonesOf(track.line[0]->animation) | track.left;
    for (const auto& old : track.line) old->silent = true;
  }
  tracks_.clear();
}

// Starts the first entry of the line, blending from the current pose.
void Skeleton::begin(Track& track, const Playing* before) {
  // Looks for the pair first, as in "Idle > Move", then for "all"; without either there is no
  // blending.
  const auto& mixes = figure_->mix;
  auto mix = before ? mixes.find(before->name + " > " + track.line[0]->name) : mixes.end();
  if (mix == mixes.end()) mix = mixes.find("all");
  track.mix = mix == mixes.end() ? 0 : mix->second;
  track.age = 0;
  track.left = (before ? bonesOf(before->animation) : 0) | std::exchange(loose_, 0);
  // pose_ is the last applied pose of all tracks together, so an interrupted blend continues from
  // what was visible.
  if (std::exchange(posed_, true)) track.before = pose_;
  moves_ = true;
}

// ---- time

void Skeleton::pose() {
  if (!moves_) return;
  const float seconds = stepOf(object(), time) * speed;
  for (auto& [number, track] : tracks_) {
    if (seconds > 0) advance(track, seconds);
  }
  apply();
}

// Goes through as many entries as fit into the step. If the next one is due in 0.05 of the entry's
// time at speed 2, that takes 0.025 of 0.1 seconds, and the next one gets the other 0.075.
void Skeleton::advance(Track& track, float seconds) {
  track.age += seconds;
  while (true) {
    const std::shared_ptr<Playing> one = track.line[0];
    const double step = double(seconds) * one->speed;
    // In the entry's own time, as is `step`; infinite if nothing waits.
    const double room = track.line.size() > 1 ? track.line[1]->due - one->at : INFINITY;
    if (step < room - Rounding) {
      one->at += step;
      return tell(one, 0);
    }
    if (room > 0) {
      one->at += room;
      seconds -= float(room / one->speed);
    }
    // Before the entry leaves the line, so that events up to its last moment are still reported.
    tell(one, seconds);
    track.line.erase(track.line.begin());
    begin(track, one.get());
    // begin() has set the age to 0, but the new entry has already run for the rest of this frame.
    track.age = seconds;
  }
}

// Reports the events and round ends that the entry has reached. `more`: seconds of this frame that are still to come.
void Skeleton::tell(const std::shared_ptr<Playing>& one, float more) {
  const Animation& animation = one->animation;
  while (!one->ended) {
    // An index past the last event stands for the end of the round.
    const bool end = one->event == animation.events.size();
    const double when =
        one->round * double(animation.length) + (end ? animation.length : animation.events[one->event].at);
    if (when > one->at + Rounding) return;
    // At 2.6 with speed 2, an event due at 2.5 happened 0.05 seconds ago, plus what is left of the
    // frame.
    const float ago = more + (one->speed > 0 ? float((one->at - when) / one->speed) : 0);
    const auto later = [&](auto news) {
      // Holds the entry itself, as it may have left its track before delivery.
      tellAfterPoses(ago, [self = Ref<Skeleton>(this), one, news] {
        if (self && !one->silent) news(*self, *one);
      });
    };
    if (end) {
      later([](Skeleton&, Entry& entry) { entry.onComplete(); });
      one->event = 0;
      one->ended = !one->loop;
      ++one->round;
    } else {
      const std::string name = animation.events[one->event++].name;
      later([name](Skeleton&, Entry& entry) { entry.onEvent(name); });
      later([name](Skeleton& self, Entry&) { self.onEvent(name); });
    }
  }
}

// ---- the pose

void Skeleton::resetSlots() {
  pose_.slots.clear();
  // Points into the figure's own strings, so figure_ must outlive these looks.
  for (const Figure::Slot& slot : figure_->slots) pose_.slots.push_back({&slot.shows, {}});
  moves_ = true;
}
void Skeleton::resetPose() {
  pose_.bones.assign(figure_->bones.size(), {});
  resetSlots();
}

void Skeleton::apply() {
  if (!tracks_.empty()) resetPose();  // without tracks the pose stays as it is
  // After resetPose(), which sets it. show() sets it again if anything still has to move.
  moves_ = false;
  for (const auto& [number, track] : tracks_) show(track);
  settle();
}

void Skeleton::show(const Track& track) {
  const Playing& one = *track.line[0];
  const float mix = one.mix < 0 ? track.mix : one.mix, at = one.now();
  // A mix of 0 is never "less than", so the division below is by a positive number.
  const bool comes = !track.before.bones.empty() && track.age < mix;
  const float share = comes ? eased(Ease::InOutQuad, track.age / mix) : 1;
  moves_ = moves_ || comes || !one.ended || track.line.size() > 1;

  const auto turn = [&](size_t bone, const Stand& to) {
    Stand& stand = pose_.bones[bone];
    if (!comes) return void(stand = to);
    const Stand& from = track.before.bones[bone];
    // Turns the shorter way: from 350 to 10 the remainder is -20, so at a share of 0.25 the angle
    // is 10 - 15 = -5, the same as 355.
    stand = {between(from.move, to.move, share), to.turn + std::remainder(from.turn - to.turn, 360.f) * (1 - share),
             between(from.scale, to.scale, share)};
  };
  uint64_t moved = 0;
  for (const Animation::Bone& bone : one.animation.moves->bones) {
    turn(bone.bone, bone.at(at));
    moved |= bit(bone.bone);
  }
  // Bones that only the previous animation moved blend towards what pose_ has now: rest, or the
  // stand from a lower track.
  for (size_t bone = 0; comes && bone < pose_.bones.size(); ++bone) {
    if (track.left & ~moved & bit(bone)) turn(bone, Stand(pose_.bones[bone]));
  }

  for (const Animation::Slot& slot : one.animation.moves->slots) {
    Look& look = pose_.slots[slot.slot];
    for (const auto& [time, shown] : slot.shows) {
      // The last key whose time has come wins. Before the first one, the slot keeps what it
      // showed.
      if (time <= at) look.shows = &shown;
    }
    const vec4 colour = slot.colour.at(at, vec4(1));
    fromNumbers(comes ? between(toNumbers(track.before.slots[slot.slot].colour), colour, share) : colour, look.colour);
  }
}

// Computes the bones' axes, and moves the objects that follow bones.
void Skeleton::settle() {
  const bool flat = !object().above<Canvas>();  // on the ground of the arena, where z points up in the picture
  const float unit = figure_->size / (flat ? PixelsPerUnit : 1);
  axes_.resize(pose_.bones.size());
  for (size_t i = 0; i < axes_.size(); ++i) {
    const Figure::Bone& bone = figure_->bones[i];
    const Axes own = bone.stand(pose_.bones[i]);
    // Works in one pass only if parents are listed before their children.
    const Axes parent = bone.parent < 0 ? Axes() : axes_[size_t(bone.parent)];
    axes_[i] = {parent(own.origin), parent.x * own.x.x + parent.y * own.x.y, parent.x * own.y.x + parent.y * own.y.y};
    if (!objects_[i]) continue;
    const vec2 at = axes_[i](bone.at) * unit;
    const float degrees = glm::degrees(std::atan2(axes_[i].x.y, axes_[i].x.x));
    // On the ground the picture's y becomes z, and the turn goes about y with the opposite sign.
    objects_[i]->setPosition(flat ? vec3(at.x, 0, at.y) : vec3(at, 0));
    objects_[i]->setEuler(flat ? vec3(0, -degrees, 0) : vec3(0, 0, degrees));
  }
  // Compares pointers, not texts. Colours don't matter here, since draw() reads them from pose_.
  if (!std::ranges::equal(dressed_, pose_.slots, {}, {}, &Look::shows)) dress();
  changed();
}

// ---- looks

bool Skeleton::setSkin(std::string_view name) {
  const auto skin = std::ranges::find(figure_->skins, name, &std::pair<std::string, Figure::Skin>::first);
  if (skin == figure_->skins.end()) return false;
  skin_ = name;
  dress();
  changed();
  return true;
}

// Chooses the sprites. Those behind all parts come first.
void Skeleton::dress() {
  const auto& skins = figure_->skins;
  // Tries the chosen skin, then the first one, and finally takes the name as it is.
  const auto spriteOf = [&](const std::string& shown) {
    const auto worn = std::ranges::find(skins, skin_, &std::pair<std::string, Figure::Skin>::first);
    for (const auto& skin : {worn, skins.begin()}) {
      if (skin == skins.end()) continue;
      if (const auto found = skin->second.find(shown); found != skin->second.end()) return found->second;
    }
    return shown;
  };
  parts_.clear();
  dressed_.clear();
  for (const Look& look : pose_.slots) dressed_.push_back(look.shows);
  std::vector<std::string> endings = figure_->behind;
  // The empty ending comes last and gives the parts themselves. With slots A and B and the ending
  // "_b", the order is A_b, B_b, A, B.
  endings.emplace_back();
  for (const std::string& ending : endings) {
    for (size_t slot = 0; slot < dressed_.size(); ++slot) {
      if (dressed_[slot]->empty()) continue;
      Part part{slot, {}};
      // A sprite that can't be read is left out.
      if (readValue(figure_->atlas + "/" + spriteOf(*dressed_[slot]) + ending, part.picture)) parts_.push_back(part);
    }
  }
}

void Skeleton::draw(Brush& brush) const {
  const float unit = figure_->size * brush.pixel();
  for (const auto& [slot, picture] : parts_) {
    const Colour own = pose_.slots[slot].colour, all = colour;
    Colour tint{own.r * all.r, own.g * all.g, own.b * all.b, own.a * all.a};
    const Sprite sprite = take(brush, material(), picture, tint);
    const vec2 whole = sprite.whole, margin = sprite.margin, size = sprite.size;
    // The margin counts from the top, but y points up here: with a whole height of 100, margin 10
    // and size 60, the lower edge is at 30. The pivot then becomes the origin.
    const vec2 low = (vec2(margin.x, whole.y - margin.y - size.y) - sprite.pivot * whole) / figure_->pixels;
    const vec2 high = low + size / figure_->pixels;
    const Axes& axes = axes_[figure_->slots[slot].bone];
    const std::array corners{axes(low) * unit, axes({low.x, high.y}) * unit, axes(high) * unit,
                             axes({high.x, low.y}) * unit};
    brush.quad(corners, vec4(sprite.at, sprite.size), tint);
  }
}

}  // namespace engine
