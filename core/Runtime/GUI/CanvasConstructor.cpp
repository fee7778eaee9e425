#include "core/Runtime/GUI/CanvasConstructor.h"

#include "engine/interface/Layout.h"

namespace JXT {
namespace {

SceneObject& AddControl(const char* name, RectTransform& parent) {
  return Copy(*Template("TesterControls")->Child(name), &parent.object());
}

template <class Control>
Control& AddLabelled(const char* name, RectTransform& parent, const std::string& label) {
  SceneObject& object = AddControl(name, parent);
  object.GetInChildren<Text>(Inactive::Include)->SetText(label);
  return *object.Get<Control>();
}

template <class Control>
Control& WithHeight(Control& control, float height) {
  RectTransform& rect = *control.template Get<RectTransform>();
  rect.SetSize({rect.size().x, height});
  return control;
}

void ShowFlag(Toggle& toggle, bool isOn) {
  auto& flag = *toggle.object().Child("Flag")->Get<Image>();
  flag.rect().SetAnchors({isOn ? 0 : 0.5f, 0}, {isOn ? 0.5f : 1, 1});
  flag.SetColour(Colour::Hex(isOn ? "#96DCA0" : "#D7A0A0"));
}

}  // namespace

RectTransform& CanvasConstructor::CreateCanvas(const std::string& nameObj, CanvasMode renderMode,
                                               int sortingOrder) {
  SceneObject& object = SceneObject::MakeRect(nameObj);
  Canvas& canvas = object.Add<Canvas>();
  canvas.SetMode(renderMode);
  canvas.SetExpand(true);
  canvas.SetOrder(sortingOrder);
  return *object.Get<RectTransform>();
}

RectTransform& CanvasConstructor::CreateSimpleCanvas() {
  RectTransform& rect = CreateCanvas("SimpleCanvas", CanvasMode::OverScreen, -500);
  rect.Get<Canvas>()->SetReference(Vec2(700));
  return rect;
}

RectTransform& CanvasConstructor::AddObject(const std::string& name, RectTransform& parent,
                                            Vec2 anchorMin, Vec2 anchorMax, Vec2 size) {
  RectTransform& rect = *SceneObject::MakeRect(name, &parent.object()).Get<RectTransform>();
  rect.SetAnchors(anchorMin, anchorMax);
  rect.SetSizeDelta(size);
  rect.SetAnchoredPosition(Vec2(0));
  return rect;
}

RectTransform& CanvasConstructor::AddHorizontal(RectTransform& parent, float height) {
  return WithHeight(*AddControl("Horizontal", parent).Get<RectTransform>(), height);
}

RectTransform& CanvasConstructor::AddVertical(RectTransform& parent) {
  return *AddControl("Vertical", parent).Get<RectTransform>();
}

Text& CanvasConstructor::AddText(RectTransform& parent, const std::string& label, float height) {
  return WithHeight(AddLabelled<Text>("Text", parent, label), height);
}

Button& CanvasConstructor::AddButton(RectTransform& parent, const std::string& label,
                                     Action<> onClick) {
  Button& button = AddLabelled<Button>("Button", parent, label);
  button.OnClick += std::move(onClick);
  return button;
}

Toggle& CanvasConstructor::AddToggle(RectTransform& parent, const std::string& label, bool isOn,
                                     Action<bool> onChange) {
  Toggle& toggle = AddLabelled<Toggle>("Toggle", parent, label);
  toggle.SetSilently(isOn);
  ShowFlag(toggle, isOn);
  toggle.OnChanged += {&toggle, [&toggle](bool on) { ShowFlag(toggle, on); }};
  toggle.OnChanged += std::move(onChange);
  return toggle;
}

RectTransform& CanvasConstructor::AddRectView(RectTransform& parent) {
  return *AddControl("RectView", parent).Get<ScrollView>()->content();
}

InputField& CanvasConstructor::AddInputField(RectTransform& parent, float height) {
  return WithHeight(*AddControl("InputField", parent).Get<InputField>(), height);
}

InputField& CanvasConstructor::AddDigitField(RectTransform& parent) {
  return *AddControl("DigitField", parent).Get<InputField>();
}

Slider& CanvasConstructor::AddSlider(RectTransform& parent) {
  return *AddControl("Slider", parent).Get<Slider>();
}

void EqualWidths::OnFrame() {
  const float share =
      Get<RectTransform>()->size().x / static_cast<float>(std::max(1, object().childCount()));
  for (SceneObject* child : object().children()) {
    RectTransform& rect = *child->Get<RectTransform>();
    rect.SetSize({share - _spacing, rect.size().y});
  }
}

void ScrollBarHider::OnFrame() {
  _bar->SetActive(Get<ScrollView>()->content()->size().y > Get<RectTransform>()->size().y);
}

}  // namespace JXT
