#include "tests/support/Play.h"

#include "Game/Scripts/FingerTip/TapGuide.h"
#include "audio/AudioController.h"
#include "audio/Takes.h"
#include "engine/Launch.h"
#include "engine/animation/Pose.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Sprite.h"
#include "engine/interface/Interface.h"
#include "tests/support/RoomPlay.h"

namespace engine {

Play::Play(const std::string& scene, bool withEntries) {
  OnTrouble = [](const std::string& what) { ADD_FAILURE() << what; };
  // A test may play several times; its program starts once.
  static bool first = true;
  if (first) Scene::AddFolder(HOSPITAL_DATA_ROOT "/tests/scenes");
  const bool launch = std::exchange(first, false) && withEntries;
  if (!launch && withEntries) AudioController::Release(true);  // as a scene change does
  if (!(launch ? Launch(scene) : World::Get().OpenScene(scene)))
    Trouble("there is no scene " + scene);
  Wait(kFrame);
}

SceneObject& Play::Thing(const std::string& name) const {
  const auto thing = Has(name) ? Find(name) : FindObject(name);
  if (!thing) throw std::runtime_error(Join("there is no ", name, " in ", Scene::Active().name()));
  return *thing;
}

Vec2 Play::PlaceOf(const std::string& name) const { return Thing(name).transform().position(); }

std::string Play::PictureOf(const std::string& name) const {
  const auto picture = The<Visual>(name).picture();
  return picture ? picture->path() : "";
}

std::string Play::TextOf(const std::string& name) const { return The<Text>(name).text(); }

}  // namespace engine

