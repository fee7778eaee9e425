#include "Game/Scripts/Ambulance/SaverAmbulanceChildScene.h"

#include "Game/Scripts/Ambulance/AmbulanceProblemSceneControllerBase.h"
#include "Game/Scripts/Ambulance/ButtonProblem.h"
#include "Game/Scripts/CharacterLimbs.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/LastWord.h"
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
  FinalHeartsPanel::OnHeartsHide += {this, &SceneSwitcherAmbulance::Switch};
  _timeUp = After(Seconds(_delaySwitch), {this, &SceneSwitcherAmbulance::Switch});
}

void SceneSwitcherAmbulance::Switch() {
  StopWaiting();
  SceneSwitcher::FinishScene();
}

void SceneSwitcherAmbulance::StopWaiting() {
  _timeUp.Cancel();
  FinalHeartsPanel::OnHeartsHide -= {this, &SceneSwitcherAmbulance::Switch};
}

// --- BackgroundCharacters ---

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

void BackgroundCharacters::Feel(size_t number) {
  const auto patient = _characters[number]->Get<CharacterAnimatorController>();
  const auto cycle = _pointCharacter[number]->Get<AnimationCycle>();
  if (!cycle) return void(patient->SetAnimation(_animation));
  cycle->SetCharacter(patient);
  cycle->StartCycle();
}

void BackgroundCharacters::BeGlad() {
  for (size_t i = 0; i < _characters.size(); ++i) {
    if (const auto cycle = _pointCharacter[i]->Get<AnimationCycle>()) cycle->ResetAnimation();
    _characters[i]->Get<PatientFace>()->BeGlad();
    const auto patient = _characters[i]->Get<CharacterAnimatorController>();
    const bool sits = EnumName(patient->parameter()).starts_with("Sitting");
    const auto joy = sits ? AnimatorParameters::Sitting : AnimatorParameters::Hello;
    After(Seconds(Random::Range(0.2f, 0.8f)), {this, [=] { patient->SetAnimation(joy); }});
  }
}

namespace {
Box AreaOf(const Transform& thing) {
  if (const auto sprite = thing.Get<SpriteRenderer>()) return sprite->bounds();
  const auto corners = dynamic_cast<const RectTransform&>(thing).WorldCorners();
  return {corners[0], corners[2]};
}
}  // namespace

void BackgroundCharacters::OnLateFrame() {
  constexpr float kFace = 0.35f, kFree = 0.6f;  // of a head's size, to each side of its middle
  for (size_t i = 0; i < _characters.size(); ++i) {
    const Box head = Pose::Find(_characters[i]->object(), "Head")->Get<SpriteRenderer>()->bounds();
    const Vec2 reach = head.size() * (_away.contains(i) ? kFree : kFace);
    const bool isSeen = IsSeen({head.center() - reach, head.center() + reach});
    if (isSeen != _away.contains(i)) continue;
    isSeen ? void(_away.erase(i)) : void(_away.insert(i));
    FadeSprites(_characters[i]->GetAllInChildren<SpriteRenderer>(Inactive::Include), isSeen ? 1 : 0,
                0.3f);
  }
}

bool BackgroundCharacters::IsSeen(Box face) const {
  constexpr float kHasCome = 0.1f;  // units; what is smaller is still hidden
  const Box view = Camera::Main()->view();
  const auto covers = [&](const auto& thing) {
    const Box area = AreaOf(*thing);
    return area.size().x > kHasCome && area.Overlaps(face);
  };
  const float middle = face.center().x;  // half of it may have left the view sideways
  return view.Contains({middle, face.min.y}) && view.Contains({middle, face.max.y}) &&
         std::ranges::none_of(_foreground, covers);
}

// --- PatientPicture ---

void PatientPicture::OnStarted() {
  const std::string patient = EnumName(_saver->SelectedCharacter().characterType);
  Get<SpriteRenderer>()->SetPicture(Picture::Load(Join("Patients/", patient, "/", _picture)));
}

}  // namespace Tavimor::Ambulance
