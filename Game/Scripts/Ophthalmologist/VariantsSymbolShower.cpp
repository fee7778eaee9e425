#include "Game/Scripts/Ophthalmologist/VariantsSymbolShower.h"

#include "Game/Scripts/Effects/Squash.h"
#include "Game/Scripts/SayInstead.h"

namespace Game::Ophthalmologist {

// --- SymbolVariantShow ---

void SymbolVariantShow::Construct(Ref<VariantsSymbolShower> strip) {
  _variantsSymbolShower = strip;
}

void SymbolVariantShow::SetSymbol(SymbolType type, std::shared_ptr<Picture> sprite) {
  _type = type;
  _view->SetPicture(std::move(sprite));
  _pulsing->transform().SetLocalScale(Vec3(1));  // a tap may have stopped it in mid-pulse
}

void SymbolVariantShow::OnPointerClick(PointerEvent&) {
  _pulsing->Stop();
  if (_variantsSymbolShower->CheckCorrectSelected(_type)) return;
  _headshake.Complete();
  _headshake = Tavimor::Swing(transform(), 0, 8);
}

// --- VariantsSymbolShower ---

void VariantsSymbolShower::Construct(std::shared_ptr<SelectCorrectSymbolService> service,
                                     Board& board) {
  _selectCorrectSymbolService = std::move(service);
  _board = &board;
  for (const auto& view : _variantViews) view->Construct(this);
}

void VariantsSymbolShower::OnDisabled() {
  _moveTween.Kill();
  _sound.Dispose();
}

void VariantsSymbolShower::Initialize() {
  Vec3 place = transform().position();
  place.x = _startPosition->position().x;
  transform().SetPosition(place);
  ShowNextVariants();
}

void VariantsSymbolShower::ShowNextVariants() {
  if (LastTurnShown()) return;
  _isActive = true;
  ShowVariantsSymbol();
  ++_countCurrentCorrectSelected;

  for (const auto& view : _variantViews) {
    const Symbol wrong = _selectCorrectSymbolService->GetRandomSymbolNotOnBoard();
    view->SetSymbol(wrong.Type, wrong.View);
  }
  if (_currentTargetSymbol) _currentTargetSymbol->SetActive(false);
  _currentTargetSymbol = _board->GetTargetFromBoard();
  _currentTargetSymbol->SetActive(true);
  _variantViews.back()->SetSymbol(_currentTargetSymbol->Type(), _currentTargetSymbol->Sprite());
  _variantViews.back()->StartHelper();
  StartPrompt(*_variantViews.back(), Get<Tavimor::ParametersPrompt>());
  OnShowNextLetter();
}

void VariantsSymbolShower::ShowVariantsSymbol() {
  _moveTween = MoveTo(transform(), _startPosition->position(), 1);
}

void VariantsSymbolShower::HideSymbols() {
  _moveTween.Kill();  // it may still be on its way in
  _hideNode->Do();
}

bool VariantsSymbolShower::CheckCorrectSelected(SymbolType type) {
  if (!_isActive) return true;
  if (type != _currentTargetSymbol->Type()) {
    if (!_sound) _sound = Tavimor::SayNo(_wrongSymbol);
    return false;
  }
  Tavimor::TaskLine::ChoseRightly();
  Tavimor::TouchAnswers::Use();  // also while another line is being said
  if (!_sound) _sound = Tavimor::SayInstead(_correctSymbol);
  _isActive = false;
  StopShowPrompt();
  HideSymbols();
  if (LastTurnShown()) {
    _board->Finish();
  } else {
    After(RealSeconds(_movingDelay), {this, &VariantsSymbolShower::ShowNextVariants});
  }
  return true;
}

}  // namespace Game::Ophthalmologist
