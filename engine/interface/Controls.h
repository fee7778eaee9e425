#pragma once

#include "engine/interface/Pointer.h"
#include "engine/interface/Text.h"

namespace engine {

// A control that a finger can use as long as it is interactable.
class Selectable : public Component, public CanvasPart {
  SCENE(Selectable, Component, _interactable)

 public:
  static constexpr bool kNeedsRect = true;
  bool interactable() const;  // also asks the opacity groups above
  void SetInteractable(bool interactable) { _interactable = interactable; }

 protected:
  bool HasArea() const override { return true; }

  bool _interactable = true;
};

// A button is drawn a little smaller while a finger holds it.
class HeldSize {
 public:
  bool held() const { return _held; }
  void SetHeld(bool held);
  float now() const;  // as a share of its size at rest

 private:
  bool _held = false;
  double _changed = -1;  // when, in real time
};

// One that does something when it is pressed. Its transform stays free for the game's own moves.
class Pressable : public Selectable,
                  public IPointerClick,
                  public IPointerDown,
                  public IPointerUp,
                  public IGivesWay {
 protected:
  void OnDisabled() override { _heldSize.SetHeld(false); }

 private:
  virtual void Click() = 0;
  void OnPointerClick(PointerEvent&) override {
    if (interactable()) Click();
  }
  void OnPointerDown(PointerEvent&) override { _heldSize.SetHeld(interactable()); }
  void OnPointerUp(PointerEvent&) override { _heldSize.SetHeld(false); }
  void SetPen(CanvasPen& pen) override;

  HeldSize _heldSize;
};

class Button : public Pressable {
  SCENE(Button, Selectable, OnClick)

 public:
  // Removing an action takes out all equal ones.
  struct ClickEvent : Event<> {
    using Event<>::operator+=;
    ClickEvent& operator-=(const Action<>& action);
  };
  ClickEvent OnClick;

 private:
  void Click() override { OnClick(); }
};

class ToggleGroup;

class Toggle : public Pressable {
  SCENE(Toggle, Selectable, _on, _mark, _group, OnChanged)

 public:
  bool on() const { return _on; }
  void Set(bool on);          // raises the event at once if that changes it
  void SetSilently(bool on);  // without the event
  void SetGroup(Ref<ToggleGroup> group);
  Event<bool> OnChanged;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Click() override { Set(!_on); }
  bool Change(bool on);  // whether that was one
  void ShowMark();

  bool _on = false;
  Maybe<SceneObject> _mark;   // shown while it is on
  Maybe<ToggleGroup> _group;  // of which one is on at a time
};

// Its toggles name it. One is on: turning it on turns off the others, each with its event, and it
// can't be turned off itself.
class ToggleGroup : public Component {
  SCENE(ToggleGroup, Component)

 public:
  const std::vector<Ref<Toggle>>& toggles() const { return _toggles; }  // the live ones

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> _toggles;
};

class Slider : public Selectable, public IPointerDown, public IDrag, public IGivesWay {
  SCENE(Slider, Selectable, _value, _min, _max, _filled, _handle, _vertical, OnChanged)

 public:
  float value() const { return _value; }
  void Set(float value);  // raises the event at once if that changes it
  void SetSilently(float value);
  void SetRange(float min, float max);
  Event<float> OnChanged;

 protected:
  void OnPointerDown(PointerEvent& event) override { Follow(event); }
  void OnDrag(PointerEvent& event) override { Follow(event); }
  bool GivesWay() const override { return !interactable(); }  // a mere gauge
  void OnEnabled() override { Show(); }

 private:
  void Follow(const PointerEvent& event);
  void Show();

  float _value = 0, _min = 0, _max = 1;
  bool _vertical = false;
  Maybe<RectTransform> _filled, _handle;  // their anchors follow the value
};

// A line that the player types. A touch begins it; Enter, Escape or a touch elsewhere finish it.
class InputField : public Selectable, public IPointerClick {
  SCENE(InputField, Selectable, _text, _digitsOnly, OnChanged, OnFinished)

 public:
  const std::string& text() const { return _value; }
  void SetText(std::string text);
  Event<std::string> OnChanged, OnFinished;

 protected:
  void OnPointerClick(PointerEvent&) override;
  void OnDisabled() override { Finish(); }

 private:
  Routine Type();
  void Append(std::string typed);
  void Finish();
  void Show();

  Ref<Text> _text;
  std::string _value;
  bool _typing = false;
  bool _digitsOnly = false;
};

}  // namespace engine
