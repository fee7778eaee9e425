#include "Game/Scripts/XRayCabinet/Silhouettes.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/XRayCabinet/Joistick.h"
#include "audio/AudioController.h"

namespace Tavimor::XRay {

// --- SilhouetteHolder ---

void SilhouetteHolder::OnEnabled() {
  Hear(Joistick::OnDropJoistic, {this, &SilhouetteHolder::StopInspectionSound});
}

void SilhouetteHolder::OnStarted() {
  controllerMask->SetSprite(ShowPatients(characterIdentifiers));
  controllerMask->SetSpriteToInteract(ShowPatients(characterIdentifiersOnBack));
  controllerMask->EnableAction();
  controllerMask->DisableInteractive();

  DrawAndErase::CameraMask& mask = *controllerMask->cameraMasks().front();
  mask.OnInteractiveWithSprite += {this, &SilhouetteHolder::PlayInspectionSound};
  mask.OnDontInteractiveWithSprite += {this, &SilhouetteHolder::StopInspectionSound};
  controllerMask->OnComplete += {this, &SilhouetteHolder::StopInspectionSound};
}

SceneObject& SilhouetteHolder::ShowPatients(const Pictures& pictures) const {
  const Character patient = CharacterSelector::GetCharacterStatic();
  const auto found =
      std::ranges::find(pictures, patient, [](const auto& each) { return each->characterType; });
  if (found == pictures.end()) LogError(Describe(), ": no picture of ", EnumName(patient));
  SceneObject& chosen = (found == pictures.end() ? pictures.at(0) : *found)->object();
  chosen.SetActive(true);
  return chosen;
}

void SilhouetteHolder::PlayInspectionSound() {
  if (_inspectionSound) return;
  _inspectionSound = AudioController::PlaySound("JoistickMovement").Loops(-1);
}

void SilhouetteHolder::StopInspectionSound() {
  if (_inspectionSound) _inspectionSound.Stop();
}

// --- Silhuette ---

void Silhuette::OnStarted() {
  _color = Get<SVGColor>();
  object().SetActive(false);
}

void Silhuette::EnableSilhuette() {
  FadeIn(object());
  ChangeColor();
}

void Silhuette::ChangeColor() {
  const auto pulse = [this] {
    _colorTween = _color->DoColor(_startColor, 1).Loops(kEndless, Loop::BackAndForth);
  };
  _colorTween.Kill();
  _colorTween = _color->DoColor(_endColor, 1).OnDone({this, pulse});
}

void Silhuette::HideSilhuette() {
  _colorTween.Kill();
  FadeOut(object());
}

}  // namespace Tavimor::XRay
