#include "Game/Scripts/DentistCabinet/Tasks/BlackTeeth.h"

namespace Dravellis::DentistCabinet {

// --- AnestesiaTaskController ---

void AnestesiaTaskController::OnStarted() {
  if (IsInVisit()) m_activeTeeth = m_loader->GetIds(m_toothState);
  for (const int id : m_activeTeeth) (*m_loader)[id].SetGumState(GumState::Swollen);
  if (m_activeTeeth.Count() == 0) Skip();
}

void AnestesiaTaskController::OnDisabled() {
  m_hint.Cancel();
  m_delayPulsationTween.Cancel();
}

void AnestesiaTaskController::OnTaskStarted() {
  DentistTaskController::OnTaskStarted();
  MakeSyringe();
  FocusNextGum();
  PulseGums();
}

void AnestesiaTaskController::MakeSyringe() {
  m_injector = MakeInstrument(m_key, m_prefab, *m_injectorHolder);
  m_injector->object().SetActive(true);
  for (const int id : m_activeTeeth) {
    ReceiveZone2D& gum = (*m_loader)[id].gumZone();
    if (gum.itemCount() > 0) gum.SetItem(0, m_injector->receivableItem());
  }
  m_injector->injected += {this, &AnestesiaTaskController::OnInjected};
  m_injector->picked += {this, &AnestesiaTaskController::OnSyringePicked};
}

void AnestesiaTaskController::FocusNextGum() {
  const Vec3 tooth = (*m_loader)[m_activeTeeth[0]].transform().position();
  FocusOn(*m_cameraAnimator, tooth - Vec3(0.75f, 0, 0), 0.75f * UsualView());
  RunNode(m_showHolderNode, m_hideHolderNode);
  m_hint.ShowAfter(m_helperDelay, {this, &AnestesiaTaskController::MarkGums});
}

float AnestesiaTaskController::UsualView() const {
  const float usual = m_cameraAnimator->defaultOrtho();
  return Camera::Main()->aspect() < 1.5f ? std::max(usual, m_narrowView) : usual;
}

void AnestesiaTaskController::PulseGums() {
  for (const int id : m_activeTeeth) (*m_loader)[id].GumPulsationEffect();
}

void AnestesiaTaskController::MarkGums() {
  for (const int id : m_activeTeeth) Hint::Markers().Focus((*m_loader)[id].GetGumPosition());
}

void AnestesiaTaskController::OnSyringePicked() {
  m_injector->picked -= {this, &AnestesiaTaskController::OnSyringePicked};
  m_hint.Clear();
  RunNode(m_hideHolderNode, m_showHolderNode);
}

void AnestesiaTaskController::OnInjected(Injector& syringe, ReceiveZone2D& zone) {
  const auto tooth = zone.GetInParents<PatientTooth>();
  if (!tooth || !m_activeTeeth.Remove(m_loader->IndexOf(*tooth))) return;
  m_hint.Clear();
  m_delayPulsationTween.Cancel();
  m_delayRoutine.Cancel();
  Wince(*m_patientAnimator);
  zone.RemoveItem(syringe.receivableItem());
  tooth->SetGumState(GumState::Injected);
  ShrinkGum(*tooth);

  if (m_activeTeeth.Count() == 0) {
    m_delayRoutine = After(Seconds(1), {this, [this] { FinishTask(); }});
    return;
  }
  m_delayPulsationTween =
      After(RealSeconds(m_pulsationDelay), {this, &AnestesiaTaskController::PulseGums});
  m_delayRoutine = After(Seconds(1), {this, &AnestesiaTaskController::FocusNextGum});
  MakeSyringe();
}

void AnestesiaTaskController::ShrinkGum(const PatientTooth& tooth) {
  Transform& gum = tooth.gumRenderer().transform();
  const auto gone = [this, &gum] {
    gum.object().SetActive(false);
    PlayParticlesAt(m_starsEffect, gum.position());
  };
  ScaleTo(gum, {0.75f, 0.15f, 1}, 0.4f).OnDone({this, gone});
}

ChildsMove AnestesiaTaskController::NextMove() const {
  if (m_activeTeeth.Count() == 0) return {};
  return Bring(*m_injector, (*m_loader)[m_activeTeeth[0]].gumZone());
}

void AnestesiaTaskController::OnTaskFinished() {
  DentistTaskController::OnTaskFinished();
  RunNode(m_hideHolderNode, m_showHolderNode);
  m_cameraAnimator->UnfocusCamera();
}

// --- BlackTeethController ---

void BlackTeethController::OnStarted() {
  TeethTaskController::OnStarted();
  if (isCompleted()) return;
  m_instrument = MakeInstrument(m_key, m_prefab, m_instrumentHolderSpace->object());
  m_instrument->picked += {this, &BlackTeethController::OnNippersPicked};
  m_instrument->toothCaptured += {this, &BlackTeethController::OnToothCaptured};
  m_instrument->toothPutOnTray += {this, &BlackTeethController::OnToothPutOnTray};
  m_instrument->toothRemoved += {this, &BlackTeethController::OnToothRemoved};
}

void BlackTeethController::OnTaskStarted() {
  TeethTaskController::OnTaskStarted();
  HandOver(*m_instrument, *m_instrumentHolderSpace);
  After(RealSeconds(m_delayShowNippers), {this, [this] { ShowHolder(); }});
}

void BlackTeethController::OnNippersPicked() {
  m_instrument->picked -= {this, &BlackTeethController::OnNippersPicked};
  HideHolder();
}

void BlackTeethController::OnToothCaptured() {
  if (m_activeTeeth.Count() > 3) m_trayPanel->ShowTrayPanel();
  Wince(*m_patientAnimator);
  PlayEffect(m_removeToothClip);
}

void BlackTeethController::OnToothPutOnTray(SpriteRenderer& tooth) {
  m_trayPanel->PlacingTooth(tooth);
  PlayEffect(m_putOnTrayClip);
}

void BlackTeethController::OnToothRemoved(PatientTooth& tooth) {
  const int index = IndexOf(tooth);
  if (index < 0) return;
  RemoveToothAt(index);
  if (m_activeTeeth.Count() > 0) return;
  const auto finish = [this] {
    m_trayPanel->HideTrayPanel();
    FinishTask();
  };
  After(Seconds(m_delayAfterFinish), {this, finish});
}

ChildsMove BlackTeethController::NextMove() const {
  if (m_activeTeeth.Count() == 0) return {};
  if (m_instrument->holdsTooth()) return Bring(*m_instrument, m_layDownPoint);
  return Bring(*m_instrument, ToothWith(m_activeTeeth[0]));
}

void BlackTeethController::OnTaskFinished() {
  TeethTaskController::OnTaskFinished();
  m_instrument->DeActiveBorder();
  TakeBack(*m_instrument, Seconds(m_delayAfterFinish));
}

}  // namespace Dravellis::DentistCabinet
