#include "Game/Scripts/HospitalHall/UI/EdgeIcons.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/HallMemory/NeedSaver.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Floor/Departure.h"
#include "Game/Scripts/HospitalHall/Floor/TransitionMinigame.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "core/Runtime/Services/AnalyticsManager.h"

namespace Tavimor::HospitalHall {

void PatientIcon::OnStarted() {
  _patients = CharacterHolder::s_instance->All<Patient>();
  for (const auto& timer : FindAllInScenes<UIDepartmentTimer>()) {
    _keepsClearOf.push_back(timer->object().parent()->Get<SpriteRenderer>());  // a door's picture
  }
  const auto add = [this](SceneObject& thing) {
    _doorsAndToys.push_back(thing.Get<SpriteRenderer>());
  };
  for (const auto& door : DoorsHospitalHallHolder::doorsOnTheFloor()) add(door->object());
  for (const auto& toy : FindAllInScenes<TransitionMinigame>()) add(toy->object());
  for (const auto& toy : FindAllInScenes<MinigameToy>()) add(toy->object());
}

void PatientIcon::PointAt(float x, const std::shared_ptr<Picture>& picture) {
  const Box view = CameraContoller::s_instance->view();
  const bool right = x > view.center().x;
  if (IsAway()) _right = right;
  _wanted = (x <= view.min.x || x >= view.max.x) && right == _right;
  if (_wanted && picture != _picture->picture()) _picture->SetPicture(picture);
}

void PatientIcon::Show(bool shown) {
  if (std::exchange(_shown, shown) == shown) return;
  _scale.Kill();
  _scale = ScaleTo(transform(), shown ? 1.0f : 0.0f, 0.2f).Eased(Ease::InBounce);
}

void PatientIcon::OnLateFrame() {
  constexpr float kHaste = 15;  // with which it gives way
  constexpr float kNear = 3;    // further off, it goes and comes anew
  if (IsAway()) {
    if (!_wanted) return;
    _place = _goal = FreePlace();
    _pointer->transform().SetLocalScale({_right ? 1 : -1, 1, 1});
    Show(true);
  } else if (_shown) {
    const Vec2 free = FreePlace();
    Show(_wanted && Distance(_place, free) < kNear);
    if (_shown) _goal = free;
  }
  _place = Lerp(_place, _goal, kHaste * Time::Delta());
  transform().SetPosition(CameraContoller::s_instance->view().center() + _place);
}

Vec2 PatientIcon::FreePlace() {
  const float halfWidth = CameraContoller::s_instance->view().size().x / 2;
  const auto& places = _right ? _rightPlaces : _leftPlaces;
  const auto at = [&](size_t place) {
    const Vec2 each = places[place];
    return Vec2((halfWidth - each.x) * (_right ? 1.0f : -1.0f), each.y);
  };
  const auto choose = [&]() -> size_t {
    for (const Over over : {Over::Nothing, Over::Doors, Over::Feet}) {
      if (_shown && IsFree(at(_present), over)) return _present;
      for (size_t place = 0; place < places.size(); ++place) {
        if (IsFree(at(place), over)) return place;
      }
    }
    return 0;
  };
  return at(_present = choose());
}

bool PatientIcon::IsFree(Vec2 place, Over over) const {
  constexpr float kRadius = 0.85f;
  if (_givesWayTo && _givesWayTo->_shown && Distance(place, _givesWayTo->_goal) < 2 * kRadius) {
    return false;
  }
  const Vec2 middle = CameraContoller::s_instance->view().center() + place;
  if (Distance(middle, Vec2(_offer->position())) < 2 * kRadius) return false;
  const Box area{middle - kRadius, middle + kRadius};
  const auto isThere = [&](const auto& thing) {
    return thing->live() && thing->bounds().Overlaps(area);
  };
  const auto isHidden = [&](const Ref<Patient>& patient) {
    if (over != Over::Feet) return patient->IsSeenIn(area);
    const auto thought = patient->live() ? patient->cloud->area() : std::nullopt;
    return thought && thought->Overlaps(area);
  };
  return std::ranges::none_of(_keepsClearOf, isThere) &&
         (over != Over::Nothing || std::ranges::none_of(_doorsAndToys, isThere)) &&
         std::ranges::none_of(_patients, isHidden);
}

void DepartmentIconHelperHolder::OnStarted() {
  CharacterBottomPanel::s_instance->OnMoveUp += {this, &DepartmentIconHelperHolder::DisableIcons};
  CharacterBottomPanel::s_instance->OnMoveBottom +=
      {this, &DepartmentIconHelperHolder::EnableIcons};
  const auto showPurse = [this] { Show(*_purse, true); };
  CoinGift::OnMakeGift += {this, showPurse};
  NeedSaver::OnCompleteTreat += {this, showPurse};
}

void DepartmentIconHelperHolder::ApplyStatus(bool visible) {
  for (const auto& icon : _icons) Show(*icon, visible);
  Show(*_purse, visible);
}

// They fade away, and grow again.
void DepartmentIconHelperHolder::Show(SceneObject& icon, bool visible) {
  if (icon.active() == visible) return;
  Fade(icon, visible);
  if (!visible) return;
  icon.transform().SetLocalScale(0);
  ScaleTo(icon.transform(), 1, 0.3f);
}

void PatientIconHelper::OnStarted() { _patients = CharacterHolder::s_instance->All<Patient>(); }

void PatientIconHelper::OnFrame() {
  const auto thinksOfARoom = [](const Ref<Patient>& patient) {
    return patient && patient->cloud->live() && patient->cloud->need() != Need::None;
  };
  if (!thinksOfARoom(_patient)) {
    const auto first = std::ranges::find_if(_patients, thinksOfARoom);
    _patient = first == _patients.end() ? nullptr : *first;
    if (!_patient) return Get<PatientIcon>()->Hide();
    _portrait = Picture::Load(Join("Patients/", EnumName(_patient->character()), "/Portrait"));
  }
  Get<PatientIcon>()->PointAt(_patient->transform().position().x, _portrait);
}

void UIPatientIIcon::OnPointerClick(PointerEvent&) {
  if (!isInteractive) return;
  AudioController::PlaySound("Click");
  if (const auto patient = Get<PatientIconHelper>()->patient()) {
    CameraContoller::s_instance->SetCameraPosition(patient->transform().position());
  }
}

void UIDepartmentIcon::OnPointerClick(PointerEvent&) {
  if (!isInteractive) return;
  AudioController::PlaySound("Click");
  CameraContoller::s_instance->SetCameraPosition(_doorInputManager->doorPoint().position());
  const Ref<Patient> patient = Departure::ToRoomWithWhoNeedsIt(_need);
  if (patient) patient->GoInto(*_doorInputManager->GetInParents<Door>());
}

void DoorIcon::PlayUnlockedPatient() {
  JXT::AnalyticsManager::Log(JXT::AnalyticsEvents::LogScreen, "Click_to_door_icon");
  AudioController::PlaySound("Click");
  Departure::ToRoomWithAnybody(need);
}

void DoorIconHelper::OnFrame() {
  const Ref<Patient> patient = _patientIconHelper->patient();
  const Need need = patient ? patient->cloud->need() : Need::None;
  const Ref<Door> door = DoorsHospitalHallHolder::GetDoorOf(NeedsToScene::GetScene(need));
  if (!door) return Get<PatientIcon>()->Hide();
  Get<DoorIcon>()->need = need;
  Get<PatientIcon>()->PointAt(door->transform().position().x, patient->cloud->picture()->picture());
}

void CountOfIllPatientTrext::OnStarted() {
  NeedSaver::OnCompleteTreat += {this, &CountOfIllPatientTrext::Show};
  Show();
}

void CountOfIllPatientTrext::Show() {
  Get<Text>()->SetText(Join(NeedController::GetCountOfIllPatients()));
}

}  // namespace Tavimor::HospitalHall
