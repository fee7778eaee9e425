#pragma once

namespace JXT {

// Led to the store's page before the store itself offered updates; it stays hidden.
class UpdateAppButton : public Component {
  SCENE(UpdateAppButton, Component)
  void OnCreated() override { object().SetActive(false); }
};

}  // namespace JXT
