#include "core/Runtime/HiddenMenu/HiddenInformation.h"

#include "core/Runtime/GUI/WarningPanel.h"
#include "core/Runtime/HiddenMenu/HiddenMenuExtension.h"
#include "core/Runtime/HiddenMenu/TestHelper.h"
#include "core/Runtime/SafeAreaContainer/SafeAreaContainer.h"
#include "core/Runtime/Services/ConstSettings.h"
#include "core/Runtime/Services/InAppReview.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "core/Runtime/Services/KeyListener.h"

namespace JXT {

using Utility::HiddenMenuExtension;

// --- The way in ---

void HiddenInformation::OnPointerClick(PointerEvent&) {
  constexpr int kTaps = 6;
  constexpr float kSeconds = 8;
  if (!active) return;
  if (clicksInRow == 0) clearing = After(Seconds(kSeconds), {this, [this] { clicksInRow = 0; }});
  if (++clicksInRow < kTaps) return;
  clearing.Cancel();
  clicksInRow = 0;
  ShowAccessWindow();
}

void HiddenInformation::ShowAccessWindow() {
  const std::string& pin = JXTSettings::settings().tester_pin;
  if (pin.empty()) return;
  auto& gate = CanvasConstructor::Open<AccessGateWindow>("AccessGate");
  gate.targetValue = pin;
  gate.OnSuccess += [] { ShowWindow(Scene::Active().name()); };
}

void HiddenInformation::ShowWindow(const std::string& backToSceneName) {
  const auto left = Scene::Open();
  Scene::SetActive(Scene::MakeEmpty("HiddenMenu"));
  for (Scene* scene : left) {
    if (!scene->kept()) Scene::Unload(*scene);
  }
  SceneObject::Make("Camera").Add<Camera>().SetBackground(Colour::Hex("#8C3939"));
  auto& window =
      CanvasConstructor::Open<HiddenWindow>("HiddenMenu", CanvasConstructor::CreateSimpleCanvas());
  window.backToSceneName = backToSceneName;
}

// --- The PIN ---

void AccessGateWindow::OnCreated() {
  shown = this;
  object().Add<Image>().SetColour({0, 0, 0, 0.6f});
  RectTransform& column = AddVertical(baseTran());
  passwordInput = AddDigitField(column);
  AddButton(column, "Enter", {this, &AccessGateWindow::CheckValidPassword});
  AddButton(column, "Cancel", {this, &AccessGateWindow::DestroyWindow});
  KeyListener::Capture({this, [this](Key key) {
                          if (key == Key::Escape) DestroyWindow();
                        }});
}

void AccessGateWindow::CheckValidPassword() {
  if (passwordInput->text() != targetValue) return;
  DestroyWindow();
  OnSuccess();
}

// --- The menu ---

void HiddenWindow::OnCreated() {
  object().Add<Image>().SetColour(Colour::Hex("#003535"));
  HiddenInformation::isOpened = true;
  RectTransform& safeArea = AddObject("SafeArea", baseTran(), Vec2(0), Vec2(1));
  safeArea.object().Add<Utility::SafeAreaContainer>();
  RectTransform& column = AddRectView(safeArea);
  mainScrollRect = column.object().parent()->Get<RectTransform>();

  const std::string information = Information();
  const auto lines = std::count(information.begin(), information.end(), '\n') + 1;
  Text& text = AddText(column, information, 30 * static_cast<float>(lines));
  text.SetColour(Colour());
  text.SetOutline(1, {0, 0, 0, 1});

  RectTransform& fixed = AddHorizontal(column);
  AddButton(fixed, "Rate app", [] { Services::InAppReview::Launch(); });
  AddToggle(fixed, "Test Helper", bool(TestHelper::Instance()), &TestHelper::Switch);
  AddButton(fixed, "Clear data", [] {
    WarningPanel::Show("Clear all data of the game?", true).OnAccept(&Store::DeleteAll).OnCancel();
  });
  AddButton(fixed, "Close", {this, &HiddenWindow::Close});

  const int inRow = Screen::Size().y < Screen::Size().x ? 7 : 4;
  Ref<RectTransform> row;
  HiddenMenuExtension::RunAll(HiddenMenuExtension::Utility, [&]() -> RectTransform& {
    if (!row || row->object().childCount() == inRow) row = AddHorizontal(column);
    return *row;
  });
  HiddenInformation::onCreateGUI(column);
  const auto below = [&]() -> RectTransform& { return column; };
  HiddenMenuExtension::RunAll(HiddenMenuExtension::GUILine, below);
  HiddenMenuExtension::RunAll(HiddenMenuExtension::GUIBlock, below);
}

std::string HiddenWindow::Information() {
  std::string text = Join(Device::ApplicationId(), ": <b>", Device::Version(), "</b>\nEngine: <b>",
                          Device::Version(), "</b> Prototype: <b>", ConstSettings::version,
                          "</b>\n", Device::Describe(), "\n");
  HiddenMenuExtension::RunAll(HiddenMenuExtension::BuildInfo, text);
  if (text.ends_with('\n')) text.pop_back();
  return text;
}

void HiddenWindow::Close() {
  HiddenMenuExtension::RunAll(HiddenMenuExtension::OnClosed);
  Scene::Load(backToSceneName);
}

// --- The framework's own entries ---

namespace {

const HiddenMenuExtension kDebug(
    HiddenMenuExtension::Utility, "Debug JXT",
    [](RectTransform& row) {
      using Override = JXTDebugExtensions::Override;
      auto& areas = JXTDebugExtensions::debugMode;
      const bool on = areas[static_cast<size_t>(JXTDebug::Game)] == Override::On;
      CanvasConstructor::AddToggle(row, "Debug JXT", on, [](bool all) {
        JXTDebugExtensions::debugMode.fill(all ? Override::On : Override::None);
      });
    },
    100);

const HiddenMenuExtension kUnlock(HiddenMenuExtension::Utility, "Unlock progress",
                                  [](RectTransform& row) {
                                    CanvasConstructor::AddToggle(
                                        row, "Unlock progress", JXTSettings::isUnlockedProgress,
                                        [](bool on) { JXTSettings::isUnlockedProgress = on; });
                                  });

}  // namespace
}  // namespace JXT
