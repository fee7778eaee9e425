#pragma once

#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/HospitalHall/Floor/FloorStart.h"
#include "Game/Scripts/HospitalHall/Patient/PatientInputManager.h"

namespace Tavimor::HospitalHall {

// The strip below the hall in which the patients wait that are well. It is shown by moving the
// camera down, and follows it sideways.
class CharacterBottomPanel : public Component, public IHavePrompt {
  SCENE(CharacterBottomPanel, Component, _hintEnd)

 public:
  static inline Ref<CharacterBottomPanel> s_instance;
  static bool isShow() { return s_instance && s_instance->_isShow; }
  static bool IsBelow(Vec2 point);  // what is let go there lands in the row
  // That one waits in the middle of the row until the finger has taken it out.
  static bool IsInFirstHint(Character patient);

  void MoveTop();  // shows it; the first time ever, the finger takes a patient out
  void MoveBottom();

  Event<> OnMoveUp, OnMoveBottom;            // a move begins
  Event<> OnCompleteMoveUp, OnCompleteMove;  // it is up; either move has ended
  Event<> OnPanelIsBottom;                   // it was to go down, and is down already

 private:
  void OnCreated() override { s_instance = this; }
  void OnLateFrame() override;
  Tween MoveCameraTo(float y);
  void PointAtFirstPatient();

  Ref<Transform> _hintEnd;  // to which the finger carries that patient
  bool _isShow = false;
  Tween _move;
};

// What a finger pushes sideways. It tells, once and late in the frame, that a child of its object
// has come, gone or changed its place among the others since it started.
class PanelContainer : public Component {
  SCENE(PanelContainer, Component, TransformChildrenChanged)

 public:
  Event<> TransformChildrenChanged;

 private:
  void OnStarted() override { _known = Children(); }
  void OnLateFrame() override;
  std::vector<LifeRef> Children() const;

  std::vector<LifeRef> _known;
};

// Lets a finger push the row sideways.
class ScrollPanel : public Component, public IBeginDrag, public IDrag, public IGivesWay {
  SCENE(ScrollPanel, Component, _swipeSensitivity, _contentContainer)

 public:
  void CalculateBounds(float distancebtwPatient);
  void ScrollTo(float x);  // from the middle, as far as the bounds allow

 private:
  void OnBeginDrag(PointerEvent&) override {
    _startPosition = _contentContainer->transform().localPosition().x;
  }
  void OnDrag(PointerEvent& event) override;

  float _swipeSensitivity = 1;  // the share of the finger's way that it takes
  Ref<PanelContainer> _contentContainer;
  float _startPosition = 0;
  float _reach = 0;  // to either side
};

// The row: it spaces the patients below it evenly about its own point.
class CharacterBottomPanelPositioner : public Component {
  SCENE(CharacterBottomPanelPositioner, Component, _scrollPanel, _backgroundRightBorder,
        distanceBtwPatients, RefreshPanel, ChangeSize, SetDistanceBetweenCharacter)

 public:
  static inline Event<> OnCalculatePanelSize;

  // All of the floor, wherever they are now.
  const std::vector<Ref<PatientInputManager>>& PatientInputManagers() const {
    return _patientInputManagers;
  }

  void RefreshPanel() { LayOut(0.2f); }
  void SetPatientsPositionInstantly();  // and the middle of the row is in view
  void AddPatientToPanel(SceneObject& patient);
  void DeleteCharacter(const CharacterIdentifier& character);  // from that list
  void ChangeSize();  // so that six patients fit on the screen
  void SetDistanceBetweenCharacter(float distance) { distanceBtwPatients = distance; }

  float distanceBtwPatients = 3;

 private:
  int StartOrder() const override { return kCountAndLineUp; }
  void OnCreated() override;
  void OnStarted() override;
  void TakeBack(PatientInputManager& patient);
  void LayOut(float seconds);
  bool CheckScreenBorders();

  Ref<ScrollPanel> _scrollPanel;
  float _backgroundRightBorder = 7;   // three and a half places lie between it and the middle
  float panelCharacterScale = 0.35f;  // of one that is added by code
  std::vector<Ref<PatientInputManager>> _patientInputManagers;
};

}  // namespace Tavimor::HospitalHall
