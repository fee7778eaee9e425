#include "core/Runtime/Localisation/SlidingPanel.h"

#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/SceneManagement/DoSmoothInstruction.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT::Localization {

void SlidingPanel::OnCreated() {
  if (!Slider) Slider = Get<RectTransform>();
  if (!scroller) scroller = GetInChildren<ScrollView>();
}

void SlidingPanel::Init() {
  if (scroller) {
    children = scroller->content()->GetAllInChildren<LangToggle>();
  } else {
    JXTDebugExtensions::Warning(JXTDebug::Localization,
                                "SlidingPanel have no ScrollRect in childrens");
  }
  if (Rotator) Rotator->SetLocalAngles(Vec3(0));
  sliderShown = !default_hidden;
  if (default_hidden) Slider->SetLocalPosition(GetSlidingTarget(false));
}

Vec3 SlidingPanel::GetSlidingTarget(bool show) const {
  return show ? Vec3(Slider->size() * slide_direction, 0) : Vec3(0);
}

void SlidingPanel::ShowMenu() {
  StopRoutines();  // the slide that may still be going on
  sliderShown = !sliderShown;
  if (sliderShown) NextFrameCall::Add({this, &SlidingPanel::ScrollToActive});
  if (Rotator) {
    StartRoutine(DoSmoothInstruction(
        Rotator->localAngles().z, sliderShown ? 180 : 0, sliderDeuration,
        {this, [this](float angle) { Rotator->SetLocalAngles(Vec3(0, 0, angle)); }}));
  }
  StartRoutine(
      DoSmoothInstruction(Slider->localPosition(), GetSlidingTarget(sliderShown), sliderDeuration,
                          {this, [this](Vec3 place) { Slider->SetLocalPosition(place); }}));
}

// Brings the present language into view.
void SlidingPanel::ScrollToActive() {
  const auto at = std::find_if(children.begin(), children.end(), [](const auto& each) {
    return each && each->lang == Languages::GetLanguage();
  });
  if (!scroller || at == children.end()) return;
  const auto last = static_cast<float>(children.size() - 1);
  const float share = last < 1 ? 1 : static_cast<float>(at - children.begin()) / last;
  scroller->SetPosition({share, 1 - share});
}

}  // namespace JXT::Localization
