#include "game/ui/features/equip/main_ui_page_equip.h"

#include "game/data/constants.h"
#include "game/equipment/equip_manager.h"
#include "game/equipment/player_attributes.h"
#include "game/events/event_type.h"
#include "game/framework/vek_game.h"
#include "game/localisation/language_manager.h"
#include "game/resources/sprite_manager.h"
#include "game/resources/ui_resource_creator.h"
#include "game/services/sound/sound_manager.h"
#include "game/tables/entity.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/ui_neighbours.h"
#include "game/ui/widgets/stored_order.h"

namespace game {

namespace {

constexpr const char* GuideItem = "UIMainEquipItem";
constexpr float FlyTime = 0.3f, TabBar = 204;

const StoredOrder order{"equip_sort_local",  // by EquipOrder
                        {"EquipUI_Sort_Quality", "EquipUI_Sort_Position", "EquipUI_Sort_Level"}};

const bool known = registerComponent<MainUIPageEquip>("MainUIPageEquip");

}  // namespace

void MainUIPageEquip::describe(Fields<MainUIPageEquip>& f) {
  f.also<MainUIPageBase>()
      .need(FIELDS(MainUIPageEquip, ScrollRectCtrl, EquipScrollView, EquipBGList, heroCtrl, TextAttack, TextHp,
                   ImageAtkUp, ImageHpUp, ButtonSort, ButtonCombine, TextSort, CombineRedCtrl, m_noEquipNode,
                   WearCtrlPos, DownRootRect, GridRoot, CopyItem))
      .maybe(FIELDS(MainUIPageEquip, InfoBtns));
}

void MainUIPageEquip::OnInit() {
  for (const auto& place : EquipBGList) {
    worn.push_back(place->below<EquipOneCtrl>());
    worn.back()->OnClickEvent = Delegate<ItemRender&>::to<&MainUIPageEquip::OnPiece>(this);
  }
  for (const auto& info : InfoBtns) {
    info->onClick = Delegate<>::with(this, [button = info] {
      const LanguageManager& language = LanguageManager::Instance();
      CommonPropsInfoManager::Instance().ShowTipsBubble(*button->object().rect(),
                                                        language.GetLanguageByTID("EquipAttribute_Title"),
                                                        language.GetLanguageByTID("EquipAttribute_Desc"));
    });
  }
  ButtonSort->onClick = Delegate<>::to<&MainUIPageEquip::OnSort>(this);
  ButtonCombine->onClick = Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::EquipCombineUIPanel); });
  ButtonCombine->object().parent()->setActive(IsMergingBuilt());
  CombineRedCtrl->SetType(RedNodeType::eWarning);
  patterns = &LocalSceneObjectPool::Create(object());
  patterns->CreateCache<RewardItemCtrl>(CopyItem->object());
  flying = UIResourceCreator::CreateEquipOne(&object());
  flying->object().setActive(false);
}

void MainUIPageEquip::OnShow() {
  VekGame::Event().AddReceiver(EventType::EquipUI_Refresh, EventDelegate::to<&MainUIPageEquip::OnRefresh>(this));
  VekGame::Event().AddReceiver(EventType::EquipUI_Wear, EventDelegate::to<&MainUIPageEquip::OnWear>(this));
  ScrollRectCtrl->setNormalizedY(1);
  heroCtrl->PlayIdle();
}

void MainUIPageEquip::OnClose() {
  flights.Complete();  // what is on its way arrives
  VekGame::Event().RemoveReceiver(EventType::EquipUI_Refresh, EventDelegate::to<&MainUIPageEquip::OnRefresh>(this));
  VekGame::Event().RemoveReceiver(EventType::EquipUI_Wear, EventDelegate::to<&MainUIPageEquip::OnWear>(this));
  uiNeighbours().guideTarget(GuideItem, nullptr);
}

void MainUIPageEquip::OnLanguageChange() {
  TextSort->set(order.Name());
  Refresh(false);
}

// ---- what is there

void MainUIPageEquip::Refresh(bool showsOff) {
  if (!object().active()) return;
  ShowTotals();
  ShowWorn(showsOff);
  ShowPatterns();
  ShowBag();
  CombineRedCtrl->SetValue(EquipManager::Instance().HasAnyMergeable());
}

void MainUIPageEquip::ShowWorn(bool showsOff) {
  const EquipManager& manager = EquipManager::Instance();
  for (size_t position = 0; position < worn.size(); ++position) {
    EquipOneCtrl& cell = *worn[position];
    const EquipItemData* piece = manager.TryGetWornEquip(int(position));
    cell.object().setActive(piece != nullptr);
    cell.object().rect()->setAnchored(vec2(0));
    cell.object().get<Group>()->alpha = 1;
    if (!piece) continue;
    cell.Init(*piece);
    cell.RefreshEquipRedDot();
  }
  const int look = manager.GetWearShowId(eWeapon);
  if (std::exchange(shownLook, look) == look) return;
  heroCtrl->SetSkin(look, false, false);
  heroCtrl->ShowWeapon(look);
  if (showsOff) heroCtrl->PlayShow();
}

