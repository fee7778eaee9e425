#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Ophthalmologist/PimsyOphtalmologist.h"
#include "Game/Scripts/Ophthalmologist/Service/SelectCorrectSymbolService.h"

namespace Game::Ophthalmologist {

class VariantsSymbolShower;
using Service::SelectCorrectSymbolService;

// One place on the chart.
class SymbolBoardSlot : public Component {
  SCENE(SymbolBoardSlot, Component, _view, _circle)

 public:
  void SetSymbol(SymbolType type, std::shared_ptr<Picture> sprite);
  void SetActive(bool active) { Tavimor::Fade(*_circle, active); }  // the ring around the target
  SymbolType Type() const { return _type; }
  const std::shared_ptr<Picture>& Sprite() const { return _view->picture(); }

 private:
  Ref<SpriteRenderer> _view;
  Ref<SceneObject> _circle;
  SymbolType _type = SymbolType::Unknow;
};

// The eye chart: it has the cat point at its targets, each once, and ends the room.
class Board : public Component {
  SCENE(Board, Component, _slots, _targetSlots, _symbolShower, _pimsy, _characterSelector)

 public:
  void Construct(std::shared_ptr<SelectCorrectSymbolService> service);
  void Initialize();  // draws its symbols and the order of its targets
  Ref<SymbolBoardSlot> GetTargetFromBoard() const;                 // the next one
  Ref<SymbolBoardSlot> GetSymbolFromBoard(SymbolType type) const;  // none if it isn't there
  void SelectTargetSymbol();                                       // the cat points at the next one
  void Finish();
  void FinishGame();

 private:
  void OnEnabled() override;
  void Rejoiced();

  std::vector<Ref<SymbolBoardSlot>> _slots;
  std::vector<Ref<SymbolBoardSlot>> _targetSlots;  // three of them, as in the cat's lists
  Ref<VariantsSymbolShower> _symbolShower;
  Ref<PimsyOphtalmologist> _pimsy;
  Ref<Tavimor::CharacterSelector> _characterSelector;
  std::shared_ptr<SelectCorrectSymbolService> _selectCorrectSymbolService;
  std::vector<int> _targetNumbers{0, 1, 2};
  size_t _index = 0;  // of the next one of those
};

}  // namespace Game::Ophthalmologist
