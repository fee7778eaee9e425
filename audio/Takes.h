#pragma once

namespace JXT::Audio {

// A line can have several takes: "Hello 2.ogg" lies beside "Hello.ogg". Who plays it by its name
// gets them in turn, the first one first.
std::shared_ptr<AudioClip> NextTake(std::string_view line);

// The name that all takes of a line are known by while they play.
std::string LineOf(const AudioClip& take);

// In its scene only the first takes are played, as what the others say doesn't fit there.
class FirstTakesOnly : public Component {
  SCENE(FirstTakesOnly, Component)

 public:
  static bool IsHere() { return s_instance != nullptr; }

 private:
  void OnCreated() override { s_instance = this; }

  static inline Ref<FirstTakesOnly> s_instance;
};

}  // namespace JXT::Audio
