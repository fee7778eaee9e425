#include "Game/Scripts/Infection/Icons.h"

#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Infection/Cupboard.h"
#include "Game/Scripts/Infection/InfectionController.h"

namespace Tavimor::Infection {

namespace {
Ref<VaccineIdentifier> RightVaccine(const Component& holder,
                                    std::vector<Ref<VaccineIdentifier>> icons) {
  if (icons.empty()) icons = holder.GetAllInChildren<VaccineIdentifier>(Inactive::Include);
  const VaccineType right = InfectionController::GetRightVaccine();
  for (const auto& icon : icons) {
    if (icon->vaccineType == right) return icon;
  }
  throw std::runtime_error("there is no picture of the vaccine " + EnumName(right));
}
}  // namespace

// --- Vaccines ---

void VaccinesHolder::OnEnabled() {
  Hear(InfectionController::OnFindAllInstuments, {this, &VaccinesHolder::EnableVaccine});
}

void VaccinesHolder::OnStarted() {
  if (_showVaccineOnStart) EnableVaccine();
}

void VaccinesHolder::EnableVaccine() {
  RightVaccine(*this, vaccineIcons)->object().SetActive(true);
}

void VaccinesBoxHolder::OnEnabled() {
  Hear(InfectionController::OnBoxEnabled, {this, &VaccinesHolder::EnableVaccine});
}

void VaccineInCupboardHolder::OnEnabled() {
  Hear(InfectionController::OnFindAllInstuments, {this, &VaccineInCupboardHolder::DisableVaccine});
}

void VaccineInCupboardHolder::DisableVaccine() {
  const auto vial = RightVaccine(*this, vaccines);
  ScaleTo(vial->transform(), 0, 0.3f).OnDone(SwitchOff(*vial));
}

// --- ItemsOnPanelUI ---

void ItemsOnPanelUI::OnEnabled() {
  Hear(InfectionController::OnShowNextInstrument, {this, &ItemsOnPanelUI::RefreshPaper});
  Hear(InfectionController::OnEnableCheckmarck, {this, &ItemsOnPanelUI::EnableCheckMark});
  Hear(SelectebleInstrument::OnClickInstrumetnt, {this, &ItemsOnPanelUI::EnableCheckMark});
}

void ItemsOnPanelUI::RefreshPaper(InstrumentsIdenteficator& current,
                                  InstrumentsIdenteficator& next) {
  _scaleCheckmarck.Kill();
  if (_instrumentType == next.instrumentType) {
    ShowCheckMark(false);  // at once: a quick child finds the thing while this grows
    _scaleCheckmarck = ScaleTo(transform(), 2, 1).Eased(Ease::InBounce);
  } else if (_instrumentType == current.instrumentType) {
    ScaleTo(transform(), 0, 0.2f).OnDone(SwitchOff(*this));
  } else {
    _scaleCheckmarck = ScaleTo(transform(), 0, 0.5f).Eased(Ease::InBounce);
    _scaleCheckmarck.OnDone({this, [this] { ShowCheckMark(true); }});
  }
}

void ItemsOnPanelUI::EnableCheckMark(Instruments found) {
  if (found == _instrumentType) ShowCheckMark(true);
}

void ItemsOnPanelUI::ShowCheckMark(bool shown) {
  if (_checkMark) _checkMark->SetActive(shown);
}

// --- UIInstrumentPanel ---

void UIInstrumentPanel::OnEnabled() {
  Hear(InfectionController::OnFindAllInstuments, {this, &UIInstrumentPanel::ClosePanel});
  ShowPanel();
}

void UIInstrumentPanel::ShowPanel() {
  MoveTo(*_instrumentPanel, _topCenterPoint->position(), 1).Eased(Ease::Linear);
}

void UIInstrumentPanel::ClosePanel() {
  const Vec3 above{_instrumentPanel->position().x, transform().position().y + 40, 0};
  MoveTo(*_instrumentPanel, above, 1).Eased(Ease::InOutElastic);
}

}  // namespace Tavimor::Infection
