#pragma once

#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/Effects/Fade.h"

namespace Tavimor::HeightWeightMeasurement {

// Lies on a patient that belongs onto the scale. Its outline there shows from the first time on
// that the child moves it; taken by the slot, it comes down onto its feet.
class CharacterTargetPlace : public Component, public IHavePrompt {
  SCENE(CharacterTargetPlace, Component, _character, _slotCharacter, _slotRenderer,
        _slotCharacterSprite)

 protected:
  void OnEnabled() override;
  void OnStarted() override;

 private:
  void StartHelper() { StartPrompt(*this); }
  void ActiveShadowCharacter() { FadeIn(_slotCharacter->object()); }
  void Delivered();

  Ref<DragDropSystem::DragIndex> _character;
  Ref<DragDropSystem::DropSlotIndex> _slotCharacter;
  Ref<SpriteRenderer> _slotRenderer;              // the outline
  std::shared_ptr<Picture> _slotCharacterSprite;  // this patient's
};

}  // namespace Tavimor::HeightWeightMeasurement
