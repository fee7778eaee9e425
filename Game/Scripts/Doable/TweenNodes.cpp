#include "Game/Scripts/Doable/TweenNodes.h"

#include "engine/interface/Canvas.h"

namespace Doable {

Vec3 Along(Axis axis, Vec3 changed, Vec3 now) {
  for (int i = 0; i < 3; ++i) {
    if (static_cast<int>(axis) >> i & 1) now[i] = changed[i];
  }
  return now;
}

namespace {

Axis InPlane(Axis axis) { return static_cast<Axis>(static_cast<int>(axis) & 3); }

template <class T>
Tween ChangeColour(T& shown, const std::vector<ColorChannel>& channels, Colour target,
                   float seconds) {
  return Change(
      shown, std::function<Colour()>([&shown] { return shown.colour(); }),
      [&shown, channels](Colour changed) {
        if (channels.empty()) return shown.SetColour(changed);
        Colour now = shown.colour();
        for (ColorChannel channel : channels) {
          if (channel == ColorChannel::Red) now.r = changed.r;
          if (channel == ColorChannel::Green) now.g = changed.g;
          if (channel == ColorChannel::Blue) now.b = changed.b;
          if (channel == ColorChannel::Alpha) now.a = changed.a;
        }
        shown.SetColour(now);
      },
      target, seconds);
}

}  // namespace

// --- DoableTweenNode ---

void DoableTweenNode::Run(const Tween& tween) {
  m_tween = tween.isSequence() ? tween.On(m_params.clock()) : m_params.Fill(tween);
  m_tween.OnDone({this, &DoableTweenNode::OnComplete});
}

void DoableTweenNode::Run(const Object& of, Axis axis, const GetVec& get, const SetVec& set,
                          Vec3 target) {
  if (static_cast<int>(axis) == 0) return;  // nothing to do, and so it never completes
  Run(Change(of, get, [=](Vec3 changed) { set(Along(axis, changed, get())); }, target, m_time));
}

bool DoableTweenNode::Cancel() {
  const bool used = isUsed();
  m_tween.Kill();
  return used;
}

void DoableTweenNode::OnComplete() {
  m_tween = {};
  DoableNode::OnComplete();
}

void DoableTweenNode::TellUnexpected() const {
  LogError(Describe(), ": Unexpected operation provided. Doing default 'Set' operation.");
}

// --- Places and sizes ---

void MoveNode::Do() {
  Transform& body = transform();
  if (m_space == Dravellis::Relative::Self) {
    Run(
        body, m_axis, [&] { return body.localPosition(); },
        [&](Vec3 place) { body.SetLocalPosition(place); }, Target(body.localPosition(), m_value));
  } else {
    Run(
        body, m_axis, [&] { return body.position(); }, [&](Vec3 place) { body.SetPosition(place); },
        Target(body.position(), m_value));
  }
}

void RectMoveNode::Do() {
  RectTransform& rect = *Get<RectTransform>();
  Run(
      rect, m_axis, [&] { return WithZ(rect.anchoredPosition()); },
      [&](Vec3 place) { rect.SetAnchoredPosition(place); },
      WithZ(Target(rect.anchoredPosition(), m_value)));
}

void RectSizeNode::Do() {
  RectTransform& rect = *Get<RectTransform>();
  Run(
      rect, InPlane(m_axis), [&] { return WithZ(rect.sizeDelta()); },
      [&](Vec3 size) { rect.SetSizeDelta(size); }, WithZ(m_value));
}

void ScaleNode::Do() {
  Transform& body = transform();
  Run(
      body, m_axis, [&] { return body.localScale(); },
      [&](Vec3 scale) { body.SetLocalScale(scale); }, Target(body.localScale(), m_value));
}

void SpriteSizeNode::Do() {
  SpriteRenderer& sprite = *Get<SpriteRenderer>();
  Run(
      sprite, InPlane(m_axis), [&] { return WithZ(sprite.size()); },
      [&](Vec3 size) { sprite.SetSize(size); }, WithZ(Target(sprite.size(), m_value)));
}

void RotateNode::Do() {
  const Vec3 now = transform().angles();
  const Vec3 target = Along(m_axis, SumOrValue(now, m_value), now);
  Run(m_space == Dravellis::Relative::Self ? LocalTurnTo(transform(), target, m_time)
                                           : TurnTo(transform(), target, m_time));
}

// --- Colours, the camera ---

void GraphicColorNode::Do() {
  Graphic& graphic = *Get<Graphic>();
  Run(ChangeColour(graphic, m_channel, SumOrValue(graphic.colour(), m_color), m_time));
}

void SpriteColorNode::Do() {
  SpriteRenderer& sprite = *Get<SpriteRenderer>();
  Run(ChangeColour(sprite, m_channel, Target(sprite.colour(), m_color), m_time));
}

void CameraOrthoNode::Do() {
  Camera& camera = *Get<Camera>();
  Run(ZoomTo(camera, Target(camera.size(), m_value), m_time));
}

}  // namespace Doable
