#pragma once

#include "Game/Scripts/Ambulance/Storage/Storage.h"
#include "Game/Scripts/CharacterSelector.h"

namespace Tavimor::Ambulance {

// Shows the patient who sat on this treatment's spot of the overview, and saves that it has been
// treated. Without such a spot the one that is shown already stays, or Mirtel comes.
class SaverAmbulanceChildScene : public Component {
  SCENE(SaverAmbulanceChildScene, Component, _generalScene, _characterIdentifiers)

 public:
  void Save(bool isNeedTreatment);
  CharacterIdentifier& SelectedCharacter() const { return *_selectedCharacter; }
  std::string WhoWaitsFor(const std::string& treatment);  // by name; empty if nobody is known

 protected:
  void OnCreated() override;

 private:
  ButtonProblenData* FindSpot(const std::string& treatment);
  Ref<CharacterIdentifier> ChoosePatient(const ButtonProblenData* spot) const;

  Scenes _generalScene{};                                       // the overview
  std::vector<Ref<CharacterIdentifier>> _characterIdentifiers;  // all below it if none are named
  AmbulanceDataScenes _ambulanceDataScenes;
  Ref<CharacterIdentifier> _selectedCharacter;
};

// After a treatment: hearts, and back to the overview when all have popped or the time is up.
class SceneSwitcherAmbulance : public Component {
  SCENE(SceneSwitcherAmbulance, Component, _saver, _delaySwitch)

 protected:
  void OnEnabled() override;

 private:
  void SwitchSceneAfterTreatment();
  void Switch();

  Ref<SaverAmbulanceChildScene> _saver;
  float _delaySwitch = 5;  // seconds
  DelayHandle _timeUp;
};

// Those who wait on the place's other spots, or any others where nobody is known. None of them
// looks like the patient. One after the other they feel for it, and when it is cured they smile
// and wave. Once all have done so and the board opens, who isn't seen as a whole, as the patient or
// a board covers it or the view's edge cuts it off, steps out of the picture until the cure.
class BackgroundCharacters : public Component {
  SCENE(BackgroundCharacters, Component, _saver, _pointCharacter, _characters, _animation, _board,
        _foreground)

 protected:
  void OnStarted() override;
  void OnLateFrame() override;

 private:
  void Gather();
  Routine PlayOneByOne();
  void Feel(size_t number);  // it shows what hurts it
  void BeGlad();
  void Fade(size_t number, float opacity);
  bool IsWhole(const CharacterIdentifier& figure) const;

  Ref<SaverAmbulanceChildScene> _saver;
  Ref<Transform> _board;                        // the first one to open
  std::vector<Ref<Transform>> _foreground;      // what may cover them
  bool _mayStepOut = false;                     // they have felt for it, and the board is there
  std::set<size_t> _away;                       // who has stepped out, by number
  bool _isCured = false;                        // the patient
  std::vector<Ref<Transform>> _pointCharacter;  // the spots, each named as its treatment
  std::vector<Ref<CharacterIdentifier>> _characters;         // all below it if none are named
  AnimatorParameters _animation = AnimatorParameters::Idle;  // how they do it
};

// Shows one of the patient's own pictures, as "Leg" or "Sleeve", in the sprite beside it.
class PatientPicture : public Component {
  SCENE(PatientPicture, Component, _saver, _picture)

 protected:
  void OnStarted() override;

 private:
  Ref<SaverAmbulanceChildScene> _saver;
  std::string _picture;
};

}  // namespace Tavimor::Ambulance
