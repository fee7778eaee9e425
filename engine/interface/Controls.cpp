#include "engine/interface/Controls.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/base/Texts.h"
#include "engine/base/Time.h"

namespace engine {

// --- Selectable ---

bool Selectable::interactable() const {
  if (!_interactable) return false;
  for (const SceneObject* at = &object(); at; at = at->parent()) {
    const auto group = at->Get<CanvasGroup>();
    if (group && group->enabled() && !group->interactable()) return false;
  }
  return true;
}

// --- HeldSize ---

void HeldSize::SetHeld(bool held) {
  if (held == _held) return;
  _held = held;
  _changed = Time::RealNow();
}

float HeldSize::now() const {
  constexpr float kSeconds = 0.08f, kShare = 0.06f;
  if (_changed < 0) return 1;
  const float passed =
      std::clamp(static_cast<float>(Time::RealNow() - _changed) / kSeconds, 0.0f, 1.0f);
  return 1 - kShare * (_held ? passed : 1 - passed);
}

// --- Pressable ---

void Pressable::SetPen(CanvasPen& pen) {
  const float size = _heldSize.now();
  if (size == 1) return;
  auto* rect = dynamic_cast<RectTransform*>(&transform());
  const Vec3 middle = rect ? rect->ToWorld(WithZ(rect->rect().center())) : transform().position();
  pen.toPixels = glm::translate(pen.toPixels, middle);
  pen.toPixels = glm::scale(pen.toPixels, Vec3(size));
  pen.toPixels = glm::translate(pen.toPixels, -middle);
}

// --- Button ---

Button::ClickEvent& Button::ClickEvent::operator-=(const Action<>& action) {
  for (size_t before = count() + 1; count() < before;) {
    before = count();
    Event<>::operator-=(action);
  }
  return *this;
}

// --- Toggle ---

void Toggle::OnEnabled() {
  ShowMark();
  if (_group) _group->_toggles.push_back(*this);
}

void Toggle::OnDisabled() {
  Pressable::OnDisabled();
  if (_group) std::erase(_group->_toggles, Ref<Toggle>(*this));
}

void Toggle::SetGroup(Ref<ToggleGroup> group) {
  if (_group) std::erase(_group->_toggles, Ref<Toggle>(*this));
  _group = group;
  if (_group && live()) _group->_toggles.push_back(*this);
}

void Toggle::Set(bool on) {
  if (Change(on)) OnChanged(on);
}

void Toggle::SetSilently(bool on) { Change(on); }

bool Toggle::Change(bool on) {
  if (on == _on) return false;
  const auto others = _group && live() ? _group->toggles() : std::vector<Ref<Toggle>>();
  if (!on && !others.empty()) return false;
  _on = on;
  ShowMark();
  for (const auto& other : others) {
    if (!on || !other || other == this || !other->_on) continue;
    other->_on = false;
    other->ShowMark();
    other->OnChanged(false);
  }
  return _on == on;
}

void Toggle::ShowMark() {
  if (_mark) _mark->SetActive(_on);
}

// --- Slider ---

void Slider::Set(float value) {
  const float before = _value;
  SetSilently(value);
  if (_value != before) OnChanged(_value);
}

void Slider::SetSilently(float value) {
  _value = std::clamp(value, std::min(_min, _max), std::max(_min, _max));
  Show();
}

void Slider::SetRange(float min, float max) {
  _min = min;
  _max = max;
  Set(_value);
  Show();
}

void Slider::Follow(const PointerEvent& event) {
  auto* rect = dynamic_cast<RectTransform*>(&transform());
  const auto canvas = GetInParents<Canvas>();
  if (!interactable() || !rect || !canvas) return;
  const Vec2 at(rect->ToLocal(WithZ(canvas->FromScreen(event.position), rect->position().z)));
  const Vec2 share = (at - rect->rect().min) / glm::max(rect->size(), Vec2(1));
  Set(Lerp(_min, _max, _vertical ? share.y : share.x));
}

void Slider::Show() {
  const float share = _max == _min ? 0 : (_value - _min) / (_max - _min);
  const int axis = _vertical ? 1 : 0;
  if (_filled) {
    Vec2 from = _filled->anchorMin(), to = _filled->anchorMax();
    from[axis] = 0;
    to[axis] = share;
    _filled->SetAnchors(from, to);
  }
  if (_handle) {
    Vec2 from = _handle->anchorMin(), to = _handle->anchorMax();
    from[axis] = to[axis] = share;
    _handle->SetAnchors(from, to);
  }
}

// --- InputField ---

void InputField::SetText(std::string text) {
  std::string kept;
  for (size_t at = 0; at < text.size();) {
    const auto [code, length] = ReadUtf8(std::string_view(text).substr(at));
    if (code >= ' ' && (!_digitsOnly || (code >= '0' && code <= '9'))) {
      kept += text.substr(at, length);
    }
    at += length;
  }
  const bool changed = kept != _value;
  _value = std::move(kept);
  Show();
  if (changed) OnChanged(_value);
}

void InputField::Append(std::string typed) { SetText(_value + typed); }

void InputField::Show() {
  if (_text) _text->SetText(_typing ? _value + "|" : _value);
}

void InputField::OnPointerClick(PointerEvent&) {
  if (_typing || !interactable()) return;
  _typing = true;
  Keys::Typed() += {this, &InputField::Append};
  Show();
  StartRoutine(Type());
}

Routine InputField::Type() {
  while (_typing) {
    co_yield NextFrame();
    if (!_typing) break;
    if (Keys::WentDown(Key::Backspace) && !_value.empty()) {
      size_t last = _value.size() - 1;
      while (last > 0 && (static_cast<unsigned char>(_value[last]) >> 6) == 2) --last;
      SetText(_value.substr(0, last));
    }
    const bool elsewhere = Fingers::Count() > 0 && Fingers::Phase() == FingerPhase::Began &&
                           Fingers::ObjectAt(Fingers::Position()) != &object();
    if (Keys::WentDown(Key::Enter) || Keys::WentDown(Key::Escape) || elsewhere) Finish();
  }
}

void InputField::Finish() {
  if (!std::exchange(_typing, false)) return;
  Keys::Typed() -= {this, &InputField::Append};
  Show();
  OnFinished(_value);
}

}  // namespace engine
