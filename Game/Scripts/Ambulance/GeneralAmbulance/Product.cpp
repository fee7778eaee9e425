#include "Game/Scripts/Ambulance/GeneralAmbulance/Product.h"

#include "Game/Scripts/HallMemory/DataManager.h"

namespace Tavimor::AmbulanceGeneral {

bool Product::IsBought() const { return BoolConvector::Convert(_savedParams.IsPurchared); }

void Product::InitParameters() {
  _savedParams = {};
  const std::string key = EnumName(_sceneProduct), stored = Store::GetText(key);
  if (stored.empty()) return;
  try {
    const Json record = Json::parse(stored);
    const Json date = record.value("PurchaseDate", Json());
    _savedParams = {record.value("IsPurchared", 0), date.is_string() ? date : ""};
  } catch (const Json::exception&) {
    LogError("The setting ", key, " can't be read: ", stored);
  }
}

void Product::SetParameters(bool isBought, std::string dateNowString) {
  if (dateNowString != PurchaseDate()) _healed.clear();
  _savedParams = {BoolConvector::Convert(isBought), std::move(dateNowString)};
  SaveParams();
}

void Product::SaveParams() const {
  const Json record{{"IsPurchared", _savedParams.IsPurchared},
                    {"PurchaseDate", _savedParams.PurchaseDate}};
  Store::SetText(EnumName(_sceneProduct), record.dump());
  Store::Save();
}

}  // namespace Tavimor::AmbulanceGeneral
