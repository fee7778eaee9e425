#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Panel/ShowPanelButton.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"

namespace Tavimor::HospitalHall {

bool CharacterBottomPanel::IsBelow(Vec2 point) {
  constexpr float kHeight = 1;  // over the row's own point
  return isShow() && point.y < s_instance->transform().position().y + kHeight;
}

bool CharacterBottomPanel::IsInFirstHint(Character patient) {
  return patient == Character::Suvik && !Store::Has(Constants::firstPanelOpen);
}

void CharacterBottomPanel::OnLateFrame() {
  if (_isShow) Attention::Shown();
  const float x = Camera::Main()->transform().position().x;
  if (x != transform().position().x) PutAtX(transform(), x);
}

Tween CharacterBottomPanel::MoveCameraTo(float y) {
  CameraContoller::s_instance->SetInteractiveFalse();
  _move.Kill();
  return _move = MoveYTo(Camera::Main()->transform(), y, 0.4f);
}

void CharacterBottomPanel::MoveTop() {
  if (std::exchange(_isShow, true)) return;
  Attention::Interrupt();
  OnMoveUp();
  MoveCameraTo(transform().position().y / 2).OnDone({this, [this] {
                                                       OnCompleteMoveUp();
                                                       OnCompleteMove();
                                                     }});
  PointAtFirstPatient();
}

void CharacterBottomPanel::PointAtFirstPatient() {
  PutAtX(*_hintEnd, FreeFloorNear(transform().position().x));
  for (const auto& patient : CharacterHolder::s_instance->characterIdentifiers()) {
    if (!IsInFirstHint(patient->characterType) || !patient->live()) continue;
    StartShowPrompt(Get<ParametersPrompt>(), patient->transform(), patient->transform().position());
  }
  Store::SetInt(Constants::firstPanelOpen, 1);
}

void CharacterBottomPanel::MoveBottom() {
  if (!std::exchange(_isShow, false)) return OnPanelIsBottom();
  Fingers::ExpectSecondPress();
  StopShowPrompt();
  OnMoveBottom();
  MoveCameraTo(0).OnDone({this, [this] {
                            OnCompleteMove();
                            CameraContoller::s_instance->SetInteractiveTrue();
                          }});
}

// --- The swipe ---

std::vector<LifeRef> PanelContainer::Children() const {
  std::vector<LifeRef> all;
  for (const SceneObject* child : object().children()) all.push_back(child->life());
  return all;
}

void PanelContainer::OnLateFrame() {
  auto now = Children();
  if (now == _known) return;
  _known = std::move(now);
  TransformChildrenChanged();
}

void ScrollPanel::CalculateBounds(float distancebtwPatient) {
  const float factor = Camera::Main()->aspect() <= 1.4f ? 1.3f : 1.4f;
  _reach = static_cast<float>(_contentContainer->object().childCount()) * distancebtwPatient /
           factor / 2;
  ScrollTo(_contentContainer->transform().localPosition().x);
}

void ScrollPanel::ScrollTo(float x) {
  Transform& content = _contentContainer->transform();
  Vec3 place = content.localPosition();
  place.x = std::clamp(x, -_reach, _reach);
  content.SetLocalPosition(place);
}

void ScrollPanel::OnDrag(PointerEvent& event) {
  TouchAnswers::Use();
  const float way = event.world().x - Camera::Main()->ScreenToWorld(event.pressPosition).x;
  ScrollTo(_startPosition + way * _swipeSensitivity);
}

// --- The row ---

void CharacterBottomPanelPositioner::OnCreated() {
  _patientInputManagers = GetAllInChildren<PatientInputManager>(Inactive::Include);
}

void CharacterBottomPanelPositioner::OnStarted() {
  for (const auto& patient : _patientInputManagers) {
    patient->OnCharacterHolder += {this, [this, patient] { TakeBack(*patient); }};
    patient->OnRemoveFromCharacterHolder += {this, &CharacterBottomPanelPositioner::RefreshPanel};
  }
  for (const auto& patient : _patientInputManagers) {
    if (CharacterBottomPanel::IsInFirstHint(patient->character())) {
      patient->object().SetSiblingIndex(object().childCount() / 2);
    }
  }
  ShowPanelButton::OnClick += {this, &CharacterBottomPanelPositioner::SetPatientsPositionInstantly};
  ChangeSize();
}

// It takes its place between those that it was let go between.
void CharacterBottomPanelPositioner::TakeBack(PatientInputManager& patient) {
  patient.transform().SetParent(transform());
  const float x = patient.transform().localPosition().x;
  const auto before = std::ranges::count_if(object().children(), [&](SceneObject* other) {
    return other->transform().localPosition().x < x;
  });
  patient.object().SetSiblingIndex(static_cast<int>(before));
  RefreshPanel();
}

void CharacterBottomPanelPositioner::AddPatientToPanel(SceneObject& patient) {
  patient.transform().SetParent(transform());
  patient.transform().SetLocalScale({panelCharacterScale, panelCharacterScale, 1});
  RefreshPanel();
}

void CharacterBottomPanelPositioner::DeleteCharacter(const CharacterIdentifier& character) {
  std::erase(_patientInputManagers, character.Get<PatientInputManager>());
}

void CharacterBottomPanelPositioner::LayOut(float seconds) {
  std::vector<SceneObject*> row = object().children();
  std::erase_if(row, [](SceneObject* patient) { return !patient->active(); });
  float x = -distanceBtwPatients * (static_cast<float>(row.size()) - 1) / 2;
  for (SceneObject* patient : row) {
    KillTweens(patient->transform());
    if (seconds > 0) {
      LocalMoveTo(patient->transform(), Vec3(x, 0, 0), seconds).Eased(Ease::Linear);
    } else {
      patient->transform().SetLocalPosition({x, 0, 0});
    }
    x += distanceBtwPatients;
  }
  _scrollPanel->CalculateBounds(distanceBtwPatients);
}

void CharacterBottomPanelPositioner::SetPatientsPositionInstantly() {
  LayOut(0);
  _scrollPanel->ScrollTo(0);
}

void CharacterBottomPanelPositioner::ChangeSize() {
  distanceBtwPatients = _backgroundRightBorder / 3.5f;
  for (int i = 0; i < 5 && CheckScreenBorders(); ++i) distanceBtwPatients *= 0.9f;
  LayOut(0);
  OnCalculatePanelSize();
}

// True if six patients need more room than there is; all become smaller then.
bool CharacterBottomPanelPositioner::CheckScreenBorders() {
  constexpr float kMargin = 1.8f;  // at the screen's edges
  if (6 * distanceBtwPatients <= Camera::Main()->view().size().x - 2 * kMargin) return false;
  panelCharacterScale = 0.25f;
  for (const auto& patient : _patientInputManagers) {
    if (patient) patient->characterScaleOnHolder = panelCharacterScale;
  }
  for (SceneObject* patient : object().children()) {
    patient->transform().SetLocalScale({panelCharacterScale, panelCharacterScale, 1});
  }
  return true;
}

}  // namespace Tavimor::HospitalHall
