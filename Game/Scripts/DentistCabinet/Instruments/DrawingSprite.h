#pragma once

#include "audio/PlayingSound.h"
#include "engine/drawing/Effects.h"

// A picture that appears where an instrument rubs it; once most of it is there, the rest fades in.
// The instrument says where its head is, and whether it is in the child's hand.
class DrawingSprite : public Component {
  SCENE(DrawingSprite, Component, _brushSprite, _soundKey, _isActive, _neededProgress, _brushSize,
        OnDrawing, OnDrawed, SetActive, Clean)

 public:
  static int GetPixels(const Picture& picture);  // that can be seen

  Event<> OnDrawing;  // in each frame that paints
  Event<> OnDrawed;   // all of it is there

  Vec3 offset{0};  // of the head, in the world
  bool instrumentPicked = false;

  void SetActive(bool active) { _isActive = active; }
  void SetSprite(std::shared_ptr<Picture> sprite);  // with nothing painted
  void SetBrushSprite(std::shared_ptr<Picture> sprite) { _brushSprite = std::move(sprite); }
  void Clean();  // what has faded in stays

  // How much is seen of what is not painted, 0..1. A finished one takes no new value.
  float MinAlpha() const { return _mask->least(); }
  void SetMinAlpha(float alpha);
  int GetDrawedPixels() const;                      // that can be seen and are painted
  float progress() const { return _lastProgress; }  // the painted share of what can be seen

 private:
  void OnCreated() override;
  void OnFrame() override;
  void Paint();
  void StopSound();
  Routine FadeIn();

  std::shared_ptr<Picture> _brushSprite;
  Vec2 _brushSize{1};     // its scale
  std::string _soundKey;  // sounds while the painted share grows; may be empty
  bool _isActive = false;
  float _neededProgress = 0.9f;

  Ref<PaintedMask> _mask;
  int _pixelsCount = 0;
  float _lastProgress = 0;
  bool _isFinished = false;
  PlayingSound _sound;
  DelayHandle _stopTimer;
};
