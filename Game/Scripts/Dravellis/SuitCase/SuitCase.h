#pragma once

#include "Game/Scripts/Dravellis/SuitCase/Skins.h"
#include "Game/Scripts/Dravellis/Tasks/Controllers.h"
#include "engine/interface/Controls.h"
#include "engine/scene/RecordRef.h"

// The child dresses the instruments for the coming visit, and packs them.
namespace Dravellis::SuitCaseCollect {

// The instrument of one kind of step.
struct ItemControllerPair {
  RECORD(ItemControllerPair, taskType, key, scale)

  DentistTaskType taskType = DentistTaskType::BrokenTeeth;
  std::string key;  // in the ItemDatabase
  float scale = 1;  // of its shadow
};

class SkinController;

// The open case, with a shadow for each instrument that belongs into it.
class SuitCaseController : public Component {
  SCENE(SuitCaseController, Component, OnCompleteSuitCase, _showCompletedButton,
        _hideCompletedButton, _completedButton, _skinController, m_casePositions, m_itemPositions,
        m_skinButtons, m_animationTime, m_shadowOrderParams, m_shadowColor, CompleteSuitCase)

 public:
  Event<> OnCompleteSuitCase;  // the packing begins

  void CreateSkinsShadow(const DentistTask& task);
  void CompleteSuitCase();

  bool Contains(DentistTaskType type) const;
  std::string GetKeyByType(DentistTaskType type) const;  // empty for a step without an instrument
  float GetScaleByKey(const std::string& key) const;

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void AddShadow(DentistTaskType type, const std::string& key);
  Routine PackingCase();
  void Pack(const SkinButton& button, const TransformParams& start);

  Ref<Doable::DoableNode> _showCompletedButton, _hideCompletedButton;
  Ref<Button> _completedButton;
  Ref<SkinController> _skinController;
  std::vector<TransformParams> m_casePositions;  // the slots; the case lies at the world's origin
  std::vector<TransformParams> m_itemPositions;  // from where each button's picture flies
  std::vector<Ref<SkinButton>> m_skinButtons;
  float m_animationTime = 0.5f;
  SortingOrderParams m_shadowOrderParams;
  Colour m_shadowColor;

  std::vector<DentistTaskType> m_caseInstrumentTypes;  // of each shadow
  Vec3 _caseLocalScale{1};                             // of the last one
  bool m_completed = false;
};

// Gives each instrument of the visit a button, and keeps the looks that are chosen for the cabinet.
// They begin with the first ones. The visit is given up if the child leaves without packing.
class SkinController : public BaseSceneController {
  SCENE(SkinController, BaseSceneController, m_itemPairs, m_startOnAwake, m_defaultTask,
        m_skinspanel, m_caseController, _skinButtons, itemsShown, itemsStartedShowing, itemsHidden,
        itemsStartedHiding, allChosen, finished, GenerateSkinsEnv)

 public:
  Event<> itemsStartedShowing, itemsStartedHiding;  // looks are asked for; one is chosen
  Event<> itemsShown, itemsHidden;                  // for scenes to raise
  Event<> allChosen;                                // each instrument has been given its look
  Event<> finished;                                 // the packing begins

  const std::vector<ItemControllerPair>& ItemPairs() const { return m_itemPairs; }

  void GenerateSkinsEnv(std::shared_ptr<DentistTask> task);  // once
  void OnClickSkinButton(DentistTaskType type);
  void OnClickSkinView(int index);
  void Finish();

 private:
  void OnCreated() override { ItemDatabase::ForgetChosen(); }
  void OnEnabled() override;
  void OnStarted() override;
  void OnDestroyed() override;
  Ref<SkinButton> CurrentButton() const;  // whose looks are asked for

  std::vector<ItemControllerPair> m_itemPairs;  // in the order of the buttons
  bool m_startOnAwake = true;
  std::shared_ptr<DentistTask> m_defaultTask;
  Ref<InstrumentsSkinsPanel> m_skinspanel;
  Ref<SuitCaseController> m_caseController;
  std::vector<Ref<SkinButton>> _skinButtons;  // the last one is a spare, which is never sent away

  RecordRef<DentistTask> m_currentTask;
  std::optional<DentistTaskType> m_currentTaskType;  // whose looks the panel has
  bool m_packed = false;
};

// Sounds for the events of a SkinController.
class SkinControllerSounds : public Component {
  SCENE(SkinControllerSounds, Component, m_controller, m_itemsShowingNode, m_itemsHidingNode,
        m_itemsShownNode, m_itemsHiddenNode, m_finishedNode)

  void OnEnabled() override;

  Ref<SkinController> m_controller;
  Maybe<Doable::DoableNode> m_itemsShowingNode, m_itemsHidingNode, m_itemsShownNode,
      m_itemsHiddenNode, m_finishedNode;
};

}  // namespace Dravellis::SuitCaseCollect
