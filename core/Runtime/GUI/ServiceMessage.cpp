#include "core/Runtime/GUI/ServiceMessage.h"

namespace JXT {

ServiceMessage& ServiceMessage::Show(const std::string& text, float duration) {
  if (!CheckUIAgent("ServiceMessage")) CheckAgent();
  ServiceMessage& box = *Instance();
  box.hiding.Cancel();
  if (box.message) box.object().SetActive(true);
  if (duration > 0) box.HideDelay(duration);
  return box.SetMessage(text);
}

void ServiceMessage::Hide(float delay) {
  if (!Instance()) return;
  delay > 0 ? Instance()->HideDelay(delay) : Instance()->HideMessage();
}

void ServiceMessage::HideDelay(float delay) {
  hiding.Cancel();
  hiding = After(Seconds(delay), {this, &ServiceMessage::HideMessage});
}

void ServiceMessage::HideMessage() {
  if (message) object().SetActive(false);
}

ServiceMessage& ServiceMessage::SetMessage(const std::string& text) {
  if (message) message->SetText(text);
  return *this;
}

ServiceMessage& ServiceMessage::SetPosition(Align anchor) {
  if (!message) return *this;
  const int place = static_cast<int>(anchor);
  const Vec2 corner(static_cast<float>(place % 3) * 0.5f, 1 - static_cast<float>(place / 3) * 0.5f);
  RectTransform& rect = *Get<RectTransform>();
  rect.SetPivot(corner);
  rect.SetAnchors(corner, corner);
  return *this;
}

ServiceMessage& ServiceMessage::SetAlligment(Align anchor) {
  if (message) message->SetAlign(anchor);
  return *this;
}

}  // namespace JXT