namespace Tavimor {
namespace {

bool IsPartOf(const SceneObject* part, const SceneObject& whole) {
  while (part && part != &whole) part = part->parent();
  return part;
}

// What lies over most of the eyes, beside the patient's own things; empty if the face is seen, or
// out of view.
std::string CoverOf(SceneObject& patient) {
  constexpr float kEye = 0.3f;  // from the nose, in the patient's size
  const auto face = Pose::Find(patient, "EyesPoint");
  if (!face || !Camera::Main()->view().Contains(face->transform().position())) return "";
  const Transform& eyes = face->transform();
  const DrawingRank head(*Pose::Find(patient, "Head"));
  const float aside = kEye * std::abs(eyes.worldScale().x);
  int covered = 0;
  std::string cover;
  for (const Vec2 way : {Vec2(0), Vec2(1, 0), Vec2(-1, 0), Vec2(0, 1), Vec2(0, -1)}) {
    const Vec2 point = Vec2(eyes.position()) + way * aside;
    for (const auto& sprite : FindAllInScenes<SpriteRenderer>()) {
      const bool opaque = sprite->live() && sprite->bounds().Contains(point) &&
                          sprite->colour().a * sprite->tint().a * sprite->AlphaAt(point) > 0.5f;
      const SceneObject& thing = sprite->object();
      if (!opaque || IsPartOf(&thing, patient) || DrawingRank(thing) < head) continue;
      if (thing.Get<SpriteRenderer::Effect>()) continue;  // painted in, or rubbed away
      cover = thing.Path();
      ++covered;
      break;
    }
  }
  return covered > 2 ? cover : "";
}

// Lines that are spoken over each other; empty if there is one voice at most. What was interrupted
// fades out, which takes longer if the next line is interrupted, too.
std::string TwoVoices() {
  std::vector<std::string> lines;
  for (const PlayingSound& line :
       AudioController::GetGroup(JXT::StreamGroup::VOICE)->GetAllPlaying()) {
    const std::string name = JXT::Audio::LineOf(*line.Clip());
    const bool isHeard = line.Time() > 0.15f && line.Volume() > 0.1f;
    if (isHeard && !name.starts_with("SFX_")) lines.push_back(name);
  }
  return lines.size() < 2 ? "" : Join(lines[0], " and ", lines[1], " are spoken at once");
}

bool Presses(const Ref<SceneObject>& hand) {
  return hand && (hand->Child("Ring")->activeInScene() || hand->Child("Palm")->activeInScene());
}

}  // namespace

Ref<SceneObject> RoomPlay::Hand() const {
  for (const auto& hand : All("Hand")) {
    if (hand->Child("Glove")) return hand;
  }
  return nullptr;
}

RoomPlay::Gesture RoomPlay::Watch() {
  const Ref<SceneObject> hand = Hand();
  constexpr float kLongestPress = 4;  // seconds
  const auto seen = [&] { return hand && hand->activeInScene(); };
  const auto tip = [&] { return ScreenPoint(Vec2(hand->transform().position())); };

  // From the beginning of a press, unless the hand never lifts.
  for (int i = 0; i < FramesIn(kLongestCarry) && Presses(hand); ++i) Wait(kFrame);
  for (int i = 0; i < FramesIn(2) && seen() && !Presses(hand); ++i) Wait(kFrame);
  if (!seen()) return {};

  Picture("from");
  Gesture gesture{tip()};  // one that only points asks for a tap
  const Ref<SceneObject> meant = Fingers::ObjectAt(tip());
  for (int i = 0; i < FramesIn(kLongestPress) && Presses(hand); ++i) {
    gesture.push_back(tip());
    Wait(kFrame);
  }
  Picture("to");
  // The hand has gone along with what comes and goes, and the child taps where that is by now.
  if (meant && meant->Get<IToBeTapped>()) return {ScreenPoint(Vec2(meant->transform().position()))};
  if (!seen() && Fingers::ObjectAt(gesture.front()) != meant) return {};  // both have gone
  return gesture;
}

bool RoomPlay::Hears(const std::string& line, int times, float pause,
                     const std::function<void()>& tries) {
  bool heard = false;
  for (int i = 0; i < times; ++i, Wait(pause)) {
    tries();
    heard |= AudioController::IsSoundPlaying(line);
  }
  return heard;
}

void RoomPlay::TellTrouble(const std::string& what) {
  const std::string next = std::exchange(_hasToldNext, true) ? "" : "\n" + WhatTheHandShows();
  ADD_FAILURE() << what << next;
}

std::string RoomPlay::WhatTheHandShows() {
  constexpr float kPatience = 15;
  const auto tell = std::exchange(OnTrouble, [](const std::string&) {});
  for (int i = 0; i < FramesIn(kPatience) && !HintShown(); ++i) Wait(kFrame);
  const Gesture gesture = HintShown() ? Watch() : Gesture{};
  OnTrouble = tell;
  if (gesture.empty()) return "No hand shows what is to be done now.";
  const auto at = [](Vec2 tip) {
    const auto thing = Fingers::ObjectAt(tip);
    return thing ? thing->Path() : "nothing";
  };
  const std::string from = at(gesture.front()), to = at(gesture.back());
  return "The hand shows what is to be done now: " +
         (from == to ? "touch " + from : "bring " + from + " to " + to);
}

void RoomPlay::AfterFrame() {
  const std::string scene = Scene::Active().name();
  if (std::exchange(_scene, scene) != scene) {
    _opened = Time::Frame();
    _heard.clear();
  }
  for (const PlayingSound& line :
       AudioController::GetGroup(JXT::StreamGroup::VOICE)->GetAllPlaying()) {
    _heard.insert(JXT::Audio::LineOf(*line.Clip()));
  }
  const std::string two = TwoVoices();
  if (!two.empty() && _two.insert(two).second) Trouble(two);
  const bool opens = Time::Frame() == _opened + 20;
  // In the hall a patient may well stand behind the lift's door.
  if (_hidden || !(opens || Time::Frame() % 25 == 0) || scene.starts_with("HospitalHall")) return;
  for (const auto& patient : FindAllInScenes<CharacterIdentifier>()) {
    SceneObject& figure = patient->object();
    const auto pose = figure.Get<CharacterAnimatorController>();
    const bool rejoices = pose && (pose->parameter() == AnimatorParameters::Joi ||
                                   pose->parameter() == AnimatorParameters::SittingJoy);
    if (!(opens || rejoices)) continue;
    const std::string cover = CoverOf(figure);
    _hidden = !cover.empty();
    if (_hidden) return Trouble(Join(cover, " hides the face of ", figure.name()));
  }
}

}  // namespace Tavimor
