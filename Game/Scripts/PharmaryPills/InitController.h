#pragma once

#include "Game/Scripts/PharmaryPills/Catching.h"
#include "Game/Scripts/PharmaryPills/Packing.h"
#include "engine/scene/RecordRef.h"

namespace Tavimor::PharmacyPills {

// Draws the wanted kind of tablet and the size of the package for this visit.
class InitController : public Component {
  SCENE(InitController, Component, _dataTablets, _pillsInScene, _randomTablets, _tabletProgressBar,
        _pharmacyPillsBox, _spawnerPills, _packagePillsController)

 private:
  void OnCreated() override;

  std::vector<RecordRef<TabletData>> _dataTablets;  // all kinds; then all but the wanted one
  std::vector<Ref<Tablet>> _pillsInScene;           // show the wanted kind
  std::vector<Ref<Tablet>> _randomTablets;          // show any other
  Ref<TabletProgressBar> _tabletProgressBar;
  Ref<PharmacyPillsBox> _pharmacyPillsBox;
  Ref<SpawnerPills> _spawnerPills;
  Ref<PackagePillsController> _packagePillsController;
  RecordRef<TabletData> _currentTablenData;
};

}  // namespace Tavimor::PharmacyPills
