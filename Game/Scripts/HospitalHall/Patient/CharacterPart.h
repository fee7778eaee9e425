#pragma once

#include "Game/Scripts/CharacterRecords.h"
#include "Game/Scripts/HospitalHall/Food/FoodItem.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"

namespace Tavimor::HospitalHall {

using PatientInputManagerXTransform = ComponentAccordanceBase<PatientInputManager, Transform>;
using PatientInputManagerXSpriteRenderer =
    ComponentAccordanceBase<PatientInputManager, SpriteRenderer>;
using BoxCollider2DXPatientState = ComponentAccordanceBase<BoxCollider, PatientState>;
using PatientInputManagerXTransformXFoodItem =
    ComponentAccordanceBase<PatientInputManager, Transform, FoodItem>;
using PatientXTransformXSpriteRenderer =
    ComponentAccordanceBase<Patient, Transform, SpriteRenderer>;

// The points and pictures of a patient's body that the things of the hall go to.
class CharacterPart : public Component {
  SCENE(CharacterPart, Component, Head, Hand, PatientFood, PatientFoodRoot, GlassPatient,
        HandSpriteRenderer)

 public:
  PatientInputManagerXTransform Head;              // where the mask sits
  PatientInputManagerXTransformXFoodItem Hand;     // that eats, and what it holds
  PatientInputManagerXSpriteRenderer PatientFood;  // which the eating animations show
  PatientInputManagerXTransform PatientFoodRoot, GlassPatient;
  PatientXTransformXSpriteRenderer HandSpriteRenderer;  // that carries the medicine home
};

// Marks the hand in which food stays.
class PatientHand : public Component {
  SCENE(PatientHand, Component)
};

// The parts of the floor's patients. The tables below look a patient up in it, and answer none for
// one that it lacks.
class PartsTable {
 public:
  static void Construct(std::vector<Ref<CharacterPart>> parts) { _parts = std::move(parts); }

 protected:
  // The first record of this kind that fits; an empty one if none does.
  template <class Record, class Fits>
  static Record& Find(Record CharacterPart::* kind, Fits fits) {
    for (const auto& part : _parts) {
      if (part && fits((*part).*kind)) return (*part).*kind;
    }
    static Record none;
    return none = {};
  }
  template <class Record, class Key>
  static Record& Of(Record CharacterPart::* kind, const Key& patient) {
    return Find(kind, [&](const Record& record) { return record.component_1() == &patient; });
  }

 private:
  static inline std::vector<Ref<CharacterPart>> _parts;
};

struct HandAccordance : PartsTable {
  static Ref<Transform> GetHand(const PatientInputManager& patient) {  // none while it is full
    return GetGlass(patient) ? nullptr : Of(&CharacterPart::Hand, patient).component_2();
  }
  static Ref<FoodItem> GetGlass(const PatientInputManager& patient) {
    return Of(&CharacterPart::Hand, patient).component_3();
  }
  static Ref<PatientInputManager> GetPatient(const FoodItem& item) {  // who holds it
    return Find(&CharacterPart::Hand, [&](auto& hand) { return hand.component_3() == &item; })
        .component_1();
  }
  static void SetHandStatus(const PatientInputManager& patient, Ref<FoodItem> item) {
    Of(&CharacterPart::Hand, patient).SetComponent3(item);
  }
};

struct HandSpriteRendererAccordance : PartsTable {
  static Ref<Transform> GetHand(const Patient& patient) {
    return Of(&CharacterPart::HandSpriteRenderer, patient).component_2();
  }
  static Ref<SpriteRenderer> GetSRHand(const Patient& patient) {
    return Of(&CharacterPart::HandSpriteRenderer, patient).component_3();
  }
};

struct GlassSpriteAccordance : PartsTable {
  static Ref<Transform> GetGlass(const PatientInputManager& patient) {
    return Of(&CharacterPart::GlassPatient, patient).component_2();
  }
};

struct HeadAccordance : PartsTable {
  static Ref<Transform> GetHead(const PatientInputManager& patient) {
    return Of(&CharacterPart::Head, patient).component_2();
  }
};

struct PatientFoodChanger : PartsTable {
  static Ref<SpriteRenderer> ChangeFood(const PatientInputManager& patient,
                                        std::shared_ptr<Picture> sprite) {
    const auto food = Of(&CharacterPart::PatientFood, patient).component_2();
    if (food) food->SetPicture(std::move(sprite));
    return food;
  }
  static Ref<Transform> GetFootRoot(const PatientInputManager& patient) {
    return Of(&CharacterPart::PatientFoodRoot, patient).component_2();
  }
};

}  // namespace Tavimor::HospitalHall
