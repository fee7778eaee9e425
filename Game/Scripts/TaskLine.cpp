#include "Game/Scripts/TaskLine.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/Items/ItemController.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/UI/FinalHearts.h"
#include "audio/AudioController.h"
#include "audio/Takes.h"

namespace Tavimor {
namespace {

constexpr float kSoonest = 10;  // seconds
constexpr float kWithoutHand = 15;
constexpr float kLater = 30;

Ref<TaskLine> instance;

const Program::RunOnLoad kTaskLine(Program::Moment::AfterFirstScene, 0, "TaskLine", [] {
  instance = SceneObject::Make("TaskLine").Add<TaskLine>();
  instance->object().KeepForever();
});

// Greetings, comments, praise and mere sounds ask for nothing, and the yellow buttons' lines are
// repeated by those who show them. All other lines say what to do.
bool Asks(const std::string& line) {
  static const std::set<std::string_view> kRemarks{
      "hall-help",   "yellow-button", "level_wrong", "SFX_add_gel_loop", "qm_hosp-1",
      "qm_hosp-6",   "qm_hosp-7",     "qm_hosp-8",   "qm_hosp-9",        "qm_hosp-12",
      "qm_hosp-14",  "qm_hosp-15",    "qm_hosp-23",  "qm_hosp-119",      "qm_hosp-120",
      "qm_hosp-121", "qm_hosp-122",   "qm_hosp-123",
  };
  const auto about = [&](const char* what) { return line.find(what) != std::string::npos; };
  return !kRemarks.contains(line) && !about("praise") && !about("dentist_visit") &&
         !about("rateme");
}

JXT::Audio::AudioStreamContainer& SpokenLines() {
  return *AudioController::GetGroup(JXT::StreamGroup::VOICE);
}

}  // namespace

void TaskLine::HandCame() {
  Attention::Shown();
  if (!instance) return;
  ++instance->_hands;
  instance->_still = 0;
  const bool isDue = instance->IsSaidOnce() ? instance->_hands >= 2 && instance->_ago >= kSoonest
                                            : instance->_ago >= kLater;
  if (isDue) instance->SayAgain();
}

void TaskLine::Forget() {
  if (instance) instance->_line.clear();
}

void TaskLine::Expect(const std::string& line) {
  if (instance) instance->_line = line;
}

void TaskLine::Withdraw(const std::string& line) {
  if (instance && instance->_line == line) Forget();
}

void TaskLine::OnEnabled() {
  Hear(Scene::ActiveChanged(), {this, &TaskLine::BeginScene});
  Hear(DirectionPharmacy::OnMakeRecipe, &TaskLine::Forget);
  for (auto* end : {&ItemController::AllItemEndedWork, &SwitchSceneAfterGift::Earned,
                    &SwitchSceneAfterGift::SwitchSceneWithGift, &FinalHeartsPanel::OnShowHeart,
                    &SceneSwitcher::SceneSwitched}) {
    Hear(*end, &TaskLine::Forget);
  }
}

void TaskLine::BeginScene() {
  Forget();
  _repeated.clear();
  _still = 0;
}

void TaskLine::OnFrame() {
  _ago += Time::Delta();
  _still += Time::Delta();
  if (Fingers::AtPlay()) {
    _still = 0;
    _times = std::min(_times, 1);
  }
  const bool rejoiced = std::exchange(_rejoices, AudioController::IsSoundPlaying("PatientJoi"));
  if (_rejoices && !rejoiced) Forget();
  const auto before = std::exchange(_voices, SpokenLines().GetAllPlaying());
  for (const PlayingSound& voice : _voices) {
    _still = 0;
    const auto line = voice.Clip();
    if (line && std::ranges::count(before, voice) == 0) Learn(JXT::Audio::LineOf(*line));
  }
  if (_still >= kWithoutHand && (IsSaidOnce() || _ago >= kLater)) SayAgain();
}

void TaskLine::Learn(const std::string& line) {
  if (!Asks(line)) return;
  _times = line == _line ? _times + 1 : 1;
  _line = line;
  _ago = 0;
  _hands = 0;
}

void TaskLine::SayAgain() {
  constexpr int kEnough = 3;
  if (_line.empty() || _times >= kEnough || !Attention::IsQuiet(0)) return;
  _repeated = _line;
  AudioController::PlayVoice(_line);
}

}  // namespace Tavimor
