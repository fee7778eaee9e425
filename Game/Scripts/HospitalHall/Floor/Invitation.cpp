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
constexpr int kEnough = 3;                           // times that it asks aloud

// But for the row below, and for who waits in the lift to go home.
std::vector<Ref<Patient>> InTheHall() {
  auto patients = CharacterHolder::s_instance->All<Patient>();
  std::erase_if(patients, [](const auto& patient) {
    return !patient->object().activeInScene() || Patient::WaitsInLift(patient->character()) ||
           patient->patientInputManager().place() == PatientPosition::OnBottomPanel;
  });
  return patients;
}

bool IsUnderWay(const Ref<Patient>& patient) {
  const PatientInputManager& input = patient->patientInputManager();
  const PatientPosition place = input.place();
  return input.isBusy || place == PatientPosition::InLift || place == PatientPosition::InDoor;
}

}  // namespace

void Invitation::Accept(bool byItself) {
  if (!s_instance) return;
  byItself |= s_instance->_times == 0 || AudioController::IsSoundPlaying("hall-help");
  Store::SetInt(kFound, byItself ? Store::GetInt(kFound) + 1 : 0);
  for (const char* line : {"hall-help", "yellow-button"}) AudioController::StopSound(line, 0.3f);
}

void Invitation::OnFrame() {
  _ago += Time::Delta();
  if (Fingers::AtPlay()) _times = std::min(_times, 1);
  const CameraContoller& camera = *CameraContoller::s_instance;
  if (!camera.isInteractive) return;  // the view is still on its way
  const Ref<Patient> patient = WhoWaits(camera.view());
  _waited = patient ? _waited + Time::Delta() : 0;
  if (!patient) {
    Attention::GiveBack(*this);
    return BringIntoView();
  }
  const bool speaks = MustSpeak();
  const bool isNew = !Store::Has(Constants::firstTimePlayCloudCharacter);
  if (!speaks && !isNew) return;
  if (!Attention::Ask(kPointing, {this, &Invitation::StopPointing})) return;
  PointAt(*patient);
  if (!speaks) return;
  AudioController::PlayVoice(_times++ == 0 ? "hall-help" : "yellow-button");
  _ago = 0;
}

// Once the child, which has scrolled away from all who wait, does nothing any more.
void Invitation::BringIntoView() {
  constexpr float kLeftAlone = 20;  // seconds
  constexpr Box kWholeFloor{Vec2(-1000), Vec2(1000)};
  const float idle = std::min(_ago, Attention::Untouched());
  if (_times >= kEnough || idle < kLeftAlone || !Attention::IsQuiet()) return;
  if (const auto patient = WhoWaits(kWholeFloor)) {
    CameraContoller::s_instance->MoveTo(patient->transform().position());
  }
}

bool Invitation::MustSpeak() const {
  constexpr std::array<float, kEnough> kPatience{0, 15, 30};  // seconds without a touch
  constexpr float kOfWhoKnows = 20;
  if (_times >= kEnough) return false;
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

Ref<Patient> Invitation::WhoWaits(const Box& view) {
  return std::ranges::any_of(InTheHall(), IsUnderWay) ? nullptr : WhoIsNext(view);
}

Ref<Patient> Invitation::WhoIsNext(const Box& view) {
  // Who has just come with the child stands before the lift. Who wants to play still does after a
  // game, and so comes last.
  const auto rank = [](const Patient& patient) {
    const float lift = Lift::s_instance->transform().position().x;
    const float way = std::abs(patient.transform().position().x - lift);
    return std::pair(patient.cloud->need() == Need::Playroom, patient.IsInTutorial() ? 0 : way);
  };
  Ref<Patient> next;
  for (const auto& patient : InTheHall()) {
    const auto button = patient->cloud->buttonArea();
    const bool isSeen = button && (patient->IsInTutorial() ? view.Contains(button->center())
                                                           : view.Contains(*button));
    if (!isSeen || IsUnderWay(patient)) continue;
    if (!next || rank(*patient) < rank(*next)) next = patient;
  }
  return next;
}

}  // namespace Tavimor::HospitalHall
