#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/DrawAndErase/ControllerMask.h"
#include "Game/Scripts/Effects/SVGColor.h"
#include "audio/PlayingSound.h"

namespace Tavimor::XRay {

// Gives the mask the patient's own X-ray picture and silhouette, and hums while the finger is on
// the silhouette.
class SilhouetteHolder : public Component {
  SCENE(SilhouetteHolder, Component, characterIdentifiers, characterIdentifiersOnBack,
        controllerMask)

 public:
  void PlayInspectionSound();
  void StopInspectionSound();

 private:
  using Pictures = std::vector<Ref<CharacterIdentifier>>;

  void OnEnabled() override;
  void OnStarted() override;
  SceneObject& ShowPatients(const Pictures& pictures) const;  // the first one if it has none

  Pictures characterIdentifiers;        // the X-ray pictures
  Pictures characterIdentifiersOnBack;  // the silhouettes, which take the finger
  Ref<DrawAndErase::ControllerMaskAnotherSprite> controllerMask;
  PlayingSound _inspectionSound;
};

// The pulsing outline that shows where to scan. It is active in the scene, and hides itself.
class Silhuette : public Component {
  SCENE(Silhuette, Component, _startColor, _endColor)

 public:
  void EnableSilhuette();
  void ChangeColor();
  void HideSilhuette();

 private:
  void OnStarted() override;

  Colour _startColor, _endColor;
  Ref<SVGColor> _color;
  Tween _colorTween;
};

// Marks a silhouette with the mask that paints it.
class SilhouetteXRay : public Component {
  SCENE(SilhouetteXRay, Component, controllerMask)

 public:
  Ref<DrawAndErase::ControllerMask> controllerMask;
};

}  // namespace Tavimor::XRay
