#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"
#include "Game/Scripts/GameEnums.h"

namespace Tavimor {

enum class Illness {
  None,
  WhileInNeed,  // in the hall: as long as the patient waits for a treatment
  UntilCured    // in a room: until its treatment has ended, or the patient rejoices
};

// Who is ill looks ill, whatever it does: a sad mouth and sad brows lie in place of its smile. They
// come and go with MouthSmile, so the patient's animations know nothing of them. Who has rejoiced
// since it left the hall, has come for its medicine, or feels the treatment help, smiles bravely
// below the sad brows. And a sore that an animation has shown stays until the cure, the foot that
// was bared for it stays bare, and the hat that a bump has taken off stays off. A bow or a flower
// gives way to a hat.
class PatientFace : public Component {
  SCENE(PatientFace, Component, _illness, _smile, _illMouth, _illBrows, _happyEyes, _sores, _bare,
        GetWell)

 public:
  Event<> OnWell;

  void GetWell();                    // from now on it smiles
  void Heal(std::string_view sore);  // this one alone
  void Soothe();                     // its sores are half as strong
  void FallIll() { _illness = Illness::UntilCured; }
  void BeGlad() { _isGlad = true; }        // for a friend: from now on it smiles, though it is ill
  static void CureOnStage();               // the room has treated its patient
  void TakeHeart() { _isHopeful = true; }  // the worst is over
  static void TakeHeartOnStage();
  bool LooksIll() const { return _illMouth->activeInScene(); }

 protected:
  void OnEnabled() override;

 private:
  void OnLateFrame() override;
  void Rejoice(AnimatorParameters animation);
  bool IsIll() const;
  bool GetsItsMedicine() const;
  Character character() const;

  static inline Character _lastRejoiced = Character::None;
  static inline std::string _roomOfJoy;  // where that was, or the last room since

  Illness _illness = Illness::None;
  bool _isHopeful = false, _isGlad = false;
  Ref<SpriteRenderer> _smile;
  Ref<SceneObject> _illMouth;                // below the smile
  Ref<SceneObject> _illBrows;                // shown with it
  std::vector<Ref<SceneObject>> _happyEyes;  // a drink, a stroke: then even the ill smile
  std::vector<Ref<SceneObject>> _sores;      // that its animations can show
  std::vector<Ref<SceneObject>> _openSores;  // those that they have shown
  std::vector<Ref<SceneObject>> _bare;   // a foot without its shoe, a shin without its trouser leg
  std::vector<Ref<SceneObject>> _bared;  // as they have shown them
  Ref<SpriteRenderer> _hat, _ornament;
};

}  // namespace Tavimor
