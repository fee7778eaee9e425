#include "Game/Scripts/Dravellis/UI/PopupPanelManager.h"

namespace Dravellis::UI {

namespace {

bool IsAssigned(const Ref<PopupPanel>& panel, PopupPanelType type) {
  if (panel) return true;
  LogWarning("Could not show popup panel of type '", EnumName(type),
             "'. You should assign it in inspector.");
  return false;
}

}  // namespace

Ref<PopupPanelManager> PopupPanelManager::GetInstance() {
  if (m_instance) return m_instance;
  const auto original = Template("PopupPanelManager");
  if (!original) {
    LogError(
        "PopupPanelManager prefab is not found in resources folder (PopupPanelManager). Create one "
        "to use this script.");
    return nullptr;
  }
  SceneObject& copy = Copy(*original);
  copy.KeepForever();
  return m_instance = copy.Get<PopupPanelManager>();
}

void PopupPanelManager::OnCreated() {
  if (!m_instance) m_instance = this;
  if (m_instance != this) return Destroy(*this);
  Scene::Unloaded() += {this, [this](std::string) { HideAll(); }};
}

void PopupPanelManager::HideAll() {
  for (const auto& panel : GetAllInChildren<PopupPanel>()) {
    if (panel->toggleState() != ToggleState::Hidden) panel->HideImmediate();
  }
}

void PopupPanelManager::ShowPanel(PopupPanelType type) {
  if (const auto manager = GetInstance()) manager->TryShowPanel(type, {});
}

void PopupPanelManager::ShowPanel(const std::string& text, std::shared_ptr<Picture> picture) {
  if (const auto manager = GetInstance()) manager->TryShowPanel(text, std::move(picture), {});
}

Ref<PopupPanel> PopupPanelManager::GetPanel(PopupPanelType type) const {
  const auto pair = std::ranges::find(m_panels, type, &PopupPanelPair::type);
  return pair != m_panels.end() ? pair->panel : nullptr;
}

bool PopupPanelManager::TryShowPanel(PopupPanelType type, const PopupAnimationParams& params) {
  const auto panel = GetPanel(type);
  if (!IsAssigned(panel, type)) return false;
  FillPanel(*panel, params);
  return true;
}

bool PopupPanelManager::TryShowPanel(const std::string& text, std::shared_ptr<Picture> picture,
                                     const PopupAnimationParams& params) {
  if (!IsAssigned(m_customPanel, PopupPanelType::Custom)) return false;
  m_customPanel->SetText(text);
  m_customPanel->SetPanelSprite(std::move(picture));
  FillPanel(*m_customPanel, params);
  return true;
}

void PopupPanelManager::FillPanel(PopupPanel& panel, const PopupAnimationParams& params) {
  ClearPanel(panel);
  m_activeParams[&panel] = params;
  panel.accepted += params.acceptAction;
  panel.hidden += params.closeAction;
  params.immediate ? panel.ShowImmediate() : panel.Show();
}

void PopupPanelManager::ClearPanel(PopupPanel& panel) {
  const auto params = GetAnimationParams(panel);
  if (!params) return;
  panel.accepted -= params->acceptAction;
  panel.hidden -= params->closeAction;
  m_activeParams.erase(&panel);
}

std::optional<PopupAnimationParams> PopupPanelManager::GetAnimationParams(
    const PopupPanel& panel) const {
  const auto found = m_activeParams.find(&panel);
  if (found == m_activeParams.end()) return std::nullopt;
  return found->second;
}

}  // namespace Dravellis::UI
