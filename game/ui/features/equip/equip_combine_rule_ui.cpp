// The cost of merging: for each quality a piece, and the pieces needed to merge it. Ordinary equipment is on one page,
// heirlooms on the other.
#include "game/data/equipment/equip_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/common_widgets.h"
#include "game/ui/features/equip/equip_combine.h"

namespace game {

namespace {

// The index of a page is also the index of its toggle, so the order here must match Toggles, and
// there must be a page for each toggle.
constexpr struct {
  int example;  // the first piece of the family that is shown
  const char* name;
} pages[] = {{3010401, "EquipCombineRule_TabNormal"}, {3010103, "EquipCombineRule_TabGod"}};

class EquipCombineRuleOneCtrl : public Component {
 public:
  static void describe(Fields<EquipCombineRuleOneCtrl>& f) {
    f.need(FIELDS(EquipCombineRuleOneCtrl, EquipItem, EquipItemChild, EquipChildBg));
  }

  void Init(int equipId) {
    EquipItem->SetData({equipId, 1});
    // Lines come from a pool and may still hold the pieces of another id.
    destroyChildren(*EquipChildBg);
    auto places = EquipManager::BuildQualityCostTypeList(equipId, EquipCfgUtil::GetQuality(equipId));
    // The list starts with the piece to improve, which EquipItem already shows. The rest is the
    // cost.
    places.erase(places.begin());  // the slot of the piece itself
    for (const QualityCostType& place : places) {
      RewardItemCtrl& needed = *copy(EquipItemChild->object(), EquipChildBg.get()).get<RewardItemCtrl>();
      // The last two digits of an id are replaced by the required quality: for 3010404 and quality
      // 3 this gives 3010400 + 3 = 3010403, the same family at that quality.
      const int id = equipId - equipId % 100 + place.Quality;
      needed.object().setActive(true);
      // A Self slot demands this very family, so the piece itself is shown. Other slots accept any
      // family, hence the symbol.
      place.CostKind == QualityCostType::Self ? needed.SetData({id, 1}) : ShowAnyLike(id, needed);
    }
  }

 private:
  Ref<RewardItemCtrl> EquipItem, EquipItemChild;  // EquipItemChild is copied for each needed piece
  Ref<Object> EquipChildBg;
};

class EquipCombineRuleUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<EquipCombineRuleUIPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(EquipCombineRuleUIPanelCtrl, Toggles, CloseBtn, BlankBtn, List, EquipRuleOne));
  }
  void OnInit() override {
    CloseBtn->onClick = BlankBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    pool_ = &LocalSceneObjectPool::Create(List->object());
    pool_->CreateCache<EquipCombineRuleOneCtrl>(EquipRuleOne->object());
    for (size_t i = 0; i < Toggles.size(); ++i) {
      Toggles[i]->Init(i == 0, pages[i].name, pages[i].name, [this, i] { Show(i); });
    }
  }
  void OnShow() override { Show(0); }

 private:
  void Show(size_t page) {
    // Works for exactly two pages: page 0 switches off toggle 1, and page 1 toggle 0.
    Toggles[1 - page]->TriInActive();
    pool_->Collect<EquipCombineRuleOneCtrl>();
    // Walks up one family by adding 1 to the id, from the example on. It stops at the highest
    // quality, which gets no line because it can't be merged further. The ids from the example up
    // to that one must therefore have no gaps.
    for (int id = pages[page].example; !VornethOutside::EquipRules::IsMaxQuality(id); ++id) {
      EquipCombineRuleOneCtrl& line = *pool_->DeQueue<EquipCombineRuleOneCtrl>();
      line.object().setParent(&List->content->object());
      line.Init(id);
    }
    List->setNormalizedY(1);
  }

  std::vector<Ref<ToggleCtrl>> Toggles;
  Ref<ButtonCtrl> CloseBtn, BlankBtn;
  Ref<Scroll> List;
  Ref<EquipCombineRuleOneCtrl> EquipRuleOne;
  Ref<LocalSceneObjectPool> pool_;
};

AT_START(registerComponent<EquipCombineRuleOneCtrl>("EquipCombineRuleOneCtrl") &&
         registerComponent<EquipCombineRuleUIPanelCtrl>("EquipCombineRuleUIPanelCtrl"));

}  // namespace
}  // namespace game
