#pragma once

#include "core/Runtime/SceneManagement/SceneOffer.h"

namespace JXT::ADS::Core {

// An interstitial on the dark screen of a scene change, which waits for it. It is the last offer to
// be asked, and does not follow the scenes of its list.
class InterstitialAdsBaseOffer : public ISceneOffer {
 public:
  int priority() const override { return -300; }
  bool type() const override { return true; }
  bool CanBeShown(const std::string& current_scene, const std::string& target_scene) override;
  OfferReply TryShow(const std::string& current_scene, const std::string& target_scene) override;

 protected:
  virtual void OnShow(const std::string& /*current_scene*/) {}
};

}  // namespace JXT::ADS::Core
