#pragma once

#include "Game/Scripts/HallMemory/NeedSaver.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"

namespace Tavimor::HospitalHall {

// The line of one room on the result panel.
class TreatmentImage : public Component {
  SCENE(TreatmentImage, Component, _needImage, _rectTransformLineMask, _okImage)

 public:
  Routine Tick();  // it is written out and ticked off

  std::vector<Need> _needImage;  // that it stands for

 private:
  Ref<RectTransform> _rectTransformLineMask;  // covers what is not written yet
  Ref<SceneObject> _okImage;
};

// What a cured patient has been through: a line for each room, then the coins, then the stamp.
// Beside that it stands once more, large and laughing. A tap sends the coins off early. The
// template Hall/Result.
class UIResultTreatmentPunel : public Component, public IPointerClick {
  SCENE(UIResultTreatmentPunel, Component, _mainPanel, _cured, _face, _coins, _sum, _coinsTarget,
        _shtamp, _okButton, _lineDistance)

 public:
  static inline Event<> OnAddCoins;  // they are in the bank

  void ClearCharacterTreatmentData();

 private:
  void OnCreated() override;
  void OnPointerClick(PointerEvent&) override { _isIdleCoin = false; }
  void Ok();
  void StandBeforeThePatient();
  Routine ShowResult(CharacterCompletedCabinets record);
  Routine DrawLines(std::vector<Need> needs);
  Routine OfferCoins();
  Routine FlyCoins();
  Wait Linger(float seconds, const bool* asLongAs = nullptr) const;

  Ref<SceneObject> _mainPanel;
  Ref<RectTransform> _cured;  // the large patient with its sheet, as far to the right as it can be
  Ref<Image> _face;
  Ref<Transform> _coins, _shtamp;
  Ref<Text> _sum;               // how many they are
  Ref<Transform> _coinsTarget;  // the counter; without one they vanish where they are
  Ref<Button> _okButton;
  float _lineDistance = 140;
  bool _isIdleCoin = false;  // they bob, and wait for a tap
  bool _confirmed = false;   // the button was pressed: nothing waits for the child any more
};

}  // namespace Tavimor::HospitalHall
