#include "Game/Scripts/Adverts/AdPlaces.h"

#include "Game/Scripts/Adverts/AdPacing.h"
#include "Game/Scripts/SceneLoader.h"
#include "core/Runtime/Services/AwakeStatic.h"
#include "services/AdsLog.h"
#include "services/AdsManager.h"

namespace JXT::ADS {

bool SmallBannerLifecycle::IsNotAllowedScene(const std::string& scene) {
  static const SceneNames not_allowed_scenes{"RateMeScene",
                                             "SceneList",
                                             "HospitalHallCutScene",
                                             "StreetCutScene",
                                             "HospitalHallFirstFloorCutScene",
                                             "TraumatologCutScene",
                                             "WashTheFloors",
                                             "BubblesRoom",
                                             "PharmacyPills",
                                             "CutSceneEmergencyRoomSplinter",
                                             "PlayroomCollectDoctors",
                                             "HospitalHallZeroFloor",
                                             "HospitalHallFirstFloor",
                                             "HospitalHallSecondFloor",
                                             "HospitalHallThirdFloor"};
  return not_allowed_scenes.contains(scene);
}

bool SmallBannerLifecycle::IsVisibleOnScene(const std::string& scene) const {
  return !IsNotAllowedScene(scene) && !AdsDisablerTutorial::IsCanNotViewAdTutorial();
}

BannerPosition SmallBannerLifecycle::GetPositionOnScene(const std::string& scene) const {
  using enum BannerPosition;
  static const std::map<std::string, BannerPosition> position_override_scenes{
      {"EmergencyRoomAbrasion", BottomLeft},
      {"GeneralInspectionPhonendoscope", BottomLeft},
      {"EmergencyRoomSplinter", BottomLeft},
      {"GeneralInspectionTermometer", BottomLeft},
      {"PlayroomAssembleSkeletonModel", BottomLeft},
      {"GeneralAmbulance", BottomLeft},
      {"FillPharmacyShelves", BottomLeft},
      {"PharmacyOintment", BottomLeft},
      {"CardsByColor", BottomLeft},
      {"GarbageSorting", TopCenter},
      {"Masseur", TopCenter},
      {"Ophthalmologist", BottomRight},
      {"FindAllergy", BottomRight},
      {"XrayMRI", BottomRight},
      {"Traumotologist", TopRight},
      {"HeightWeightMeasurement", TopLeft},
      {"TomographMRI", TopLeft},
  };
  const auto found = position_override_scenes.find(scene);
  return found != position_override_scenes.end() ? found->second : BottomCenter;
}

const Program::RunOnLoad kGameBanner(Program::Moment::AfterFirstScene, 0, "SmallBannerLifecycle",
                                     [] {
                                       AwakeStatic::Done();
                                       AdsManager::ReplaceBannerLifecycle(
                                           std::make_unique<SmallBannerLifecycle>());
                                     });

}  // namespace JXT::ADS

namespace JXT::SceneManagement {

const InitializeSceneOffer<InterstitialAdsOffer> kInterstitialOffer;

bool InterstitialAdsOffer::CanBeShown(const std::string& current_scene,
                                      const std::string& target_scene) {
  return InterstitialAdsBaseOffer::CanBeShown(current_scene, target_scene) &&
         !AdsDisablerTutorial::IsCanNotViewAdTutorial() &&
         !FirstAdsDisablerTutorial::IsCanNotViewAdTutorial();
}

}  // namespace JXT::SceneManagement

namespace Tavimor {

using JXT::AdsManager;
using JXT::SceneLoader;
using JXT::Scenes;

namespace {

// The menu and the garbage sorting have their banner by the ordinary rule.
void ForceBannerIn(Scenes scene) {
  if (scene == Scenes::MainMenu || scene == Scenes::GarbageSorting) return;
  if (!JXT::ADS::SmallBannerLifecycle::IsNotAllowedScene(EnumName(scene))) {
    AdsManager::ShowSmallBanner();
  }
}

const Program::RunOnLoad kBannerEnabler(Program::Moment::AfterFirstScene, 0, "BannerEnabler", [] {
  SceneObject::Make("BannerEnabler").Add<BannerEnabler>().object().KeepForever();
});

}  // namespace

void BelowBanner::BannerUpdated(Vec2 size, Vec2 anchor) {
  const float height = anchor.y == 1 ? size.y / GetInParents<Canvas>()->scale() : 0;
  Get<RectTransform>()->SetAnchoredPosition(_place - Vec2(0, height));
}

void BannerController::OnStarted() { AdsManager::SetBannerPosition(BannerPosition::BottomLeft); }

void BannerEnabler::OnEnabled() {
  Hear(SceneLoader::OnSceneLoaded(), {this, &BannerEnabler::SceneLoader_OnSceneLoaded});
  JXT::ServiceFade::AddReceiver(this);
}

void BannerEnabler::OnDisabled() { JXT::ServiceFade::RemoveReceiver(this); }

void BannerEnabler::SceneLoader_OnSceneLoaded(Scenes, Scenes to) {
  if (AdsDisablerTutorial::IsCanNotViewAdTutorial()) return;
  ForceBannerIn(to);
  StartRoutine(EnableBanner());
}

Routine BannerEnabler::EnableBanner() {
  co_yield Seconds(0.1f);
  const Scenes scene = SceneLoader::GetCurrentScene();
  JXT::LogAds("Banner in ", EnumName(scene));
  ForceBannerIn(scene);
}

}  // namespace Tavimor
