#pragma once

#include "Game/Scripts/Ophthalmologist/VariantsSymbolShower.h"

namespace Game::Ophthalmologist {

// The eye doctor's room: hands the chart and the strip of answers their symbols, and starts them.
class OphthalmologistCompositionRoot : public Component {
  SCENE(OphthalmologistCompositionRoot, Component, _board, _symbolsData, _variantsSymbolShower)

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;  // in a development build, N logs a symbol of the chart

  Ref<Board> _board;
  std::vector<Symbol> _symbolsData;  // each of another type
  Ref<VariantsSymbolShower> _variantsSymbolShower;
  std::shared_ptr<SelectCorrectSymbolService> _selectCorrectSymbolService;
};

}  // namespace Game::Ophthalmologist
