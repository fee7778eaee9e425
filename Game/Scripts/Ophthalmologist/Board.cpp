#include "Game/Scripts/Ophthalmologist/Board.h"

#include "Game/Scripts/Ophthalmologist/VariantsSymbolShower.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/ShowJoy.h"
#include "core/Runtime/Utils/Utils.h"

namespace Game::Ophthalmologist {

void SymbolBoardSlot::SetSymbol(SymbolType type, std::shared_ptr<Picture> sprite) {
  _type = type;
  _view->SetPicture(std::move(sprite));
}

void Board::Construct(std::shared_ptr<SelectCorrectSymbolService> service) {
  _selectCorrectSymbolService = std::move(service);
}

void Board::OnEnabled() {
  Hear(_symbolShower->OnShowNextLetter, {this, &Board::SelectTargetSymbol});
}

void Board::Initialize() {
  const auto symbols =
      _selectCorrectSymbolService->GetRandomSymbols(static_cast<int>(_slots.size()));
  for (size_t i = 0; i < _slots.size(); ++i) _slots[i]->SetSymbol(symbols[i].Type, symbols[i].View);
  JXT::Utils::ShuffleThis(_targetNumbers);
}

Ref<SymbolBoardSlot> Board::GetTargetFromBoard() const {
  return _targetSlots.at(static_cast<size_t>(_targetNumbers.at(_index)));
}

Ref<SymbolBoardSlot> Board::GetSymbolFromBoard(SymbolType type) const {
  const auto found = std::ranges::find(_slots, type, [](const auto& slot) { return slot->Type(); });
  return found == _slots.end() ? nullptr : *found;
}

void Board::SelectTargetSymbol() { _pimsy->PlayShowLettersAnimation(_targetNumbers.at(_index++)); }

void Board::Finish() {
  _pimsy->EndAnimation();
  FinishGame();
}

void Board::FinishGame() {
  Tavimor::CureOnStage(Tavimor::Need::Ophthalmologist);
  Tavimor::ShowJoy(*_characterSelector->characterAnimatorController(),
                   Tavimor::AnimatorParameters::SittingJoy, {this, &Board::Rejoiced});
}

void Board::Rejoiced() {
  _characterSelector->characterAnimatorController()->SetAnimation(
      Tavimor::AnimatorParameters::SittingJoy);
  StartRoutine(Tavimor::EndWithCure());
}

}  // namespace Game::Ophthalmologist
