#include "Game/Scripts/Masseur/AromaOil.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"

namespace Tavimor::Masseur {

void AromaOil::OnEnabled() {
  MasseurItem::OnEnabled();
  startPoint = scrollVeiwOil->position();
  Hear(OilUI::OnClickOilUI, {this, &AromaOil::HideScrollView});
}

void AromaOil::OnBeginDrag(PointerEvent&) {
  if (isIneractible) ClickAction(false);
}

void AromaOil::ClickAction(bool isScaleToStart) {
  MasseurItem::ClickAction(isScaleToStart);
  _listComes = MoveTo(*scrollVeiwOil, leftCenterPoint->position(), 0.5f);
  _listComes.OnDone(
      {this, [this] { AskForHand(scrollVeiwOil->GetInChildren<OilUI>()->object()); }});
}

void AromaOil::HideScrollView(Ref<SceneObject> bottle) {
  DismissHand();
  _listComes.Kill();
  const auto listIsGone = [this] {
    _particleLiquid->Play();
    scrollVeiwOil->object().SetActive(false);
  };
  MoveTo(*scrollVeiwOil, WithZ(startPoint), 0.5f).OnDone({this, listIsGone});
  _pouring = StartRoutine(PourOil(std::move(bottle)));
}

Routine AromaOil::PourOil(Ref<SceneObject> bottle) {
  TaskLine::Forget();  // the cats are at work now
  co_yield RealSeconds(3);
  OnFillBath();
  co_yield ScaleTo(bottle->transform(), 0.0f, 0.5f);
  OnAddAromaOil();
  AudioController::PlayVoice("qm_hosp-123");
  bottle->SetActive(false);
  co_yield Seconds(15);
  OnEnableNextMasseurItem();
}

void OilUI::OnCreated() {
  OnClickOilUI += {this, [this](Ref<SceneObject>) { _isClick = true; }};
}

void OilUI::OnPointerClick(PointerEvent&) {
  if (_isClick) return;
  OnClickOilUI(aromaOil->object());
  AudioController::PlaySound("Click");
  FadeOut(*_onRack);
  aromaOil->object().SetActive(true);
  const auto drip = [] { AudioController::PlaySound("AddAromaIntoWater"); };
  ScaleTo(*aromaOil, 1.0f, 0.5f).Eased(Ease::InOutBack).OnDone({this, drip});
}

void Oil::OnEnabled() {
  _particleSystem->SetActive(true);
  _lid->SetActive(true);
  StartRoutine(Drip());
  const auto goWithBottle = [this] {
    _particleSystem->transform().SetParent(transform());
    _lid->transform().SetParent(transform());
  };
  MoveTo(_lid->transform(), _targetLid->position(), 0.5f).OnDone({this, goWithBottle});
}

void Oil::OnDisabled() {
  if (_particleSystem) _particleSystem->SetActive(false);
  if (_lid) _lid->SetActive(false);
}

Routine Oil::Drip() {
  co_yield Seconds(2);
  _particleSystem->Get<Particles>()->Stop();
}

}  // namespace Tavimor::Masseur
