#include "Game/Scripts/Ophthalmologist/OphthalmologistCompositionRoot.h"

namespace Game::Ophthalmologist {

void OphthalmologistCompositionRoot::OnCreated() {
  _selectCorrectSymbolService = std::make_shared<SelectCorrectSymbolService>(_symbolsData);
  _board->Construct(_selectCorrectSymbolService);
  _variantsSymbolShower->Construct(_selectCorrectSymbolService, *_board);
}

void OphthalmologistCompositionRoot::OnStarted() {
  _board->Initialize();
  After(RealSeconds(3), {_variantsSymbolShower.get(), &VariantsSymbolShower::Initialize});
}

void OphthalmologistCompositionRoot::OnFrame() {
  if (!Device::DevelopmentBuild() || !Keys::WentDown(Key::N)) return;
  Log("Selected Symbol = ", EnumName(_selectCorrectSymbolService->GetRandomSymbolOnBoard().Type));
}

}  // namespace Game::Ophthalmologist
