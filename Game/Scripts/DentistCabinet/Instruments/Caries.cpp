#include "Game/Scripts/DentistCabinet/Instruments/Caries.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "core/Runtime/Services/BufferManager.h"

namespace Dravellis::DentistCabinet {

float CariesZone::Vanish() {
  if (m_particles) Copy(*m_particles, &object()).Play();
  return 0.2f;
}

// --- Caries ---

Ref<Caries> Caries::OfVisit() {
  return JXT::BufferManager::GetVar<Ref<Caries>>(Constants::toothWithCaries);
}

void Caries::OnCreated() {
  Get<Collider>()->SetEnabled(false);
  m_dentalFilling->OnDrawed += {this, &Caries::OnFilled};
  m_seal->OnDrawed += {this, &Caries::OnSealed};
}

void Caries::OnCariesZoneFinished() {
  if (m_particle) m_particle->Play();
  m_caries->SetActive(false);
  m_dentalFilling->object().SetActive(true);
  m_cariesState = CariesState::Seal;
}

void Caries::OnCariesHelper() {
  m_dottedLine->SetActive(true);
  RunNode(m_scaleNodeHelper);
}

void Caries::OnFilled() {
  if (m_cariesState == CariesState::Seal) m_cariesState = CariesState::UFLIght;
  m_dentalFilling->SetEnabled(false);
  Get<Collider>()->SetEnabled(true);
  m_seal->object().SetActive(true);
}

void Caries::OnSealed() {
  Tavimor::FadeOut(*m_blocker, 0.4f);
  Tavimor::FadeOut(*m_dottedLine, 0.4f);
  OnFinishedTask();
}

// --- CariesTask ---

void CariesTask::OnStarted() {
  m_caries = Extensions::RandomOne(m_cariesList);
  if (m_caries) {
    m_caries->object().SetActive(true);
    m_caries->OnFinishedTask += {this, &CariesTask::Hide};
  } else {
    LogError(Describe(), " has no caries to choose");
    Hide();
  }
  JXT::BufferManager::SetVar(Constants::toothWithCaries, m_caries);
  OnCariesTaskStarted();
}

void CariesTask::Hide() {
  ScaleTo(transform(), {0.2f, 0.2f, 0}, 0.5f).OnDone(Tavimor::SwitchOff(*this));
}

// --- The instruments ---

void Drill::SetWorking(bool working) {
  m_anim->SetBool("Drilling", working);
  working ? m_particles->Play() : m_particles->Stop();
  working ? StartSound(m_drillClip, m_volume) : StopSound();
}

void PaintingTool::OnCreated() {
  Instrument::OnCreated();
  m_headCollider->triggerStay += {this, &PaintingTool::OnHeadOver};
  m_headCollider->triggerExit += {this, &PaintingTool::OnHeadLeft};
}

Ref<DrawingSprite> PaintingTool::DrawingOf(const Collider& other) const {
  return other.object().tag() == work().tag ? other.Get<DrawingSprite>() : nullptr;
}

void PaintingTool::OnHeadOver(Collider& other) {
  const auto drawing = DrawingOf(other);
  if (!drawing) return;
  const Work own = work();
  isPicked() ? StartSound(own.sound, 1, false) : StopSound();
  m_anim->SetBool(own.animation, isPicked());

  drawing->SetActive(true);
  drawing->offset = m_headCollider->transform().position();
  drawing->instrumentPicked = isPicked();
  drawing->OnDrawed -= {this, &PaintingTool::OnDrawed};
  drawing->OnDrawed += {this, &PaintingTool::OnDrawed};
}

void PaintingTool::OnHeadLeft(Collider& other) {
  const auto drawing = DrawingOf(other);
  if (!drawing) return;
  m_anim->SetBool(work().animation, false);
  StopSound();
  drawing->SetActive(false);
  drawing->instrumentPicked = isPicked();
}

}  // namespace Dravellis::DentistCabinet
