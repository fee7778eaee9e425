#pragma once

namespace Tavimor::XRay {

// An organ on the X-ray picture. The sick one fades in while the scanner head is over the patient.
class Organs : public Component {
  SCENE(Organs, Component, _coloredGO, ChangeSaturation, OnCompleteDrying)

 public:
  void ChangeSaturation() { StartRoutine(ShowProblem()); }  // it shows what is wrong with it
  void OnCompleteDrying() { ChangeSaturation(); }
  void ChangeColor(Colour newColor) { spriteRenderer->SetTint(newColor); }

  bool isProblem = false;

 protected:
  void OnEnabled() override;
  virtual void Complain() {}  // a second after its coloured picture has come

  Ref<SpriteRenderer> spriteRenderer;
  Ref<SceneObject> _coloredGO;  // how it looks when it is sick

 private:
  void Joistick_OnMoveJoistick(float alpha);
  Routine ShowProblem();
};

class Lungs : public Organs {
  SCENE(Lungs, Organs, ChangeAlpha)

 public:
  void ChangeAlpha(float alpha) { ChangeColor(spriteRenderer->colour().WithAlpha(alpha)); }

 private:
  void Complain() override;
};

// Throbs when it is sick.
class Stomach : public Organs {
  SCENE(Stomach, Organs, ChangeAlpha)

 public:
  void ChangeAlpha(float alpha) { Organs::ChangeColor(spriteRenderer->tint().WithAlpha(alpha)); }
  void ChangeColor();  // red, and pale again

 private:
  void OnEnabled() override;
  void Complain() override;
  Routine Throb();

  Ref<SpriteRenderer> _coloredGO_SR;
};

// The bones stand out when the picture is complete.
class Skeleton : public Component {
  SCENE(Skeleton, Component)

  void OnEnabled() override;
  void Show();
};

}  // namespace Tavimor::XRay
