// The pages of the main screen, and their tabs.
//
//   struct MainUIPageEquip : MainUIPageBase { … };       on the root of content/layout/UI/MainUI/PageEquip.xml
//
// A tab is available once its feature is unlocked.
#pragma once

#include "engine/anim/clips.h"
#include "game/data/neighbours.h"
#include "game/engine.h"
#include "game/events/subscriptions.h"

namespace game {

struct MainTab {
  const char *page, *label;  // the page's layout in UI/MainUI, and the key of its name
  SystemType feature;        // None: always unlocked
  std::string Layout() const { return std::string("UI/MainUI/") + page; }
  bool IsOpen() const { return feature == SystemType::None || neighbours().isUnlocked(feature); }
  std::string LockText() const { return neighbours().lockText(feature); }  // how to unlock it
};
extern const MainTab mainTabs[5];  // in the order of MainPageIndex

class MainUIPageBase : public Component {
 public:
  static void describe(Fields<MainUIPageBase>& f) { f.maybe(FIELDS(MainUIPageBase, PageMask)); }
  void Init();
  void Show();
  void Close();

  virtual void OnInit() {}    // once
  virtual void OnShow() {}    // each time it opens, followed by OnLanguageChange …
  virtual void OnUpdate() {}  // … every frame while it is open …
  virtual void OnClose() {}   // … and when it closes
  virtual void OnLanguageChange() {}
  virtual void OnDestroy() {}
  virtual bool OnBackKey() { return false; }  // returns whether it has closed something

 protected:
  // For OnShow: adds a callback that ends when the page closes. For what it takes, see Subscriptions::add.
  template <class... A>
  void hearWhileOpen(A&&... what) {
    heard_.add(std::forward<A>(what)...);
  }

 private:
  void Cover(bool covered);
  Ref<Object> PageMask;  // covers the page while it is inactive
  Subscriptions heard_;
};

class MainPageTab {  // a tab button with its page
 public:
  MainPageTab(int index, const Object& buttonRoot, MainUIPageBase* page);

  void ShowPage();
  void HidePage();
  void PlayButtonClip(const std::string& clip, bool atEnd);
  void OnUpdate();
  void OnLanguageChange();
  void OnTeardown();
  MainUIPageBase* Page() const { return page_.get(); }

 private:
  void SetShown(bool show);

  int index_;
  Ref<MainUIPageBase> page_;
  Ref<Rect> buttonRect_;
  Ref<Clips> buttonAnimation_;
  bool shown_ = false;
};

}  // namespace game
