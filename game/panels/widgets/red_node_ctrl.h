// The small badge on a button that leads to something new.
//
//   red->SetType(RedNodeType::eWarning);
//   red->SetValue(mails.size());          0 hides it
//
// The badge belongs to the object's child named "child", and is created when it is first visible.
#pragma once

#include "engine/text/text.h"
#include "game/engine.h"

namespace game {

enum class RedNodeType {  // the appearance
  eInvalid = 0,
  eRedCount = 100,
  eRedEmpty = 110,
  eRedWear = 120,
  eRedNew = 130,
  eRedUp = 140,
  ePetCanUse = 150,
  ePetCanMerge = 160,
  eGreenCount = 200,
  eGreenEmpty = 210,
  eGreenUp = 220,
  eWarning = 240,
  eGreenEquipUp = 260
};
bool readValue(std::string_view text, RedNodeType& type);  // its number

class RedNodeOneCtrl : public Component {  // the badge itself: UI/Common/RedNodeOne
 public:
  static void describe(Fields<RedNodeOneCtrl>& f);
  void Show(RedNodeType type, int count);
  void SetText(std::string_view text);  // replaces the count, if the badge has one

 private:
  void FitWidth();
  Ref<Text> text_count;
  Ref<Image> image;
  RedNodeType type_ = RedNodeType::eInvalid;
};

class RedNodeCtrl : public Component {
 public:
  static void describe(Fields<RedNodeCtrl>& f);
  void SetType(RedNodeType type);
  void SetValue(int value);
  void ShowChild(bool shown);  // until the next SetValue
  void DestroyChild();         // removes the badge; it is created again when necessary

 protected:
  void created() override;

 private:
  void Refresh();

  Ref<Object> child_;
  Ref<RedNodeOneCtrl> marker_;
  RedNodeType type_ = RedNodeType::eInvalid;
  int value_ = 0;
};

}  // namespace game
