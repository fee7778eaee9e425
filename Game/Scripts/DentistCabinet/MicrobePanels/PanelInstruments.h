#pragma once

#include "Game/Scripts/DentistCabinet/MicrobePanels/InstrumentPanels.h"
#include "Game/Scripts/Dravellis/Drag/DraggableItem2D.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/FingerTip/PromptWay.h"
#include "engine/drawing/Effects.h"
#include "engine/physics/Physics.h"

// The instruments of the panels, and their heads.

// Beside a draggable item: it flies in when its button is pressed, and away when its work is done.
// While it lies there, the finger shows its way to what it treats.
class CalledInstrument : public Component,
                         public Tavimor::IHavePrompt,
                         public Tavimor::Prompt::IHavePlace {
  SCENE(CalledInstrument, Component, _typeInstrument, _treats, stopped)

 public:
  Event<> stopped;  // its work is done

  Ref<Transform> Place() const override;

 protected:
  void OnCreated() override;
  void FlyTo(Vec3 button);
  void LeaveAfter(float seconds);

  TypeMicrobeInstrument _typeInstrument = TypeMicrobeInstrument::Spray;

 private:
  void OnPicked();
  void AskForTheFinger() { StartPrompt(*this); }

  Ref<SceneObject> _treats;  // the parent of its microbes, or of its sore spots
  Tween _flight;
};

struct MicrobeInstrumentSkin {
  RECORD(MicrobeInstrumentSkin, mainSkin, additionalSkin)

  std::shared_ptr<Picture> mainSkin, additionalSkin;
};

// One of a PanelMicrobeInstruments; it comes in the look that was pressed.
class SelectMicrobeInstrument : public CalledInstrument {
  SCENE(SelectMicrobeInstrument, CalledInstrument, _skinList, _additional, _panelInstruments)

 public:
  void ChangeSkinInstrument(TypeMicrobeInstrument type, int index, Vec3 position);
  void StopInstrument(TypeMicrobeInstrument type);

 private:
  void OnEnabled() override;

  std::vector<MicrobeInstrumentSkin> _skinList;
  Maybe<SpriteRenderer> _additional;
  Ref<PanelMicrobeInstruments> _panelInstruments;
};

// One of a PharmacyInstruments.
class SelectPharmacyInstrument : public CalledInstrument {
  SCENE(SelectPharmacyInstrument, CalledInstrument, _panel)

 public:
  void SelectInstrument(TypeMicrobeInstrument type, int index, Vec3 position);
  void MoveEndPosition(TypeMicrobeInstrument type);

 private:
  void OnEnabled() override;

  Ref<PharmacyInstruments> _panel;
};

// Fits the pistol's jet to the look that was pressed, from wherever it is.
class RevertPistol : public Component {
  SCENE(RevertPistol, Component, _typeInstrument, _water, _additional)

 public:
  void Revert(TypeMicrobeInstrument type, int index, Vec3 position);

 private:
  void OnEnabled() override {
    Hear(MicrobeInstruments::OnSelectInstrument, {this, &RevertPistol::Revert});
  }
  void Fit(Vec2 partShift, Vec2 waterScale, float waterRise);

  TypeMicrobeInstrument _typeInstrument = TypeMicrobeInstrument::Spray;
  Ref<Transform> _water, _additional;
};

// Lets a drop swell when it meets a microbe, and fall onto that one. The drop hangs 2 units below
// its parent, and touches only where it lands.
class PipetkaHead : public Component, public ITouch {
  SCENE(PipetkaHead, Component, _drib, _tagTrigger, _sight)

 public:
  void StartDrop();  // unless one is on its way
  void Spatter();

 private:
  void OnStarted() override { _drib->SetLocalScale(0); }
  void OnDisabled() override { _dribPipete.Kill(); }
  void OnTouchBegan(Collider& other) override;
  Routine Land();

  Ref<Transform> _drib, _sight;  // the drop, and where it falls to
  Ref<Transform> _germ;          // that it has met last
  std::string _tagTrigger;
  Tween _dribPipete;
};

// Sprays while it is over a microbe.
class HeadMicrobeSpray : public Component, public ITouch {
  SCENE(HeadMicrobeSpray, Component, _headParticles, _tagTrigger, _soundEffect, _animSpray, _anim,
        StartSpraying, StopSpraying, BlockSprayHead)

 public:
  void StartSpraying();
  void StopSpraying();
  void BlockSprayHead();  // silent, until it has left this microbe

 private:
  void OnEnabled() override;
  void OnStarted() override;
  void OnTouchBegan(Collider& other) override;
  void OnTouching(Collider& other) override;
  void OnTouchEnded(Collider&) override { StopSpraying(); }

  Ref<Particles> _headParticles;
  std::string _tagTrigger, _soundEffect;
  bool _animSpray = false;  // its animator shows it, in place of particles and sound
  Maybe<Animator> _anim;
  bool _sprayIsActive = false;
};
