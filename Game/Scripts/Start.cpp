#include "Game/Scripts/Start.h"

bool Start::Begin() const {
  if (!patient.empty()) Store::SetText("CharacterName", patient);
  Program::RunEntries(Program::Moment::BeforeFirstScene);
  if (!World::Get().OpenScene(scene)) {
    LogError("There is no scene ", scene);
    return false;
  }
  Program::RunEntries(Program::Moment::AfterFirstScene);
  return true;
}
