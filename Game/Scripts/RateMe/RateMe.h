#pragma once

#include "core/Runtime/Localisation/Language.h"
#include "services/RateMePanel.h"

// The game asks for stars when a child leaves one of these rooms.
class RateMeOffer : public RateMePlugin::RataMeBaseOffer {
 public:
  JXT::SceneNames ScenesList() const override {
    return {"Infection",        "PharmacyDropsForHeart", "PharmacyMixture",
            "PharmacyOintment", "PharmacyPills",         "NewDentistCabinet"};
  }
  std::string OfferScene() const override { return "RateMeScene"; }
};

namespace RateMePlugin {

// A star that has one picture when it is lit and another when it is dark.
class RateMeStar : public StarScript {
  SCENE(RateMeStar, StarScript, pressedStarImage, unPressedStarImage)

 public:
  static inline Event<> tapOn;

 private:
  void SetActive(bool lit) override;

  std::shared_ptr<Picture> pressedStarImage, unPressedStarImage;
  bool firstStart = true;
};

// Lets the stars hop until one is touched.
class RateMeStarAnimatorController : public Component {
  SCENE(RateMeStarAnimatorController, Component, anim, StartPlay)

 public:
  void StartPlay();

 private:
  void OnEnabled() override;
  void StopPlay();

  Ref<Animator> anim;
};

}  // namespace RateMePlugin

namespace Tavimor {

// Recordings of the question, for a dialog that isn't to speak with the module's own voice.
struct RateMeDataManager {
  using Clip = std::shared_ptr<AudioClip>;
  Clip rate_me_ar, rate_me_cn, rate_me_de, rate_me_en, rate_me_fr, rate_me_it, rate_me_pl,
      rate_me_pt, rate_me_ru, rate_me_sp;

  RECORD(RateMeDataManager, rate_me_ar, rate_me_cn, rate_me_de, rate_me_en, rate_me_fr, rate_me_it,
         rate_me_pl, rate_me_pt, rate_me_ru, rate_me_sp)

  Clip GetPhrase(Languages::Language language) const;  // the English one where there is no other
};

// Plays the one of the present language as its scene starts. No room uses it yet.
class RateMeSound : public Component {
  SCENE(RateMeSound, Component, _dataManager)

 private:
  void OnStarted() override;

  RateMeDataManager _dataManager;
};

}  // namespace Tavimor
