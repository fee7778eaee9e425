#pragma once

#include "Game/Scripts/Dravellis/DentistCabinet/DentistTaskController.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"

// The panels from which the child takes one instrument against microbes after the other.

enum class TypeMicrobeInstrument { Spray, Pistol, Pipette, CottonSwab };

// The picture on a button for one look of an instrument.
struct MicrobeIconSkins {
  RECORD(MicrobeIconSkins, spriteSkin, type)

  std::shared_ptr<Picture> spriteSkin;
  TypeMicrobeInstrument type = TypeMicrobeInstrument::Spray;
};

// Offers the spray, the pistol and the pipette in turn, each for four microbes.
class PanelMicrobeInstruments : public Dravellis::DentistCabinet::DentistTaskController {
  SCENE(PanelMicrobeInstruments, Dravellis::DentistCabinet::DentistTaskController, finished,
        m_showNode, m_hideNode, _iconSkinList, _instrumentList, _endType)

 public:
  Event<> finished;                                    // the last instrument has done its work
  Event<TypeMicrobeInstrument> OnStopInstrument;       // the one in use has
  Event<TypeMicrobeInstrument> OnChangeTypePanelIcon;  // the buttons stand for this one now

  Dravellis::DentistTaskType taskType() const override {
    return Dravellis::DentistTaskType::Bacteries;
  }

  void ChangeInstrument();
  void OnSelectInstrument(TypeMicrobeInstrument type, int index, Vec3 position);
  void StartChangeInstrument();  // a microbe has died
  void CheckEndScene();

 private:
  void OnEnabled() override;
  void OnStarted() override { ShowIcons(); }
  void OnTaskStarted() override;
  void ShowIcons();

  static constexpr std::array _typeMicrobesInstrument{
      TypeMicrobeInstrument::Spray, TypeMicrobeInstrument::Pistol, TypeMicrobeInstrument::Pipette};
  static constexpr int _numMicrobes = 4;

  Ref<Doable::DoableNode> m_showNode, m_hideNode;
  std::vector<MicrobeIconSkins> _iconSkinList;
  std::vector<Ref<Image>> _instrumentList;  // on the buttons
  TypeMicrobeInstrument _endType = TypeMicrobeInstrument::Spray;

  int _numTypeInstrument = 0;  // which one is offered: the next, while one is in use
  TypeMicrobeInstrument _inUse = TypeMicrobeInstrument::Spray;
  int _counter = 0;  // its microbes so far
};

// Slides a panel out of sight, and back.
class MovePanel : public Component {
  SCENE(MovePanel, Component, _posEnd, _durationPanel, OnMoveBackPanel, MovePanelInstruments,
        MoveAndMoveBackPanel)

 public:
  Event<> OnMoveBackPanel;  // it comes back in a second

  void MovePanelInstruments() { SlideOut(); }
  void MoveAndMoveBackPanel() { StartRoutine(GoAndReturn()); }

 private:
  void OnStarted() override { _posStart = Get<RectTransform>()->anchoredPosition(); }
  Tween SlideOut() { return MoveTo(transform(), _posEnd->position(), _durationPanel); }
  Routine GoAndReturn();

  Ref<Transform> _posEnd;
  float _durationPanel = 0;
  Vec2 _posStart{0};  // from its anchor, as the window may get another shape meanwhile
};

// A button of either panel: one look of an instrument. Small children carry that off.
class MicrobeInstruments : public Component, public IClickWhenCarried {
  SCENE(MicrobeInstruments, Component, _typeInstrument, _index, _isActive, _panelInstruments,
        _movePanel)

 public:
  static inline Event<TypeMicrobeInstrument, int, Vec3> OnSelectInstrument;  // its look and place

  void SelectInstrument();
  void ChangeTypeInstrumentPanel(TypeMicrobeInstrument type) { _typeInstrument = type; }

 private:
  void OnEnabled() override;
  void OnStarted() override;

  TypeMicrobeInstrument _typeInstrument = TypeMicrobeInstrument::Spray;
  int _index = 0;
  bool _isActive = true;
  Maybe<PanelMicrobeInstruments> _panelInstruments;
  Maybe<MovePanel> _movePanel;
};

// Offers a spray for the microbes and a swab for the sore gums, in any order.
class PharmacyInstruments : public Component {
  SCENE(PharmacyInstruments, Component, _movePanel, _quantityMicrobe, _quantityGingivitis,
        _listButtonInstruments)

 public:
  Event<TypeMicrobeInstrument> OnStopInstrument;

  void CountIncrease();  // a microbe or a sore spot is gone
  void ChangeTypeInstrument(TypeMicrobeInstrument type, int, Vec3) { _currentType = type; }

 private:
  void OnEnabled() override;
  void StopIfDone(TypeMicrobeInstrument type, int& quantity, int button);

  Ref<MovePanel> _movePanel;
  int _quantityMicrobe = 0, _quantityGingivitis = 0;
  std::vector<Ref<Button>> _listButtonInstruments;  // the spray's, and the swab's
  TypeMicrobeInstrument _currentType = TypeMicrobeInstrument::Spray;
  int _numDeathBadPart = 0;
};
