#include "core/Runtime/Services/JXTSettings.h"

namespace JXT::SceneManagement {
namespace {

// The movie of the project settings, before the first scene.
const Program::RunOnLoad kPlay(Program::Moment::BeforeFirstScene, 0, "SplashMovie", [] {
  const std::string& path = JXTSettings::settings().splash_video_path;
  if (!path.empty()) LogWarning("This device plays no movies: ", path);
});

}  // namespace
}  // namespace JXT::SceneManagement
