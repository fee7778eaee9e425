#include "Game/Scripts/DentistCabinet/MicrobePanels/InstrumentPanels.h"

#include "Game/Scripts/DentistCabinet/Instruments/Gingivitis.h"
#include "Game/Scripts/DentistCabinet/MicrobePanels/PanelMicrobes.h"

void PanelMicrobeInstruments::OnEnabled() {
  Hear(MicrobeInstruments::OnSelectInstrument,
       {this, &PanelMicrobeInstruments::OnSelectInstrument});
  Hear(Microbe::OnDeathMicrobe, {this, &PanelMicrobeInstruments::StartChangeInstrument});
}

void PanelMicrobeInstruments::OnTaskStarted() {
  m_showNode->Do();
  _numTypeInstrument = -1;
  ChangeInstrument();
  started();
}

void PanelMicrobeInstruments::ChangeInstrument() {
  m_hideNode->completed -= {this, &PanelMicrobeInstruments::ChangeInstrument};
  if (_numTypeInstrument + 1 == std::ssize(_typeMicrobesInstrument)) return;
  ++_numTypeInstrument;
  ShowIcons();
  OnChangeTypePanelIcon(_typeMicrobesInstrument[_numTypeInstrument]);
}

void PanelMicrobeInstruments::ShowIcons() {
  size_t shown = 0;
  for (const MicrobeIconSkins& icon : _iconSkinList) {
    if (icon.type != _typeMicrobesInstrument[_numTypeInstrument] || shown == _instrumentList.size())
      continue;
    _instrumentList[shown++]->SetPicture(icon.spriteSkin);
  }
}

void PanelMicrobeInstruments::OnSelectInstrument(TypeMicrobeInstrument type, int, Vec3) {
  _inUse = type;
  Dravellis::RunNode(m_hideNode, m_showNode);
  // Once, however often the child presses while the panel leaves.
  m_hideNode->completed -= {this, &PanelMicrobeInstruments::ChangeInstrument};
  m_hideNode->completed += {this, &PanelMicrobeInstruments::ChangeInstrument};
}

void PanelMicrobeInstruments::StartChangeInstrument() {
  if (++_counter < _numMicrobes) return;
  _counter = 0;
  Dravellis::RunNode(m_showNode, m_hideNode);
  OnStopInstrument(_inUse);
  CheckEndScene();
}

void PanelMicrobeInstruments::CheckEndScene() {
  if (_inUse != _endType && _inUse != _typeMicrobesInstrument.back()) return;
  finished();
  FinishTask();
}

// --- MovePanel ---

Routine MovePanel::GoAndReturn() {
  co_yield SlideOut();
  OnMoveBackPanel();
  co_yield Seconds(1);
  AnchoredMoveTo(*Get<RectTransform>(), _posStart, _durationPanel);
}

// --- MicrobeInstruments ---

void MicrobeInstruments::OnEnabled() {
  if (!_panelInstruments) return;
  Hear(_panelInstruments->OnChangeTypePanelIcon,
       {this, &MicrobeInstruments::ChangeTypeInstrumentPanel});
}

void MicrobeInstruments::OnStarted() {
  Get<Button>()->OnClick += {this, &MicrobeInstruments::SelectInstrument};
}

void MicrobeInstruments::SelectInstrument() {
  if (!_isActive) return;
  OnSelectInstrument(_typeInstrument, _index, transform().position());
  if (_movePanel) _movePanel->MovePanelInstruments();
}

// --- PharmacyInstruments ---

void PharmacyInstruments::OnEnabled() {
  Hear(Microbe::OnDeathMicrobe, {this, &PharmacyInstruments::CountIncrease});
  Hear(Gingivitis::OnDeathGingivitis, {this, &PharmacyInstruments::CountIncrease});
  Hear(MicrobeInstruments::OnSelectInstrument, {this, &PharmacyInstruments::ChangeTypeInstrument});
}

void PharmacyInstruments::CountIncrease() {
  ++_numDeathBadPart;
  StopIfDone(TypeMicrobeInstrument::Spray, _quantityMicrobe, 0);
  StopIfDone(TypeMicrobeInstrument::CottonSwab, _quantityGingivitis, 1);
}

void PharmacyInstruments::StopIfDone(TypeMicrobeInstrument type, int& quantity, int button) {
  if (_currentType != type || _numDeathBadPart != quantity) return;
  _movePanel->MoveAndMoveBackPanel();
  _numDeathBadPart = quantity = 0;
  _listButtonInstruments.at(button)->SetInteractable(false);
  OnStopInstrument(type);
}
