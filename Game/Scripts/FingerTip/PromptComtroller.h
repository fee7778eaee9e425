#pragma once

#include "Game/Scripts/FingerTip/IHavePrompt.h"

namespace Tavimor::Prompt {

class PromptWay;

// The finger that shows what to touch; the template Hand/Prompt. It is seen while it plays.
class FingerPrompt : public Component {
  SCENE(FingerPrompt, Component, _skeletonAnimation, _hand)

 public:
  const Ref<Figure>& skeletonAnimation() const { return _skeletonAnimation; }
  void Play(const std::string& animation, bool loop);  // still unseen
  void Reveal(std::string_view gesture);               // that the voice may speak of
  void Hide();
  bool isShown() const { return _hand->active(); }

 private:
  Ref<Figure> _skeletonAnimation;
  Ref<SceneObject> _hand;
};

// Shows a scene's finger on the thing to touch next, after a time without a touch. A touch hides
// it; it comes back after the next such time, until the thing has been used. It goes along with a
// thing that moves, and gives way to whatever else has the child's attention.
class PromptComtroller : public Component {
  SCENE(PromptComtroller, Component, _fingerPrompt, _itemHavePrompts, HidePrompt, ShowPrompt,
        StopShowPrompt)

 public:
  // Listens to one more, such as a thing that was made after the scene had loaded.
  void AddSource(Ref<IHavePrompt> source);
  void StartShowPrompt(Ref<ParametersPrompt> parameters, Ref<Transform> item, Vec3 position);
  void StopShowPrompt();
  void HidePrompt();
  void ShowPrompt();  // after the whole time without a touch

 protected:
  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override { StopShowPrompt(); }

 private:
  void AnimationComplete();
  bool IsItsTurn() const;
  void HeedTouch(Component& thing);
  void HelpWhoTriesInVain();
  Ref<PromptWay> Way() const;  // that the finger shows now; none if it stays at its place
  std::string_view Gesture() const;
  Routine Timer();

  Ref<FingerPrompt> _fingerPrompt;
  // Whom it listens to; each of them can stop the hint of any other. If it names none it listens to
  // all of the scene, and only the one that has asked for a hint can stop it.
  std::vector<Ref<IHavePrompt>> _itemHavePrompts;

  std::vector<Ref<IHavePrompt>> _sources;  // whom it hears
  Ref<IHavePrompt> _asker;
  Ref<ParametersPrompt> _currentParametersPrompt;
  Ref<Transform> _currentItem;
  Ref<Component> _touched;          // the item, or what stands for it, by the last such touch,
  Vec3 _lay{0};                     // and where it lay then
  bool _triesInVain = false;        // the child, who keeps the finger away
  Vec3 _currentPosition{0};         // where the finger comes if there is no item
  std::optional<Object> _listener;  // hears the touches that hide the finger now
  int _currentRepeat = 0;
  RoutineHandle _timer;
};

}  // namespace Tavimor::Prompt
