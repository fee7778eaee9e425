#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Instrument.h"
#include "engine/interface/Canvas.h"

// A bracket goes from its picture on a panel to an outline of the same kind on a tooth.
namespace Dravellis::DentistCabinet {

// The picture on the panel. It tells when a finger pulls it off, and when that finger is lifted.
class BracketView : public Component, public IPointerDown, public IPointerUp {
  SCENE(BracketView, Component, m_image, m_animationNode, m_hideNode)

 public:
  static inline Event<BracketView&> DragStarted;
  static inline Event<BracketView&> DragEnded;  // after a tap too

  void Init(std::shared_ptr<Picture> sprite, int id);
  void ToDefault();  // it pops back onto the panel
  void Hide();
  void Disable() { object().SetActive(false); }

  const std::shared_ptr<Picture>& sprite() const { return m_image->picture(); }
  bool isTaken() const { return !m_image->enabled(); }
  int fingerId() const { return m_fingerId; }  // -1 without one
  int bracketId() const { return m_bracketId; }
  Vec3 scaleMultiplier() const;  // at which a sprite is as large as this picture

 private:
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void CheckDrag();

  Ref<Image> m_image;
  Ref<Doable::DoableNode> m_animationNode, m_hideNode;
  Vec2 m_startPosition{0};  // pixels
  int m_fingerId = -1, m_bracketId = -1;
};

// The one bracket that follows the finger.
class BracketItem : public DraggableItem2D {
  SCENE(BracketItem, DraggableItem2D, m_renderer)

 public:
  void Init(std::shared_ptr<Picture> sprite, int index, Vec3 position, Vec3 scale);
  void ToDefault();  // it is no bracket any more

  const std::shared_ptr<Picture>& sprite() const { return m_renderer->picture(); }
  int bracketIndex() const { return m_bracketIndex; }

 private:
  void OnCreated() override;
  void OnMoveToDefaultCompleted() override;

  Ref<SpriteRenderer> m_renderer;
  int m_bracketIndex = -1;
};

// The outline on a tooth, where a bracket of its kind belongs.
class BracketPlaceholder : public Component {
  SCENE(BracketPlaceholder, Component, m_renderer, m_initAnimationNode, m_pingAnimationNode)

 public:
  static inline Event<BracketPlaceholder&> Finished;

  void Init(std::shared_ptr<Picture> sprite, int id);
  void Ping();
  void Keep(BracketItem& bracket);

  int bracketId() const { return m_bracketId; }
  bool isFinished() const { return m_isFinished; }
  std::shared_ptr<Picture> worn() const { return m_isFinished ? m_renderer->picture() : nullptr; }

 private:
  Ref<SpriteRenderer> m_renderer;
  Maybe<Doable::DoableNode> m_initAnimationNode, m_pingAnimationNode;
  int m_bracketId = -1;
  bool m_isFinished = false;
  Colour m_defaultColor;
};

// On a smile that takes the place of the mouth: each child shows what a tooth wears there.
class WornBrackets : public Component {
  SCENE(WornBrackets, Component, m_teeth)

  void OnEnabled() override;

  std::vector<Ref<SceneObject>> m_teeth;  // of each child
};

}  // namespace Dravellis::DentistCabinet
