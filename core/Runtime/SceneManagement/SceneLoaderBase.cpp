#include "core/Runtime/SceneManagement/SceneLoaderBase.h"

#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/AwakeStatic.h"
#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "core/Runtime/Utils/Utils.h"

namespace JXT::SceneManagement {
namespace {

std::string NameOf(const ISceneOffer& offer) {
  return Join(ReadableTypeName(typeid(offer).name()), ":", offer.OfferScene());
}

bool IsIn(const std::vector<std::shared_ptr<ISceneOffer>>& offers,
          const std::shared_ptr<ISceneOffer>& offer) {
  return std::find(offers.begin(), offers.end(), offer) != offers.end();
}

}  // namespace

// --- Requests ---

Ref<TransitionHandler> SceneLoaderBase::SwitchToScene(const std::string& target_scene,
                                                      float fade_duration) {
  return ApplyTransition(
      std::make_shared<TransitionHandlerMain>(target_scene, fade_duration, GetFadeType()));
}

Ref<TransitionHandler> SceneLoaderBase::SwitchToScene(const std::string& target_scene,
                                                      TransitionMethod transition_type,
                                                      float fade_duration) {
  if (transition_type == TransitionMethod::Default) {
    transition_type = JXTSettings::settings().transition_method;
  }
  return SwitchToScene(target_scene, transition_type == TransitionMethod::None ? 0 : fade_duration);
}

Ref<TransitionHandler> SceneLoaderBase::SwitchViaEmpty(const std::string& target_scene) {
  return ApplyTransition(std::make_shared<TransitionViaEmpty>(target_scene, -1.0f, GetFadeType()));
}

Ref<TransitionHandler> SceneLoaderBase::SimulateTransition(Action<> on_screen_obscured,
                                                           Action<> show_ads,
                                                           float override_duration) {
  const bool filled = show_ads && AdsInterop::isChildrenAudience;
  return ApplyTransition(std::make_shared<SimulationTransitionHandler>(
      transition_simulation, std::move(on_screen_obscured), std::move(show_ads), override_duration,
      filled ? FadeType::FillAmount : FadeType::Standard));
}

Ref<TransitionHandler> SceneLoaderBase::SimulateTransition(const std::string& name,
                                                           Action<> on_screen_obscured,
                                                           float override_duration) {
  return ApplyTransition(std::make_shared<SimulationTransitionOffersHandler>(
      name, std::move(on_screen_obscured), override_duration, GetFadeType()));
}

Ref<TransitionHandler> SceneLoaderBase::ApplyTransition(
    std::shared_ptr<TransitionHandler> handler) {
  if (IsLoadingLevel()) {
    JXTDebugExtensions::Error(JXTDebug::SceneLoader,
                              "There is still a transition to the scene, so the next transition "
                              "is impossible!");
  } else if (handler->IsValid()) {
    transition_handler = std::move(handler);
    JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Apply ", transition_handler->Describe(), ": ",
                            transition_handler->target_scene);
  }
  return transition_handler.get();
}

// Where children play, an advert that will come closes the screen in its own way.
FadeType SceneLoaderBase::GetFadeType() {
  if (!AdsInterop::isChildrenAudience) return FadeType::Standard;
  priority = GetOfferToShow(GetCurrentSceneName());
  return priority < 0 ? FadeType::FillAmount : FadeType::Standard;
}

// --- What is going on ---

std::string SceneLoaderBase::GetTargetSceneName() {
  return transition_handler ? transition_handler->target_scene : GetCurrentSceneName();
}

void SceneLoaderBase::SetTargetScene(const std::string& scene) {
  if (transition_handler) {
    transition_handler->target_scene = scene;
  } else {
    JXTDebugExtensions::Error(
        JXTDebug::SceneLoader,
        "You can set the target scene only when switching the scene transition.");
  }
}

bool SceneLoaderBase::IsSceneActive(std::string_view name) {
  const std::string current = GetCurrentSceneName();
  return Utils::EqualIgnoringCase(current, name) ||
         (current == zero_scene && Utils::EqualIgnoringCase(name, none_scene));
}

void SceneLoaderBase::ScreenObscured() {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Call Screen Obscured event");
  OnScreenObscured.Invoke();
}

void SceneLoaderBase::CompleteTransition() {
  if (!transition_handler) return;
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Complete ", transition_handler->Describe(), ": ",
                          transition_handler->target_scene);
  // It calls this itself, and goes when it is through.
  NextFrameCall::Add({nullptr, [handler = std::exchange(transition_handler, nullptr)] {}});
}

// --- Scene offers ---

