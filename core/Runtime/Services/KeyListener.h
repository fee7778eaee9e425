#pragma once

#include "core/Runtime/Services/AgentObject.h"
#include "core/Runtime/Services/SafeEvent.h"

namespace JXT {

// Tells when a watched key goes down; at first that is Escape, the device's back key. Keys are dead
// while a scene change is under way.
class KeyListener : public AgentObject<KeyListener> {
 public:
  static SafeEvent<Key>& OnKeyPressed();

  static void AddKey(Key key, Action<Key> on_pressed = nullptr);
  static void RemoveKey(Key key);
  // For a window above all else: it alone hears the keys for as long as it lives.
  static void Capture(Action<Key> on_pressed);

 private:
  void OnFrame() override;

  static inline SafeEvent<Key> on_key_pressed;
  static inline Action<Key> captor;
  static inline std::vector<Key> keys_to_check{Key::Escape};
};

}  // namespace JXT
