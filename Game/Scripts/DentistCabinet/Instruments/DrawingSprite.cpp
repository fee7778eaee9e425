#include "Game/Scripts/DentistCabinet/Instruments/DrawingSprite.h"

#include "audio/AudioController.h"

int DrawingSprite::GetPixels(const Picture& picture) {
  const Pixels pixels = picture.Render(1);
  int count = 0;
  for (size_t alpha = 3; alpha < pixels.bytes.size(); alpha += 4) count += pixels.bytes[alpha] != 0;
  return count;
}

int DrawingSprite::GetDrawedPixels() const {
  return static_cast<int>(std::lround(_mask->Share() * _pixelsCount));
}

void DrawingSprite::OnCreated() {
  if (!_brushSprite) _brushSprite = Picture::Load("Dentist/DefaultCircleBrush");
  _mask = object().Add<PaintedMask>();
  SetSprite(Get<SpriteRenderer>()->picture());
}

void DrawingSprite::SetSprite(std::shared_ptr<Picture> sprite) {
  _pixelsCount = sprite ? GetPixels(*sprite) : 0;
  if (_pixelsCount == 0) LogError(Describe(), " has nothing to paint");
  Get<SpriteRenderer>()->SetPicture(std::move(sprite));
  Clean();
}

void DrawingSprite::Clean() {
  if (_mask) _mask->Fill(0);
  _isFinished = false;
}

void DrawingSprite::SetMinAlpha(float alpha) {
  if (!_isFinished) _mask->SetLeast(alpha);
}

void DrawingSprite::OnFrame() {
  if (!_isFinished && _isActive && instrumentPicked && Fingers::Count() > 0) Paint();
}

void DrawingSprite::Paint() {
  _mask->Stamp(*_brushSprite, offset, _brushSize, 1);
  OnDrawing();

  const float progress = _pixelsCount > 0 ? _mask->Share() : 1;
  if (progress > std::exchange(_lastProgress, progress) && !_soundKey.empty()) {
    if (!_sound) _sound = AudioController::PlaySound(_soundKey).Loop(true);
    _stopTimer.Cancel();
    _stopTimer = After(Seconds(0.4f), {this, &DrawingSprite::StopSound});
  }
  if (progress < _neededProgress) return;
  _isFinished = true;
  StopSound();
  StartRoutine(FadeIn());
}

void DrawingSprite::StopSound() {
  if (_sound) _sound.Stop();
}

Routine DrawingSprite::FadeIn() {
  for (float alpha = 0; alpha < 1;) {
    co_yield NextFrame();
    alpha += Time::Delta();
    _mask->SetLeast(std::min(alpha, 1.0f));
  }
  OnDrawed();
}
