#pragma once

#include "Game/Scripts/Infection/Kinds.h"

// The pictures that tell what is wanted.
namespace Tavimor::Infection {

// One picture for each vaccine; it shows that of this visit, at the latest when all is found.
class VaccinesHolder : public Component {
  SCENE(VaccinesHolder, Component, _showVaccineOnStart, vaccineIcons)

 public:
  void EnableVaccine();

 protected:
  void OnEnabled() override;
  void OnStarted() override;

 private:
  bool _showVaccineOnStart = false;
  std::vector<Ref<VaccineIdentifier>> vaccineIcons;  // all below it if the scene names none
};

// The vaccine that comes out of the box on the table.
class VaccinesBoxHolder : public VaccinesHolder {
  SCENE(VaccinesBoxHolder, VaccinesHolder)

 protected:
  void OnEnabled() override;
};

// The stock in the cupboard; when all is found, this visit's vaccine is missing there.
class VaccineInCupboardHolder : public Component {
  SCENE(VaccineInCupboardHolder, Component, vaccines)

 protected:
  void OnEnabled() override;

 private:
  void DisableVaccine();

  std::vector<Ref<VaccineIdentifier>> vaccines;  // all below it if the scene names none
};

// A thing on the panel: large while it is wanted. It must be active, at a scale of 0, before that.
class ItemsOnPanelUI : public Component {
  SCENE(ItemsOnPanelUI, Component, _checkMark, _instrumentType)

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _scaleCheckmarck.Kill(); }

 private:
  void RefreshPaper(InstrumentsIdenteficator& current, InstrumentsIdenteficator& next);
  void EnableCheckMark(Instruments found);
  void ShowCheckMark(bool shown);

  Maybe<SceneObject> _checkMark;
  Instruments _instrumentType = Instruments::None;
  Tween _scaleCheckmarck;
};

// Hangs in the room during the search.
class UIInstrumentPanel : public Component {
  SCENE(UIInstrumentPanel, Component, _instrumentPanel, _topCenterPoint)

 public:
  void ShowPanel();
  void ClosePanel();

 protected:
  void OnEnabled() override;

 private:
  Ref<Transform> _instrumentPanel, _topCenterPoint;
};

}  // namespace Tavimor::Infection
