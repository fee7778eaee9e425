#pragma once

#include "Game/Scripts/DentistCabinet/MicrobeS/MicrobeSpawner.h"
#include "Game/Scripts/Dravellis/UI/ProgressBar.h"
#include "Game/Scripts/Effects/IdleSound.h"
#include "Game/Scripts/FingerTip/TapGuide.h"

// The level in which microbes are zapped by a touch.

// The bar of this level and of the sweets. The first success that finds it full ends the level.
class ScoreProduct : public Component {
  SCENE(ScoreProduct, Component, _progressBar, _endPos, _finishNode, _paricleIndicator, num,
        numIncreaseScore, OnGameOver, GameOver, HidePanel)

 public:
  Event<> OnGameOver;

  void IncreaseScore();
  void GameOver();
  void HidePanel();
  int GetStarsCount() const { return num; }

 private:
  void OnEnabled() override;

  Ref<Dravellis::UI::ProgressBar> _progressBar;
  Ref<Transform> _endPos;  // where it is hidden
  Ref<Doable::DoableNode> _finishNode;
  Ref<SceneObject> _paricleIndicator;
  int num = 0;                       // the stars of its level; nothing asks for them yet
  float numIncreaseScore = 0.0003f;  // per cent of the bar for a success
  bool _isCompletedTask = false;
};

// Sits and mutters until it is pressed.
class SearchMicrobe : public Component, public IPointerDown, public Tavimor::IToBeTapped {
  SCENE(SearchMicrobe, Component, _fxExplosion, _microbeClipList, m_microbeKillClipList,
        m_microbeIdleClip, _skins, _idleAnimations, _deathAnimation)

 public:
  static inline Event<Vec3> OnHitMicrobe;
  static inline Event<SearchMicrobe&> OnDeathMicrobe;  // its last animation is over

  void Reinitialize();  // alive, in any of its looks
  void Death();
  void PlayIdleSound() { m_idleSound.Start(*this, m_microbeIdleClip); }  // from now on
  bool IsToBeTapped() const override { return _isActive; }

 private:
  void OnDisabled() override { m_idleSound.Stop(); }
  void OnPointerDown(PointerEvent&) override;
  Routine Shake();
  void Vanish();

  Ref<SceneObject> _fxExplosion;
  Maybe<Doable::DoableNode> _microbeClipList;
  Ref<Doable::DoableNode> m_microbeKillClipList, m_microbeIdleClip;
  std::vector<std::string> _skins, _idleAnimations;
  std::string _deathAnimation;
  bool _isActive = true;
  Tavimor::IdleSound m_idleSound;
  Tween m_shake;
};

// Lets those microbes come, and scores each that dies.
class LazerMicrobeSpawner : public Dravellis::PacedSpawner {
  SCENE(LazerMicrobeSpawner, Dravellis::PacedSpawner, m_prefabs, m_score)

 public:
  int activeCount() const override { return m_microbes.activeCount(); }
  void OnMicrobeKilled(SearchMicrobe& microbe);

 private:
  void ListenToDeaths() override;
  bool ShowOne() override;

  std::vector<Ref<SearchMicrobe>> m_prefabs;
  Ref<ScoreProduct> m_score;
  Dravellis::Stock<SearchMicrobe> m_microbes;
};
