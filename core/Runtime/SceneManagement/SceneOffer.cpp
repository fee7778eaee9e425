#include "core/Runtime/SceneManagement/SceneOffer.h"

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/JXTDebug.h"

namespace JXT {

std::map<std::string, SceneOfferMark::Make>& SceneOfferMark::All() {
  static std::map<std::string, Make> all;
  return all;
}

SceneOfferMark::SceneOfferMark(std::string name, Make make) { All()[std::move(name)] = make; }

void SceneOfferExtension::CompleteOffer() {
  if (const auto handler = SceneLoaderBase::GetTransitionHandler()) {
    handler->CompleteOffer();
  } else {
    const std::string scene = SceneLoaderBase::GetSuspendedSceneName();
    JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Complete Offer and continue load: ", scene);
    SceneLoaderBase::SwitchToScene(scene);
  }
}

namespace SceneManagement {

// --- SceneOfferBase ---

bool SceneOfferBase::IsInvalidOfferScene(const std::string& name) {
  return name.empty() || name == SceneLoaderBase::none_scene || !Scene::Exists(name);
}

bool SceneOfferBase::CanBeShown(const std::string& current_scene, const std::string&) {
  return CanBeShown(current_scene);
}

bool SceneOfferBase::CanBeShown(const std::string& current_scene) {
  return Device::Reachability() != Reachability::None && ScenesList().contains(current_scene);
}

bool SceneOfferBase::IsDelayShowPassed(const std::string& current_scene) {
  return Time::Now() > last_show_time + Interval(current_scene);
}

OfferReply SceneOfferBase::TryShow(const std::string& current_scene,
                                   const std::string& target_scene) {
  if (target_scene == OfferScene()) {
    JXTDebugExtensions::Error(JXTDebug::SceneLoader, "You can't call transition to ", OfferScene(),
                              "! You must configure offer handler in CustomSettings scripts.");
    return OfferReply::Skipped;
  }
  if (current_scene == OfferScene() || (!allowOnSameScene && current_scene == target_scene) ||
      !IsDelayShowPassed(current_scene)) {
    return OfferReply::Skipped;
  }
  const OfferReply reply = OnShow(current_scene);
  if (reply != OfferReply::Skipped) SceneLoaderBase::SetTargetScene(OfferScene());
  return reply;
}

void SceneOfferBase::OnComplete() {
  last_show_time = Time::Now();
  SceneOfferExtension::CompleteOffer();
  OnClose();
}

// --- SleeplessSceneBaseOffer ---

void SleeplessSceneBaseOffer::SetNeverSleep(bool never) {
  Device::SetSleepTimeout(never ? Device::kNeverSleep : 60);
}

bool SleeplessSceneBaseOffer::IsEmpty() {
  if (IsNeverSleepScreen()) SetNeverSleep(true);
  return IsNeverSleepScreen() || ScenesList().empty();
}

bool SleeplessSceneBaseOffer::IsValid() {
  if (!ScenesList().empty()) return true;
  SetNeverSleep(false);
  return false;
}

bool SleeplessSceneBaseOffer::IsNotSleep(const std::string& target_scene) const {
  return ScenesList().contains(target_scene);
}

OfferReply SleeplessSceneBaseOffer::TryShow(const std::string& current_scene,
                                            const std::string& target_scene) {
  if (target_scene != current_scene) SetNeverSleep(IsNotSleep(target_scene));
  return OfferReply::Skipped;
}

}  // namespace SceneManagement
}  // namespace JXT
