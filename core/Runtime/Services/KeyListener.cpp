#include "core/Runtime/Services/KeyListener.h"

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"

namespace JXT {

SafeEvent<Key>& KeyListener::OnKeyPressed() {
  CheckAgent();
  return on_key_pressed;
}

void KeyListener::AddKey(Key key, Action<Key> on_pressed) {
  if (std::find(keys_to_check.begin(), keys_to_check.end(), key) == keys_to_check.end()) {
    keys_to_check.push_back(key);
  }
  if (on_pressed) OnKeyPressed() += std::move(on_pressed);
}

void KeyListener::RemoveKey(Key key) { std::erase(keys_to_check, key); }

void KeyListener::Capture(Action<Key> on_pressed) {
  CheckAgent();
  captor = std::move(on_pressed);
}

void KeyListener::OnFrame() {
  if (SceneLoaderBase::IsLoadingLevel()) return;
  for (Key key : std::vector(keys_to_check)) {
    if (!Keys::WentDown(key)) continue;
    if (captor) {
      captor(key);
    } else {
      on_key_pressed.Invoke(key);
    }
  }
}

}  // namespace JXT
