#include "services/RateMeModule.h"

#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Localisation/LocalizationManager.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/DelayedCallHandler.h"
#include "core/Runtime/Services/InAppReview.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "core/Runtime/Utils/Utils.h"

namespace RateMePlugin {

using JXT::LocalizationManager;

bool RateMeModule::IsValidEvaluation() {
  return Store::GetInt(prefPositiveCountKey) <= 0 &&
         Store::GetInt(prefNegativeCountKey) < blockDialogAfterNegativeReviewLimit &&
         Store::GetInt(prefCloseCountKey) < blockDialogAfterCloseLimit;
}

void RateMeModule::RateApplication() { JXT::Services::InAppReview::Launch(); }

// --- Showing and hiding ---

bool RateMeModule::ShowDialogue(bool show, bool ignoreInternalDelay, bool load_scene) {
  if (!show) return SetDialogueState(DialogState::Hide);
  if (!ignoreInternalDelay && !CanShow(Time::Now())) return false;
  return SetDialogueState(load_scene ? DialogState::ShowWithScene : DialogState::ShowPanelOnly);
}

bool RateMeModule::SetDialogueState(DialogState state) {
  if (state == DialogState::Hide) {
    if (IsVisible()) lastDialogTime = Time::Now() + dialogInterval;
    PlaySound(false);
    if (dialogState == DialogState::ShowPanelOnly) rate_me_panel->SetActive(false);
    dialogState = state;
    awaitsAnswer = false;
    return false;
  }
  if (!Device::IsMobile()) return false;
  const bool panelOnly = state == DialogState::ShowPanelOnly;
  if (panelOnly) LoadPanel();
  if (panelOnly && !rate_me_panel) return false;
  Open(state);
  if (panelOnly) rate_me_panel->SetActive(true);
  return true;
}

void RateMeModule::Open(DialogState state) {
  dialogState = state;
  positive = unasked = false;
  awaitsAnswer = true;
}

void RateMeModule::LoadPanel() {
  if (rate_me_panel) return;
  if (const auto original = Template(Join(resourcesFolderName, "RateMeCanvas"))) {
    rate_me_panel = CopyInactive(*original);
    rate_me_panel->KeepForever();
  }
}

void RateMeModule::OnPanelOpened() {
  if (IsVisible()) return;
  Open(DialogState::ShowWithScene);
  unasked = true;
}

// --- The answer ---

void RateMeModule::OnRateStarClicked(bool isPositive) {
  if (!awaitsAnswer) return;
  positive = isPositive;
  delayToAutoReciew.Stop();
  if (positive) {
    delayToAutoReciew = JXT::DelayedCallHandler::DelayedCall(&OnRateButtonClicked, 1, false);
  }
}

void RateMeModule::OnRateButtonClicked() {
  if (!TakeAnswer(positive ? prefPositiveCountKey : prefNegativeCountKey)) return;
  if (positive) {
    JXT::Services::InAppReview::Launch(&OnReviewCompleted);
  } else {
    OnReviewCompleted();
  }
}

void RateMeModule::OnDialogClosed() {
  if (positive) return OnRateButtonClicked();
  if (TakeAnswer(prefCloseCountKey)) OnReviewCompleted();
}

bool RateMeModule::TakeAnswer(const char* counter) {
  if (!std::exchange(awaitsAnswer, false)) return false;
  delayToAutoReciew.Stop();
  Store::SetInt(counter, Store::GetInt(counter) + 1);
  JXT::NextFrameCall::SavePrefs();
  return true;
}

void RateMeModule::OnReviewCompleted() {
  SetDialogueState(DialogState::Hide);
  OnCloseDialogue(positive);
  if (std::exchange(unasked, false)) {
    JXT::SceneLoaderBase::SwitchToScene(JXT::SceneLoaderBase::first_scene());
  }
}

// --- Voice and text ---

void RateMeModule::PlaySound(bool play) {
  activeSound.Stop();
  const auto clip = play ? GetLocalisedAudio() : nullptr;
  if (clip) activeSound = AudioController::PlaySound(clip, JXT::StreamGroup::VOICE);
}

std::shared_ptr<AudioClip> RateMeModule::GetLocalisedAudio() {
  std::shared_ptr<AudioClip> clip;
  if (const auto storage = LocalizationManager::storage) {
    if (!storage->TryGetSoundLang(audioFileJXTName, clip)) {
      storage->TryGetSoundNonLang(audioFileJXTName, clip);
    }
  }
  const std::string language = Languages::GetLanguageName();
  if (!clip) clip = AudioClip::Load(Join(resourcesFolderName, "rateme_", language));
  if (clip) return clip;
  LogError("Sound rateme_", language, " not found in Resources/RateMeModuleRes/ directory.");
  return AudioClip::Load(Join(resourcesFolderName, "rateme_English"));
}

std::string RateMeModule::GetLocalisedText(const std::string& key) {
  if (const auto& table = LocalizationManager::localization_text()) {
    const auto found = std::ranges::find(table->data, key, &JXT::Localization::LocalTextData::key);
    if (found != table->data.end()) return found->text;
  }
  const auto texts = Resources::ReadText(Join(resourcesFolderName, "RateMeText.txt"));
  if (!texts) {
    LogError("RateMeText not found in Resources/RateMeModuleRes/ directory.");
    return "";
  }
  for (const std::string& language : {Languages::GetLanguageName(), std::string("English")}) {
    std::istringstream lines(*texts);
    for (std::string line; std::getline(lines, line);) {
      if (line.starts_with(language) && line.size() > language.size()) {
        return std::string(JXT::Utils::Trimmed(line.substr(language.size() + 1)));
      }
    }
  }
  LogError("RateMeText have no text for English language.");
  return "";
}

// --- The offer ---

bool RataMeBaseOffer::CanBeShown(const std::string& current_scene) {
  if (!SceneOfferBase::CanBeShown(current_scene)) return false;
  if (RateMeModule::IsValidEvaluation()) return true;
  LogWarning("Rate Me: the display limits are exceeded. Clearing the stored settings resets them.");
  return false;
}

JXT::OfferReply RataMeBaseOffer::OnShow(const std::string& current_scene) {
  if (!RateMeModule::SetDialogueState(RateMeModule::DialogState::ShowWithScene)) {
    return JXT::OfferReply::Skipped;
  }
  RateMeModule::OnCloseDialogue -= {this, &RataMeBaseOffer::OnCloseDialog};
  RateMeModule::OnCloseDialogue += {this, &RataMeBaseOffer::OnCloseDialog};
  return SceneOfferBase::OnShow(current_scene);
}

void RataMeBaseOffer::OnCloseDialog() {
  RateMeModule::OnCloseDialogue -= {this, &RataMeBaseOffer::OnCloseDialog};
  OnComplete();
}

void RataMeBaseOffer::AddRateMeInfoToHiddenMenu(std::string& text) {
  text += "Rate Me ";
  if (IsEmpty()) {
    text += "is <b>disabled!</b>\n";
    return;
  }
  text += "after: <b>";
  for (const std::string& scene : ScenesList()) text += scene + " ";
  text += "</b>scenes. ";
  const float interval = Interval("");
  text += interval == std::numeric_limits<float>::max()
              ? "<b>Once per session</b>\n"
              : Join("With interval: <b>", static_cast<int>(interval), "</b> sec\n");
}

}  // namespace RateMePlugin
