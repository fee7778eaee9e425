#include "services/NativeNotifications.h"

#include "core/Runtime/GUI/CanvasConstructor.h"
#include "core/Runtime/HiddenMenu/HiddenMenuExtension.h"
#include "core/Runtime/Services/CatchedException.h"

namespace JXT {

using Builder = NativeNotifications::Builder;

namespace {

constexpr double kSecondsOfDay = 24 * 3600;

int DrawId() {
  return NativeNotifications::kFirstDrawnId + Random::Range(0, NativeNotifications::kDrawnIds);
}

int DaysSince1970() { return static_cast<int>(Time::Local().ToSeconds() / kSecondsOfDay); }

}  // namespace

DateTime NativeNotifications::Midnight(int daysAhead, int plusMinutes) {
  return DateTime::FromSeconds((DaysSince1970() + daysAhead) * kSecondsOfDay + plusMinutes * 60.0);
}

// --- Builder ---

Builder::Builder(std::string title, std::string message)
    : Builder(DrawId(), std::move(title), std::move(message)) {}

Builder::Builder(int id, std::string title, std::string message, bool custom)
    : id(id), title(std::move(title)), message(std::move(message)), isCustomNotification(custom) {}

Builder& Builder::DelayMillis(int64_t milliseconds) {
  targetTime = std::llround(Time::Universal().ToSeconds() * 1000) + milliseconds;
  return *this;
}

Builder& Builder::TargetTime(const DateTime& local) {
  return DelayMillis(std::llround((local.ToSeconds() - Time::Local().ToSeconds()) * 1000));
}

Builder& Builder::TargetTime(std::chrono::weekday day, int hours, int minutes) {
  const std::chrono::weekday today{std::chrono::sys_days(std::chrono::days(DaysSince1970()))};
  const auto ahead = static_cast<int>((day - today).count());
  const int minute = hours * 60 + minutes + 1;
  const bool passed = Midnight(ahead, minute).ToSeconds() <= Time::Local().ToSeconds();
  return TargetTime(Midnight(passed ? ahead + 7 : ahead, minute));
}

void Builder::Build() {
  if (targetTime == 0) {
    return LogError("NativeNotifications: Unable to build a notification without target time.");
  }
  if (id == kNoId) id = DrawId();
  InitNotification(*this);
  if (!Device::DevelopmentBuild()) return;
  Log("Build NativeNotification Id: ", id, "\nMsg: ", title, " | ", message, "\nTime: ", targetTime,
      " Repeat: ", repeatRate, "\nStyle: ", styleName, "\nBackground: ", backgroundName,
      "\nSmall Icon: ", smallIconName, "\nIcon: ", visibleIcon, "\nTarget URL: ", url);
}

void NativeNotifications::Notify(std::string title, std::string message, int64_t delayMillis,
                                 int64_t repeatMillis, std::string intent, bool sound, bool,
                                 std::string url, std::string background) {
  Builder(std::move(title), std::move(message))
      .DelayMillis(delayMillis)
      .RepeatMillis(repeatMillis)
      .OpenIntent(std::move(intent))
      .Sound(sound)
      .OpenUrl(std::move(url))
      .Background(std::move(background))
      .Build();
}

// --- The plug-in ---

bool NativeNotifications::IsSupported() {
  return valid_class && Device::Platform() == Platform::Android;
}

void NativeNotifications::InitNotification(const Builder& builder) {
  constexpr const char* kObsoleteCancelled = "ObsoleteNotifications";
  if (!IsSupported()) return;
  if (Store::GetInt(kObsoleteCancelled) != 1) {
    Store::SetInt(kObsoleteCancelled, 1);
    CancelObsoleteNotifications();
  }
  Json fields;
  Builder::ListSceneMembers([&](const char* name, auto field) { fields[name] = builder.*field; });
  CallNative("initNotification", {fields.dump(-1, ' ', false, Json::error_handler_t::replace)});
}

Json NativeNotifications::CallNative(const char* method, std::vector<Json> arguments) {
  if (!IsSupported()) return nullptr;
  try {
    return Plugins::CallStatic(native_android_class_name, method, arguments);
  } catch (...) {
    LogError("NativeNotifications: Exeption in method ", method, " with ", arguments.size(),
             " args\n");
    CatchedException::Log("NativeNotifications");
    valid_class = false;
    return nullptr;
  }
}

std::optional<std::string> NativeNotifications::AskText(const char* method) {
  constexpr size_t kLongest = 64 * 1024;
  const Json answer = CallNative(method);
  const auto* text = answer.get_ptr<const std::string*>();
  if (text && text->size() <= kLongest) return *text;
  if (!answer.is_null())
    LogWarning("NativeNotifications: ", method, " gave no text, or a huge one");
  return std::nullopt;
}

// --- In the tester menu ---

namespace {

using Utility::HiddenMenuExtension;

void CreateTestNotificationAndQuit() {
  Builder(10020, "Test Title", "Test message", true).DelayMillis(10000).Build();
  Program::Quit();
}

void AddTestButtonToHiddenMenu(RectTransform& row) {
  CanvasConstructor::AddButton(row, "Test Push", &CreateTestNotificationAndQuit);
}

void AddActiveNotificationInfoToHiddenMenu(std::string& text) {
  const std::string all = NativeNotifications::GetAllNotifications().value_or("");
  if (!all.empty()) text += all + "\n";
}

const HiddenMenuExtension kTestPush(HiddenMenuExtension::Utility, "Test Push",
                                    &AddTestButtonToHiddenMenu);
const HiddenMenuExtension kActiveNotifications(HiddenMenuExtension::BuildInfo, "Notifications",
                                               &AddActiveNotificationInfoToHiddenMenu);

}  // namespace
}  // namespace JXT
