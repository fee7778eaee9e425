#include "core/Runtime/SceneManagement/Loadable.h"

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/JXTDebug.h"

namespace JXT {

// --- LoadableObject ---

Routine LoadableObject::Run(std::shared_ptr<LoadableObject> self) {
  co_yield self->GetInstruction();
  self->_done = true;  // also when the instruction has failed
}

Routine LoadableObject::WaitUntilDone(std::shared_ptr<LoadableObject> self) {
  while (!self->_done) co_yield NextFrame();
}

void LoadableObject::LoadAsync() {
  if (_done || _mode != LoadMode::NotLoad) return;
  _mode = LoadMode::LoadAsync;
  _run = CoroutineHandler::Start(Run(shared_from_this()), false);
}

Routine LoadableObject::GetEnumerator() {
  const auto self = shared_from_this();
  if (std::exchange(_mode, LoadMode::LoadForNextScene) == LoadMode::NotLoad) {
    _run = CoroutineHandler::Start(Run(self), false);
  }
  return WaitUntilDone(self);
}

void LoadableObject::Dispose() {
  _run.Stop();
  _done = true;
}

void LoadableObject::Restart(std::string identifier) {
  _run.Stop();
  _identifier = std::move(identifier);
  _mode = LoadMode::NotLoad;
  _done = false;
}

bool LoadableObject::IsRefused(const char* call) const {
  if (_done) {
    JXTDebugExtensions::Error(JXTDebug::SceneLoader,
                              "LoadableObject already loaded, but you try call ", call, "().");
  }
  return _done;
}

void LoadableObject::LoadForNextScene() {
  if (!IsRefused("LoadForNextScene")) SceneLoaderBase::AddLoadable(shared_from_this());
}

void LoadableObject::LoadOnZeroScene() {
  if (IsRefused("LoadOnZeroScene")) return;
  if (SceneLoaderBase::GetCurrentSceneName() != SceneLoaderBase::zero_scene) LoadAsync();
  SceneLoaderBase::AddLoadable(shared_from_this());
}

void LoadableObject::SetNecessaryFor(SceneNames scenes) {
  if (_done) return;
  dependent_scenes = std::move(scenes);
  if (SceneLoaderBase::IsLoadingLevel() && IsNecessaryFor(SceneLoaderBase::GetTargetSceneName())) {
    SceneLoaderBase::RemoveOffer(*this);
    LoadForNextScene();
  } else {
    SceneLoaderBase::AddOffer(shared_from_this());
  }
}

void LoadableObject::ClearNecessaryAll() {
  if (_done) return;
  SceneLoaderBase::RemoveOffer(*this);
  SceneLoaderBase::RemoveLoadable(_identifier);
  dependent_scenes.reset();
}

bool LoadableObject::IsNecessaryFor(const std::string& scene) const {
  return dependent_scenes && (dependent_scenes->empty() || dependent_scenes->contains(scene));
}

OfferReply LoadableObject::TryShow(const std::string& current_scene,
                                   const std::string& target_scene) {
  if (current_scene != target_scene && IsNecessaryFor(target_scene)) LoadForNextScene();
  return OfferReply::Skipped;
}

std::string LoadableObject::GetProgressBytesString() const {
  if (content_length == 0) return "";
  return BytesToString(static_cast<int64_t>(progress() * static_cast<double>(content_length)),
                       content_length);
}

std::string LoadableObject::BytesToString(int64_t current, int64_t total) {
  constexpr const char* kUnits[] = {"b", "Kb", "Mb", "Gb"};
  size_t tier = 0;
  double divisor = 1;
  for (; tier < 3 && static_cast<double>(total) >= divisor * 1024; ++tier) divisor *= 1024;
  auto rounded = [&](int64_t bytes) {
    return std::nearbyint(static_cast<double>(bytes) / divisor * 100) / 100;
  };
  return Join(rounded(current), "/", rounded(total), " ", kUnits[tier]);
}

bool LoadableObject::IsValidURL(std::string_view address) {
  constexpr std::string_view kScheme = "https://";
  if (!address.starts_with(kScheme)) return false;
  const std::string_view host = address.substr(kScheme.size(), address.find_first_of("/?#", 8) - 8);
  auto isBlank = [](unsigned char c) { return c <= ' ' || c == 127; };
  return !host.empty() && host.front() != ':' && host.front() != '.' &&
         std::none_of(address.begin(), address.end(), isBlank);
}

// --- The others ---

float LoadableEnumerator::progress() const {
  return static_cast<float>(std::fmod(Time::Now() * 0.3, 1));
}

std::string LoadableAsyncOperation::NextIdentifier() {
  static int count = 0;
  return Join("operation ", ++count);
}

void LoadableAsyncOperation::LoadForNextScene() {
  SceneLoaderBase::AddLoadable(shared_from_this());
}

void LoadableAsyncOperation::OnComplete(Action<> callback) {
  if (!callback.body()) throw std::invalid_argument("onComplete is missing");
  if (isDone()) return callback();
  const auto done = [self = shared_from_this()] { return self->isDone(); };
  CoroutineHandler::Start(Until(done), std::move(callback), false);
}

Routine LoadableAsyncOperation::GetEnumerator() {
  const auto self = shared_from_this();
  while (!self->isDone()) co_yield NextFrame();
}

}  // namespace JXT
