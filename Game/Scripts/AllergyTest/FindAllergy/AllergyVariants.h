#pragma once

#include "Game/Scripts/AllergyTest/FindAllergy/PanelAllergyVariants.h"
#include "Game/Scripts/AllergyTest/FindAllergy/Pipette.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/SceneSwitcher.h"

namespace Tavimor::AlergyTest {

// A food on the table. The pipette tests it once: an allergen shrinks away, any other stays.
class AllergyVariant : public Component {
  SCENE(AllergyVariant, Component, _type, _dropSlot, _variantVisual, _wrongVariant)

 public:
  static inline Event<AllergyType> Checked;  // an allergen has been found

  AllergyType Type() const { return _type; }
  bool IsTested() const { return _dropSlot->DragIndex() != nullptr; }

 protected:
  void OnEnabled() override {
    Hear(_dropSlot->ItemDelivered, {this, &AllergyVariant::PipetteDelivered});
  }

 private:
  void PipetteDelivered();
  Routine WaitReaction();

  AllergyType _type = AllergyType::Orange;
  Ref<DragDropSystem::DropSlotIndex> _dropSlot;  // takes one pipette, and none after that
  Ref<Transform> _variantVisual;
  std::string _wrongVariant = "qm_hosp-14";
};

class TypeAllergiesController;

// The six foods, of which four are drawn as the patient's allergens.
class AllergyVariants : public Component {
  SCENE(AllergyVariants, Component, _pipette, _allergyVariants, _table, _tablePos, _panelAllergy,
        _allergyController)

 public:
  void GetNeedVariants();  // draws them, also for the next room
  void Show();
  const std::vector<AllergyType>& AllergyTypes() const { return allergyTypes; }

 protected:
  void OnEnabled() override;
  void OnStarted() override { _table->SetPosition(_tablePos->position()); }

 private:
  static constexpr int kAllergens = 4;

  void CheckCorrectSelect();
  void LeadToNextAllergen();

  Ref<Pipette> _pipette;
  std::vector<Ref<AllergyVariant>> _allergyVariants;
  Ref<Transform> _table, _tablePos;
  Ref<PanelAllergyVariants> _panelAllergy;
  Ref<TypeAllergiesController> _allergyController;
  std::vector<AllergyType> allergyTypes;
  int _needAllergyNumber = kAllergens;  // still to be found
};

// The second room of the allergy test: the allergens are looked for among the foods.
class TypeAllergiesController : public Component {
  SCENE(TypeAllergiesController, Component, _allergyVariants, _sceneSwitcher)

 public:
  void Finish();

 protected:
  void OnStarted() override;
  void OnDisabled() override { _tween.Cancel(); }

 private:
  Ref<AllergyVariants> _allergyVariants;
  Ref<SceneSwitcher> _sceneSwitcher;
  DelayHandle _tween;
};

}  // namespace Tavimor::AlergyTest
