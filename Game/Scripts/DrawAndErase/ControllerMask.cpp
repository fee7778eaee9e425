#include "Game/Scripts/DrawAndErase/ControllerMask.h"

namespace DrawAndErase {

namespace {
constexpr float kEndingSeconds = 1;
}

void ControllerMask::EnableAction() {
  while (_cameraMasks.size() < sprites.size()) {
    _cameraMasks.push_back(SceneObject::Make("CameraMask", &object()).Add<CameraMask>());
    _cameraMasks.back()->OnComplete += {this, &ControllerMask::MaskIsComplete};
  }
  for (size_t i = 0; i < sprites.size(); ++i) {
    CameraMask& mask = *_cameraMasks[i];
    mask.SetMainParameters(TakesFinger(i).Get<SpriteRenderer>(), sprites[i]->Get<SpriteRenderer>(),
                           renderTexture)
        .SetBrush(eraseMaterial, m_BrushSize)
        .SetPercent(percentToRdy)
        .SetSpriteTarget(spriteTarget)
        .Begin();
  }
  SetMasksActive(true);
}

void ControllerMask::SetEraseMaterial(Brush brush) {
  eraseMaterial = std::move(brush);
  for (const auto& mask : _cameraMasks) mask->SetBrush(eraseMaterial, m_BrushSize).SetActive(true);
}

void ControllerMask::SetMasksActive(bool active) {
  _isEnabled = active;
  for (const auto& mask : _cameraMasks) mask->SetActive(active);
}

void ControllerMask::MaskIsComplete(CameraMask& mask) {
  mask.SetShowHideAnimation(kEndingSeconds);
  if (std::ranges::all_of(_cameraMasks, [](auto& each) { return each->onComplete(); })) {
    OnComplete();
  }
}

}  // namespace DrawAndErase
