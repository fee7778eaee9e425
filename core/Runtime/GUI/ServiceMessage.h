#pragma once

#include "core/Runtime/Services/AgentObject.h"
#include "engine/interface/Text.h"

namespace JXT {

// A small box with a line of text over everything else. There is one, and it is used again:
//
//   ServiceMessage::Show("3/12 Mb").SetPosition(Align::LowerCenter);
//
// It comes from the template ServiceMessage; without that all calls do nothing.
class ServiceMessage : public AgentObject<ServiceMessage> {
  SCENE(ServiceMessage, Component, message)

 public:
  // It hides itself after the duration, in game time; 0 leaves it there.
  static ServiceMessage& Show(const std::string& text, float duration = 0);
  static void Hide(float delay = 0);

  ServiceMessage& SetMessage(const std::string& text);
  ServiceMessage& SetPosition(Align anchor);   // on the screen
  ServiceMessage& SetAlligment(Align anchor);  // of the text in the box
  void HideDelay(float delay);
  void HideMessage();

 private:
  Ref<Text> message;
  DelayHandle hiding;
};

}  // namespace JXT
