// The result of a merge: the pieces fly together, and the improved piece comes out of the flash, with a list of the
// changes. Open it with an EquipCombineUpData.
#include "game/framework/glog.h"
#include "game/framework/sequence_pool.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/resources/sprite_manager.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"
#include "game/ui/features/equip/equip_combine.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"

namespace game {

namespace {

// The pieces take GatherTime to meet. Play waits for the same time before the flash, so a change
// here moves both together.
constexpr float GatherTime = 0.5f, Tilt = 7, Pause = 0.5f, FromLineToLine = 0.3f;  // seconds, degrees
constexpr vec2 SweepStart{-100, -100}, SweepEnd{100, 100};

// OnShow copies the data, hides what comes later and starts Play, which calls the steps in order.
// OnLanguageChange writes the texts and fills lines_. Play reads lines_ 1.5 seconds after it
// starts (0.5 + 0.5 + 0.5), so they have to be filled by then.
class EquipCombineUpUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<EquipCombineUpUIPanelCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnClose() override;

 private:
  void PlacePieces();
  Routine Play();
  void FlyTogether();
  void Burst();
  void Pop(Object& object, std::initializer_list<std::pair<float, float>> steps);  // pairs of scale and seconds

  Ref<TapToCloseCtrl> ButtonClose;
  Ref<Text> TextName, TextQuality;
  Ref<Image> QualityBG;
  Ref<Object> SuccessParent, AttributeParent;  // the success message, and the list of changes
  Ref<EquipOneCtrl> m_middleEquip;
  Ref<EquipCombineAttCtrl> CopyAtt;
  Ref<Object> CombineParent;  // contains the pieces that fly together
  Ref<EquipOneCtrl> CopyPiece;
  Ref<Object> Effect;  // in the quality's colour
  Ref<Rect> Light;     // moves across the new piece once

