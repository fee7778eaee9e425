#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Injector.h"
#include "Game/Scripts/DentistCabinet/Instruments/Nippers.h"
#include "Game/Scripts/DentistCabinet/Tasks/Handover.h"

namespace Dravellis::DentistCabinet {

// The child numbs the gum of each tooth that is to be pulled, with a new syringe each time.
class AnestesiaTaskController : public DentistTaskController {
  SCENE(AnestesiaTaskController, DentistTaskController, m_loader, m_patientAnimator,
        m_cameraAnimator, m_toothState, m_prefab, m_key, m_helperDelay, m_pulsationDelay,
        m_injectorHolder, m_showHolderNode, m_hideHolderNode, m_starsEffect, m_narrowView)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::AnalgesicInjection; }
  ChildsMove NextMove() const override;

 private:
  void OnStarted() override;
  void OnDisabled() override;
  void OnTaskStarted() override;
  void OnTaskFinished() override;

  void MakeSyringe();
  void FocusNextGum();
  float UsualView() const;  // in this step: what the close one is a part of
  void PulseGums();
  void MarkGums();
  void OnSyringePicked();
  void OnInjected(Injector& syringe, ReceiveZone2D& zone);
  void ShrinkGum(const PatientTooth& tooth);

  Ref<TeethLoader> m_loader;
  Ref<Animator> m_patientAnimator;
  Ref<CameraFocusAnimator> m_cameraAnimator;
  ToothState m_toothState = ToothState::Black;  // of the teeth whose gums are swollen
  Ref<Injector> m_prefab;
  std::string m_key;
  float m_helperDelay = 4, m_pulsationDelay = 4;  // real seconds
  Ref<SceneObject> m_injectorHolder;
  Ref<Doable::DoableNode> m_showHolderNode, m_hideHolderNode;
  Ref<Particles> m_starsEffect;
  float m_narrowView = 0;  // the usual view's least size on a screen narrower than 3:2

  Qova::UnorderedList<int> m_activeTeeth;
  Ref<Injector> m_injector;
  Hint m_hint;
  DelayHandle m_delayPulsationTween, m_delayRoutine;
};

// The child pulls the black teeth and lays them on a tray.
class BlackTeethController : public TeethTaskController {
  SCENE(BlackTeethController, TeethTaskController, m_instrumentHolderSpace, m_prefab, m_key,
        m_trayPanel, m_layDownPoint, m_patientAnimator, m_delayAfterFinish, m_delayShowNippers,
        m_removeToothClip, m_putOnTrayClip)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::BlackTeeth; }
  ChildsMove NextMove() const override;

 private:
  ToothState m_toothState() const override { return ToothState::Black; }
  void OnStarted() override;
  void OnTaskStarted() override;
  void OnTaskFinished() override;
  void OnToothRemovedFromList(PatientTooth&) override {}

  void OnNippersPicked();
  void OnToothCaptured();
  void OnToothPutOnTray(SpriteRenderer& tooth);
  void OnToothRemoved(PatientTooth& tooth);

  Ref<CameraSpacePosition> m_instrumentHolderSpace;
  Ref<Nippers> m_prefab;
  std::string m_key;
  Ref<TrayPanel> m_trayPanel;
  Ref<Transform> m_layDownPoint;  // where the hand brings a pulled tooth
  Ref<Animator> m_patientAnimator;
  // Seconds from the last tooth to the end, and again until the nippers go.
  float m_delayAfterFinish = 1;
  float m_delayShowNippers = 0;  // real seconds
  std::string m_removeToothClip, m_putOnTrayClip;
  Ref<Nippers> m_instrument;
};

}  // namespace Dravellis::DentistCabinet
