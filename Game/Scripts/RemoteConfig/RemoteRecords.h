#pragma once

// What can be set from afar. Each record travels, and is stored, as one JSON object with these
// names.
namespace Remote {

struct Global {
  bool internetConnectionForStart = false;
  RECORD(Global, internetConnectionForStart)
};

struct Event {
  int ID = 0;
  bool Enable = false;
  int GoalProgress = 0;
  RECORD(Event, ID, Enable, GoalProgress)
};

struct EventData {
  int EventDays = 5, OffsetDays = 0;
  bool CycleEvents = true;
  std::string StartDate = "10.05.2025";
  std::vector<int> EventOrder;
  std::vector<Event> Events;
  RECORD(EventData, EventDays, OffsetDays, CycleEvents, StartDate, EventOrder, Events)
};

struct Events {
  EventData events_cfg;
  RECORD(Events, events_cfg)
};

// Adverts wait for the end of the tutorial only while both of these are on.
struct NoADSSettings {
  bool isNoADSSettings = false;
  RECORD(NoADSSettings, isNoADSSettings)
};

struct NoFirstADSSettings {
  bool isNoFirstADSSettings = false;
  RECORD(NoFirstADSSettings, isNoFirstADSSettings)
};

struct MinigameSettings {
  bool isMinigameSettings = false;  // games that end with coins give the larger gift
  RECORD(MinigameSettings, isMinigameSettings)
};

struct NewFirstTreatmentSetting {
  bool isNewFirstTreatmentSetting = false;  // the tutorial's treatment is the infection
  RECORD(NewFirstTreatmentSetting, isNewFirstTreatmentSetting)
};

struct NewTutorialSetting {
  bool isNewTutorialSetting = false;  // the tutorial goes from the street straight to the treatment
  RECORD(NewTutorialSetting, isNewTutorialSetting)
};

struct Test {
  bool isTest = false;
  RECORD(Test, isTest)
};

using AnyRecord = std::variant<Global, Events, NoADSSettings, NoFirstADSSettings, MinigameSettings,
                               NewFirstTreatmentSetting, NewTutorialSetting, Test>;

}  // namespace Remote
