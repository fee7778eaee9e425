#include "Game/Scripts/PharmaryPills/InitController.h"

#include "Game/Scripts/Extensions/Extensions.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::PharmacyPills {

void InitController::OnCreated() {
  constexpr int kToCatch = 5;
  _currentTablenData = Extensions::TakeRandom(_dataTablets);
  const auto& wanted = _currentTablenData->SpriteTabletGame();
  std::vector<std::shared_ptr<Picture>> others;
  for (const auto& kind : _dataTablets) others.push_back(kind->SpriteTabletGame());

  _tabletProgressBar->SetParameters(_currentTablenData->SpriteProgressBarTablet(),
                                    _currentTablenData->SpriteProgressBarFill(), kToCatch);
  _pharmacyPillsBox->SetParameters(kToCatch, wanted);
  for (const auto& tablet : _pillsInScene) tablet->ChangeSprite(wanted, true);
  for (const auto& tablet : _randomTablets)
    tablet->ChangeSprite(JXT::Utils::GetRandomElement(others), false);
  _packagePillsController->SetParameters(static_cast<PackageType>(Random::Range(0, 2)));
  _packagePillsController->ShowCorrectPackage();
  _spawnerPills->SetParameters(wanted, others);
}

}  // namespace Tavimor::PharmacyPills
