#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/AntiMicrobeInstrument.h"
#include "Game/Scripts/Dravellis/Camera/CameraSpace.h"
#include "Game/Scripts/Dravellis/Data/ItemDatabase.h"
#include "Game/Scripts/Dravellis/UI/ScrollFillers.h"
#include "engine/scene/RecordRef.h"

namespace Dravellis {

struct SpriteInstrumentPair {
  RECORD(SpriteInstrumentPair, sprite, prefab, lockType)
  std::shared_ptr<Picture> sprite;  // on the strip
  Ref<AntiMicrobeInstrument> prefab;
  ItemLockType lockType = ItemLockType::Unlocked;
};

// Instruments that are offered together.
struct MicrobeTaskStage : SharedRecord {
  RECORD(MicrobeTaskStage, pairs)
  std::vector<SpriteInstrumentPair> pairs;
};

// The child chooses an instrument from a strip, and chases microbes with it: the visit's number for
// each stage that there is. It also ends when none has been there for long.
class MicrobesTaskController : public DentistCabinet::DentistTaskController {
  SCENE(MicrobesTaskController, DentistCabinet::DentistTaskController, m_stages, m_shownPoint,
        m_spawner, m_instrumentHolder, m_showHolderNode, m_hideHolderNode, m_movePanelClip,
        InitTaskStarted)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::Bacteries; }
  DentistCabinet::ChildsMove NextMove() const override;
  void InitTaskStarted();  // starts it, whatever the visit says

  int amountLeft() const { return m_spawner->activeCount(); }
  int requiredAmount() const { return m_requiredMicrobeCount * static_cast<int>(m_stages.size()); }
  int currentlyKilled() const { return m_currentMicrobeCount; }

 private:
  int StartOrder() const override { return -1; }  // its counter asks whether it is completed
  void OnStarted() override;
  void OnTaskStarted() override;
  void OnTaskFinished() override;

  void FillStrip();
  void OpenStrip();
  void OnInstrumentChosen(int index);
  void OnAdvertFailed();
  void CreateInstrument(int index);
  void RemoveInstrument();
  void OnMicrobeKilled();
  Routine FinishWhenIdle();

  std::vector<RecordRef<MicrobeTaskStage>> m_stages;  // one of them fills the strip
  Maybe<CameraSpacePosition> m_shownPoint;
  Ref<MicrobeSpawner> m_spawner;
  Ref<UI::ScrollRectContentFiller> m_instrumentHolder;
  Ref<Doable::DoableNode> m_showHolderNode, m_hideHolderNode;
  std::string m_movePanelClip;

  std::vector<SpriteInstrumentPair> m_offered;
  Ref<AntiMicrobeInstrument> m_instrument;
  int m_currentMicrobeCount = 0, m_requiredMicrobeCount = 0;
  bool m_selected = false;  // an advert for an instrument is on its way
  RoutineHandle m_checkRoutine;
};

}  // namespace Dravellis

namespace Dravellis::DentistCabinet {

// Shows how many microbes are still to be caught.
class MicrobeCountView : public Component {
  SCENE(MicrobeCountView, Component, m_taskController, m_amountText, m_showNode, m_hideNode)

  void OnEnabled() override { Hear(m_taskController->started, {this, &MicrobeCountView::Show}); }
  void OnStarted() override;
  void Show();
  void OnMicrobeKilled();
  void UpdateText();
  void Hide();

  Ref<MicrobesTaskController> m_taskController;
  Ref<Text> m_amountText;
  Ref<Doable::DoableNode> m_showNode, m_hideNode;
};

// Stands for the microbes in a scene that chases them in its own way, and finishes the step itself.
// No room uses it yet.
class MicrobeBlastTaskController : public DentistTaskController {
  SCENE(MicrobeBlastTaskController, DentistTaskController)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::Bacteries; }
};

}  // namespace Dravellis::DentistCabinet
