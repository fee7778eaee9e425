#include "Game/Scripts/UI/MiniGamePanel.h"

namespace Tavimor {

void MiniGamePanel::Show() {
  _scaling.Kill();
  object().SetActive(true);
  if (_back) _back->SetActive(true);
  _scaling = ScaleTo(transform(), WithZ(_scaleOnShow), _durationShow)
                 .OnDone({this, &MiniGamePanel::Shown});
}

void MiniGamePanel::Hide() {
  _scaling.Kill();
  _scaling = ScaleTo(transform(), WithZ(_scaleOnHide), _durationHide)
                 .OnDone({this, &MiniGamePanel::Hidden});
}

void MiniGamePanel::Hidden() {
  if (_back) _back->SetActive(false);
  MiniGamePanelHide();
  object().SetActive(false);
}

}  // namespace Tavimor
