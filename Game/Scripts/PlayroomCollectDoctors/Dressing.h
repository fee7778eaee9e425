#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/MoveCharacterToPoint.h"
#include "Game/Scripts/PlayroomCollectDoctors/Wardrobe.h"
#include "engine/drawing/Effects.h"

// The patient in the dress-up room: how it comes in, and what it wears.
namespace Tavimor::PlayroomCollectDoctors {

enum class ParticleType { Robe, Shoes, Head };

// What the clothes on any patient need of the room.
class SceneDataCollectDoctor : public Component {
  SCENE(SceneDataCollectDoctor, Component, _characterSelector, _shoesParticle, _headParticle,
        _robeParticle)

 public:
  static SceneDataCollectDoctor& GetData() { return *_dataScene; }

  Particles& ParticlesOf(ParticleType type) const;
  CharacterAnimatorController& patient() const {
    return *_characterSelector->characterAnimatorController();
  }

 private:
  static inline Ref<SceneDataCollectDoctor> _dataScene;

  void OnCreated() override { _dataScene = this; }

  Ref<CharacterSelector> _characterSelector;
  Ref<Particles> _shoesParticle, _headParticle, _robeParticle;
};

// The place of one kind of clothes on the patient. Choosing what it wears already takes that off.
class ClothesOnCharacter : public Component {
  SCENE(ClothesOnCharacter, Component, _typeClothes, particleType, _own)

 protected:
  virtual void Wear(const Ref<ClothesItem>& item);  // or none

 private:
  void OnEnabled() override;
  void Clothe(Ref<ClothesItem> item);

  TypeClothes _typeClothes = TypeClothes::Robe;
  ParticleType particleType = ParticleType::Robe;
  Maybe<SpriteRenderer> _own;  // what it came in, and wears unless it tries on another
  Ref<ClothesItem> _currentClohes;
};

// A robe comes with its sleeves.
class Robe : public ClothesOnCharacter {
  SCENE(Robe, ClothesOnCharacter, _leftHand, _rightHand)

  void Wear(const Ref<ClothesItem>& item) override;

  Ref<SpriteRenderer> _leftHand, _rightHand;
};

class PlayroomCloset : public Component {
  SCENE(PlayroomCloset, Component, _openDoors, _closeDroors, Open)

 public:
  void Open();  // once

 private:
  Ref<SceneObject> _openDoors, _closeDroors;
  bool _isOpen = false;
};

// Walks the patient to the closet.
class PlayroomCollectDoctorCharacterController : public Component {
  SCENE(PlayroomCollectDoctorCharacterController, Component, _characterMove, _startPoint,
        _finalPoint)

 public:
  Tween MoveToStart() { return WalkTo(*_startPoint, AnimatorParameters::Walk); }

 private:
  void OnFrame() override;  // for developers: the key A lets it walk on in a robe
  Tween WalkTo(const Transform& point, AnimatorParameters gait) {
    return _characterMove->Move(point.position(), gait, 3);
  }

  Ref<MoveCharacterToPoint> _characterMove;
  Ref<Transform> _startPoint, _finalPoint;
};

// The room's opening: the patient comes in, and the closet opens.
class PlayroomCollectDoctor : public Component {
  SCENE(PlayroomCollectDoctor, Component, _pimsy, _closet)

  void OnStarted() override {
    _pimsy->MoveToStart().OnDone({_closet.get(), &PlayroomCloset::Open});
  }

  Ref<PlayroomCollectDoctorCharacterController> _pimsy;
  Ref<PlayroomCloset> _closet;
};

}  // namespace Tavimor::PlayroomCollectDoctors
