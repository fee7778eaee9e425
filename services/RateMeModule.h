#pragma once

#include "audio/AudioController.h"
#include "core/Runtime/SceneManagement/SceneOffer.h"

namespace RateMePlugin {

// Asks for stars, a few times in the life of the installation: never again after one good rating,
// two bad ones, or three times closed without one. A good one leads to the store's own review.
class RateMeModule {
 public:
  enum class DialogState { Hide, ShowWithScene, ShowPanelOnly };

  static constexpr const char* audioFileJXTName = "jxt_rateme_dialogue";  // its voice and its text
  static constexpr const char* prefCloseCountKey = "RateMeModule:closed";
  static constexpr const char* prefNegativeCountKey = "RateMeModule:negative";
  static constexpr const char* prefPositiveCountKey = "RateMeModule:positive";
  static constexpr const char* resourcesFolderName = "RateMeModuleRes/";
  static constexpr int blockDialogAfterNegativeReviewLimit = 2, blockDialogAfterCloseLimit = 3;

  static inline Event<bool> OnCloseDialogue;  // whether the last star was a good one

  static bool IsValidEvaluation();  // the counters still allow the question
  static bool IsOnline() { return Device::Reachability() != Reachability::None; }
  static bool CanShow(double t) { return IsOnline() && t > lastDialogTime && IsValidEvaluation(); }
  static bool IsVisible() { return dialogState != DialogState::Hide; }

  // Both answer whether it is shown now. With a scene, it is the caller who opens that.
  static bool ShowDialogue(bool show, bool ignoreInternalDelay = false, bool load_scene = false);
  static bool SetDialogueState(DialogState state);
  static void SetInterval(float seconds) { dialogInterval = seconds; }  // for ShowDialogue
  static void RateApplication();

  // --- For the pieces of the dialog; only its first answer counts ---

  static void OnPanelOpened();
  static void OnRateStarClicked(bool isPositive);
  static void OnRateButtonClicked();
  static void OnDialogClosed();
  static inline bool positive = false;

  static void PlaySound(bool play);
  static std::string GetLocalisedText(const std::string& key);
  static std::shared_ptr<AudioClip> GetLocalisedAudio();

 private:
  static void Open(DialogState state);
  static void LoadPanel();
  static bool TakeAnswer(const char* counter);
  static void OnReviewCompleted();

  static inline DialogState dialogState = DialogState::Hide;
  static inline bool awaitsAnswer = false;
  static inline bool unasked = false;  // its scene was opened by hand: no scene change waits
  static inline float dialogInterval = 60;
  static inline double lastDialogTime = 0;  // game time before which CanShow refuses
  static inline JXT::PlayingSound activeSound;
  static inline RoutineHandle delayToAutoReciew;
  static inline Ref<SceneObject> rate_me_panel;
};

// The base of the offer that interrupts a scene change with the dialog's scene.
class RataMeBaseOffer : public Object, public JXT::SceneManagement::SceneOfferBase {
 public:
  RataMeBaseOffer() { allowOnSameScene = true; }

  int priority() const override { return 50; }
  bool IsEmpty() override { return !Device::IsMobile() || SceneOfferBase::IsEmpty(); }
  void AddRateMeInfoToHiddenMenu(std::string& text);

 protected:
  using SceneOfferBase::CanBeShown;
  bool CanBeShown(const std::string& current_scene) override;
  JXT::OfferReply OnShow(const std::string& current_scene) override;

 private:
  void OnCloseDialog();
};

}  // namespace RateMePlugin
