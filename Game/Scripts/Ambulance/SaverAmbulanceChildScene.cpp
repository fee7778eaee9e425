#include "Game/Scripts/Ambulance/SaverAmbulanceChildScene.h"

#include "Game/Scripts/Ambulance/AmbulanceProblemSceneControllerBase.h"
#include "Game/Scripts/CharacterLimbs.h"
#include "Game/Scripts/Extensions/Extensions.h"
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
  _selectedCharacter = ChoosePatient(FindSpot());
  for (const auto& figure : _characterIdentifiers) {
    figure->object().SetActive(figure == _selectedCharacter);
  }
  CharacterHandSetter::SetCurrentCharacter(_selectedCharacter->characterType);
}

void SaverAmbulanceChildScene::Save(bool isNeedTreatment) {
  ButtonProblenData* spot = FindSpot();
  if (!spot) return;
  spot->IsNeedTreatment = isNeedTreatment;
  Storage::SaveProgress(_ambulanceDataScenes);
}

ButtonProblenData* SaverAmbulanceChildScene::FindSpot() {
  AmbulanceSceneData* place = _ambulanceDataScenes.Find(EnumName(_generalScene));
  if (!place) return nullptr;
  const auto found =
      std::ranges::find(place->Buttons, object().scene().name(), &ButtonProblenData::TargetScene);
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

Routine BackgroundCharacters::Gather() {
  const Character patient = _saver->SelectedCharacter().characterType;
  if (_characters.empty()) {
    _characters = GetAllInChildren<CharacterIdentifier>(Inactive::Include);
  }
  std::erase_if(_characters, [=](const auto& figure) { return figure->characterType == patient; });
  _characters = Extensions::Shuffle(std::move(_characters));
  _characters.resize(std::min(_characters.size(), _pointCharacter.size()));
  for (size_t i = 0; i < _characters.size(); ++i) {
    _characters[i]->object().SetActive(true);
    _characters[i]->transform().SetPosition(_pointCharacter[i]->position());
  }
  _saver->SelectedCharacter().Get<PatientFace>()->OnWell += {this, &BackgroundCharacters::Rejoice};
  co_yield PlayOneByOne(_animation);
}

Routine BackgroundCharacters::PlayOneByOne(AnimatorParameters animation) {
  for (const auto& figure : _characters) {
    co_yield Seconds(Random::Range(0.5f, 1.0f));
    figure->Get<CharacterAnimatorController>()->SetAnimation(animation);
  }
}

void BackgroundCharacters::Rejoice() {
  for (const auto& figure : _characters) figure->Get<PatientFace>()->GetWell();
  StartRoutine(PlayOneByOne(AnimatorParameters::Hello));
}

// --- PatientPicture ---

void PatientPicture::OnStarted() {
  const std::string patient = EnumName(_saver->SelectedCharacter().characterType);
  Get<SpriteRenderer>()->SetPicture(Picture::Load(Join("Patients/", patient, "/", _picture)));
}

}  // namespace Tavimor::Ambulance
