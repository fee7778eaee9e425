#include "Game/Scripts/BubblesRoom/SoapyWater.h"

#include "Game/Scripts/BubblesRoom/Pump.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Hop.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::BubblesRoom {

// --- PimsyBubbleRoom ---

void PimsyBubbleRoom::OnEnabled() {
  Hear(Soap::SoapAdded, {this, &PimsyBubbleRoom::BlowBubble});
  for (const auto& item : _items) {
    Hear(item->OnEnableNextItem, {this, &PimsyBubbleRoom::ReactionOnItem});
  }
  Hear(PumpingBubble::AllBubbleCreated, {this, &PimsyBubbleRoom::ReactionOnItem});
  Hear(SwitchSceneAfterGift::SwitchSceneWithGift, {this, &PimsyBubbleRoom::ReactionOnItem});
}

Routine PimsyBubbleRoom::MoveToCenter() {
  AudioController::PlaySound("Steps");
  _pimsyAnimator->SetTrigger("Walk");
  co_yield MoveXTo(transform(), 5, 2).Eased(Ease::Linear);

  AudioController::StopSound("Steps");
  _pimsyAnimator->SetTrigger("DropBowl");
  _bowl->SetParent(_bowlPoint->object().parent());
  co_yield Seconds(0.3f);

  _pimsyAnimator->SetTrigger("Idle");
  TurnTo(*_bowl, 0.0f, 1);
  ScaleTo(*_bowl, 1.0f, 1);
  AudioController::PlaySound("BowlMoveOnTable");
  co_yield MoveTo(*_bowl, _bowlPoint->position(), 1).Delay(0.5f);

  MoveXTo(transform(), 7, 0.8f);
  BowlOnTable();
}

void PimsyBubbleRoom::BlowBubble() {
  _pimsyAnimator->SetTrigger("Blow");
  After(Seconds(3), {this, [] { PimsyBlowBubble(); }});
}

// --- CreateSoapyWaterController ---

void CreateSoapyWaterController::OnEnabled() {
  Hear(PimsyBubbleRoom::BowlOnTable, {this, &CreateSoapyWaterController::ActivateFirsItem});
}

void CreateSoapyWaterController::ActivateFirsItem() {
  Begin();
  ShowCloud();
}

void CreateSoapyWaterController::NextItem() {
  ItemController::NextItem();
  ++_indexCloud;
  ShowCloud();
}

void CreateSoapyWaterController::ShowCloud() {
  for (size_t i = 0; i < _spritesInCloud.size(); ++i) Fade(*_spritesInCloud[i], i == _indexCloud);
  SceneObject& cloud = *_spritesInCloud.at(0)->parent();
  const bool isWanted = _indexCloud < _spritesInCloud.size();
  if (cloud.active() != isWanted) Fade(cloud, isWanted);
}

// --- What is poured ---

void PouredItem::OnStarted() {
  PromptItem::OnStarted();
  _startPosition = transform().position();
}

void PouredItem::EnableAction(bool flag) {
  if (!flag) PromptItem::Action();
  PromptItem::EnableAction(flag);
  _drag->SetEnabled(flag);
}

void PouredItem::OnPointerDown(PointerEvent&) {
  if (!_isEnabled) return;
  Item::Action();
  AudioController::PlaySound("Click");
}

void PouredItem::Action() {
  if (!std::exchange(_isEnabled, false)) return;
  PromptItem::Action();
  _drag->SetEnabled(false);
  StartRoutine(Use());
}

Routine PouredItem::Use() {
  co_yield MoveTo(transform(), _pointBath->position(), 1);
  AudioController::PlaySound("Drop");
  co_yield Pour();
}

void PouredItem::GoBack() {
  MoveTo(transform(), _startPosition, 1).OnDone({this, &Item::ItemEndedWork});
}

void Bottle::EnableAction(bool flag) {
  PouredItem::EnableAction(flag);
  if (flag) SayInstead("qm_hosp-53");
}

Routine Bottle::Pour() {
  _animator->SetBool("Pour", true);
  AudioController::PlaySound("AddWater");
  co_yield Seconds(1);
  AudioController::StopSound("AddWater");
  BathFilled();
  co_yield Seconds(1.2f);
  GoBack();
}

void Mixture::EnableAction(bool flag) {
  if (flag && !_nameAudioClipOnEnable.empty()) SayInstead(_nameAudioClipOnEnable);
  PouredItem::EnableAction(flag);
}

Routine Mixture::Pour() {
  _animator->SetEnabled(true);
  co_yield Seconds(1);
  _particleMixture->Play();
  co_yield Seconds(0.5f);
  AudioController::PlaySound("AddAromaIntoWater");
  co_yield Seconds(1.5f);
  AudioController::StopSound("AddAromaIntoWater");
  co_yield Seconds(2);
  AudioController::PlaySound("BubbleInBowl");
  _particleBath->Play();
  GoBack();
  co_yield Seconds(2);
  AudioController::StopSound("BubbleInBowl");
}

void Water::Rise() {
  for (const auto& layer : _waters) {
    MoveYTo(*layer, layer->localPosition().y + _pointFill->position().y, 0.5f);
  }
}

// --- Soap ---

void SoapUI::OnPointerClick(PointerEvent&) {
  if (!_isInteractive) return;
  AudioController::PlaySound("Click");
  OnSelectedSoapUI();
  FadeTo(*Get<SpriteRenderer>(), 0, 0.1f);  // it leaves the shelf
  _soap->SetActive(true);
  SoapInBowl(_soap);
  StartRoutine(HopIntoBowl());
}

Routine SoapUI::HopIntoBowl() {
  Transform& soap = _soap->transform();
  co_yield ScaleTo(soap, 1.0f, 0.5f).Eased(Ease::OutBounce);
  co_yield Hop(soap, WithZ(_pointInBowl->position(), soap.position().z), 3);
  AudioController::PlaySound("DropSoapInWater");
}

void Soap::OnEnabled() {
  Hear(SoapUI::SoapInBowl, {this, &Soap::SoapInBowl});
  Hear(SoapUI::OnSelectedSoapUI, {this, &Soap::FillSoap});
}

void Soap::EnableAction(bool flag) {
  Item::EnableAction(flag);
  if (!flag) return;
  SayInstead("qm_hosp-56");
  Action();
}

void Soap::Action() {
  Item::Action();
  _isEnabled = false;
  SlidePanelTo(*_pointScrollViewOnScreen);
  StartShowPrompt(Get<ParametersPrompt>(), _scrollViewOils, _scrollViewOils->position());
}

void Soap::SlidePanelTo(const Transform& point) {
  KillTweens(*_scrollViewOils);
  MoveXTo(*_scrollViewOils, point.position().x, 1);
}

void Soap::FillSoap() {
  StopShowPrompt();
  SlidePanelTo(*_pointScrollViewOutScreen);
  After(Seconds(1.5f), {_particle.get(), &Particles::Play});
}

Routine Soap::Dissolve(Ref<SceneObject> soap) {
  co_yield RealSeconds(1.5f);
  _splashAnimator->SetTrigger("Splash");
  co_yield RealSeconds(1.5f);
  co_yield ScaleTo(soap->transform(), 0.0f, 0.5f);
  SoapAdded();
  object().SetActive(false);
  ItemEndedWork();
}

}  // namespace Tavimor::BubblesRoom
