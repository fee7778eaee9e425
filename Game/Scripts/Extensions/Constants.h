#pragma once

// The names under which scenes leave values for one another.
namespace Constants {

// In the buffer between scenes.
constexpr const char* taskKey = "SelectedTask";  // the dentist's
constexpr const char* careFinishedKey = "CareFinished";
constexpr const char* nextSceneKey = "NextScene";
constexpr const char* levelObjectKey = "SelectedLevelObject";  // the dentist's level in play
constexpr const char* toothWithCaries = "ToothWithCaries";
constexpr const char* allergyTypes = "AllergyTypes";  // four, in the order drawn
constexpr const char* cutSceneCharacterName = "CutSceneCharacterName";

// Stored whole numbers.
constexpr const char* tutorial = "Tutorial";  // 1 or none: the first run has not been to its end
constexpr const char* DantistRunnedKey = "DantistRunned";  // the general examination has been done
constexpr const char* firstSession = "FirstSession";
constexpr const char* firstAdsSession = "FirstAdsSession";
constexpr const char* finishedTutorial = "FinishedTutorial";
constexpr const char* firstPanelOpen = "FirstPanelOpen";
constexpr const char* firstTimeInHall = "FirstTimeInHall";
constexpr const char* firstTimePlayCloudCharacter = "FirstTimePlayCloudCharacter";

}  // namespace Constants
