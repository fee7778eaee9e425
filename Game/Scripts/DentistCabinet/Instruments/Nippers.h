#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Instrument.h"
#include "Game/Scripts/Dravellis/Sprites/SpriteLooks.h"

namespace Dravellis::DentistCabinet {

// Snap onto a black tooth. For a moment they only go straight outwards with it; then they carry it
// anywhere, and let go of it in a collider with the tag "PlayZone".
class Nippers : public DraggableBy2DLineItem {
  SCENE(Nippers, DraggableBy2DLineItem, m_topNipper, m_bottomNipper, m_toothRendererParent,
        m_toothRenderer, m_toothOrder, m_headProvider, m_openAngle, m_closedAngle, m_animationTime,
        _deActiveBorderNode, flipSpace, m_worldY, m_closeNippersSound, m_pickToothSound,
        m_removeToothSound, EnableCapture, ChangeToothLayer, DeActiveBorder)

 public:
  Event<PatientTooth&> toothCaptured;
  Event<SpriteRenderer&> toothPutOnTray;  // the picture that they have carried
  Event<PatientTooth&> toothRemoved;      // after that

  Maybe<Transform> flipSpace;  // in which `m_worldY` is meant; none: the world

  bool holdsTooth() const { return static_cast<bool>(m_selectedTooth); }
  void EnableCapture() { m_canCapture = true; }
  void ChangeToothLayer() { m_canPullTooth = true; }  // the tooth is loose
  void DeActiveBorder() { RunNode(_deActiveBorderNode); }

 private:
  void OnCreated() override;
  void OnDisabled() override;
  Vec3 GetExpectedPosition(Vec3 mouseWorldPosition) const override;
  void OnDraggedUpdate() override;

  void OnPicked();
  void OnReleased();
  void OnJawsOver(Collider& other);
  void Capture(PatientTooth& tooth);
  void TakeTooth();
  void LayToothDown();
  void TurnJaws(float angle);
  bool IsPulling() const { return m_selectedTooth && !m_canPullTooth; }
  float PulledTo(Vec2 finger) const;  // along the line

  Ref<Transform> m_topNipper, m_bottomNipper, m_toothRendererParent;
  Ref<SpriteRenderer> m_toothRenderer;
  Ref<SpriteOrderToggle> m_toothOrder;
  Ref<Physics2DCallbackProvider> m_headProvider;
  float m_openAngle = -5, m_closedAngle = 11;
  float m_animationTime = 0.25f;
  Ref<Doable::DoableNode> _deActiveBorderNode;
  float m_worldY = -1;  // between the upper teeth and the lower ones
  std::string m_closeNippersSound, m_pickToothSound, m_removeToothSound;

  Ref<PatientTooth> m_selectedTooth;
  bool m_canCapture = false, m_canPullTooth = false, m_isPickedUpperTooth = false;
  float m_lastOffset = 0;
  // As they were before the tooth was gripped.
  TransformParams m_overrides;
  Vec3 m_originalPosition{0};
  Vec3 m_gripScale{1};  // upside down for an upper tooth
  Tween m_snap;         // onto the tooth; only then do they follow the finger again
  DelayHandle m_delayRoutine, m_loosening;
};

}  // namespace Dravellis::DentistCabinet

// Where the pulled teeth are laid.
class TrayPanel : public Component {
  SCENE(TrayPanel, Component, _startMoveNode, _endMoveNode, _scaleTrayNode, _spriteTeethList,
        _posTeethList, ShowTrayPanel, HideTrayPanel)

 public:
  void ShowTrayPanel();
  void HideTrayPanel();
  void PlacingTooth(const Ref<SpriteRenderer>& tooth);  // as long as a place is free

 private:
  Ref<Doable::DoableNode> _startMoveNode, _endMoveNode, _scaleTrayNode;
  std::vector<Ref<SpriteRenderer>> _spriteTeethList;
  std::vector<Ref<Transform>> _posTeethList;  // where each of them comes to rest
  size_t _numActivePlace = 0;
};
