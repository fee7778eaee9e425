#pragma once

namespace Game::Ophthalmologist {

enum class SymbolType {
  Unknow,
  A,
  B,
  C,
  E,
  S,
  T,
  W,
  Z,
  Strawberry,
  Flower1,
  Flower2,
  Carrot,
  Butterfly1,
  Butterfly2,
  Apple,
};

// A letter or a small picture of the eye chart.
struct Symbol {
  RECORD(Symbol, Type, View)
  SymbolType Type = SymbolType::Unknow;
  std::shared_ptr<Picture> View;
};

}  // namespace Game::Ophthalmologist
