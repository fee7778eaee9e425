#pragma once

#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::PharmacyDropsForHeart {

// A bottle in the cupboard.
class Mixture : public Component, public IPointerClick, public IClickWhenCarried {
  SCENE(Mixture, Component, _index)

 public:
  static inline Event<Mixture&> MixtureSelected;

  void SetMixture(std::shared_ptr<Picture> sprite);  // shrinks, and comes back as another
  int Index() const { return _index; }
  const std::shared_ptr<Picture>& Sprite() const { return _spriteRenderer->picture(); }

 private:
  void OnCreated() override;
  void OnPointerClick(PointerEvent&) override;

  int _index = 0;
  Ref<Particles> _particle;
  Ref<SpriteRenderer> _spriteRenderer;
};

// One sheet of the prescription.
class Sheet : public Component {
  SCENE(Sheet, Component, _transformMixtureOnSheet, _animator, _particle)

 public:
  void SetSheet(Mixture& wanted);
  void SetSheet(std::shared_ptr<Picture> tick);
  void Drop();
  // Of the bottle that it shows; none before the picture has come, and once the sheet falls.
  std::optional<int> Index() const { return _index; }

 private:
  Tween HidePicture();
  void ShowPicture(std::shared_ptr<Picture> picture, float scale);

  Ref<Transform> _transformMixtureOnSheet;
  Ref<Animator> _animator;
  Ref<Particles> _particle;
  std::optional<int> _index;
};

// The game: sheet after sheet shows a bottle, and the child taps the same one in the cupboard.
class ControllerSelected : public Component, public IHavePrompt {
  SCENE(ControllerSelected, Component, _sheets, _mixtures, _spritesForMixture, _correctFlag,
        _countNeedMixtures)

 public:
  static inline Event<> SelectedCorrectMixture;  // a sheet has come
  static inline Event<> AllMixtureSelecteed;

 private:
  void OnEnabled() override;
  void ActivateSheet();
  void MixedMixtures();
  Routine EnableNextSheet();
  void CheakCorrectSelect(Mixture& tapped);
  Routine EnabledNextScene();

  std::vector<Ref<Sheet>> _sheets;
  std::vector<Ref<Mixture>> _mixtures;
  std::vector<std::shared_ptr<Picture>> _spritesForMixture;  // one for each
  std::shared_ptr<Picture> _correctFlag;
  // Falls with every sheet; the last sheet is the first one whose index is above it.
  int _countNeedMixtures = 3;
  int _indexSheet = -1;
  int _randomMixture = 0;  // that was asked for last
  Ref<Sheet> _currentSheet;
  Ref<Mixture> _praised;  // the last right one
  bool _isActive = true;
};

}  // namespace Tavimor::PharmacyDropsForHeart
