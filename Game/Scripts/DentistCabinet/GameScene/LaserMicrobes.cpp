#include "Game/Scripts/DentistCabinet/GameScene/LaserMicrobes.h"

#include "Game/Scripts/DentistCabinet/GameScene/Products.h"

void ScoreProduct::OnEnabled() {
  Hear(Sweets::OnSelectSweets, {this, &ScoreProduct::IncreaseScore});
}

void ScoreProduct::IncreaseScore() {
  const float filled = _progressBar->progress();
  if (filled != 1) return _progressBar->SetProgress(filled + numIncreaseScore / 100, 0);
  OnGameOver();
  GameOver();
}

void ScoreProduct::GameOver() {
  if (!std::exchange(_isCompletedTask, true)) _finishNode->Do();
}

void ScoreProduct::HidePanel() {
  MoveTo(transform(), _endPos->position(), 2);
  _paricleIndicator->SetActive(false);
}

// --- SearchMicrobe ---

void SearchMicrobe::Reinitialize() {
  m_shake.Complete();
  PlayIdleSound();
  Figure& figure = *Get<Figure>();
  figure.Set(0, Extensions::RandomOne(_idleAnimations), true);
  figure.SetSkin(Extensions::RandomOne(_skins));
  _isActive = true;
}

void SearchMicrobe::OnPointerDown(PointerEvent&) {
  if (!std::exchange(_isActive, false)) return;
  OnHitMicrobe(transform().position());
  StartRoutine(Shake());
}

Routine SearchMicrobe::Shake() {
  m_shake = ShakeScale(transform(), 1.5f, 0.5f, 8);
  co_yield Seconds(0.11f);
  Death();
}

void SearchMicrobe::Death() {
  Copy(*_fxExplosion).transform().SetPosition(transform().position());
  Dravellis::RunNode(_microbeClipList);
  Dravellis::RunNode(m_microbeKillClipList);
  _isActive = false;
  Get<Figure>()->Set(0, _deathAnimation, false)->OnComplete += {this, &SearchMicrobe::Vanish};
}

void SearchMicrobe::Vanish() {
  OnDeathMicrobe(*this);
  object().SetActive(false);
}

// --- LazerMicrobeSpawner ---

void LazerMicrobeSpawner::ListenToDeaths() {
  SearchMicrobe::OnDeathMicrobe += {this, &LazerMicrobeSpawner::OnMicrobeKilled};
}

bool LazerMicrobeSpawner::ShowOne() {
  const auto microbe = m_microbes.Take(m_prefabs, parent());
  if (!microbe) return false;
  ShowAnywhere(microbe->object());
  microbe->Reinitialize();
  return true;
}

void LazerMicrobeSpawner::OnMicrobeKilled(SearchMicrobe& microbe) {
  m_score->IncreaseScore();
  m_microbes.GiveBack(microbe);
  if (live()) StartSpawning();  // not after the one that has won the level
}
