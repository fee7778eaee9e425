#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Instrument.h"
#include "Game/Scripts/Dravellis/Camera/CameraSpace.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "core/Runtime/Services/BufferManager.h"

// How the steps hand an instrument to the child, help with it, and take it back.
namespace Dravellis::DentistCabinet {

// A hidden one in its holder: from what an earlier scene has left under the key if that is such an
// instrument, else from the step's own template.
template <class T>
Ref<T> MakeInstrument(const std::string& key, const Ref<T>& prefab, SceneObject& holder) {
  const auto left = JXT::BufferManager::GetVar<Ref<SceneObject>>(key);
  const SceneObject& original = left && left->Get<T>() ? *left : prefab->object();
  return CopyInactive(original, &holder).Get<T>();
}

inline void HandOver(DraggableItem2D& instrument, CameraSpacePosition& holder) {
  holder.Reposition();
  instrument.object().SetActive(true);
}

// It flies out of the hand to its holder, and is hidden after a delay.
template <class Delay>
void TakeBack(DraggableItem2D& instrument, Delay delay) {
  instrument.ForceReleaseWithMove();
  After(delay, Tavimor::SwitchOff(instrument));
}

// Nothing while the child holds it, once it is used up, or when there is no place left.
inline ChildsMove Bring(const DraggableItem2D& instrument, const Ref<Component>& place) {
  if (!place || instrument.isPicked() || !instrument.collider()->live()) return {};
  return {instrument.transform(), place->transform()};
}

// None if all are finished.
template <class T>
Ref<T> FirstUnfinished(const std::vector<Ref<T>>& things) {
  const auto open = [](const Ref<T>& thing) { return thing && !thing->isFinished(); };
  const auto first = std::ranges::find_if(things, open);
  return first == things.end() ? nullptr : *first;
}

inline void Wince(Animator& patient) {
  patient.ResetTrigger("Pain");
  patient.SetTrigger("Pain");
}

// The rings that come over what is to be treated when the child has waited a while.
class Hint {
 public:
  // In real time, and in place of one that is still to come.
  void ShowAfter(float seconds, Action<> show) {
    Cancel();
    _delay = After(RealSeconds(seconds), std::move(show));
  }
  void Cancel() { _delay.Cancel(); }  // rings that are there stay
  void Clear() {
    Cancel();
    Markers().UnfocusAll();
  }
  static FocusOnController& Markers() { return *FocusOnController::Instance(); }

 private:
  DelayHandle _delay;
};

}  // namespace Dravellis::DentistCabinet