void SceneLoaderBase::InitializeSceneOffers() {
  offers_list.emplace();
  for (const auto& [name, make] : SceneOfferMark::All()) {
    try {
      if (auto offer = make(); !offer->IsEmpty()) offers_list->push_back(std::move(offer));
    } catch (...) {
      JXTDebugExtensions::Exception(JXTDebug::SceneLoader, "create offer");
    }
  }
  SortOffers();
  JXTDebugExtensions::Log(JXTDebug::SceneLoader,
                          "Initialize Scene Offers count: ", offers_list->size());
}

void SceneLoaderBase::SortOffers() {
  std::stable_sort(offers_list->begin(), offers_list->end(),
                   [](const auto& x, const auto& y) { return x->priority() < y->priority(); });
}

const std::vector<std::shared_ptr<ISceneOffer>>& SceneLoaderBase::OffersList() {
  if (!offers_list) InitializeSceneOffers();
  return *offers_list;
}

void SceneLoaderBase::AddOffer(std::shared_ptr<ISceneOffer> offer) {
  if (offer->IsEmpty()) return;
  if (IsIn(OffersList(), offer)) return;
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Add Scene Offer: ", NameOf(*offer));
  offers_list->push_back(std::move(offer));
  SortOffers();
}

void SceneLoaderBase::RemoveOffer(const ISceneOffer& offer) {
  if (!offers_list) return;
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Remove Scene Offer: ", NameOf(offer));
  std::erase_if(*offers_list, [&](const auto& each) { return each.get() == &offer; });
}

// The first one that answers, from the highest priority down; those that are finished for good go.
std::shared_ptr<ISceneOffer> SceneLoaderBase::AskOffers(
    const std::function<bool(ISceneOffer&)>& answers) {
  auto offers = OffersList();  // a list of its own: they may add and remove others
  if (offers.empty()) {
    JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Check Scene Offers skipped, offers not found");
  } else {
    JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Check Scene Offers found: ", offers.size());
  }
  std::reverse(offers.begin(), offers.end());
  for (const auto& offer : offers) {
    if (!IsIn(*offers_list, offer)) continue;
    try {
      if (!offer->IsValid()) {
        JXTDebugExtensions::Log(JXTDebug::SceneLoader,
                                "Check Scene Offers removed invalid: ", NameOf(*offer));
        std::erase(*offers_list, offer);
      } else if (answers(*offer)) {
        return offer;
      }
    } catch (...) {
      JXTDebugExtensions::Exception(JXTDebug::SceneLoader, "offer");
    }
  }
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "All Offers are checked and skipped");
  return nullptr;
}

int SceneLoaderBase::GetOfferToShow(const std::string& current_scene,
                                    const std::string& target_scene) {
  const auto offer = AskOffers([&](ISceneOffer& each) {
    return each.type() && each.CanBeShown(current_scene, target_scene);
  });
  return offer ? offer->priority() : 0;
}

OfferReply SceneLoaderBase::CheckAllOffers(std::string current_scene, std::string target_scene) {
  auto isWanted = [&](ISceneOffer& offer) {
    if (!offer.type() || offer.priority() == priority) return true;
    return !AdsInterop::isChildrenAudience && offer.CanBeShown(current_scene, target_scene);
  };
  OfferReply reply = OfferReply::Skipped;
  const auto offer = AskOffers([&](ISceneOffer& each) {
    if (isWanted(each)) reply = each.TryShow(current_scene, target_scene);
    return reply != OfferReply::Skipped;
  });
  if (reply == OfferReply::ShownNoAds) {
    JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Scene Offer redirect to ", GetTargetSceneName(),
                            ": ", NameOf(*offer));
  } else if (reply == OfferReply::ShowWithAds) {
    JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Scene Offer Shown with Ads: ", NameOf(*offer));
  }
  suspended_scene = reply == OfferReply::ShownNoAds ? target_scene : "";
  // A scene that is loaded again stays no way back to itself.
  if (current_scene != target_scene) TrySetPreviousSceneName(current_scene);
  return reply;
}

void SceneLoaderBase::TrySetPreviousSceneName(const std::string& scene) {
  for (const auto& offer : OffersList()) {
    if (offer->OfferScene() == scene) return;
  }
  previous_scene = scene;
}

// --- The program's start ---

const Program::RunOnLoad SceneLoaderBase::kStart(Program::Moment::AfterFirstScene, 0,
                                                 "SceneLoaderBase", &SceneLoaderBase::StaticAwake);

void SceneLoaderBase::StaticAwake() {
  AwakeStatic::Done();
  if (GetCurrentSceneName() == zero_scene) {
    CoroutineHandler::Start(EndOfFrame(), [] { SwitchToScene(first_scene()); }, true);
  }
}

}  // namespace JXT::SceneManagement
