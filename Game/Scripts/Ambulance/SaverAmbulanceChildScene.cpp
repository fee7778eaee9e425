#include "Game/Scripts/Ambulance/SaverAmbulanceChildScene.h"

#include "Game/Scripts/Ambulance/AmbulanceProblemSceneControllerBase.h"
#include "Game/Scripts/Ambulance/ButtonProblem.h"
#include "Game/Scripts/CharacterLimbs.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/LastWord.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/UI/FinalHearts.h"

namespace Tavimor::Ambulance {

// --- SaverAmbulanceChildScene ---

void SaverAmbulanceChildScene::OnCreated() {
  if (_characterIdentifiers.empty()) {
    _characterIdentifiers = GetAllInChildren<CharacterIdentifier>(Inactive::Include);
  }
  std::erase(_characterIdentifiers, nullptr);
  if (_characterIdentifiers.empty()) return LogError(Describe(), " has no patients");
  _ambulanceDataScenes = Storage::LoadProgress();
  _selectedCharacter = ChoosePatient(FindSpot(object().scene().name()));
  for (const auto& figure : _characterIdentifiers) {
    figure->object().SetActive(figure == _selectedCharacter);
  }
  CharacterHandSetter::SetCurrentCharacter(_selectedCharacter->characterType);
}

void SaverAmbulanceChildScene::Save(bool isNeedTreatment) {
  if (!isNeedTreatment) NeedController::CuredOutdoors(_selectedCharacter->characterType);
  ButtonProblenData* spot = FindSpot(object().scene().name());
  if (!spot) return;
  spot->IsNeedTreatment = isNeedTreatment;
  Storage::SaveProgress(_ambulanceDataScenes);
}

std::string SaverAmbulanceChildScene::WhoWaitsFor(const std::string& treatment) {
  const ButtonProblenData* spot = FindSpot(treatment);
  return spot && spot->IsNeedTreatment ? spot->Charactername : "";
}

ButtonProblenData* SaverAmbulanceChildScene::FindSpot(const std::string& treatment) {
  AmbulanceSceneData* place = _ambulanceDataScenes.Find(EnumName(_generalScene));
  if (!place) return nullptr;
  const auto found = std::ranges::find(place->Buttons, treatment, &ButtonProblenData::TargetScene);
  return found == place->Buttons.end() ? nullptr : &*found;
}

Ref<CharacterIdentifier> SaverAmbulanceChildScene::ChoosePatient(
    const ButtonProblenData* spot) const {
  // The first of the best: the stored one, one that is shown, Mirtel, anybody.
  return std::ranges::min(_characterIdentifiers, {}, [spot](const auto& figure) {
    if (spot && EnumName(figure->characterType) == spot->Charactername) return 0;
    if (figure->object().active()) return 1;
    return figure->characterType == Character::Mirtel ? 2 : 3;
  });
}

// --- SceneSwitcherAmbulance ---

void SceneSwitcherAmbulance::OnEnabled() {
  Hear(AmbulanceProblemSceneControllerBase::OnSwitchedScene,
       {this, &SceneSwitcherAmbulance::SwitchSceneAfterTreatment});
}

void SceneSwitcherAmbulance::SwitchSceneAfterTreatment() {
  FinalHeartsPanel::OnShowHeart();
  LastWord::Thank(PatientVoice::Of(_saver->SelectedCharacter().object()));
  Hear(FinalHeartsPanel::OnHeartsHide, {this, &SceneSwitcherAmbulance::Switch});
  _timeUp = After(Seconds(_delaySwitch), {this, &SceneSwitcherAmbulance::Switch});
}

void SceneSwitcherAmbulance::Switch() {
  _timeUp.Cancel();
  SceneSwitcher::FinishScene();
}

// --- BackgroundCharacters ---

namespace {

Box AreaOf(const Transform& thing) {
  if (const auto sprite = thing.Get<SpriteRenderer>()) return sprite->bounds();
  const auto corners = dynamic_cast<const RectTransform&>(thing).WorldCorners();
  return {corners[0], corners[2]};
}

// From its feet to the top of its head, which is its widest part.
Box AreaOf(const CharacterIdentifier& figure) {
  const Box head = Pose::Find(figure.object(), "Head")->Get<SpriteRenderer>()->bounds();
  return {{head.min.x, figure.transform().position().y}, head.max};
}

bool HasCome(const Transform& thing) {
  constexpr float kHidden = 0.1f;  // units, and smaller
  return AreaOf(thing).size().x > kHidden;
}

// Who sits on the ground stays there.
AnimatorParameters SeatedOr(AnimatorParameters standing, const CharacterAnimatorController& who) {
  const bool sits = EnumName(who.parameter()).starts_with("Sitting");
  return sits ? AnimatorParameters::Sitting : standing;
}

}  // namespace

void BackgroundCharacters::OnStarted() {
  Gather();
  StartRoutine(PlayOneByOne());
}

void BackgroundCharacters::Gather() {
  const Character patient = _saver->SelectedCharacter().characterType;
  if (_characters.empty()) {
    _characters = GetAllInChildren<CharacterIdentifier>(Inactive::Include);
  }
  std::erase_if(_characters, [=](const auto& figure) { return figure->characterType == patient; });
  std::erase_if(_pointCharacter,
                [this](const auto& spot) { return spot->name() == object().scene().name(); });
  _characters = Extensions::Shuffle(std::move(_characters));
  for (size_t i = 0; i < std::min(_characters.size(), _pointCharacter.size()); ++i) {
    const auto waiting = std::ranges::find_if(
        _characters, [name = _saver->WhoWaitsFor(_pointCharacter[i]->name())](const auto& figure) {
          return EnumName(figure->characterType) == name;
        });
    if (waiting != _characters.end()) std::swap(_characters[i], *waiting);
  }
  _characters.resize(std::min(_characters.size(), _pointCharacter.size()));
  for (size_t i = 0; i < _characters.size(); ++i) {
    _characters[i]->object().SetActive(true);
    _characters[i]->transform().SetPosition(_pointCharacter[i]->position());
  }
  _saver->SelectedCharacter().Get<PatientFace>()->OnWell += {this, &BackgroundCharacters::BeGlad};
  for (size_t i = 0; i < _characters.size(); ++i) Feel(i);
}

Routine BackgroundCharacters::PlayOneByOne() {
  for (size_t i = 0; i < _characters.size(); ++i) {
    co_yield Seconds(Random::Range(0.5f, 1.0f));
    const auto figure = _characters[i]->Get<CharacterAnimatorController>();
    figure->SetAnimation(SeatedOr(_animation, *figure)).OnComplete({this, [this, i] { Feel(i); }});
  }
  co_yield Seconds(2);  // until the last one has done so
  co_yield Until([this] { return HasCome(*_board); });
  _mayStepOut = true;
}

void BackgroundCharacters::Feel(size_t number) {
  const auto cycle = _pointCharacter[number]->Get<AnimationCycle>();
  cycle->SetCharacter(_characters[number]->Get<CharacterAnimatorController>());
  cycle->StartCycle();
}

void BackgroundCharacters::BeGlad() {
  _isCured = true;
  for (size_t i = 0; i < _characters.size(); ++i) {
    if (_away.contains(i)) Fade(i, 1);
    _pointCharacter[i]->Get<AnimationCycle>()->ResetAnimation();
    _characters[i]->Get<PatientFace>()->BeGlad();
    const auto patient = _characters[i]->Get<CharacterAnimatorController>();
    const auto joy = SeatedOr(AnimatorParameters::Hello, *patient);
    After(Seconds(Random::Range(0.2f, 0.8f)), {this, [=] { patient->SetAnimation(joy); }});
  }
}

void BackgroundCharacters::Fade(size_t number, float opacity) {
  _characters[number]->Get<Collider>()->SetEnabled(opacity > 0);
  FadeSprites(_characters[number]->GetAllInChildren<SpriteRenderer>(Inactive::Include), opacity,
              0.3f);
}

void BackgroundCharacters::OnLateFrame() {
  if (_isCured || !_mayStepOut) return;
  for (size_t i = 0; i < _characters.size(); ++i) {
    if (!IsWhole(*_characters[i]) && _away.insert(i).second) Fade(i, 0);
  }
}

bool BackgroundCharacters::IsWhole(const CharacterIdentifier& figure) const {
  const Box body = AreaOf(figure), view = Camera::Main()->view();
  const auto covers = [&](const auto& thing) {
    return HasCome(*thing) && AreaOf(*thing).Overlaps(body);
  };
  const Box patient = AreaOf(_saver->SelectedCharacter());
  const Vec2 ear(0.2f * patient.size().x, 0);
  return view.Contains(body) && !Box{patient.min + ear, patient.max - ear}.Overlaps(body) &&
         std::ranges::none_of(_foreground, covers);
}

// --- PatientPicture ---

void PatientPicture::OnStarted() {
  const std::string patient = EnumName(_saver->SelectedCharacter().characterType);
  Get<SpriteRenderer>()->SetPicture(Picture::Load(Join("Patients/", patient, "/", _picture)));
}

}  // namespace Tavimor::Ambulance
