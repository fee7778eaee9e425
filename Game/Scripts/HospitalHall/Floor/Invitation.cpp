#include "Game/Scripts/HospitalHall/Floor/Invitation.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "audio/AudioController.h"

namespace Tavimor::HospitalHall {
namespace {

constexpr const char* kFound = "YellowButtonFound";  // how often in a row, without help
constexpr float kPointing = 5;                       // seconds

}  // namespace

void Invitation::Accept() {
  if (!s_instance) return;
  const bool byItself = s_instance->_times == 0 || AudioController::IsSoundPlaying("hall-help");
  Store::SetInt(kFound, byItself ? Store::GetInt(kFound) + 1 : 0);
  for (const char* line : {"hall-help", "yellow-button"}) AudioController::StopSound(line, 0.3f);
}

void Invitation::OnFrame() {
  _ago += Time::Delta();
  if (Fingers::AtPlay()) _times = std::min(_times, 1);
  const Ref<Patient> patient = WhoWaits();
  _waited = patient ? _waited + Time::Delta() : 0;
  if (!patient) return Attention::GiveBack(*this);
  const bool speaks = MustSpeak();
  const bool isNew = !Store::Has(Constants::firstTimePlayCloudCharacter);
  if (!speaks && !isNew) return;
  if (!Attention::Ask(kPointing, {this, &Invitation::StopPointing})) return;
  PointAt(*patient);
  if (!speaks) return;
  AudioController::PlayVoice(_times++ == 0 ? "hall-help" : "yellow-button");
  _ago = 0;
}

bool Invitation::MustSpeak() const {
  constexpr std::array<float, 3> kPatience{0, 15, 30};  // seconds without a touch
  constexpr float kOfWhoKnows = 20;
  if (_times >= std::ssize(kPatience)) return false;
  const float idle = std::min(_ago, Attention::Untouched());
  const bool knows = Store::GetInt(kFound) >= 3;
  return idle >= kPatience[static_cast<size_t>(_times)] &&
         (!knows || std::min(idle, _waited) >= kOfWhoKnows);
}

void Invitation::PointAt(const Patient& patient) {
  for (const auto& each : CharacterHolder::s_instance->All<Patient>()) {
    if (each.get() == &patient || each->IsInTutorial()) each->PointAtButton(true);
  }
}

void Invitation::StopPointing() {
  for (const auto& each : CharacterHolder::s_instance->All<Patient>()) each->PointAtButton(false);
}

Ref<Patient> Invitation::WhoWaits() {
  const Box view = CameraContoller::s_instance->view();
  // Who has just come with the child stands before the lift.
  const auto rank = [](const Patient& patient) {
    const float lift = Lift::s_instance->transform().position().x;
    return patient.IsInTutorial() ? 0 : std::abs(patient.transform().position().x - lift);
  };
  Ref<Patient> waiting;
  for (const auto& patient : CharacterHolder::s_instance->All<Patient>()) {
    const PatientInputManager& input = patient->patientInputManager();
    const PatientPosition place = input.place();
    if (!patient->object().activeInScene() || place == PatientPosition::OnBottomPanel ||
        Patient::WaitsInLift(patient->character())) {
      continue;
    }
    if (input.isBusy || place == PatientPosition::InLift || place == PatientPosition::InDoor)
      return nullptr;
    const auto button = patient->cloud->buttonArea();
    const bool isSeen = button && (patient->IsInTutorial()
                                       ? view.Contains(button->center())
                                       : view.Contains(button->min) && view.Contains(button->max));
    if (isSeen && (!waiting || rank(*patient) < rank(*waiting))) waiting = patient;
  }
  return waiting;
}

}  // namespace Tavimor::HospitalHall
