#pragma once

#include "Game/Scripts/Dravellis/UI/TogglePanel.h"

namespace Dravellis::UI {

enum class PopupPanelType : uint8_t { Custom, ThankYou, NoAds, RewardedCanceled };

struct PopupPanelPair {
  RECORD(PopupPanelPair, type, panel)

  PopupPanelType type = PopupPanelType::Custom;
  Ref<PopupPanel> panel;
};

// The two calls stay with the popup until it is shown anew, or their owners are gone.
struct PopupAnimationParams {
  Action<> acceptAction{}, closeAction{};
  bool immediate = false;
};

// The popups of all scenes. It is made from its template when the first one is wanted. A popup
// that is open goes with the scene.
class PopupPanelManager : public Component {
  SCENE(PopupPanelManager, Component, m_panels, m_customPanel)

 public:
  static Ref<PopupPanelManager> GetInstance();  // none if the template is missing
  static void SetInstance(Ref<PopupPanelManager> manager) { m_instance = manager; }
  static void ShowPanel(PopupPanelType type);
  static void ShowPanel(const std::string& text, std::shared_ptr<Picture> picture);

  // False, with a warning, if it has no such popup.
  bool TryShowPanel(PopupPanelType type, const PopupAnimationParams& params);
  bool TryShowPanel(const std::string& text, std::shared_ptr<Picture> picture,
                    const PopupAnimationParams& params);
  Ref<PopupPanel> GetPanel(PopupPanelType type) const;

  void FillPanel(PopupPanel& panel, const PopupAnimationParams& params);  // and shows it
  void ClearPanel(PopupPanel& panel);  // takes those calls away again
  std::optional<PopupAnimationParams> GetAnimationParams(const PopupPanel& panel) const;

 private:
  void OnCreated() override;
  void HideAll();

  static inline Ref<PopupPanelManager> m_instance;

  std::vector<PopupPanelPair> m_panels;
  Ref<PopupPanel> m_customPanel;
  std::map<const PopupPanel*, PopupAnimationParams> m_activeParams;
};

}  // namespace Dravellis::UI
