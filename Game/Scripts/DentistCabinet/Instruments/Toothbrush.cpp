#include "Game/Scripts/DentistCabinet/Instruments/Toothbrush.h"

namespace Dravellis {

void Toothbrush::OnCreated() {
  Instrument::OnCreated();
  m_headCollider->triggerEnter += {this, &Toothbrush::OnHeadEntered};
  m_headCollider->triggerExit += {this, &Toothbrush::OnHeadLeft};
}

void Toothbrush::OnHeadEntered(Collider& other) {
  const auto tooth = other.GetInParents<PatientTooth>();
  if (!tooth || tooth->toothState() != ToothState::Yellow || m_activeTeeth.Contains(tooth)) return;
  if (m_activeTeeth.Count() == 0) {
    m_particles->Play();
    StartSound(m_brushingClip);
  }
  m_activeTeeth.Add(tooth);
}

void Toothbrush::Leave(Ref<PatientTooth> tooth) {
  if (!m_activeTeeth.Remove(tooth) || m_activeTeeth.Count() > 0) return;
  m_particles->Stop();
  StopSound();
}

void Toothbrush::OnPicked() { PauseSound(false); }

void Toothbrush::OnReleased() { PauseSound(true); }

void Toothbrush::OnFrame() {
  if (!isPicked()) return;
  const Vec2 position = lastWorldPosition();
  const float travel = Distance(position, std::exchange(m_lastPos, position));
  FollowWithSound(travel);
  for (const auto tooth : m_activeTeeth) {
    Brushed(*tooth, travel / m_requiredDistance);
    if ((m_teethDistances[tooth.get()] += travel) <= m_requiredDistance) continue;
    Leave(tooth);
    tooth->SetToothState(ToothState::Normal);
  }
}

void Toothbrush::FollowWithSound(float travel) {
  if (travel > 0.01f) {
    m_delayRoutine.Cancel();
    PauseSound(false);
  } else if (m_sound && !m_sound.IsPaused() && !m_delayRoutine.running()) {
    m_delayRoutine = After(Seconds(m_stopSoundDelay), {this, [this] { PauseSound(true); }});
  }
}

void Toothbrush::PauseSound(bool paused) {
  if (m_sound && m_sound.IsPaused() != paused) m_sound.Pause(paused);
}

}  // namespace Dravellis
