#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/ToothItem.h"
#include "Game/Scripts/DentistCabinet/Tasks/Handover.h"
#include "Game/Scripts/Dravellis/Sprites/CameraSpaceSprite.h"

namespace Dravellis::DentistCabinet {

// A step in which a panel brings a piece for each tooth. The camera is close to the next one, where
// a ghost shows what is missing.
class ToothPiecesController : public TeethTaskController {
  SCENE(ToothPiecesController, TeethTaskController, m_prefab, m_holderMoveTime, m_holderMoveParams,
        m_helperRenderer, m_helperFadeTime, m_helperFadeAmount, m_helperFadeParams)

 public:
  ChildsMove NextMove() const override;

 protected:
  virtual CameraSpaceSprite& panel() const = 0;
  virtual Vec3 focusOffset() const = 0;
  virtual void OnPiecePicked(PatientTooth& tooth) = 0;
  virtual void OnPieceReleased() = 0;
  void OnToothRemovedFromList(PatientTooth&) override;
  void OnTaskFinished() override;

  // That tooth's zone takes it, and no other.
  ToothItem& MakePiece(PatientTooth& tooth, ToothState look, SceneObject& parent);
  void Begin();  // when all pieces are made

  // Each does nothing in a scene without a ghost.
  void PlaceGhost(PatientTooth& tooth, ToothState look, Vec3 position);  // not yet to be seen
  void FadeGhostIn();
  void FadeGhostOut();
  void ShowGhost(PatientTooth& tooth);  // of all of it

  float m_holderMoveTime = 0.5f;

 private:
  Tween SlidePanel();  // to the other side of the screen's edge
  void GoToNextTooth();
  void HideGhost();

  Ref<ToothItem> m_prefab;
  TweenParams m_holderMoveParams;
  Ref<SpriteRenderer> m_helperRenderer;  // the ghost
  float m_helperFadeTime = 0.5f, m_helperFadeAmount = 0.5f;
  TweenParams m_helperFadeParams;          // with endless loops it pulses
  std::map<int, Ref<ToothItem>> m_pieces;  // by the ids of their teeth
  Tween m_holderMoveTween, m_helperFadeTween;
};

// The child puts the ends of broken teeth back on. While it holds the end of a far tooth, the
// camera goes there.
class BrokenTeethController : public ToothPiecesController {
  SCENE(BrokenTeethController, ToothPiecesController, m_heightOffset, m_holderSprite,
        m_listTeethPos, m_helperDelay)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::BrokenTeeth; }

 private:
  ToothState m_toothState() const override { return ToothState::Broken_Root; }
  CameraSpaceSprite& panel() const override { return *m_holderSprite; }
  Vec3 focusOffset() const override { return {0.75f, -0.5f, 0}; }
  void OnStarted() override;
  void OnDisabled() override { m_hint.Cancel(); }
  void OnTaskStarted() override;
  void OnPiecePicked(PatientTooth& tooth) override;
  void OnPieceReleased() override;
  // Seen from the next tooth, it is no further from an edge than the panel is wide.
  bool IsOutOfSight(const PatientTooth& tooth) const;

  float m_heightOffset = 1;  // between the ends
  Ref<CameraSpaceSprite> m_holderSprite;
  std::vector<Ref<SceneObject>> m_listTeethPos;  // a parent for each end; the rest lie on the panel
  float m_helperDelay = 3;  // seconds that an end is held before its ghost comes
  Hint m_hint;
};

// The child fills every gap with a new tooth.
class InsertPlombsTaskController : public ToothPiecesController {
  SCENE(InsertPlombsTaskController, ToothPiecesController, m_spacing, m_plombSpace, m_movePanelClip)

 public:
  InsertPlombsTaskController() { m_holderMoveTime = 1; }
  DentistTaskType taskType() const override { return DentistTaskType::InsertPlombs; }

 private:
  ToothState m_toothState() const override { return ToothState::Normal; }
  CameraSpaceSprite& panel() const override { return *m_plombSpace; }
  Vec3 focusOffset() const override { return {1, 0, 0}; }
  void OnStarted() override;
  void OnTaskStarted() override;
  void OnTaskFinished() override;
  void OnPiecePicked(PatientTooth& tooth) override { ShowGhost(tooth); }
  void OnPieceReleased() override;

  float m_spacing = 2;
  Ref<CameraSpaceSprite> m_plombSpace;
  std::string m_movePanelClip;
  bool m_foundGaps = false;
};

}  // namespace Dravellis::DentistCabinet
