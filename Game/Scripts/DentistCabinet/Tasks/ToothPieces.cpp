#include "Game/Scripts/DentistCabinet/Tasks/ToothPieces.h"

#include "Game/Scripts/Dravellis/Extensions.h"

namespace Dravellis::DentistCabinet {

ToothItem& ToothPiecesController::MakePiece(PatientTooth& tooth, ToothState look,
                                            SceneObject& parent) {
  ToothItem& piece = Copy(*m_prefab, &parent);
  piece.SetSprite(tooth.data().GetToothSprite(look), tooth.isLeft());
  piece.bindedTooth = tooth;
  // Heard before the zone takes the piece, and so before the next ghost is shown.
  piece.draggable().picked += {this, [this, own = Ref(tooth)] { OnPiecePicked(*own); }};
  piece.draggable().released += {this, &ToothPiecesController::OnPieceReleased};
  tooth.toothZone().AddItem(piece);
  m_pieces[m_loader->IndexOf(tooth)] = piece;
  return piece;
}

void ToothPiecesController::Begin() {
  SlidePanel().Delay(m_cameraAnimator->orthoTime());
  m_cameraAnimator->CollectDefaults();
  GoToNextTooth();
}

void ToothPiecesController::OnToothRemovedFromList(PatientTooth&) {
  m_activeTeeth.Count() > 0 ? GoToNextTooth() : HideGhost();
}

void ToothPiecesController::GoToNextTooth() {
  FocusOnTooth(m_activeTeeth[0], focusOffset());
  ShowGhost(ToothWith(m_activeTeeth[0]));
}

ChildsMove ToothPiecesController::NextMove() const {
  for (const auto& [id, piece] : m_pieces) {
    if (piece->draggable().isPicked()) return {};
  }
  const int next = m_activeTeeth[0];
  return Bring(m_pieces.at(next)->draggable(), ToothWith(next));
}

void ToothPiecesController::OnTaskFinished() {
  TeethTaskController::OnTaskFinished();
  m_holderMoveTween.Complete();
  SlidePanel();
  m_cameraAnimator->UnfocusCamera();
}

Tween ToothPiecesController::SlidePanel() {
  CameraSpaceSprite& sprite = panel();
  const auto get = [&sprite] { return sprite.anchoredPosition().x; };
  const auto set = [&sprite](float x) {
    sprite.SetAnchoredPosition({x, sprite.anchoredPosition().y});
  };
  return m_holderMoveTween =
             m_holderMoveParams.Fill(Change(sprite, get, set, -get(), m_holderMoveTime));
}

// --- The ghost ---

void ToothPiecesController::PlaceGhost(PatientTooth& tooth, ToothState look, Vec3 position) {
  if (!m_helperRenderer) return;
  m_helperFadeTween.Kill();
  SpriteRenderer& ghost = *m_helperRenderer;
  ghost.transform().SetParent(tooth.transform());
  ghost.transform().SetPosition(position);
  ghost.transform().SetLocalAngles(Vec3(0));
  ghost.transform().SetLocalScale(1);
  ghost.SetPicture(tooth.data().GetToothSprite(look));
  ghost.SetFlipX(tooth.isLeft());
  ghost.SetColour(ghost.colour().WithAlpha(0));
  ghost.object().SetActive(true);
}

void ToothPiecesController::ShowGhost(PatientTooth& tooth) {
  PlaceGhost(tooth, ToothState::Normal, tooth.toothRenderer().transform().position());
  FadeGhostIn();
}

void ToothPiecesController::FadeGhostIn() {
  if (!m_helperRenderer) return;
  m_helperFadeTween =
      m_helperFadeParams.Fill(FadeTo(*m_helperRenderer, m_helperFadeAmount, m_helperFadeTime))
          .OnDone({this, &ToothPiecesController::HideGhost});
}

void ToothPiecesController::FadeGhostOut() {
  if (!m_helperRenderer) return;
  m_helperFadeTween.Kill();
  m_helperFadeTween = FadeTo(*m_helperRenderer, 0, m_helperFadeTime)
                          .Eased(Ease::OutSine)
                          .OnDone({this, &ToothPiecesController::HideGhost});
}

void ToothPiecesController::HideGhost() {
  m_helperFadeTween.Kill();
  if (m_helperRenderer) m_helperRenderer->object().SetActive(false);
}

// --- BrokenTeethController ---

void BrokenTeethController::OnStarted() {
  TeethTaskController::OnStarted();
  m_holderSprite->Refresh();
}

void BrokenTeethController::OnTaskStarted() {
  TeethTaskController::OnTaskStarted();
  const int count = m_activeTeeth.Count();
  const float spacing = m_heightOffset / panel().transform().localScale().x;
  for (int i = 0; i < count; ++i) {
    SceneObject& parent = i < std::ssize(m_listTeethPos) ? *m_listTeethPos[i] : panel().object();
    ToothItem& end = MakePiece(ToothWith(m_activeTeeth[i]), ToothState::Broken_End, parent);
    const Vec2 place(0, spacing * (i + 0.5f - count / 2.0f));
    end.transform().SetLocalPosition(
        WithZ(place + SpriteExtensions::GetPivotOffset(*end.renderer().picture())));
    end.draggable().CollectDefaults(true);
  }
  Begin();
}

bool BrokenTeethController::IsOutOfSight(const PatientTooth& tooth) const {
  const float middle = ToothWith(m_activeTeeth[0]).transform().position().x + focusOffset().x;
  const float edge = Camera::Main()->view().size().x / 2;
  const float panelsEdge = edge - panel().renderer()->bounds().size().x;
  const Box area = tooth.toothRenderer().bounds();
  return area.min.x < middle - edge || area.max.x > middle + panelsEdge;
}

void BrokenTeethController::OnPiecePicked(PatientTooth& tooth) {
  if (IsOutOfSight(tooth)) FocusOnTooth(m_loader->IndexOf(tooth), focusOffset());
  PlaceGhost(tooth, ToothState::Broken_End, tooth.GetPlaceholderPosition());
  m_hint.ShowAfter(m_helperDelay, {this, [this] { FadeGhostIn(); }});
}

void BrokenTeethController::OnPieceReleased() {
  m_hint.Cancel();
  FadeGhostOut();
  if (m_activeTeeth.Count() > 0) FocusOnTooth(m_activeTeeth[0], focusOffset());
}

// --- InsertPlombsTaskController ---

void InsertPlombsTaskController::OnStarted() {
  if (!IsInVisit() && m_defaultCount <= 0) Skip();
}

void InsertPlombsTaskController::OnTaskStarted() {
  TeethTaskController::OnTaskStarted();
  const auto gaps = m_loader->GetIds(ToothState::Empty);
  m_foundGaps = gaps.Count() > 0;
  if (!m_foundGaps) return FinishTask();

  float y = m_spacing * (gaps.Count() - 1) / 2;
  for (const int id : gaps) {
    ToothItem& piece = MakePiece(ToothWith(id), ToothState::Normal, panel().object());
    piece.transform().SetLocalPosition({0, y, 0});
    piece.draggable().CollectDefaults(true);
    AddTooth(id);
    y -= m_spacing;
  }
  PlayEffect(m_movePanelClip);
  Begin();
}

void InsertPlombsTaskController::OnPieceReleased() {
  if (m_activeTeeth.Count() > 0) ShowGhost(ToothWith(m_activeTeeth[0]));
}

void InsertPlombsTaskController::OnTaskFinished() {
  if (!m_foundGaps) return TeethTaskController::OnTaskFinished();  // the panel has never come
  ToothPiecesController::OnTaskFinished();
  PlayEffect(m_movePanelClip);
}

}  // namespace Dravellis::DentistCabinet
