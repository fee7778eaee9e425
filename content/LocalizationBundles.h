#pragma once

#include "content/ContentPack.h"
#include "core/Runtime/Localisation/LocalizationStorage.h"
#include "core/Runtime/SceneManagement/Loadable.h"

namespace JXT::AssetBundles {

// Takes the sounds of a pack into memory, some in each frame.
class LoadAudioAsync : public LoadableObject {
 public:
  using Clips = std::vector<std::shared_ptr<AudioClip>>;

  LoadAudioAsync(Pack pack, Action<Clips> onComplete);
  float progress() const override;

 protected:
  Routine GetInstruction() override;

 private:
  Pack pack;
  Action<Clips> onComplete;
  std::vector<std::string> names;
  Clips clips;
};

// The clips that come in content packs: one pack for each language, and one that all share. Another
// language is first the target; it is announced when its pack and its clips are here. One that
// can't be had gives way to the one that is loaded, else to the main language.
class LocalizationBundles : public Localization::LocalizationStorage {
 public:
  Event<Language> OnTargetChanged;

  void InitLanguage() override;  // once the manifest is known
  void InitLanguage(Language required_lang) override;
  Language GetLoadedLang() const override;  // the target
  bool IsLanguageReady() const override;
  void LanguageBundleFreeMemory();  // the voices are silent until their pack is loaded again
  static std::string GetLangBundlePath(Language language);  // empty for None

 private:
  void InitMainManifest();
  void SetTarget(Language lang);
  void OnVoicePack(Pack loaded_bundle);
  void ReadVoices(Pack loaded_bundle);
  void InitNonLanguage(Pack loaded_bundle);
  static void LoadClips(std::shared_ptr<LoadAudioAsync>& load, Pack pack,
                        Action<LoadAudioAsync::Clips> onComplete);
  void BufferVoices(LoadAudioAsync::Clips clips);
  void BufferShared(LoadAudioAsync::Clips clips);

  Language target_lang = Language::None;
  std::shared_ptr<LoadAudioAsync> voices_load, shared_load;
  std::weak_ptr<ContentPack> voices;  // the pack whose clips are loaded, or are being loaded
};

}  // namespace JXT::AssetBundles
