#include "Game/Scripts/RateMe/RateMe.h"

#include "core/Runtime/HiddenMenu/HiddenMenuExtension.h"
#include "core/Runtime/Localisation/Languages.h"

namespace {

using JXT::Utility::HiddenMenuExtension;

const JXT::InitializeSceneOffer<RateMeOffer> kRateMeOffer;
const HiddenMenuExtension kRateMeInfo(HiddenMenuExtension::BuildInfo, "Rate Me",
                                      [](std::string& text) {
                                        RateMeOffer().AddRateMeInfoToHiddenMenu(text);
                                      });

}  // namespace

namespace RateMePlugin {

void RateMeStar::SetActive(bool lit) {
  if (lit) starImage->SetColour(Colour());
  starImage->SetPicture(lit ? pressedStarImage : unPressedStarImage);
  if (!std::exchange(firstStart, false)) tapOn();
}

void RateMeStarAnimatorController::OnEnabled() {
  Hear(RateMeStar::tapOn, {this, &RateMeStarAnimatorController::StopPlay});
}

void RateMeStarAnimatorController::StartPlay() {
  anim->ResetTrigger("Stop");
  anim->SetTrigger("Play");
}

void RateMeStarAnimatorController::StopPlay() {
  anim->ResetTrigger("Play");
  anim->SetTrigger("Stop");
}

}  // namespace RateMePlugin

namespace Tavimor {

RateMeDataManager::Clip RateMeDataManager::GetPhrase(Languages::Language language) const {
  using enum Languages::Language;
  std::map<Languages::Language, Clip> phrases{
      {Arabic, rate_me_ar},     {Chinese, rate_me_cn}, {French, rate_me_fr},
      {German, rate_me_de},     {Italian, rate_me_it}, {Polish, rate_me_pl},
      {Portuguese, rate_me_pt}, {Russian, rate_me_ru}, {Spanish, rate_me_sp}};
  return phrases[language] ? phrases[language] : rate_me_en;
}

void RateMeSound::OnStarted() {
  AudioController::PlaySound(_dataManager.GetPhrase(Languages::GetLanguage()));
}

}  // namespace Tavimor
