#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"
#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"

namespace PharmacyPills {

// A tablet that a tap puts into the package.
class TabletClickIndex : public Component, public IPointerClick {
  SCENE(TabletClickIndex, Component, _dragIndex)

 public:
  Event<DragDropSystem::DragIndex&> OnClickTablet;

  bool IsPacked() const { return _dragIndex->IsDelivered(); }

 private:
  void OnPointerClick(PointerEvent&) override { OnClickTablet(*_dragIndex); }

  Ref<DragDropSystem::DragIndex> _dragIndex;
};

}  // namespace PharmacyPills

namespace Tavimor::PharmacyPills {

enum class PackageType { small, big };

// Takes the tablets that are tapped or brought, and closes when every place has one.
class Package : public Component, public IHavePrompt {
  SCENE(Package, Component, _dropSlots, _tabletClickIndices, _packageType, _frontPackage, _particle,
        _inCloud)

 public:
  Event<> OnPackingFull;

  enum PackageType PackageType() const { return _packageType; }
  void Open();
  void AskForTablets();  // the finger takes the next one, unless it is full already

 private:
  void OnEnabled() override;
  void SetTableSlot(DragDropSystem::DragIndex& tablet);
  void PlayEffect();
  void SetPackage();

  std::vector<Ref<DragDropSystem::DropSlotIndex>> _dropSlots;
  std::vector<Ref<::PharmacyPills::TabletClickIndex>> _tabletClickIndices;
  enum PackageType _packageType = PackageType::small;
  Ref<Animator> _frontPackage;  // the lid
  Ref<Particles> _particle;
  Ref<SceneObject> _inCloud;  // its picture in the cat's cloud
  int _indexSlot = 0;         // places that are filled
};

// The packing table, which slides in when the box is full, and the end of the room.
class PackagePillsController : public Component {
  SCENE(PackagePillsController, Component, _packages, _borderCanvas, _pimsy, _pimsyCloud,
        _pointPackage, _caught, _plate, _plateStartPoint, _packedPoint, _patientPoint)

 public:
  void SetParameters(PackageType type) { _targetType = type; }
  void ShowCorrectPackage();

 private:
  void OnEnabled() override;
  void ShowPanel() { StartRoutine(ComeIn()); }
  Routine ComeIn();
  void ShowRecipe();
  void Finish();
  void BringPatient();

  std::vector<Ref<Package>> _packages;  // one of each type, switched off
  PackageType _targetType = PackageType::small;
  Ref<Package> _currentPackage;
  Ref<SceneObject> _borderCanvas;  // trims the table once it is there
  Ref<CharacterAnimatorController> _pimsy;
  Ref<SceneObject> _pimsyCloud;
  Ref<SceneObject> _caught;  // the tablets in the box, until they lie on the plate
  Ref<Transform> _pointPackage, _plate, _plateStartPoint;
  Ref<Transform> _packedPoint, _patientPoint;  // where the full package and its owner are shown
};

}  // namespace Tavimor::PharmacyPills
