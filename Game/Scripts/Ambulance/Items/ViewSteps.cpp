#include "Game/Scripts/Ambulance/Items/ViewSteps.h"

namespace Tavimor::Hike {

void ZoomCameraItem::EnableAction(bool flag) {
  _isEnabled = flag;
  if (!flag) return Scale.Kill();

  CameraModificator& camera = *Get<CameraModificator>();
  if (_index >= _positionMove.size()) {
    camera.GlideToStart(_durationZoom).OnDone({this, &Item::ItemEndedWork});
    return;
  }
  if (_newOrthographicSize == 0) _newOrthographicSize = camera.cameraMain()->size();
  const float size = ChangeStrengthZoomCamera(_defaultOrthographicSize)
                         .ConverStrength(_newOrthographicSize, _sizeZoom.at(_index));
  camera.Move(_positionMove[_index],
              _index < _moveDuration.size() ? _moveDuration[_index] : _durationZoom);
  const auto arrived = [this] {
    ++_index;
    ItemEndedWork();
  };
  Scale = camera.Zoom(size, _durationZoom).OnDone({this, arrived});
}

}  // namespace Tavimor::Hike

namespace Tavimor::Ambulance::Hike {

void FadePanel::EnableAction(bool flag) {
  Item::EnableAction(flag);
  if (flag) Action();
}

void FadePanel::Action() {
  Item::Action();
  if ((!_panel && !_spriteRenderer) || _finalAlfa.empty()) {
    return LogError(Describe(), ": there is nothing to fade, so the step never ends");
  }
  const float opacity = _finalAlfa[std::min(_index, _finalAlfa.size() - 1)];
  const Tween fade =
      _panel ? FadeTo(*_panel, opacity, _duration) : FadeTo(*_spriteRenderer, opacity, _duration);
  const auto faded = [this] {
    ++_index;
    ItemEndedWork();
  };
  fade.OnDone({this, faded});
}

}  // namespace Tavimor::Ambulance::Hike
