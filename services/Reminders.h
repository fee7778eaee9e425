#pragma once

#include "core/Runtime/Localisation/Language.h"
#include "services/NativeNotifications.h"

// Calls a child who has left the game: after a quarter of an hour, and after a day. Coming back
// cancels both.
class Push : public Component {
  SCENE(Push, Component, m_Title, id1, id2)

 public:
  static void CancelPush(int id) { JXT::NativeNotifications::CancelById(id); }

 private:
  void OnCreated() override;
  void FocusLost(bool hasFocus);
  void InitPush(int id, int seconds);

  std::string m_Title = "Play with me!";
  int id1 = 100000;  // after a day
  int id2 = 200000;  // after a quarter of an hour
};

// A notification for tomorrow, in the device's language. One that repeats is set only once in the
// life of the installation.
class NotificationBuilder : public Component {
  SCENE(NotificationBuilder, Component, awakeBuild, info, localizedText, Build)

 public:
  struct LocalizedNotify {
    Languages::Language lang = Languages::Language::English;
    std::string title, message;

    RECORD(LocalizedNotify, lang, title, message)
  };

  void Build();

 private:
  void OnCreated() override;
  const LocalizedNotify* SelectText(Languages::Language lang) const;
  int LastingId() const;

  bool awakeBuild = true;                  // by itself, three seconds after it is created
  JXT::NativeNotifications::Builder info;  // here its targetTime is minutes after midnight
  std::vector<LocalizedNotify> localizedText;
};
