#pragma once

#include "content/ManagedBundle.h"
#include "core/Runtime/Localisation/LangButton.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Text.h"

namespace JXT::AssetBundles {

// The base of what shows packs in a scene. It removes itself where packs are off.
class BundleBehaviour : public Component {
  SCENE(BundleBehaviour, Component)

 protected:
  virtual void Init() {}

 private:
  void OnCreated() final;
};

// Shows how far the load of a pack has come.
class BundleLoadingProgress : public BundleBehaviour {
  SCENE(BundleLoadingProgress, BundleBehaviour, bundle, progress, percent)

 protected:
  void Init() override;
  void OnFrame() override;
  virtual void OnDone() {}  // the pack is here

  int bundle = 0;         // its place in the settings
  Maybe<Image> progress;  // filled
  Maybe<Text> percent;
  std::shared_ptr<ManagedBundle> managedBundle;
  float lastValue = 0;  // as it was shown last
};

// On the language button: while the voices of another language are on their way, its flag fills
// over the grey button.
class LanguageBundleProgress : public BundleLoadingProgress {
  SCENE(LanguageBundleProgress, BundleLoadingProgress)

 private:
  void Init() override;
  void OnStarted() override;
  void OnDone() override;
  void OnTargetChanged(Languages::Language target);

  Ref<Localization::LangButton> langButton;
};

// The image beside it shows a picture of a pack as soon as that is loaded. No room uses it yet.
class ImageFromBundle : public BundleBehaviour {
  SCENE(ImageFromBundle, BundleBehaviour, sprite_name, bundle)

 public:
  void Refresh();

 private:
  void OnEnabled() override;

  std::string sprite_name;
  int bundle = 0;
};

// A touch loads all packs anew, once. No room uses it yet.
class UpdateAssetBundlesButton : public BundleBehaviour, public IPointerClick {
  SCENE(UpdateAssetBundlesButton, BundleBehaviour)

 private:
  void Init() override { valid = true; }
  void OnPointerClick(PointerEvent&) override;

  bool valid = false;
};

}  // namespace JXT::AssetBundles
