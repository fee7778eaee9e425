#include "core/Runtime/HiddenMenu/TestHelper.h"

#include <iomanip>
#include <mutex>

#include "core/Runtime/GUI/CanvasConstructor.h"
#include "core/Runtime/Services/AdsInterop.h"
#include "engine/interface/Layout.h"

namespace JXT {
namespace {

// The errors of all threads; they are collected while a helper is on.
class ErrorLog {
 public:
  static ErrorLog& Get() {
    static ErrorLog log;
    return log;
  }

  void Switch(bool on) {
    std::lock_guard hold(_lock);
    _on = on;
    _count = 0;
    _text.clear();
  }

  std::pair<int, std::string> Read() {
    std::lock_guard hold(_lock);
    return {_count, _text};
  }

 private:
  ErrorLog() {
    ListenToLog([this](LogLevel level, const std::string& text) {
      if (level < LogLevel::Error) return;
      std::lock_guard hold(_lock);
      if (!_on) return;
      ++_count;
      _text += "-- " + text + "\n\n";
    });
  }

  std::mutex _lock;
  bool _on = false;
  int _count = 0;
  std::string _text;
};

// Lets a finger carry its object along.
class Carried : public Component, public IDrag {
  void OnDrag(PointerEvent& event) override {
    const auto canvas = GetInParents<Canvas>();
    const Vec2 way =
        canvas->FromScreen(event.position) - canvas->FromScreen(event.position - event.movement);
    transform().Move(WithZ(way));
  }
};

}  // namespace

void TestHelper::Switch(bool on) {
  if (on) {
    CheckAgent();
  } else if (Instance()) {
    Destroy(*Instance());
  }
}

void TestHelper::OnAgentCreated() {
  ErrorLog::Get().Switch(true);
  AdsInterop::OnFullscreenAdVisibilityChanged += {this, &TestHelper::OnFullscreenAd};

  RectTransform& column = CanvasConstructor::AddVertical(ServiceContainer::canvas());
  overlay = column.object();
  overlay->Add<Carried>();
  column.SetAnchors({0, 0.5f}, {0, 0.5f});
  column.SetAnchoredPosition({360, 0});
  const auto label = [](Button& button) { return button.GetInChildren<Text>(Inactive::Include); };
  mainButton = label(CanvasConstructor::AddButton(column, "", {this, &TestHelper::ToggleDetails}));

  RectTransform& rows = CanvasConstructor::AddVertical(column);
  details = rows.object();
  systemInfo = CanvasConstructor::AddText(rows, "", 160);
  systemInfo->SetColour(Colour());
  systemInfo->SetOutline(2, {0, 0, 0, 1});
  scaleLabel = CanvasConstructor::AddText(rows, "");
  scaleLabel->SetColour(Colour());
  scaleLabel->SetOutline(2, {0, 0, 0, 1});
  Slider& slider = CanvasConstructor::AddSlider(rows);
  slider.SetRange(0, 6);
  slider.SetSilently(Time::Scale() * 2);
  slider.OnChanged += [](float halves) {
    Time::SetScale(std::floor(halves) * 0.5f);
    OnTimeScaled();
  };
  RectTransform& tools = CanvasConstructor::AddVertical(rows);
  errorTools = tools.object();
  errorsButton = label(CanvasConstructor::AddButton(tools, "", {this, &TestHelper::ToggleErrors}));
  CanvasConstructor::AddButton(tools, "Click to copy",
                               [] { Device::SetClipboard(ErrorLog::Get().Read().second); });
}

void TestHelper::OnDestroyed() {
  ErrorLog::Get().Switch(false);
  if (errorsView) Destroy(*errorsView);
  if (overlay) Destroy(*overlay);
}

void TestHelper::ToggleDetails() {
  details->SetActive(!details->active());
  Show();
}

// The log lies over the game and takes its touches.
void TestHelper::ToggleErrors() {
  if (errorsView) return Destroy(*errorsView);
  RectTransform& view =
      CanvasConstructor::AddObject("Errors", ServiceContainer::canvas(), Vec2(0), Vec2(1));
  errorsView = view.object();
  errorsView->Add<Image>().SetColour(Colour::Hex("#F4F4F4"));
  errorsView->Add<Button>().OnClick += {this, &TestHelper::ToggleErrors};
  RectTransform& column = CanvasConstructor::AddRectView(view);
  Text& text = CanvasConstructor::AddText(column, ErrorLog::Get().Read().second);
  text.SetBestFit(0, 0);
  text.SetSize(24);
  text.SetAlign(Align::UpperLeft);
  const float width = column.size().x;
  text.rect().SetSize({width, 0});
  text.rect().SetSize({width, text.NeededSize().y});
  column.Get<LayoutGroup>()->Arrange();
  // The newest error is the one that is looked for.
  if (column.size().y > view.size().y) column.GetInParents<ScrollView>()->SetPosition(Vec2(0));
}

void TestHelper::OnFrame() {
  if (scene != Scene::Active().name()) {
    scene = Scene::Active().name();
    sceneSince = Time::RealNow();
  }
  if (Time::RealNow() < nextUpdateTime) return;
  nextUpdateTime = Time::RealNow() + 1;
  Show();
}

void TestHelper::Show() {
  const int fps = static_cast<int>(1 / std::max(Time::RealDelta(), 0.001f));
  const int now = static_cast<int>(Time::RealNow());
  mainButton->SetText(details->active() ? "Hide" : std::to_string(fps));
  systemInfo->SetText(Join("Scene: <b>", scene,
                           "</b> : ", static_cast<int>(Time::RealNow() - sceneSince),
                           " sec\nInter count ", interShownCount, "\nTime: ", std::setfill('0'),
                           std::setw(2), now / 60, ":", std::setw(2), now % 60, FrameRate(fps)));
  scaleLabel->SetText(Join("<b>Scale x", Time::Scale(), "</b>"));
  const int errors = ErrorLog::Get().Read().first;
  errorTools->SetActive(errors > 0);
  errorsButton->SetText(Join("ERRORS: ", errors));
}

std::string TestHelper::FrameRate(int fps) {
  if (fps >= 50) return Join(" FPS: ", fps);
  return Join("<color=", fps < 15 ? "#E02020" : "#E08000", "> FPS: ", fps, "</color>");
}

}  // namespace JXT
