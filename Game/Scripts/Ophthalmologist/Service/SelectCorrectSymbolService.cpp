#include "Game/Scripts/Ophthalmologist/Service/SelectCorrectSymbolService.h"

#include "Game/Scripts/Extensions/Extensions.h"

namespace Game::Ophthalmologist::Service {

std::vector<Symbol> SelectCorrectSymbolService::GetRandomSymbols(int count) {
  std::vector<Symbol> drawn;
  for (int i = 0; i < count; ++i) {
    drawn.push_back(Extensions::TakeRandom(_symbols));
    _activeSymbol.push_back(drawn.back());
  }
  return drawn;
}

Symbol SelectCorrectSymbolService::GetRandomSymbolOnBoard() const {
  return JXT::Utils::GetRandomElement(_activeSymbol);
}

Symbol SelectCorrectSymbolService::GetRandomSymbolNotOnBoard() const {
  Log("_activeSymbol = ", _symbols.size());
  return JXT::Utils::GetRandomElement(_symbols);
}

}  // namespace Game::Ophthalmologist::Service
