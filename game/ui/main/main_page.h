// A page of the main screen, and its tab.
//
//   struct MainUIPageEquip : MainUIPageBase { … };       on the first node of content/layout/UI/MainUI/PageEquip.xml
//
// A tab is open once its feature is open to the player and its page has been built: nobody comes to an empty one.
#pragma once

#include "engine/anim/clips.h"
#include "game/data/neighbours.h"
#include "game/engine.h"

namespace game {

struct MainTab {
  const char *page, *label;  // its layout in UI/MainUI, and the key of its name
  SystemType feature;        // None: always open
  std::string Layout() const { return std::string("UI/MainUI/") + page; }
  bool IsBuilt() const;
  bool IsOpen() const { return feature == SystemType::None || (neighbours().isUnlocked(feature) && IsBuilt()); }
  std::string LockText() const;  // what opens it, or that it is yet to come
};
extern const MainTab mainTabs[5];  // as MainPageIndex counts them

bool IsMergingBuilt();  // the panel where gear is merged; without it no button and no badge leads there

class MainUIPageBase : public Component {
 public:
  static void describe(Fields<MainUIPageBase>& f) { f.maybe(FIELDS(MainUIPageBase, PageMask)); }
  void Init();
  void Show();
  void Close();

  virtual void OnInit() {}    // once
  virtual void OnShow() {}    // each time it comes to the front, with OnLanguageChange behind it …
  virtual void OnUpdate() {}  // … every frame while it is there …
  virtual void OnClose() {}   // … and when it goes
  virtual void OnLanguageChange() {}
  virtual void OnDestroy() {}
  virtual bool OnBackKey() { return false; }  // whether there was something to close

 private:
  void Cover(bool covered);
  Ref<Object> PageMask;  // over it while it is closed
};

class MainPageTab {  // a button of the bottom bar with the page behind it
 public:
  MainPageTab(int index, const Object& buttonRoot, MainUIPageBase* page);

  void ShowPage();
  void HidePage();
  void PlayButtonClip(const std::string& clip, bool atEnd);
  void OnUpdate();
  void OnLanguageChange();
  void OnTeardown();
  MainUIPageBase* Page() const { return page.get(); }

 private:
  void SetShown(bool show);

  int index;
  Ref<MainUIPageBase> page;  // none: it has not been built
  Ref<Rect> buttonRect;
  Ref<Clips> buttonAnimation;
  bool shown = false;
};

}  // namespace game
