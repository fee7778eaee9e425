#include "core/Runtime/GUI/OrderedGameObject.h"

namespace JXT {

void OrderedGameObject::OnEnabled() {
  if (naturalChange) OrderedViewsManager::AddView(this);
}

void OrderedGameObject::OnDisabled() {
  if (naturalChange) OrderedViewsManager::RemoveView(this);
}

void OrderedGameObject::OnVisibilityChanged(bool visible) {
  naturalChange = false;
  object().SetActive(visible);
  naturalChange = true;
  visible ? OnShown() : OnHide();
}

}  // namespace JXT
