// Small components for layouts, which work without any code. No layout of the game needs them.
#include "engine/render/renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "game/framework/platform_helper.h"
#include "game/panels/ui_screen_util.h"
#include "game/spare/vek_game_setting.h"

namespace game {

namespace {

// ---- screen edges

struct Rects : Component {  // a list of rectangles, changed once
  std::vector<Ref<Rect>> list;
  static void describe(Fields<Rects>& f) { f.maybe(FIELDS(Rects, list)); }
  virtual void adjust(Rect& rect) = 0;
  void created() override {
    for (const Ref<Rect>& rect : list) {
      if (rect) adjust(*rect);
    }
  }
};

struct UGUITopWindowHelper : Rects {  // keeps them below a notch
  void adjust(Rect& rect) override { rect.setAnchoredY(rect.anchored().y + PlatformHelper::GetFringeHeight()); }
};
struct UGUIBottomWindowHelper : Rects {  // keeps them above the bar for gestures
  void adjust(Rect& rect) override { rect.setAnchoredY(rect.anchored().y + PlatformHelper::GetBottomHeight()); }
};
struct UGUIFullWindowHelper : Rects {  // makes them cover a phone's whole screen
  void adjust(Rect& rect) override {
    rect.setSizeDelta({UIScreenUtil::DesignWidth, std::max(canvasSize().y, float(UIScreenUtil::DesignHeight))});
  }
};

struct UIWidthScaler : Component {  // enlarges the object by the ratio of the screen's height to that of 16:9
  void created() override {
    const float ratio = UIScreenUtil::ScreenAspect() / UIScreenUtil::DesignAspect;
    if (ratio > 1) object().setScale(vec3(ratio));
  }
};

// ---- following other objects

struct RectTransformFollower : Component {  // keeps a rectangle at its target's position
  Ref<Rect> Follower, Target;               // Follower null: the object's own
  bool FitSize = false;                     // also copies the size
  static void describe(Fields<RectTransformFollower>& f) {
    f.maybe(FIELDS(RectTransformFollower, Follower, Target)).value(FIELDS(RectTransformFollower, FitSize));
  }
  void late(float) override {
    if (!Target) return;
    Rect& follower = Follower ? *Follower : *object().rect();
    const vec3 place = Target->object().worldPosition();
    if (follower.object().worldPosition() != place) follower.object().setWorldPosition(place);
    if (!FitSize) return;
    follower.setWidth(Target->area().z);
    follower.setHeight(Target->area().w);
  }
};

struct MainUIBGRectFollower : Component {  // keeps its rectangles above or below another one, with the same width
  std::vector<Ref<Rect>> BGRect;
  Ref<Rect> XAxisReferRect;
  static void describe(Fields<MainUIBGRectFollower>& f) {
    f.need(FIELDS(MainUIBGRectFollower, XAxisReferRect)).maybe(FIELDS(MainUIBGRectFollower, BGRect));
  }
  void late(float) override {
    for (const Ref<Rect>& rect : BGRect) {
      vec3 place = rect->object().worldPosition();
      place.x = XAxisReferRect->object().worldPosition().x;
      if (rect->object().worldPosition() != place) rect->object().setWorldPosition(place);
      rect->setWidth(XAxisReferRect->area().z);
    }
  }
};

// Keeps particles and an inner canvas just above the canvas of a graphic, or of the panel.
struct UISortOrder : Component {
  Ref<Graphic> target;
  Ref<Object> particleParent;
  Ref<Canvas> canvas;
  int orderOffset = 0;
  bool IfUseLayer = false;  // keeps the distances between particles

  static void describe(Fields<UISortOrder>& f) {
    f.maybe(FIELDS(UISortOrder, target, particleParent, canvas)).value(FIELDS(UISortOrder, orderOffset, IfUseLayer));
  }
  void firstFrame() override {
    const Object* parent = object().parent();
    followed_ = target ? target->object().rect()->canvas() : parent ? parent->above<Canvas>() : nullptr;
    if (!target || !particleParent) return;
    for (Renderer* renderer : particleParent->allBelow<Renderer>()) {
      renderers_.push_back({renderer, IfUseLayer ? int(renderer->order) : 0});
    }
  }
  void frame(float) override {
    if (!followed_ || order_ == followed_->order + orderOffset) return;
    order_ = followed_->order + orderOffset;
    for (const auto& [renderer, own] : renderers_) {
      if (!renderer) continue;
      renderer->layer = *followed_->layer;
      renderer->order = *order_ + own;
    }
    if (!canvas) return;
    canvas->ownOrder = true;
    canvas->layer = *followed_->layer;
    canvas->order = *order_;
  }

 private:
  Ref<Canvas> followed_;
  std::vector<std::pair<Ref<Renderer>, int>> renderers_;  // with an offset to the order
  std::optional<int> order_;
};

// A panel's blurred background. Where blurring isn't allowed, it is dark instead.
struct BlurCtrl : Component {
  Ref<Image> Image_Blur;
  static void describe(Fields<BlurCtrl>& f) { f.need(FIELDS(BlurCtrl, Image_Blur)); }
  void firstFrame() override {
    if (!VekGameSetting::UseBlur) {
      Image_Blur->setMaterial("");
      Image_Blur->colour = Colour{0, 0, 0, 180 / 255.f};
    }
    destroy(*this);
  }
};

// ---- animated pictures

struct ImageAnimation : Component {  // a clip changes these values, and the picture scrolls
  float MainTexOffsetX = 0, MainTexOffsetY = 0, MaskTexOffsetX = 0, MaskTexOffsetY = 0;
  static void describe(Fields<ImageAnimation>& f) {
    f.value(FIELDS(ImageAnimation, MainTexOffsetX, MainTexOffsetY, MaskTexOffsetX, MaskTexOffsetY));
  }
  void late(float) override {
    Image* image = object().get<Image>();
    if (!image) return;
    const auto scroll = [&](const char* property, float x, float y) {
      const Property now = image->get(property);
      const vec4* places = std::get_if<vec4>(&now);
      if (places) image->set(property, vec4(places->x, places->y, x, y));
    };
    scroll("_MainTex_ST", MainTexOffsetX, MainTexOffsetY);
    scroll("_MaskTex_ST", MaskTexOffsetX, MaskTexOffsetY);
  }
};

AT_START(registerComponent<UGUITopWindowHelper>("UGUITopWindowHelper") &&
         registerComponent<UGUIBottomWindowHelper>("UGUIBottomWindowHelper") &&
         registerComponent<UGUIFullWindowHelper>("UGUIFullWindowHelper") &&
         registerComponent<UIWidthScaler>("UIWidthScaler") &&
         registerComponent<RectTransformFollower>("RectTransformFollower") &&
         registerComponent<MainUIBGRectFollower>("MainUIBGRectFollower") && registerComponent<BlurCtrl>("BlurCtrl") &&
         registerComponent<UISortOrder>("UISortOrder") && registerComponent<ImageAnimation>("ImageAnimation"));

}  // namespace
}  // namespace game
