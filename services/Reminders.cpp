#include "services/Reminders.h"

#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Services/DelayedCallHandler.h"
#include "core/Runtime/Utils/Utils.h"
#include "services/KeepFirst.h"

using JXT::NativeNotifications;

void Push::OnCreated() {
  if (&KeepFirst(*this) == this) Program::Focused() += {this, &Push::FocusLost};
}

void Push::FocusLost(bool hasFocus) {
  if (hasFocus) {
    CancelPush(id1);
    CancelPush(id2);
  } else {
    InitPush(id2, 15 * 60);
    InitPush(id1, 24 * 3600);
  }
}

void Push::InitPush(int id, int seconds) {
  NativeNotifications::Builder(id, m_Title, "").DelaySeconds(seconds).VisibleIcon(true).Build();
}

void NotificationBuilder::OnCreated() {
  if (!awakeBuild || Device::Platform() != Platform::Android) return;
  JXT::DelayedCallHandler::DelayedCallScaled({this, &NotificationBuilder::Build}, 3, true);
}

void NotificationBuilder::Build() {
  NativeNotifications::Builder notification = info;
  const bool repeats = info.repeatRate != 0;
  if (repeats) notification.id = LastingId();
  const std::string builtKey = Join("BuildNotify_", notification.id);
  if (repeats && Store::Has(builtKey)) return;

  const LocalizedNotify* text = SelectText(Languages::GetOSLanguage());
  if (!text) return LogError("NotificationBuilder: localized text for not found.");
  notification.title = text->title;
  notification.message = text->message;
  notification.TargetTime(NativeNotifications::Midnight(1, static_cast<int>(info.targetTime)));
  notification.Build();
  if (repeats) Store::SetText(builtKey, "1");
}

// The same at every launch, also where the scene has given it none.
int NotificationBuilder::LastingId() const {
  if (info.id != NativeNotifications::kNoId) return info.id;
  const std::string sum = JXT::Utils::Md5Sum(Join(name(), info.targetTime, "/", info.repeatRate));
  return NativeNotifications::kFirstDrawnId +
         std::stoi(sum.substr(0, 6), nullptr, 16) % NativeNotifications::kDrawnIds;
}

const NotificationBuilder::LocalizedNotify* NotificationBuilder::SelectText(
    Languages::Language lang) const {
  for (const auto wanted : {lang, Languages::Language::English}) {
    const auto found = std::ranges::find(localizedText, wanted, &LocalizedNotify::lang);
    if (found != localizedText.end()) return &*found;
  }
  return localizedText.empty() ? nullptr : &localizedText.front();
}
