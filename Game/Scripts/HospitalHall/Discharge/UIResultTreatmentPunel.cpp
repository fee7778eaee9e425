#include "Game/Scripts/HospitalHall/Discharge/UIResultTreatmentPunel.h"

#include "Game/Scripts/Coins.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Discharge/DischargeManager.h"

namespace Tavimor::HospitalHall {

Routine TreatmentImage::Tick() {
  const Vec2 size = _rectTransformLineMask->size();
  for (int quarters = 3; quarters >= 0; --quarters) {
    _rectTransformLineMask->SetSize({size.x * static_cast<float>(quarters) / 4, size.y});
    co_yield Seconds(0.1f);
  }
  AudioController::PlaySound("Checkmark");
  _okImage->SetActive(true);
  CompleteTweens(transform());
  Bounce(transform(), 1.1f, 0.5f);
}

void UIResultTreatmentPunel::OnCreated() {
  _sum->SetText(Join("+", Coins::kForACure));
  _okButton->OnClick += {this, &UIResultTreatmentPunel::Ok};
  NeedSaver::OnCompleteTreat +=
      {this, [this](std::optional<CharacterCompletedCabinets> record) {
         const CharacterCompletedCabinets withoutLines{NeedController::lastTreatCharacter(), {}};
         if (live()) StartRoutine(ShowResult(record.value_or(withoutLines)));
       }};
}

void UIResultTreatmentPunel::ClearCharacterTreatmentData() {
  NeedSaver::CleanTreatmentData(NeedController::lastTreatCharacter());
}

void UIResultTreatmentPunel::Ok() {
  _confirmed = true;
  ClearCharacterTreatmentData();
  DischargeManager::s_instsnce->OnResultTreatmentButtonClick();
}

Wait UIResultTreatmentPunel::Linger(float seconds, const bool* asLongAs) const {
  const double end = Time::Now() + seconds;
  return Until([this, end, asLongAs] {
    return _confirmed || Time::Now() >= end || (asLongAs && !*asLongAs);
  });
}

// As nearly as the screen has room for it and for the sheet.
void UIResultTreatmentPunel::StandBeforeThePatient() {
  const Vec2 place = _cured->anchoredPosition();
  const float leftmost = _face->rect().size().x / 2 - _mainPanel->Get<RectTransform>()->size().x;
  PutAtX(*_cured, DischargeManager::GetPharmacyPoint().x);
  const float x = std::max(_cured->anchoredPosition().x, leftmost);
  _cured->SetAnchoredPosition({std::min(x, place.x), place.y});
}

Routine UIResultTreatmentPunel::ShowResult(CharacterCompletedCabinets record) {
  constexpr float kClosing = 0.4f;  // seconds
  // Not behind the first visit's gift, and not while the floor is being left.
  co_yield GlobalSceneInteractionController::Unlocked();
  SceneObject& blank = CopyInactive(object());  // for the next
  _face->SetPicture(Picture::Load(Join("Patients/", EnumName(record.character), "/Joy")));
  _mainPanel->SetActive(true);
  StandBeforeThePatient();
  co_yield DrawLines(record.needs);
  co_yield OfferCoins();
  co_yield FlyCoins();

  co_yield Seconds(0.5f);
  AudioController::PlaySound("Stamp");
  _shtamp->object().SetActive(true);
  ScaleTo(*_shtamp, 1, 0.5f);
  co_yield Seconds(0.5f);
  co_yield Linger(1.5f - kClosing);
  _mainPanel->Get<Animator>()->SetTrigger("Close");
  co_yield Seconds(kClosing);
  Ok();
  blank.SetActive(true);
  Destroy(object());
}

Routine UIResultTreatmentPunel::DrawLines(std::vector<Need> needs) {
  const auto lines = GetAllInChildren<TreatmentImage>(Inactive::Include);
  float y = 0;
  for (const Need need : needs) {
    const auto line = std::ranges::find_if(
        lines, [&](auto& each) { return std::ranges::count(each->_needImage, need) > 0; });
    if (line == lines.end()) continue;
    if (!(*line)->object().active()) {
      (*line)->Get<RectTransform>()->SetAnchoredPosition({0, y});
      (*line)->object().SetActive(true);
      y -= _lineDistance;
    }
    co_yield (*line)->Tick();
  }
}

Routine UIResultTreatmentPunel::OfferCoins() {
  ScaleTo(*_coins, 1, 0.25f);
  co_yield Seconds(0.5f);
  RectTransform& pile = *_coins->Get<RectTransform>();
  const float halfAUnit = 0.5f / pile.parent()->worldScale().y;
  const Tween bobbing = AnchoredMoveYTo(pile, pile.anchoredPosition().y + halfAUnit, 1)
                            .Eased(Ease::InOutSine)
                            .Loops(kEndless, Loop::BackAndForth);
  _isIdleCoin = true;
  co_yield Linger(3, &_isIdleCoin);
  bobbing.Kill();
}

Routine UIResultTreatmentPunel::FlyCoins() {
  AudioController::PlaySound("AddCoins");
  Sequence(this).Then(ScaleTo(*_coins, 1.1f, 0.5f)).Then(ScaleTo(*_coins, 0, 0.5f));
  // Both are carried along if the view goes to the desk meanwhile.
  if (_coinsTarget) {
    LocalMoveTo(*_coins, Vec2(_coins->parent()->ToLocal(_coinsTarget->position())), 1);
  }
  co_yield Seconds(1);
  if (_coinsTarget) Bounce(*_coinsTarget, 1.1f, 0.2f);
  NeedController::PayForCure();
  OnAddCoins();
}

}  // namespace Tavimor::HospitalHall
