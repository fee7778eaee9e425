#pragma once

#include "Game/Scripts/GameEnums.h"
#include "engine/Engine.h"
#include "engine/scene/SharedRecord.h"

namespace Tavimor::AmbulanceGeneral {

constexpr int kHoursOpen = 4;  // of a place, once it has been paid for

// The places that the ambulance drives to. Each is stored under its name.
enum class SceneProduct { Hike, Beach, DormitoryArea, ShoppingMall, SkiResort };

// What is stored of a place.
struct SavedParams {
  int IsPurchared = 0;
  std::string PurchaseDate = " ";  // of its last opening; a blank if there was none
};

// A place: what it costs, where it leads, and whether it is open. Each has its file in
// Resources/Records/Ambulance.
class Product : public SharedRecord {
 public:
  RECORD(Product, _price, _sceneProduct, _targetScene)

  void InitParameters();                                         // reads what is stored
  void SetParameters(bool isBought, std::string dateNowString);  // and stores it
  void SaveParams() const;

  int Price() const { return _price; }
  bool IsBought() const;
  enum SceneProduct SceneProduct() const { return _sceneProduct; }
  Scenes TargetScene() const { return _targetScene; }  // its overview
  const std::string& PurchaseDate() const { return _savedParams.PurchaseDate; }

  // Friends wait there until the child has healed enough of them since the place was opened. When
  // the program ends that is forgotten.
  bool NeedsHelp() const { return _healed < kAnOuting; }
  void CountHealed(int patients) { _healed += patients; }

 private:
  static constexpr int kAnOuting = 4;  // patients

  int _price = 0;
  enum SceneProduct _sceneProduct = SceneProduct::Hike;
  Scenes _targetScene{};
  SavedParams _savedParams;
  int _healed = 0;
};

}  // namespace Tavimor::AmbulanceGeneral
