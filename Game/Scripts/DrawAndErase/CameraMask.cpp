#include "Game/Scripts/DrawAndErase/CameraMask.h"

namespace DrawAndErase {

CameraMask& CameraMask::SetMainParameters(Ref<SpriteRenderer> sprite, Ref<SpriteRenderer> picture,
                                          Vec2 size) {
  _sprite = sprite;
  _picture = picture;
  _size = size;
  return *this;
}

CameraMask& CameraMask::SetBrush(Brush brush, float scale) {
  _brush = std::move(brush);
  _scale = scale;
  return *this;
}

CameraMask& CameraMask::SetActive(bool active) {
  _active = active && _mask && !_onComplete;
  return *this;
}

CameraMask& CameraMask::SetPercent(float share) {
  _percentToShow = share;
  return *this;
}

CameraMask& CameraMask::SetSpriteTarget(SpriteTarget target) {
  _spriteTarget = target;
  return *this;
}

CameraMask& CameraMask::Begin() {
  _ending.Kill();
  _screenRect = _sprite->bounds();
  _picture->SetTint(_picture->tint().WithAlpha(1));
  _mask = _picture->Get<PaintedMask>();
  if (!_mask) _mask = _picture->object().Add<PaintedMask>();
  _mask->Fill(_spriteTarget == SpriteTarget::Draw ? 0 : 1, static_cast<int>(_size.x),
              static_cast<int>(_size.y));
  _mask->SetLeast(0);
  _newHolePosition.reset();
  _active = _onComplete = false;
  return *this;
}

void CameraMask::OnFrame() {
  if (!_active || Fingers::Phase() == FingerPhase::Ended) return;
  OnInteractiveMask(cleaningPersent());
  const Vec2 finger(Camera::Main()->ScreenToWorld(Fingers::Position()));
  const Vec2 place = (finger - _screenRect.min) / _screenRect.size();
  if (place.x >= 0 && place.x < 1 && place.y >= 0 && place.y < 1) _newHolePosition = place;
}

void CameraMask::OnLateFrame() {
  const auto hole = std::exchange(_newHolePosition, std::nullopt);
  if (!_active) return;
  if (!hole) return OnDontInteractiveWithSprite();
  OnInteractiveWithSprite();
  CutHole(*hole);
  if (cleaningPersent() < _percentToShow) return;
  _active = false;
  _onComplete = true;
  OnComplete(*this);
}

void CameraMask::CutHole(Vec2 place) {
  if (!_mask || !_brush) return;
  const Box shown = _picture->bounds();
  const Vec2 scale = _scale * kPictureUnits / _size;
  _mask->Stamp(*_brush, shown.min + place * shown.size(), scale * shown.size() / _screenRect.size(),
               _spriteTarget == SpriteTarget::Draw ? 1 : 0);
}

void CameraMask::SetShowHideAnimation(float duration) {
  _ending.Kill();
  if (_spriteTarget == SpriteTarget::Erase) {
    _ending = TintTo(*_picture, _picture->tint().WithAlpha(0), duration);
    return;
  }
  PaintedMask& mask = *_mask;
  _ending = Change(
      mask, [&mask] { return mask.least(); }, [&mask](float least) { mask.SetLeast(least); }, 1.0f,
      duration);
}

}  // namespace DrawAndErase
