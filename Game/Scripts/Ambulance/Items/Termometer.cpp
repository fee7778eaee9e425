#include "Game/Scripts/Ambulance/Items/Termometer.h"

#include "Game/Scripts/Ambulance/PatientParts.h"

namespace Tavimor::Ambulance::SkiResort {

void Termometer::Action() {
  _isEnabled = false;
  PromptItem::Action();
  StartRoutine(Measure());
}

Routine Termometer::Measure() {
  const Ref<Transform> tray = transform().parent();
  const Vec3 pointOnTray = transform().localPosition();
  co_yield Vanish();

  const auto patient = _saver->SelectedCharacter().Get<CharacterTermometerPoints>();
  transform().SetParent(patient->ParentForTermometer(), false);
  transform().SetLocalPosition(Vec3(0));
  co_yield ScaleTo(transform(), 4, 0.5f);
  _termometerAnimator->SetEnabled(true);
  co_yield Seconds(4);

  transform().SetParent(*tray);
  co_yield Vanish();
  transform().SetLocalPosition(pointOnTray);
  transform().SetAngles(Vec3(0));
  co_yield ScaleTo(transform(), 2, 1);
  ItemEndedWork();
}

Tween Termometer::Vanish() {
  _particle->Play();
  return ScaleTo(transform(), 0, 1);
}

}  // namespace Tavimor::Ambulance::SkiResort
