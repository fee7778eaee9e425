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

  // Friends wait there until the child has healed as many as can sit there since the place was
  // opened. When the program ends that is forgotten.
  bool NeedsHelp() const { return _healed.size() < _spots; }
  bool HasHealed(Scenes treatment) const { return std::ranges::count(_healed, treatment) > 0; }
  void CountHealed(const std::vector<Scenes>& treatments, size_t spots) {
    _healed.insert(_healed.end(), treatments.begin(), treatments.end());
    _spots = spots;
  }

 private:
  int _price = 0;
  enum SceneProduct _sceneProduct = SceneProduct::Hike;
  Scenes _targetScene{};
  SavedParams _savedParams;
  std::vector<Scenes> _healed;  // a treatment for each friend
  size_t _spots = 1;            // at least; its overview says how many
};

}  // namespace Tavimor::AmbulanceGeneral
