#include "core/Runtime/Services/JXTSettings.h"

namespace JXT::SceneManagement {
namespace {

// The movie of the project settings: on white, without controls, cropped to fill the screen.
void PlaySplashMovie() {
  const std::string& path = JXTSettings::settings().splash_video_path;
  if (path.empty()) return;
  Plugins::CallStatic("FullScreenMovie", "play", {path, "#FFFFFF", "Hidden", "AspectFill"});
}

const Program::RunOnLoad kPlay(Program::Moment::BeforeFirstScene, 0, "SplashMovie",
                               &PlaySplashMovie);

}  // namespace
}  // namespace JXT::SceneManagement
