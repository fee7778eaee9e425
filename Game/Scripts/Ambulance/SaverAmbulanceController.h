#pragma once

#include "Game/Scripts/Ambulance/ButtonProblem.h"
#include "Game/Scripts/Ambulance/GeneralAmbulance/Product.h"
#include "Game/Scripts/Ambulance/Storage/Storage.h"
#include "engine/scene/RecordRef.h"

namespace Tavimor::AmbulanceGeneral {

// Seats the patients of a place's overview, and saves who sits where. They stay until they have
// been treated, or the place has been opened anew, or their time is up.
class SaverAmbulanceController : public Component {
  SCENE(SaverAmbulanceController, Component, _buttonsProblem, _characterIdentifiers,
        _timeRespawnInHours, _product)

 public:
  using Spots = std::vector<Ref<Ambulance::ButtonProblem>>;

  const Spots& spots() const { return _buttonsProblem; }
  bool hasHealed() const { return _hasHealed; }  // somebody, since the child was here last
  const Product& place() const { return *_product; }

 protected:
  int StartOrder() const override { return 100; }  // the figures are ready by then
  void OnEnabled() override { Load(); }
  void OnDisabled() override { Save(); }

 private:
  void Load();
  bool IsTimeToRenew(const AmbulanceSceneData& entry) const;
  Spots Restore(const AmbulanceSceneData& entry);  // answers those that need a new patient
  void Fill(const Spots& spots);
  void Seat(Ref<CharacterIdentifier> patient, Ambulance::ButtonProblem& spot);
  void Save();

  Spots _buttonsProblem;  // in the order in which they are stored
  bool _hasHealed = false;
  // Those that have no seat yet; all below it if the scene names none.
  std::vector<Ref<CharacterIdentifier>> _characterIdentifiers;
  float _timeRespawnInHours = kHoursOpen;
  RecordRef<Product> _product;
  AmbulanceDataScenes _ambulanceDataScenes;
  AmbulanceSceneData* _sceneData = nullptr;  // this place's entry in it
};

}  // namespace Tavimor::AmbulanceGeneral
