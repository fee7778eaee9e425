#include "Game/Scripts/AllergyTest/FindAllergy/Pipette.h"

#include "Game/Scripts/AllergyTest/FindAllergy/AllergyVariants.h"
#include "Game/Scripts/Effects/Fade.h"

namespace Tavimor {

void Pipette::OnEnabled() {
  Hear(_drag->OnDragged, {this, &Pipette::RotatePipette});
  Hear(_drag->OnResetedPos, {this, &Pipette::AskForPrompt});
}

void Pipette::RotatePipette() {
  StopShowPrompt();
  TurnTo(transform(), 0, 0.3f);
}

bool Pipette::CheckAllergies(AlergyTest::AllergyType type) {
  transform().SetParent(*_holder);  // the slot has taken it away from there
  if (std::ranges::count(_allergyVariants->AllergyTypes(), type) > 0) {
    _liquidRenderer->SetColour(ColourOf(_pipetteColorList, type));
    _liquidRenderer->SetEnabled(true);
    return true;
  }
  _drag->ResetPosition();
  _drag->SetEnabled(true);
  return false;
}

Routine Pipette::WaitAnimation(Vec3 point) {
  StopShowPrompt();
  co_yield Squeeze(point);
  TurnTo(transform(), -15, 0.1f);
  _liquidRenderer->SetColour({});
  _liquidRenderer->SetEnabled(false);
  _drag->ResetPosition();
  co_yield Seconds(0.5f);
  _drag->SetEnabled(true);
}

void Pipette::Hide() {
  _drag->SetEnabled(false);
  Get<Collider>()->SetEnabled(false);
  transform().SetParent(_holder->object().parent());  // it stays over the food while it drips
  MoveXTo(*_holder, 15, 1).OnDone({this, [this] { FadeOut(object()); }});
}

}  // namespace Tavimor
