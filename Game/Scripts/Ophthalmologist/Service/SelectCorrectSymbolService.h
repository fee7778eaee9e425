#pragma once

#include "Game/Scripts/Ophthalmologist/Symbol.h"

namespace Game::Ophthalmologist::Service {

// Draws the symbols of one visit: those for the chart, and wrong answers from the rest. There must
// be more of them than the chart has places.
class SelectCorrectSymbolService {
 public:
  explicit SelectCorrectSymbolService(std::vector<Symbol> symbols) : _symbols(std::move(symbols)) {}

  std::vector<Symbol> GetRandomSymbols(int count);  // all different; they are on the chart then
  Symbol GetRandomSymbolOnBoard() const;
  Symbol GetRandomSymbolNotOnBoard() const;  // the same one may come again

 private:
  std::vector<Symbol> _symbols;       // not on the chart
  std::vector<Symbol> _activeSymbol;  // on it
};

}  // namespace Game::Ophthalmologist::Service
