#include "core/Runtime/SafeAreaContainer/OrientationMonitor.h"

namespace JXT::Utility {

void OrientationMonitor::OnOrientationChanged(Action<> callback) {
  if (!program_turns) return;
  CheckAgent();
  Instance()->SetEnabled(true);
  changed += std::move(callback);
}

void OrientationMonitor::RemoveOnOrientationChanged(const Action<>& callback) {
  changed -= callback;
  if (Instance() && !changed) Instance()->SetEnabled(false);
}

bool OrientationMonitor::IsLandscape() {
  CheckAgent();
  return Instance()->landscape;
}

bool OrientationMonitor::CheckLandscapeOrientation() {
  const Orientation now = Device::Orientation();
  return now == Orientation::LandscapeLeft || now == Orientation::LandscapeRight;
}

void OrientationMonitor::OnFrame() {
  const bool before = std::exchange(landscape, CheckLandscapeOrientation());
  if (before != landscape) changed.Invoke();
}

}  // namespace JXT::Utility
