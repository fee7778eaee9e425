#include "Game/Scripts/HospitalHall/Patient/Cloud.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/HospitalHall/Floor/Departure.h"
#include "Game/Scripts/HospitalHall/Floor/Invitation.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/SceneLoader.h"
#include "core/Runtime/Services/AnalyticsManager.h"

namespace Tavimor::HospitalHall {

Ref<CloudImage> Cloud::Find(const std::function<bool(const CloudImage&)>& fits) const {
  for (const auto& image : GetAllInChildren<CloudImage>(Inactive::Include)) {
    if (fits(*image)) return image;
  }
  return nullptr;
}

Ref<CloudImage> Cloud::ImageOf(Need need) const {
  return Find([&](auto& image) { return std::ranges::count(image.need(), need) > 0; });
}

Need Cloud::need() const { return _selectedImage ? _selectedImage->need().at(0) : Need::None; }

std::optional<Box> Cloud::buttonArea() const {
  if (!_shown || !_playButton->activeInScene()) return std::nullopt;
  const Transform& thought = *transform().parent();
  const Transform& button = _playButton->transform();
  const Vec2 middle(thought.ToWorld(button.localPosition()));
  const float radius =
      _playButton->Get<CircleCollider>()->radius() * button.localScale().x * thought.worldScale().x;
  return Box{middle - radius, middle + radius};
}

std::optional<Box> Cloud::area() const {
  if (!_shown || !object().activeInScene()) return std::nullopt;
  constexpr float kRadius = 1.15f;  // of the bubble
  const Transform& thought = *transform().parent();
  const Vec2 middle(thought.position()), half(kRadius * thought.worldScale().x);
  Box all{middle - half, middle + half};
  if (const auto button = buttonArea()) {
    all.max.x = std::max(all.max.x, button->max.x);
    all.min.y = std::min(all.min.y, button->min.y);
  }
  return all;
}

void Cloud::Activate(Character character) { Activate(NeedController::GetNeed(character)); }

void Cloud::Activate(Need need) { Select(ImageOf(need)); }

void Cloud::Activate(Scenes scene) {
  Select(Find([&](auto& image) { return image.identificator() == scene; }));
}

void Cloud::Activate(Recipe recipe) {
  Show(Find([&](auto& image) { return image.identificatorRecipe() == recipe; }));
  for (SceneObject* part : _shown->object().children()) part->SetActive(true);  // as it was mixed
  _playButton->SetActive(false);
}

void Cloud::ActivateRandom() {
  constexpr const char* kKey = "CloudHospitalHall";
  if (const int stored = Store::GetInt(kKey)) return Activate(static_cast<Scenes>(stored));
  _selectedImage = Extensions::RandomOne(GetAllInChildren<CloudImage>(Inactive::Include));
  Show(_selectedImage);
  Store::SetInt(kKey, static_cast<int>(_selectedImage->identificator()));
}

void Cloud::Select(Ref<CloudImage> image) {
  if (!image) return;
  _selectedImage = image;
  // Elsewhere the general examination only shows the way to its floor.
  const bool elsewhere = JXT::SceneLoader::GetCurrentScene() != Scenes::HospitalHallFirstFloor;
  Show(need() == Need::GeneralExamination && elsewhere ? ImageOf(Need::Traumatolog) : image);
}

void Cloud::Show(Ref<CloudImage> image) {
  if (!image) return;
  if (_shown) _shown->object().SetActive(false);
  _shown = image;
  _shown->object().SetActive(true);
  ScaleTo(*_imageHolder, 1, 0.5f).Eased(Ease::InOutElastic);
  if (!std::exchange(isPulsing, true)) Pulse();
}

void Cloud::Pulse() {
  const Sequence beats(this);
  for (const float pause : {0.1f, 1.5f}) {
    beats.Then(ScaleTo(transform(), 1.2f, 0.25f).Eased(Ease::OutSine))
        .Then(ScaleTo(transform(), 1, 0.25f).Eased(Ease::InSine))
        .Pause(pause);
  }
  pulseSequence = beats.Loops(kEndless).Delay(Random::Range(0.0f, 2.0f));
}

void Cloud::OnDisabled() {
  pulseSequence.Kill();
  transform().SetLocalScale(1);
}

// It listens for life, as it hides its own object.
void CloudActivator::OnCreated() {
  _patientState = GetInParents<PatientState>();
  _patientState->OnChangeState += {this, &CloudActivator::CheckState};
}

void CloudActivator::CheckState() {
  using enum PatientState::PatientPosition;
  const PatientPosition place = _patientState->patientPlace();
  Fade(object(), place != InDoor && place != OnBottomPanel && place != InLift);
}

void PatientCloudButton::StopTutorial() {
  if (GetInParents<PatientState>()->patientPlace() != PatientPosition::InLift) return;
  _isInTutorial = false;
  PointAt(false);
}

void PatientCloudButton::PointAt(bool shown) {
  shown ? _finger->object().SetActive(true) : _finger->Hide();
}

void PatientCloudButton::OnPointerClick(PointerEvent&) {
  const Patient& patient = *GetInParents<Patient>();
  if (!isInteractive || Departure::underWay()) return;
  Invitation::Accept();
  Store::SetInt(Constants::firstTimePlayCloudCharacter, 1);
  JXT::AnalyticsManager::Log(JXT::AnalyticsEvents::LogScreen, "Click_to_patient_cloud");
  AudioController::PlaySound("Click");
  PointAt(false);
  NeedController::ClearAllNeed(patient.character());
  Departure::ToRoom(patient.character(), NeedsToScene::GetScene(patient.cloud->need()));
}

void FloorNeedsListHolder::OnCreated() {
  for (const auto& [floor, needs] : NeedController::floorNeedsContainers) {
    if (_sceneNeeds.empty() && EnumName(floor) == object().scene().name()) _sceneNeeds = needs;
  }
}

void PatientTempNeedSetter::OnCreated() { _patient = Get<Patient>(); }

void PatientTempNeedSetter::OnFrame() {
  const PatientInputManager& input = _patient->patientInputManager();
  if (input.place() == PatientPosition::OnBottomPanel || input.isBusy) return;
  if (NeedController::GetNeed(input.character()) != Need::None) return;
  _timer += Time::Delta();
  if (_timer <= 15 || !_patient->cloud->live()) return;
  SetEnabled(false);
  if (const auto floor = FindInScenes<FloorNeedsListHolder>()) {
    const Need need = Extensions::RandomOne(floor->SceneNeeds());
    _patient->cloud->Activate(need);
    if (need != Need::Playroom) GetInChildren<PatientFace>()->FallIll();
  }
}

}  // namespace Tavimor::HospitalHall
