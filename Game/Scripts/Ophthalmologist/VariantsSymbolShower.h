#pragma once

#include "Game/Scripts/Doable/TweenNodes.h"
#include "Game/Scripts/Effects/Pulsing.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/Ophthalmologist/Board.h"
#include "audio/PlayingSound.h"

namespace Game::Ophthalmologist {

// One answer to tap. A wrong one shakes its head.
class SymbolVariantShow : public Component, public IPointerClick, public IClickWhenCarried {
  SCENE(SymbolVariantShow, Component, _view, _pulsing)

 public:
  void Construct(Ref<VariantsSymbolShower> strip);
  void SetSymbol(SymbolType type, std::shared_ptr<Picture> sprite);
  void StartHelper() { _pulsing->PlayPulsing(); }

 private:
  void OnPointerClick(PointerEvent&) override;

  Ref<SpriteRenderer> _view;
  Ref<Tavimor::Pulsing> _pulsing;  // rests at a scale of 1
  SymbolType _type = SymbolType::Unknow;
  Tween _headshake;
  Ref<VariantsSymbolShower> _variantsSymbolShower;
};

// The strip of answers, which slides in for each turn. The last one is the right one, which the
// finger shows; the others are not on the chart.
class VariantsSymbolShower : public Component, public Tavimor::IHavePrompt {
  SCENE(VariantsSymbolShower, Component, _variantViews, _countCorrectSelectToWin, _movingDelay,
        _hideNode, _startPosition, _wrongSymbol, _correctSymbol)

 public:
  Event<> OnShowNextLetter;  // a turn has begun

  void Construct(std::shared_ptr<SelectCorrectSymbolService> service, Board& board);
  void Initialize();  // the first turn
  void ShowNextVariants();
  void ShowVariantsSymbol();
  bool CheckCorrectSelected(SymbolType type);  // false: a wrong one
  void HideSymbols();

 private:
  void OnDisabled() override;
  bool LastTurnShown() const { return _countCurrentCorrectSelected >= _countCorrectSelectToWin; }

  std::vector<Ref<SymbolVariantShow>> _variantViews;
  int _countCorrectSelectToWin = 3;      // no more than the chart has targets
  int _countCurrentCorrectSelected = 0;  // a turn counts when it is shown
  Ref<SymbolBoardSlot> _currentTargetSymbol;
  float _movingDelay = 1;  // real seconds from a right answer to the next turn
  Ref<Doable::MoveNode> _hideNode;
  Ref<Transform> _startPosition;  // where it is shown
  std::string _wrongSymbol = "qm_hosp-14", _correctSymbol = "qm_hosp-15";
  Ref<Board> _board;
  std::shared_ptr<SelectCorrectSymbolService> _selectCorrectSymbolService;
  bool _isActive = false;  // a turn waits for its answer
  Tween _moveTween;
  PlayingSound _sound;  // its last line; the next one waits for its end
};

}  // namespace Game::Ophthalmologist
