#pragma once

#include "core/Runtime/GUI/OrderedViewsManager.h"
#include "core/Runtime/GUI/PointerClickHandler.h"

namespace JXT {

// Opens a page outside the game. No room uses it yet.
class OpenURL : public PointerClickBase {
  SCENE(OpenURL, PointerClickBase, URL, overrideForIOS)
  void Click(PointerEvent&) override;

  std::string URL = "https://tavimor.example";
  std::string overrideForIOS;
};

// Opens the privacy policy or the terms of use; gone where the settings name no such page.
class OpenPolicyURL : public PointerClickBase {
  SCENE(OpenPolicyURL, PointerClickBase, openTermsOfUse)

 public:
  std::string GetURL() const;

 private:
  void OnStarted() override;
  void Click(PointerEvent&) override;

  bool openTermsOfUse = false;
};

// Lets the scene hide what leads out of the game while something lies over it. No room uses it yet.
class ExternalLinkComponent : public Component, public IOrderedView {
  SCENE(ExternalLinkComponent, Component, is_static, OnExternalLinkShow, OnExternalLinkHide)

 public:
  Event<> OnExternalLinkShow, OnExternalLinkHide;

  bool IsStatic() const { return is_static; }
  void Show(bool visible) { visible ? OnExternalLinkShow() : OnExternalLinkHide(); }
  void OnVisibilityChanged(bool visible) override { Show(visible); }

 private:
  void OnEnabled() override { OrderedViewsManager::AddView(this, is_static ? -100 : 0); }
  void OnDisabled() override { OrderedViewsManager::RemoveView(this); }

  bool is_static = false;  // below all other views
};

}  // namespace JXT
