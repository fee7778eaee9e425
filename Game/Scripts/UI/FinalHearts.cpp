#include "Game/Scripts/UI/FinalHearts.h"

#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/PatientFace.h"
#include "audio/AudioController.h"

namespace Tavimor {

void FinalHeart::OnCreated() {
  _collider = Get<Collider>();
  _collider->SetEnabled(false);
}

void FinalHeart::Show(Vec3 position) {
  _collider->SetEnabled(true);
  _canClick = true;
  transform().SetPosition(position);
  const float scale = Random::Range(0.3f, 0.8f);
  const float duration = Random::Range(0.5f, 1.0f);
  const float delay = Random::Range(0.1f, 0.8f);
  _scaleTween.Kill();
  _shakeTween.Kill();
  // It trembles by a share of its size: a small one would be squashed flat.
  _scaleTween = ScaleTo(_visual->transform(), scale, duration)
                    .Delay(delay)
                    .OnDone({this, [this, scale] {
                               _shakeTween =
                                   ShakeScale(_visual->transform(), 100, 0.3f * scale, 1, false);
                             }});
}

void FinalHeart::OnPointerDown(PointerEvent&) {
  if (!_canClick) return;
  AudioController::PlaySound("BubbleBurst");
  _canClick = false;
  _shakeTween.Kill();
  _scaleTween.Kill();
  _particle->Play();
  _collider->SetEnabled(false);
  _scaleTween = ScaleTo(_visual->transform(), 0, 0.3f).OnDone(SwitchOff(*this));
  OnClick();
}

void FinalHeartsPanel::OnEnabled() {
  Hear(OnShowHeart, {this, &FinalHeartsPanel::ShowHeart});
  for (const auto& heart : _hearts) Hear(heart->OnClick, {this, &FinalHeartsPanel::HeartHide});
}

void FinalHeartsPanel::OnFrame() {
  if (Device::DevelopmentBuild() && Keys::WentDown(Key::S)) ShowHeart();
}

void FinalHeartsPanel::ShowHeart() {
  _countHeart = static_cast<int>(_hearts.size());
  std::vector<Vec2> places;
  for (const auto& heart : _hearts) {
    heart->object().SetActive(true);
    places.push_back(GetPosition(places));
    heart->Show(Vec3(places.back(), 0));
  }
}

namespace {

constexpr float kHeart = 0.7f;  // half the width of the largest, where the panel has its own size

// How the patient rejoices, and what has been healed, is the child's reward too.
float DistanceTo(const PatientFace& patient, Vec2 heart) {
  const Vec2 stands = patient.transform().position();
  const float size = patient.transform().worldScale().x;
  return Distance(heart, glm::clamp(heart, stands - Vec2(size, 0), stands + Vec2(size, 4 * size)));
}

}  // namespace

Vec2 FinalHeartsPanel::GetPosition(const std::vector<Vec2>& taken) const {
  const Vec3 from = _leftDownPoint->position(), to = _rightTopPoint->position();
  const float radius = kHeart * transform().worldScale().x;
  const auto patients = FindAllInScenes<PatientFace>();
  const auto room = [&](Vec2 place) {  // from 1 on it covers nothing
    float least = 1;
    for (const Vec2 heart : taken) least = std::min(least, Distance(place, heart) / (2 * radius));
    for (const auto& each : patients) least = std::min(least, DistanceTo(*each, place) / radius);
    return least;
  };
  Vec2 best;
  float most = -1;
  for (int attempt = 0; attempt < 300 && most < 1; ++attempt) {
    const float x = Random::Range(from.x, to.x);
    const Vec2 place(x, Random::Range(from.y, to.y));
    if (const float here = room(place); here > most) {
      best = place;
      most = here;
    }
  }
  return best;
}

void FinalHeartsPanel::HeartHide() {
  if (--_countHeart == 0) OnHeartsHide();
}

}  // namespace Tavimor
