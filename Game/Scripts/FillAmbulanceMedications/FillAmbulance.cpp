#include "Game/Scripts/FillAmbulanceMedications/FillAmbulance.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/WithSteps.h"

namespace Tavimor::FillAmbulanceMedications {

void BoxMedication::OnStarted() {
  for (const auto& drug : _drugsInBox) drug->OnDelivered += {this, &BoxMedication::DrugDelivered};
  StartPrompt(*this);
  ShowNextItem();
}

void BoxMedication::ShowNextItem() {
  const Ref<DragDropSystem::DragIndex> drug = _drugsInBox.at(_index);
  drug->object().SetLayer(0);
  _restScale = drug->transform().localScale();
  const Tween rising = MoveTo(drug->transform(), _pointShowItem->position(), 0.5f);
  rising.OnDone({this, [this, drug] {
                   _tween = Pulse(drug->transform(), _restScale, 0.3f, 0.5f);
                   drug->OnDragged += {this, &BoxMedication::StopScaling};
                 }});
  drug->OnTouched += {this, [rising] { rising.Complete(); }};  // a quick child takes it from there
}

void BoxMedication::StopScaling() {
  _tween.Kill();
  ScaleTo(_drugsInBox[_index]->transform(), _restScale, 0.2f);
  _drugsInBox[_index]->OnDragged -= {this, &BoxMedication::StopScaling};
}

void BoxMedication::DrugDelivered() {
  if (_index == 0) StopShowPrompt();
  if (++_index < _drugsInBox.size()) return ShowNextItem();
  BoxIsEmpty();
  MoveTo(transform(), _positionOutScreen->position(), 2);
}

Routine PimsyControllerFillMixtutre::Walk() {
  const auto arrive = [this] { PimsyMoved(); };
  co_yield WithSteps(MoveXTo(transform(), _finalPoint->position().x, 7).OnDone({this, arrive}));
}

void SceneController::OnEnabled() {
  Hear(BoxMedication::BoxIsEmpty, {this, [] { SwitchSceneAfterGift::SwitchSceneWithGift(); }});
}

void SetColorDropSlot::OnStarted() {
  if (!_spriteRenderer) _spriteRenderer = Get<SpriteRenderer>();
  if (!_spriteRenderer) throw std::runtime_error("SetColorDropSlot does not have Sprite Renderer");
  _spriteRenderer->SetTint(_color);
}

}  // namespace Tavimor::FillAmbulanceMedications
