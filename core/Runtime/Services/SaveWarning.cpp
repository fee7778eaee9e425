#include "core/Runtime/GUI/BuiltInText.h"
#include "core/Runtime/GUI/WarningPanel.h"
#include "engine/Engine.h"
#include "engine/base/StoredFiles.h"

// Tells the parent once what has happened to the child's progress: that tomorrow all would be gone,
// or that an older one could not be read.
namespace JXT {
namespace {

void WarnOfSaving(std::string, std::string) {
  if (!Store::SavingFails()) return;
  Scene::ActiveChanged() -= &WarnOfSaving;
  WarningPanel::ShowForParents(
      BuiltInText("Игра не может ничего сохранить. Возможно, диск заполнен или закрыт для записи: ",
                  "The game can't save anything. The disk may be full, or locked: ") +
      Folders::Persistent());
}

void WarnOfReading(std::string, std::string) {
  if (MovedAside().empty()) return;
  Scene::ActiveChanged() -= &WarnOfReading;
  WarningPanel::ShowForParents(
      BuiltInText("Сохранённая игра не читается и начинается заново. Старый файл лежит здесь: ",
                  "The saved game can't be read, and begins anew. The old file lies here: ") +
      MovedAside());
}

const Program::RunOnLoad kStart(Program::Moment::AfterFirstScene, 0, "SaveWarning", [] {
  Scene::ActiveChanged() += &WarnOfSaving;
  Scene::ActiveChanged() += &WarnOfReading;
});

}  // namespace
}  // namespace JXT
