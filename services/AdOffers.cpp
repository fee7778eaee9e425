#include "services/AdOffers.h"

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "services/AdsManager.h"

namespace JXT::ADS::Core {

bool InterstitialAdsBaseOffer::CanBeShown(const std::string& current_scene, const std::string&) {
  return current_scene != SceneLoaderBase::zero_scene && !ScenesList().contains(current_scene) &&
         AdsManager::IsAdReady(AdKind::Interstitial);
}

OfferReply InterstitialAdsBaseOffer::TryShow(const std::string& current_scene, const std::string&) {
  if (!AdsManager::ShowInternal(AdKind::Interstitial)) return OfferReply::Skipped;
  OnShow(current_scene);
  return OfferReply::ShowWithAds;
}

}  // namespace JXT::ADS::Core