void MainUIPageEquip::ShowBag() {
  std::vector<std::any> pieces;
  for (const EquipItemData* piece : EquipManager::Instance().GetEquipsUnWorn(EquipOrder(order.Get()))) {
    pieces.emplace_back(*piece);
  }
  const float below = DownRootRect->object().active() ? DownRootRect->area().w : 0;
  const vec2 place = EquipScrollView->GetContent()->anchored();
  EquipScrollView->ClearScrollView();
  EquipScrollView->SetBottomPadding(below + TabBar + 60);
  EquipScrollView->Init(pieces, Delegate<ItemRender&>::to<&MainUIPageEquip::OnPiece>(this));
  EquipScrollView->GetContent()->setAnchored(place);
  DownRootRect->setAnchoredY(-EquipScrollView->GetCellsEnd());
  m_noEquipNode->setActive(pieces.empty() && below == 0);
  ItemRender* first = EquipScrollView->GetItem(0);
  uiNeighbours().guideTarget(GuideItem, first ? &first->object() : nullptr);
}

void MainUIPageEquip::ShowPatterns() {
  patterns->Collect<RewardItemCtrl>();
  const std::vector<DropItemData> owned = EquipManager::Instance().GetScrollDropList();
  DownRootRect->object().setActive(!owned.empty());
  for (const DropItemData& item : owned) {
    RewardItemCtrl& cell = *patterns->DeQueue<RewardItemCtrl>();
    cell.object().setParent(GridRoot.get());
    cell.SetData(item);
    cell.OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
  }
  layoutNow(*DownRootRect);
}

void MainUIPageEquip::ShowTotals() {
  const PlayerAttributes hero = VornethOutside::BuildPlayerAttributes();
  const StatsGroup strength = StatsGroup().MergeEntity(hero.PlayerRow ? hero.PlayerRow->ID : 0).Accumulate(hero.Stats);
  Count(attack, int(strength.GetAp()), TextAttack, ImageAtkUp);
  Count(health, int(strength.GetMaxHp()), TextHp, ImageHpUp);
}

void MainUIPageEquip::Count(Total& total, int target, const Ref<Text>& text, const Ref<Image>& arrow) {
  total.target = target;
  total.run.stop();
  total.run = start(CountUp(&total, text, arrow));
}

Routine MainUIPageEquip::CountUp(Total* total, Ref<Text> text, Ref<Image> arrow) {
  constexpr int Frames = 30;
  const int way = total->target - total->shown, step = std::max(std::abs(way) / Frames, 1) * (way > 0 ? 1 : -1);
  arrow->setSprite(SpriteManager::GetEquipUI(way > 0 ? "CardUI_UP" : "Equip_Drop"));
  arrow->object().setActive(way != 0);
  while (std::abs(total->target - total->shown) > std::abs(step)) {
    total->shown += step;
    text->set(LanguageManager::Instance().FormatCount(total->shown));
    co_await nextFrame();
  }
  total->shown = total->target;
  text->set(LanguageManager::Instance().FormatCount(total->shown));
  arrow->object().setActive(false);
}

// ---- what the player does

void MainUIPageEquip::OnSort() {
  order.Next();
  OnLanguageChange();
}

void MainUIPageEquip::OnPiece(ItemRender& cell) {
  if (UIManager::Instance().TryGetUI(WindowID::EquipInfoUIPanel)) return;  // another finger was faster
  UIManager::Instance().OpenUI(WindowID::EquipInfoUIPanel, static_cast<EquipOneCtrl&>(cell).GetEquipItemData());
}

void MainUIPageEquip::OnWear(const Event& event) {
  const auto* cell = event.GetValue<Ref<EquipOneCtrl>>(0);
  if (!cell || !*cell) return;
  flights.Complete();
  EquipManager& manager = EquipManager::Instance();
  const EquipItemData* piece = manager.TryGetEquip((*cell)->GetEquipItemData().UniqueId);
  const int position = piece ? piece->GetWearType() - 1 : -1;
  if (position < 0 || position >= int(worn.size())) return;
  const bool takesOff = piece->IsWorn();
  SoundManager::Instance().PlayUI(takesOff ? Const::Sound::Equip_UnWear : Const::Sound::Equip_Wear);
  ScrollRectCtrl->setNormalizedY(1);  // where he can be seen

  Sequence flight = flights.Get();
  if (Object& leaving = worn[size_t(position)]->object(); leaving.active()) {
    flight.insert(0, moveWorld(&leaving, WearCtrlPos->worldPosition(), FlyTime));
    flight.insert(0.1f, fade(leaving.get<Group>(), 0, 0.1f));
  }
  if (!takesOff) {
    flying->Init(*piece);
    flying->object().setActive(true);
    flying->object().setScale(vec3(1));
    flying->object().setWorldPosition((*cell)->object().worldPosition());
    const vec3 place = EquipBGList[size_t(position)]->worldPosition();
    flight.insert(0, moveWorld(&flying->object(), place, FlyTime)).insert(0, scaleTo(&flying->object(), 1.1f, FlyTime));
  }
  flight.insertCall(FlyTime, Delegate<>::with(this, [this, takesOff, position, id = piece->UniqueId] {
                      flying->object().setActive(false);
                      takesOff ? EquipManager::Instance().UnWearEquip(position)
                               : EquipManager::Instance().WearEquipTo(position, id);
                      Refresh(true);
                    }));
  flight.real();
}

}  // namespace game
