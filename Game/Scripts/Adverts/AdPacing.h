#pragma once

// A child's first minutes are free of adverts: no banner and no interstitial until the stored
// "FinishedTutorial" is 1. The hall sets it; either of two remote settings, switched off, does so
// at once.

// The base of what decides when the adverts' client has finished its start.
class AdPacingRule : public Component {
  SCENE(AdPacingRule, Component)

 protected:
  void OnCreated() override;
  virtual void OnInitialized() = 0;
};

// Follows the remote `isNoADSSettings`.
class AdsDisablerTutorial : public AdPacingRule {
  SCENE(AdsDisablerTutorial, AdPacingRule)

 public:
  static bool IsCanNotViewAdTutorial();
  static inline bool isNoAdsTutorial = false;  // held back, and this is the first launch

 private:
  void OnInitialized() override;
};

// The same for the remote `isNoFirstADSSettings`.
class FirstAdsDisablerTutorial : public AdPacingRule {
  SCENE(FirstAdsDisablerTutorial, AdPacingRule)

 public:
  static bool IsCanNotViewAdTutorial();
  static inline bool isNoFirstAdsTutorial = false;

 private:
  void OnInitialized() override;
};

// Knows whether the first five minutes are still running: of the program, or in the first launch
// from the moment in which the adverts are ready.
class AdsDisablerFirstFiveMinute : public AdPacingRule {
  SCENE(AdsDisablerFirstFiveMinute, AdPacingRule)

 public:
  static bool IsCanNotViewAd();
  static inline bool isNoAdsFiveMin = false;

 private:
  void OnInitialized() override;

  static constexpr double kWindow = 300;
  static inline double activationStartTime = -1;  // in game time
};

// The same for its first quarter of an hour, whatever is set from afar.
class CheckViewAd : public AdPacingRule {
  SCENE(CheckViewAd, AdPacingRule)

 public:
  static bool IsCanNotViewAd();
  static std::string DictionaryToString(const std::map<std::string, std::string>& entries);

 private:
  void OnCreated() override;
  void OnInitialized() override;

  static constexpr int countMinetWithoutAd = 15;
  static inline int count = 0;  // 0 in the first launch
};

// For a tester's button: flips the remote `isNoADSSettings` and forgets the first launch.
// No room uses it yet.
class TestRemoteConfigSettings : public Component {
  SCENE(TestRemoteConfigSettings, Component, isNoADSSettings, UpdateSettings)

 public:
  void UpdateSettings();

 private:
  bool isNoADSSettings = false;  // off: it does nothing
};
