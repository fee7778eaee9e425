#include "Game/Scripts/AllergyTest/CheckHand/HandPipetteController.h"

namespace Tavimor::AlergyTest {

// --- CheckHandPipette ---

void CheckHandPipette::OnEnabled() {
  Hear(_drag->OnDragged, {this, &CheckHandPipette::OnDraggedIcon});
  Hear(_drag->OnResetedPos, {this, &CheckHandPipette::ResetIcon});
  Hear(_drag->OnDelivered, {this, &CheckHandPipette::PlayAnimation});
}

void CheckHandPipette::Show(Vec3 startPosition, Colour colour) {
  _renderer->SetColour(colour);
  _rendererDrop->SetColour(colour);
  transform().SetPosition(Vec2(startPosition.x, transform().position().y));
  const Tween entry = MoveTo(transform(), startPosition, 1.5f).Eased(Ease::InOutElastic);
  _drag->OnTouched += {this, [entry] { entry.Complete(); }};  // a quick child takes it from there
  _drag->StartPromptHelper(Get<ParametersPrompt>());
}

Routine CheckHandPipette::WaitAnimation() {
  ResetIcon();
  co_yield Squeeze(_shadow->transform().position() + Vec3(0, 2.5f, 0));
  object().SetActive(false);
}

// --- HandPipetteController ---

void HandPipetteController::StartStage(std::vector<AllergyType> types) {
  _needAllergyType = std::move(types);
  ShowNewPipette();
}

void HandPipetteController::ShowNewPipette() {
  const Ref<CheckHandPipette> pipette = _pipette.at(_index);
  const Colour colour = ColourOf(_pipetteColorList, _needAllergyType.at(_index));
  pipette->Drag().OnDelivered += {this, &HandPipetteController::CheckEndStage};
  After(RealSeconds(1),
        {this, [this, pipette, colour] { pipette->Show(_pipetteStartPos->position(), colour); }});
}

void HandPipetteController::CheckEndStage() {
  _pipette[_index]->Drag().OnDelivered -= {this, &HandPipetteController::CheckEndStage};
  if (++_index < _needAllergyType.size()) {
    ShowNewPipette();
  } else {
    After(RealSeconds(1), {this, &HandPipetteController::ShowAllergy});
  }
}

void HandPipetteController::ShowAllergy() {
  _allergy->SetActive(true);
  const auto shown = [this] { OnFinish(); };
  ScaleTo(_allergy->transform(), 1, 1.5f).Eased(Ease::OutElastic).OnDone({this, shown});
}

}  // namespace Tavimor::AlergyTest
