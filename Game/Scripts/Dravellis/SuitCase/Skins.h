#pragma once

#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/Dravellis/Data/DentistTask.h"
#include "Game/Scripts/Dravellis/Data/ItemDatabase.h"
#include "Game/Scripts/Dravellis/Parameters.h"
#include "engine/drawing/Effects.h"
#include "engine/interface/Canvas.h"
#include "engine/physics/Physics.h"

// What the child touches to give an instrument another look.
namespace Dravellis::SuitCaseCollect {

// Shows one instrument, and asks for its looks. Once pressed, it rests until another one is.
class SkinButton : public Component, public IPointerDown {
  SCENE(SkinButton, Component, m_taskSprite, m_moveParticle, m_changeSpriteParticle, m_type,
        m_moveDuration)

 public:
  static inline Event<DentistTaskType> OnClickSkinButton;

  void Init(std::shared_ptr<Picture> sprite, DentistTaskType type);
  void SetSprite(std::shared_ptr<Picture> sprite, int index);
  void Restore(DentistTaskType pressed) { _isActive = _isActive || pressed != m_type; }
  void Hide();  // flies up, and leaves its picture behind

  DentistTaskType Type() const { return m_type; }
  int index() const { return _index; }  // of the look that it shows
  Transform& SpriteTransform() const { return m_taskSprite->transform(); }
  void SetSpriteTransform(const Transform& place) {
    SpriteTransform().SetPosition(place.position());
  }

 private:
  void OnEnabled() override { Hear(OnClickSkinButton, {this, &SkinButton::Restore}); }
  void OnPointerDown(PointerEvent&) override;

  Ref<SpriteRenderer> m_taskSprite;
  Ref<Particles> m_moveParticle, m_changeSpriteParticle;
  DentistTaskType m_type = DentistTaskType::BrokenTeeth;
  float m_moveDuration = 0;
  bool _isActive = true;
  int _index = 0;
};

// One look on the panel, with the badge of its lock.
class SkinView : public Component, public IPointerDown {
  SCENE(SkinView, Component, m_renderer, m_additionalRenderer, m_moveParams, m_rotateParams,
        m_scaleParams)

 public:
  static inline Event<int> clicked;  // its index

  const std::shared_ptr<Picture>& sprite() const { return m_renderer->picture(); }
  int index() const { return m_index; }
  void SetIndex(int index) { m_index = index; }
  void SetSprite(std::shared_ptr<Picture> sprite) { Show(*m_renderer, std::move(sprite)); }
  void SetAdditionalSprite(std::shared_ptr<Picture> badge) {
    Show(*m_additionalRenderer, std::move(badge));
  }
  void Clear();

  // Each in place of the last one of its kind. The whole view moves; its picture turns and scales.
  // Nothing calls them yet.
  void MoveTo(Vec3 position, float time);
  void RotateTo(Vec3 angles, float time);
  void ScaleTo(Vec3 scale, float time);

 private:
  static void Show(Image& image, std::shared_ptr<Picture> picture);
  void OnPointerDown(PointerEvent&) override { clicked(m_index); }

  Ref<Image> m_renderer, m_additionalRenderer;
  TweenParams m_moveParams, m_rotateParams, m_scaleParams;
  Tween m_moveTween, m_rotateTween, m_scaleTween;
  int m_index = 0;
};

// Slides in with the looks of one instrument.
class InstrumentsSkinsPanel : public Component {
  SCENE(InstrumentsSkinsPanel, Component, m_prefab, m_holderPosition, _showNode, _hideNode, Hide)

 public:
  bool IsActivePanel() const { return _isActivePanel; }            // not while it changes its looks
  void SetIsActivePanel(bool active) { _isActivePanel = active; }  // nothing calls it yet

  void ChangeSkins(const std::string& key);
  void UpdateSkinViews(const ItemEntry& entry);
  void Hide() { _hideNode->Do(); }

 private:
  Routine ComeBack();

  Ref<SkinView> m_prefab;
  Ref<SceneObject> m_holderPosition;
  Ref<Doable::DoableNode> _showNode, _hideNode;
  std::vector<Ref<SkinView>> m_skinViews;
  bool _isActivePanel = true;
};

// A look that is chosen by a tap on it, once. No room uses it yet.
class SkinItem : public Component, public IPointerClick {
  SCENE(SkinItem, Component, m_key, m_sprite, m_collider, Select)

 public:
  void SetData(std::string key, int index);
  void Select();
  void SetSpriteToBuffer(std::shared_ptr<Picture> sprite) {
    ItemDatabase::Choose(m_key, std::move(sprite));
  }

 private:
  void OnPointerClick(PointerEvent&) override { Select(); }

  std::string m_key;
  int m_sprite = 0;  // which of the instrument's looks
  Ref<Collider> m_collider;
};

// None for an unknown key, and without the database.
const ItemEntry* FindInstrument(const std::string& key);
std::shared_ptr<Picture> LookOf(const std::string& key, int index);

}  // namespace Dravellis::SuitCaseCollect
