#include "core/Runtime/GUI/BuiltInText.h"
#include "core/Runtime/GUI/ServiceMessage.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/JXTDebug.h"

namespace JXT::SceneManagement {
namespace {

constexpr float kPatience = 30;  // seconds that a load may be silent
constexpr float kQuick = 0.5f;   // seconds of loading of which no words are made

float ShareOf(const ILoadable& loadable) {
  const float progress = loadable.progress();
  return std::isfinite(progress) ? std::clamp(progress, 0.0f, 1.0f) : 0;
}

// What the player sees of the queued loads: a bar that never jumps, and how many bytes have come.
class LoadDisplay {
 public:
  ~LoadDisplay() { ShowBytes(""); }

  // Of a load that has `before` of `count` others in front of it.
  void Show(const ILoadable& loadable, size_t before, size_t count) {
    const float target =
        (static_cast<float>(before) + ShareOf(loadable)) / static_cast<float>(count);
    load_percent = MoveTowards(load_percent, target, Time::Delta());
    SceneLoaderBase::ChangeLoadProgress(load_percent);
    if (Time::RealNow() - begun > kQuick) ShowBytes(loadable.GetProgressBytesString());
  }

 private:
  void ShowBytes(const std::string& bytes) {
    if (bytes.empty()) {
      if (service_mes) ServiceMessage::Hide();
      service_mes = nullptr;
      return;
    }
    if (!service_mes) {
      service_mes = ServiceMessage::Show(loading_message)
                        .SetPosition(Align::LowerCenter)
                        .SetAlligment(Align::UpperRight);
    }
    service_mes->SetMessage(bytes + loading_message);
  }

  const std::string loading_message = BuiltInText(" Пожалуйста, подождите, скачивается обновление.",
                                                  " Please wait, the update is downloading.");
  Ref<ServiceMessage> service_mes;
  const double begun = Time::RealNow();
  float load_percent = 0;
};

// Ends when the load does, however that is, or when it has been silent for too long.
Routine HandleLoadable(std::shared_ptr<ILoadable> loadable, LoadDisplay& display, size_t before,
                       size_t count) {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader,
                          "Load resources for scene: ", loadable->identifier());
  RoutineHandle work = CoroutineHandler::Start(loadable->GetEnumerator(), false);
  std::pair<float, std::string> heard;
  double since = Time::RealNow();
  do {
    display.Show(*loadable, before, count);
    std::pair<float, std::string> now(ShareOf(*loadable), loadable->GetProgressBytesString());
    if (loadable->MayBeSilent() || (loadable->KnowsProgress() && now != heard)) {
      heard = std::move(now);
      since = Time::RealNow();
    } else if (Time::RealNow() - since > kPatience) {
      JXTDebugExtensions::Error(JXTDebug::SceneLoader, "Nothing is heard of the load ",
                                loadable->identifier());
      break;
    }
    co_yield NextFrame();
  } while (work.running() && !loadable->isDone());
  work.Stop();
}

}  // namespace

void SceneLoaderBase::AddLoadable(std::shared_ptr<ILoadable> loadable) {
  if (loadable && !loadable->isDone()) loaddable_list.push_back(std::move(loadable));
}

void SceneLoaderBase::RemoveLoadable(const std::string& identifier) {
  auto removed = loaddable_list;
  std::erase_if(removed, [&](auto& each) { return each->identifier() != identifier; });
  std::erase_if(loaddable_list, [&](auto& each) { return each->identifier() == identifier; });
  for (const auto& loadable : removed) Dispose(*loadable);
}

void SceneLoaderBase::Dispose(ILoadable& loadable) {
  try {
    loadable.Dispose();
  } catch (...) {
    JXTDebugExtensions::Exception(JXTDebug::SceneLoader, "Loadable");
  }
}

bool SceneLoaderBase::IsResourcesAreWaiting() {
  const bool waiting = std::any_of(loaddable_list.begin(), loaddable_list.end(),
                                   [](const auto& each) { return !each->isDone(); });
  if (!waiting) loaddable_list.clear();
  return waiting;
}

Routine SceneLoaderBase::LoadResourcesAction() {
  if (!IsResourcesAreWaiting()) {
    JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Not found waiting respurces for target scene");
    co_yield NextFrame();
    co_return;
  }
  JXTDebugExtensions::Log(JXTDebug::SceneLoader,
                          "Load resources for scene count: ", loaddable_list.size());
  LoadDisplay display;
  while (true) {
    // Others may have joined or left the queue.
    const auto next = std::find_if(loaddable_list.begin(), loaddable_list.end(),
                                   [](const auto& each) { return !each->isDone(); });
    if (next == loaddable_list.end()) break;
    const auto loadable = *next;
    co_yield HandleLoadable(loadable, display, static_cast<size_t>(next - loaddable_list.begin()),
                            loaddable_list.size());
    if (!loadable->isDone()) Dispose(*loadable);
    if (!loadable->isDone()) std::erase(loaddable_list, loadable);
  }
  loaddable_list.clear();
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Load resources for scene done!");
}

}  // namespace JXT::SceneManagement
