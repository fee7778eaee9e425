#pragma once

#include "Game/Scripts/CharacterLimbs.h"
#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Doable/DoableNode.h"

namespace Tavimor::AlergyTest {

// The patient's arm from near, in its own fur or skin; it slides in when it is wanted. The template
// Patients/BigArm has the pictures of all patients.
class AllergyHand : public Component {
  SCENE(AllergyHand, Component, _hand, _baseHand, _animalHandPart, _lumettaHand, _lumettaHandParts,
        _characterSelector, _characterHands, _adaptivePosition, _showPosition, _showHandNode,
        _hideHandNode, Show, Hide)

 public:
  void Show();
  void Hide();

 protected:
  void OnStarted() override;

 private:
  void Dress(const std::vector<Ref<SpriteRenderer>>& parts, Character patient) const;

  Ref<SceneObject> _baseHand, _lumettaHand;            // the animals' arm and the dolls'
  std::vector<Ref<SpriteRenderer>> _hand;              // its parts, in the order of the records
  std::vector<Ref<SpriteRenderer>> _lumettaHandParts;  // the same of the dolls'
  Maybe<SpriteRenderer> _animalHandPart;               // shows what the first part shows
  Ref<CharacterSelector> _characterSelector;
  std::vector<CharacterHandRender> _characterHands;
  bool _adaptivePosition = true;   // it slides to `showPosition`; else the node brings it
  Maybe<Transform> _showPosition;  // none if a node brings it
  Maybe<Doable::DoableNode> _showHandNode, _hideHandNode;  // none if nothing else moves it
};

}  // namespace Tavimor::AlergyTest
