#pragma once

#include "Game/Scripts/AllergyTest/Allergens.h"
#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::AlergyTest {

// Its object pops once.
class PutInPulsation : public Component {
  SCENE(PutInPulsation, Component, _scaleParametr, _defaultScaleParametr, _duration, PlayEffect)

 public:
  void PlayEffect();

 private:
  Vec3 _scaleParametr{1.2f}, _defaultScaleParametr{1};  // at the top of it, and afterwards
  float _duration = 0.2f;                               // of each half
};

// The picture of an allergen, which the child puts on the arm.
class AllergyHandIcon : public Component {
  SCENE(AllergyHandIcon, Component, _dragIndex, _renderer, _shadow, _putInPulsation, _stars)

 public:
  void SetPicture(std::shared_ptr<Picture> picture) { _renderer->SetPicture(std::move(picture)); }
  const Ref<DragDropSystem::DragIndex>& drag() const { return _dragIndex; }
  bool IsDelivered() const { return _dragIndex->IsDelivered(); }

 protected:
  void OnEnabled() override;

 private:
  void OnDraggedIcon();
  void ResetIcon() { _shadow->SetActive(false); }
  void OnDeliveredIcon();

  Ref<DragDropSystem::DragIndex> _dragIndex;
  Ref<SpriteRenderer> _renderer;
  Ref<SceneObject> _shadow;  // shows the picture at its place on the arm while it is dragged
  Ref<PutInPulsation> _putInPulsation;
  Ref<Particles> _stars;
};

// Offers the pictures of the patient's allergens.
class CheckHandPanel : public Component {
  SCENE(CheckHandPanel, Component, OnFinishPanel, _icons, _allergyIconsList, _showPosition,
        _hideBarNode)

 public:
  Event<> OnFinishPanel;  // all are on the arm

  // In the order of its own list; icons that are left over are hidden.
  void InitIcons(const std::vector<AllergyType>& types);
  const std::vector<AllergyType>& Types() const { return _typesList; }  // that it shows
  void Show();
  void Hide() { _hideBarNode->Do(); }

 protected:
  void OnEnabled() override;

 private:
  void CheckFinishPanel();
  void PointAtNextIcon();

  std::vector<Ref<AllergyHandIcon>> _icons;
  std::vector<AllergyIcon> _allergyIconsList;
  Ref<Transform> _showPosition;
  Ref<Doable::DoableNode> _hideBarNode;
  std::vector<AllergyType> _typesList;
  size_t _placed = 0;
};

}  // namespace Tavimor::AlergyTest
