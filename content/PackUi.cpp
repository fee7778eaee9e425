#include "content/PackUi.h"

#include "content/BundlesManager.h"
#include "content/LocalizationBundles.h"
#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Localisation/LocalizationManager.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT::AssetBundles {
namespace {

constexpr Colour kWhite{1}, kGrey{0.5f, 0.5f, 0.5f, 1};

std::shared_ptr<LocalizationBundles> Voices() {
  return std::dynamic_pointer_cast<LocalizationBundles>(LocalizationManager::storage);
}

}  // namespace

void BundleBehaviour::OnCreated() {
  if (JXTSettings::AllowedAssetBundles()) return Init();
  SetEnabled(false);
  Destroy(*this);
}

// --- BundleLoadingProgress ---

void BundleLoadingProgress::Init() {
  managedBundle = BundlesManager::GetBundle(static_cast<size_t>(bundle)).shared_from_this();
}

void BundleLoadingProgress::OnFrame() {
  const float value = managedBundle->progress();
  if (value == lastValue) return;
  if (progress) progress->SetFill(value);
  if (percent) percent->SetText(value == 1 ? " " : Join(static_cast<int>(value * 100), "%"));
  if (value == 1) NextFrameCall::Add({this, &BundleLoadingProgress::OnDone});
  lastValue = value;
}

// --- LanguageBundleProgress ---

void LanguageBundleProgress::Init() {
  BundleLoadingProgress::Init();
  langButton = Get<Localization::LangButton>();
  if (!progress) {
    for (SceneObject* child : object().children()) {
      if (!progress) progress = child->GetInChildren<Image>(Inactive::Include);
    }
  }
  if (!percent) percent = GetInChildren<Text>(Inactive::Include);
  progress->SetEnabled(false);
}

void LanguageBundleProgress::OnStarted() {
  const auto voices = Voices();
  if (!voices) return;
  voices->OnTargetChanged += {this, &LanguageBundleProgress::OnTargetChanged};
  Languages::OnLangChange += {this, &LanguageBundleProgress::OnDone};  // also without its pack
}

void LanguageBundleProgress::OnTargetChanged(Languages::Language target) {
  if (Voices()->IsLanguageReady()) return OnDone();
  langButton->Get<Image>()->SetColour(kGrey);
  progress->SetPicture(langButton->GetLangSprite(target));
  progress->SetFill(0);
  progress->SetEnabled(true);
  lastValue = 0;
  SetEnabled(true);
}

void LanguageBundleProgress::OnDone() {
  langButton->Get<Image>()->SetColour(kWhite);
  progress->SetPicture(nullptr);
  progress->SetEnabled(false);
}

// --- ImageFromBundle ---

void ImageFromBundle::OnEnabled() {
  Refresh();
  if (BundlesManager::GetBundle(static_cast<size_t>(bundle)).localized) {
    Hear(Languages::OnLangChange, {this, &ImageFromBundle::Refresh});
  }
}

void ImageFromBundle::Refresh() {
  const ManagedBundle& pack = BundlesManager::GetBundle(static_cast<size_t>(bundle));
  if (auto picture = pack.LoadPicture(sprite_name)) Get<Image>()->SetPicture(std::move(picture));
}

// --- UpdateAssetBundlesButton ---

void UpdateAssetBundlesButton::OnPointerClick(PointerEvent&) {
  if (std::exchange(valid, false)) BundlesManager::UpdateAndReloadAllBundles();
}

}  // namespace JXT::AssetBundles
