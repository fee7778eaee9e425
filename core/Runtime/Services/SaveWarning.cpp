#include "core/Runtime/GUI/WarningPanel.h"
#include "engine/Engine.h"

// Tells the parent once that the child's progress can't be saved: tomorrow all would be gone.
namespace JXT {
namespace {

void WarnOnce(std::string, std::string) {
  if (!Store::SavingFails()) return;
  Scene::ActiveChanged() -= &WarnOnce;
  WarningPanel::ShowCannotSave();
}

const Program::RunOnLoad kStart(Program::Moment::AfterFirstScene, 0, "SaveWarning",
                                [] { Scene::ActiveChanged() += &WarnOnce; });

}  // namespace
}  // namespace JXT
