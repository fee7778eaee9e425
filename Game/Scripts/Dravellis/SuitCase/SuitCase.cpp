/*
 * Runs the suitcase scene from the chosen task to the packed case. SkinController takes the task,
 * hands out buttons and has SuitCaseController lay a shadow per instrument. A pressed button then
 * fills the panel, and a pressed view stores the look and points to the next instrument without
 * one. The completed button starts the packing and raises OnCompleteSuitCase, which brings
 * SkinController to Finish. Both classes read the same item pairs, which tie a step's type to its
 * database key, and the shadows must exist before the packing, since Pack finds its slots through
 * them.
 */
#include "Game/Scripts/Dravellis/SuitCase/SuitCase.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/Glue/SceneGlue.h"

namespace Dravellis::SuitCaseCollect {

void SuitCaseController::OnCreated() {
  // The button comes after 5 seconds, whether or not looks have been chosen.
  After(Seconds(5), {this, [this] { _showCompletedButton->Do(); }});
}

void SuitCaseController::OnEnabled() {
  Hear(_completedButton->OnClick, {this, &SuitCaseController::CompleteSuitCase});
}

bool SuitCaseController::Contains(DentistTaskType type) const {
  return std::ranges::count(_skinController->ItemPairs(), type, &ItemControllerPair::taskType) > 0;
}

std::string SuitCaseController::GetKeyByType(DentistTaskType type) const {
  const auto& pairs = _skinController->ItemPairs();
  const auto pair = std::ranges::find(pairs, type, &ItemControllerPair::taskType);
  return pair == pairs.end() ? "" : pair->key;
}

float SuitCaseController::GetScaleByKey(const std::string& key) const {
  const auto& pairs = _skinController->ItemPairs();
  const auto pair = std::ranges::find(pairs, key, &ItemControllerPair::key);
  return pair == pairs.end() ? 1 : pair->scale;
}

// Shadows follow the order of the task's steps, and a type that occurs twice gets two. The count
// goes on past the last slot, so that the error can name the number needed: 5 instruments for 4
// slots give 4 shadows and "4 < 5".
void SuitCaseController::CreateSkinsShadow(const DentistTask& task) {
  int count = 0;
  for (int row = 0; row < task.taskCount(); ++row) {
    const DentistTaskType type = task.GetTask(row).type;
    if (Contains(type)) ++count;
    const std::string key = GetKeyByType(type);
    if (!key.empty() && m_caseInstrumentTypes.size() < m_casePositions.size()) AddShadow(type, key);
  }
  if (count <= std::ssize(m_casePositions)) return;
  LogError("There is not enough positions for all skins (", m_casePositions.size(), " < ", count,
           ") in 'm_casePositions' array.\n",
           "Expand it, otherwise some instrument skin selections will be skipped.");
}

void SuitCaseController::AddShadow(DentistTaskType type, const std::string& key) {
  // The number of shadows so far is the index of the next slot. The type must be pushed once per
  // shadow and after this line, because Pack relies on type i belonging to slot i.
  const TransformParams& slot = m_casePositions[m_caseInstrumentTypes.size()];
  SceneObject& shadow = SceneObject::Make(Join("Shadow ", m_caseInstrumentTypes.size()), &object());
  m_caseInstrumentTypes.push_back(type);
  auto& sprite = shadow.Add<SpriteRenderer>();
  m_shadowOrderParams.Fill(sprite);
  sprite.SetPicture(LookOf(key, 0));
  sprite.SetColour(m_shadowColor);
  // A slot scale of 2 and a pair scale of 0.5 give a shadow of scale 1; a slot without a scale
  // counts as 1.
  _caseLocalScale = slot.scale.value_or(Vec3(1)) * GetScaleByKey(key);
  TransformParams{slot.position, slot.rotation, _caseLocalScale}.Fill(shadow.transform(),
                                                                      Relative::Self);
}

void SuitCaseController::CompleteSuitCase() {
  // The button and the scene can both call this; a second call would start another packing over
  // the first.
  if (std::exchange(m_completed, true)) return;
  _showCompletedButton->Cancel();
  if (_hideCompletedButton) _hideCompletedButton->Do();
  StartRoutine(PackingCase());
  OnCompleteSuitCase();
}

Routine SuitCaseController::PackingCase() {
  // The shortest of the three lists sets the limit, so each index below exists in all of them. The
  // loop runs backwards: 3 items go as 2, 1, 0, half a second apart.
  size_t i = std::min({m_caseInstrumentTypes.size(), m_skinButtons.size(), m_itemPositions.size()});
  while (i-- > 0) {
    Pack(*m_skinButtons[i], m_itemPositions[i]);
    co_yield Seconds(0.5f);
  }
}

void SuitCaseController::Pack(const SkinButton& button, const TransformParams& start) {
  // The slot is looked up by type, because buttons follow the order of the item pairs and shadows
  // that of the task. An instrument without a shadow stays where it is.
  const auto place = std::ranges::find(m_caseInstrumentTypes, button.Type());
  if (place == m_caseInstrumentTypes.end()) return;
  const TransformParams& slot = m_casePositions[place - m_caseInstrumentTypes.begin()];
  const auto sized = [&](const TransformParams& pose) {
    return pose.scale.value_or(Vec3(1)) * _caseLocalScale.x;
  };
  Transform& instrument = button.SpriteTransform();
  // Without a parent the local pose is the world pose, so the start and the slot are measured from
  // the same origin.
  instrument.SetParent(nullptr);
  TransformParams{start.position, start.rotation, sized(start)}.Fill(instrument, Relative::Self);
  MoveTo(instrument, slot.position.value_or(Vec3(0)), m_animationTime);
  if (slot.rotation) TurnTo(instrument, *slot.rotation, m_animationTime);
  ScaleTo(instrument, sized(slot), m_animationTime);
}

// --- SkinController ---

void SkinController::OnEnabled() {
  Hear(SkinButton::OnClickSkinButton, {this, &SkinController::OnClickSkinButton});
  Hear(SkinView::clicked, {this, &SkinController::OnClickSkinView});
  Hear(m_caseController->OnCompleteSuitCase, {this, &SkinController::Finish});
}

void SkinController::OnStarted() {
  if (!ItemDatabase::GetInstance()) {
    return LogError(
        "Some dummy deleted or forgot to create ItemDatabase and build/released the game. Revert "
        "changes in commit or fill database.");
  }
  // With this off, something else has to call GenerateSkinsEnv, or no button is set up.
  if (!m_startOnAwake) return;
  const auto selected = DentistTask::Selected();
  GenerateSkinsEnv(selected ? selected : m_defaultTask);
}

void SkinController::OnDestroyed() {
  if (!m_packed) DentistTask::Forget(m_currentTask);
}

void SkinController::GenerateSkinsEnv(std::shared_ptr<DentistTask> task) {
  // A set task marks the scene as built. A null task is refused without being kept, so a later
  // call can still succeed.
  if (m_currentTask) {
    return LogError(
        "Attempt to call method while animated sequence started. Probably m_startOnAwake checkbox "
        "is enabled?");
  }
  if (!task) return LogWarning("Attempt to assign null to current task and start sequence.");
  m_currentTask = std::move(task);
  size_t used = 0;
  for (const ItemControllerPair& pair : m_itemPairs) {
    // Pairs that the task lacks use up no button: with pairs A, B, C and a task of A and C, button
    // 0 gets A and button 1 gets C. Once the buttons run out, the remaining pairs are passed over.
    if (!m_currentTask->HasTask(pair.taskType) || used == _skinButtons.size()) continue;
    SkinButton& button = *_skinButtons[used++];
    button.object().SetActive(true);
    button.Init(LookOf(pair.key, 0), pair.taskType);
  }
  m_caseController->CreateSkinsShadow(*m_currentTask);
}

void SkinController::OnClickSkinButton(DentistTaskType type) {
  // The type stays current after a look is picked, so the panel returns for the same instrument
  // only after another one was asked for. Before the first press it is empty and equals no type.
  if (!m_skinspanel->live() || type == m_currentTaskType) return;
  if (!m_skinspanel->IsActivePanel()) return Tavimor::TouchAnswers::Use();  // in silence
  m_currentTaskType = type;
  if (const auto button = CurrentButton()) Tavimor::Cheer(button->transform(), 1.1f);
  m_skinspanel->ChangeSkins(m_caseController->GetKeyByType(type));
  itemsStartedShowing();
}

Ref<SkinButton> SkinController::CurrentButton() const {
  const auto button = std::ranges::find_if(
      _skinButtons, [&](const auto& each) { return each->Type() == m_currentTaskType; });
  return button == _skinButtons.end() ? nullptr : *button;
}

void SkinController::OnClickSkinView(int index) {
  if (const auto button = CurrentButton()) {
    // A found button implies that m_currentTaskType has a value, since an empty one matches no
    // button.
    const std::string key = m_caseController->GetKeyByType(*m_currentTaskType);
    const auto look = LookOf(key, index);
    button->SetSprite(look, index);
    ItemDatabase::Choose(key, look);
  }
  m_skinspanel->Hide();
  itemsStartedHiding();
  // The search starts from the first button each time, so skipped instruments are prompted in
  // button order. Once all have a look, each further pick raises allChosen again.
  const auto next = std::ranges::find_if(_skinButtons, [this](const auto& each) {
    return each->live() && !ItemDatabase::Chosen(m_caseController->GetKeyByType(each->Type()));
  });
  if (next == _skinButtons.end()) return allChosen();
  (*next)->Get<Tavimor::ShowPromptHelper>()->ShowPrompt();
}

void SkinController::Finish() {
  // OnDestroyed reads this flag; without it the task would be forgotten although the case was
  // packed.
  m_packed = true;
  m_skinspanel->Hide();
  m_skinspanel->object().SetActive(false);
  // Written as i + 1 because size() - 1 would wrap round to a huge number for an empty list. Of 4
  // buttons, 0 to 2 are hidden.
  for (size_t i = 0; i + 1 < _skinButtons.size(); ++i) _skinButtons[i]->Hide();
  finished();
}

// --- SkinControllerSounds ---

void SkinControllerSounds::OnEnabled() {
  if (!m_controller) return;
  const auto playAt = [this](Event<>& event, const Ref<Doable::DoableNode>& node) {
    // A node left unset in the scene is skipped, and its event simply makes no sound here.
    if (node) Hear(event, {node.get(), &Doable::DoableNode::Do});
  };
  playAt(m_controller->itemsStartedShowing, m_itemsShowingNode);
  playAt(m_controller->itemsStartedHiding, m_itemsHidingNode);
  playAt(m_controller->itemsShown, m_itemsShownNode);
  playAt(m_controller->itemsHidden, m_itemsHiddenNode);
  playAt(m_controller->finished, m_finishedNode);
}

}  // namespace Dravellis::SuitCaseCollect
