#include "Game/Scripts/Ophthalmologist/Service/SelectCorrectSymbolService.h"

namespace Game::Ophthalmologist::Service {

namespace {
size_t AnyIndex(const std::vector<Symbol>& symbols) {
  return static_cast<size_t>(Random::Range(0, static_cast<int>(symbols.size())));
}
}  // namespace

std::vector<Symbol> SelectCorrectSymbolService::GetRandomSymbols(int count) {
  std::vector<Symbol> drawn;
  for (int i = 0; i < count; ++i) {
    const size_t index = AnyIndex(_symbols);
    drawn.push_back(_symbols.at(index));
    _activeSymbol.push_back(drawn.back());
    _symbols.erase(_symbols.begin() + static_cast<ptrdiff_t>(index));
  }
  return drawn;
}

Symbol SelectCorrectSymbolService::GetRandomSymbolOnBoard() const {
  return _activeSymbol.at(AnyIndex(_activeSymbol));
}

Symbol SelectCorrectSymbolService::GetRandomSymbolNotOnBoard() const {
  Log("_activeSymbol = ", _symbols.size());
  return _symbols.at(AnyIndex(_symbols));
}

}  // namespace Game::Ophthalmologist::Service