  EquipCombineUpData data_;
  std::vector<Ref<EquipOneCtrl>> pieces_;
  Ref<LocalSceneObjectPool> pool_;
  EquipCombineAttCtrl::Lines lines_;
  SequencePool sequences_;
  Run show_;
};

AT_START(registerComponent<EquipCombineUpUIPanelCtrl>("EquipCombineUpUIPanelCtrl"));

void EquipCombineUpUIPanelCtrl::describe(Fields<EquipCombineUpUIPanelCtrl>& f) {
  f.also<UIBase>().need(FIELDS(EquipCombineUpUIPanelCtrl, ButtonClose, TextName, TextQuality, QualityBG, SuccessParent,
                               AttributeParent, m_middleEquip, CopyAtt, CombineParent, CopyPiece, Effect, Light));
}

void EquipCombineUpUIPanelCtrl::OnInit() {
  pool_ = &LocalSceneObjectPool::Create(object());
  // CopyAtt is the template from which the pool makes the lines of changes.
  pool_->CreateCache<EquipCombineAttCtrl>(CopyAtt->object());
  m_middleEquip->SetButtonEnable(false);
  ButtonClose->OnClose = Delegate<>::to<&UIBase::CloseSelf>(this);
}

void EquipCombineUpUIPanelCtrl::OnShow() {
  // A copy is kept, because Play reads the pieces long after OnShow has returned and OnClose needs
  // the callback.
  if (const auto* given = Data<EquipCombineUpData>()) data_ = *given;
  if (data_.Pieces.empty()) return GLog::LogError("EquipCombineUpUIPanelCtrl combineChooseList.Count == 0");
  // All of these belong to the time after the flash: Burst and Play turn them on again.
  for (const auto& later : {SuccessParent, AttributeParent, Effect, Ref<Object>(&m_middleEquip->object())}) {
    later->setActive(false);
  }
  ButtonClose->Show(false);
  PlacePieces();
  show_ = start(Play());
}

void EquipCombineUpUIPanelCtrl::OnLanguageChange() {
  if (data_.Pieces.empty()) return;
  // The first piece is the one that is improved. Burst derives the new piece from it in the same
  // way, so the texts and the cell agree.
  const EquipItemData made = Better(data_.Pieces[0]);
  TextName->set(made.GetName());
  TextQuality->set(made.GetQualityName());
  TextName->colour = TextQuality->colour = EquipItemDataExpand::GetQualityColor(made.GetQuality());
  const ColorQualityRow* looks = CsvAssistant::GetColorQualityCsv().GetRowByKey(made.GetQuality());
  if (looks) QualityBG->setSprite(SpriteManager::GetEquipUI(looks->equipTitleBgName));
  // The lines are kept so that Play can let them appear one by one.
  lines_ = EquipCombineAttCtrl::ShowAll(data_.Pieces[0], *pool_, *AttributeParent);
}

void EquipCombineUpUIPanelCtrl::OnClose() {
  // Play is stopped first, as it would otherwise go on to add new sequences after the clearing.
  show_.stop();
  sequences_.Clear();
  // data_ is already empty when the callback runs. A second close therefore calls nothing, and a
  // callback that opens the panel again does not have its new data wiped here.
  if (const auto closed = std::exchange(data_, {}).OnClose) closed();
}

// The piece to improve is in the middle. Two others are at its sides; one or three are arranged from the top.
void EquipCombineUpUIPanelCtrl::PlacePieces() {
  constexpr float Radius = 330;
  const int others = int(data_.Pieces.size()) - 1;
  for (int i = 0; i <= others; ++i) {
    EquipOneCtrl& piece = *copy(CopyPiece->object(), CombineParent.get()).get<EquipOneCtrl>();
    piece.object().setActive(true);
    piece.Init(data_.Pieces[size_t(i)]);
    piece.ShowLevel(false);
    piece.SetButtonEnable(false);
    pieces_.emplace_back(&piece);
    // The first piece stays where its copy was made. This also keeps a lone piece, where others is
    // 0, away from the division below.
    if (i == 0) continue;
    // An even number is turned by half a step. Two others: 90 + 180 * 0.5 = 180 and 90 + 180 * 1.5
    // = 360 degrees, so left and right. Three others: 90, 210 and 330 degrees.
    const float angle = glm::radians(90 + 360 / float(others) * (float(i - 1) + (others % 2 == 0 ? 0.5f : 0)));
    piece.object().rect()->setAnchored(Radius * vec2(std::cos(angle), std::sin(angle)));
  }
}

Routine EquipCombineUpUIPanelCtrl::Play() {
  co_await realSeconds(Pause);
  FlyTogether();
  co_await realSeconds(GatherTime);
  Burst();
  co_await realSeconds(Pause);

  Light->setAnchored(SweepStart);
  // Nothing waits for the light, so it crosses the piece while the first lines appear.
  sequences_.Get().append(moveAnchored(Light, SweepEnd, 0.5f).ease(Ease::Linear)).real();
  // The lines are shrunk to nothing before their parent is shown, or the whole list would be
  // visible at once.
  for (const auto& line : lines_) line->object().setScale(vec3(0));
  AttributeParent->setActive(true);
  for (size_t i = 0; i < lines_.size(); ++i) {
    lines_[i]->object().setScale(vec3(0.3f));
    // The three steps take 0.3 seconds, as long as FromLineToLine, so one line has settled when
    // the next begins.
    Pop(lines_[i]->object(), {{1.3f, 0.1f}, {0.9f, 0.1f}, {1, 0.1f}});
    SoundManager::Instance().PlayUI(Const::Sound::UICommon_TextShow);
    co_await realSeconds(FromLineToLine);
  }
  // The panel can be closed by tapping only after the last line. With four lines that is 1.5 + 4 *
  // 0.3 = 2.7 seconds after the start.
  ButtonClose->Show(true);
}

void EquipCombineUpUIPanelCtrl::FlyTogether() {
  // Piece 0 is already in the middle, so the flight begins with piece 1.
  for (size_t i = 1; i < pieces_.size(); ++i) {
    Object& piece = pieces_[i]->object();
    // A single other piece flies straight. With more, odd ones lean by 7 degrees and even ones by
    // -7.
    const float tilt = pieces_.size() < 3 ? 0 : i % 2 == 1 ? Tilt : -Tilt;
    // The lean takes 0.2 seconds and its return 0.3, together GatherTime, so each piece is upright
    // when it arrives. InBack makes it draw back a little before it rushes in.
    sequences_.Get()
        .append(moveAnchored(piece.rect(), vec2(0), GatherTime).ease(Ease::InBack))
        .insert(0, turnZ(&piece, tilt, 0.2f))
        .insert(0.2f, turnZ(&piece, 0, 0.3f))
        .real();
  }
}

void EquipCombineUpUIPanelCtrl::Burst() {
  const EquipItemData made = Better(data_.Pieces[0]);
  ShowMergeEffect(*Effect, made.GetQuality());
  CombineParent->setActive(false);
  SuccessParent->setActive(true);
  m_middleEquip->Init(made);
  m_middleEquip->object().setActive(true);
  m_middleEquip->object().setScale(vec3(0));
  // The piece stays at 1.6 times its size. The pop takes 0.4 seconds, which fits into the pause
  // that Play makes before the light.
  Pop(m_middleEquip->object(), {{2, 0.2f}, {1.3f, 0.1f}, {1.6f, 0.1f}});
}

// Runs the steps one after the other. The first starts from the scale that the object has now, so
// callers set that scale beforehand.
void EquipCombineUpUIPanelCtrl::Pop(Object& object, std::initializer_list<std::pair<float, float>> steps) {
  Sequence pop = sequences_.Get();
  for (const auto& [scale, time] : steps) pop.append(scaleTo(&object, scale, time).ease(Ease::Linear));
  pop.real();
}

}  // namespace
}  // namespace game
