#include "Game/Scripts/DentistCabinet/Tasks/Cleaning.h"

#include "Game/Scripts/Extensions/Extensions.h"

namespace Dravellis::DentistCabinet {

namespace {

// So many of them, by chance; all if there are not enough.
template <class T>
std::vector<T> SomeOf(const std::vector<T>& all, int count) {
  std::vector<T> some = Extensions::Shuffle(all);
  some.resize(std::clamp<int>(count, 0, std::ssize(all)));
  return some;
}

}  // namespace

// --- YellowTeethController ---

void YellowTeethController::OnStarted() {
  TeethTaskController::OnStarted();
  if (isCompleted()) return;
  m_instrument =
      CopyInactive(m_prefab->object(), &m_instrumentHolderSpace->object()).Get<Toothbrush>();
  m_instrument->picked += {this, &YellowTeethController::OnBrushPicked};
  m_instrument->released += {this, &YellowTeethController::HintLater};
  m_requiredTeethCount = m_activeTeeth.Count();
}

void YellowTeethController::OnTaskStarted() {
  TeethTaskController::OnTaskStarted();
  HandOver(*m_instrument, *m_instrumentHolderSpace);
  ShowHolder();
  RunNode(m_showBarNode);
  if (m_bar) m_bar->SetValue(0);
  Toothbrush::Brushed += {this, &YellowTeethController::OnBrushed};
}

void YellowTeethController::OnBrushPicked() {
  m_instrument->picked -= {this, &YellowTeethController::OnBrushPicked};
  HideHolder();
  HintLater();
}

void YellowTeethController::HintLater() {
  m_hint.Clear();
  m_hint.ShowAfter(m_helperDelay, {this, &YellowTeethController::MarkTeeth});
}

void YellowTeethController::MarkTeeth() {
  for (const int id : m_activeTeeth) {
    m_focusIndicies[id] = Hint::Markers().Focus(ToothWith(id).GetPlaceholderPosition());
  }
}

void YellowTeethController::OnBrushed(PatientTooth&, float amount) {
  _progress += amount / m_requiredTeethCount;
  if (m_bar) m_bar->SetValue(_progress);
  m_hint.Clear();
}

void YellowTeethController::OnToothRemovedFromList(PatientTooth& tooth) {
  if (const auto marker = m_focusIndicies.extract(m_loader->IndexOf(tooth))) {
    Hint::Markers().Unfocus(marker.mapped());
  }
}

ChildsMove YellowTeethController::NextMove() const {
  return Bring(*m_instrument, ToothWith(m_activeTeeth[0]));
}

void YellowTeethController::OnTaskFinished() {
  TeethTaskController::OnTaskFinished();
  m_instrument->returnBackWhenReleased = true;
  TakeBack(*m_instrument, RealSeconds(1));
  RunNode(m_hideBarNode, m_showBarNode);
  m_hint.Cancel();
  Toothbrush::Brushed -= {this, &YellowTeethController::OnBrushed};
}

// --- GarbageTaskController ---

void GarbageTaskController::OnStarted() {
  for (const auto& bit : SomeOf(HideAllBits(), CountInVisit(m_defaultAmount))) {
    if (bit->bindedTooth() && bit->bindedTooth()->toothState() == ToothState::Broken_Root) continue;
    bit->removed += {this, &GarbageTaskController::OnBitRemoved};
    bit->object().SetActive(true);
    m_activeItems.push_back(bit);
  }
  if (m_activeItems.empty()) return Skip();
  m_instrument = MakeInstrument(m_key, m_prefab, m_instrumentHolderSpace->object());
}

std::vector<Ref<GarbageItem>> GarbageTaskController::HideAllBits() const {
  std::vector<Ref<GarbageItem>> bits;
  for (size_t i = 0; i < m_garbageItems.size(); ++i) {
    if (const auto& bit = m_garbageItems[i]) {
      bit->Disable();
      bits.push_back(bit);
    } else {
      LogWarning("Empty garbage item with index '", i,
                 "'. Remove it or fill with approproate reference.");
    }
  }
  return bits;
}

void GarbageTaskController::OnTaskStarted() {
  DentistTaskController::OnTaskStarted();
  RunNode(m_showHolderNode, m_hideHolderNode);
  m_instrument->picked += {this, &GarbageTaskController::OnProbePicked};
  m_instrument->released += {this, &GarbageTaskController::HintLater};
  HandOver(*m_instrument, *m_instrumentHolderSpace);
  HintLater();
}

void GarbageTaskController::OnProbePicked() {
  RunNode(m_hideHolderNode, m_showHolderNode);
  m_hint.Clear();
}

void GarbageTaskController::HintLater() {
  m_hint.ShowAfter(m_helperDelay, {this, &GarbageTaskController::MarkBits});
}

void GarbageTaskController::MarkBits() {
  Hint::Markers().UnfocusAll();
  for (const auto& bit : m_activeItems)
    Hint::Markers().Focus(bit->transform().position(), Vec3(0.75f));
}

void GarbageTaskController::OnBitRemoved() {
  std::erase_if(m_activeItems, [](const auto& bit) { return bit->isFinished(); });
  Hint::Markers().UnfocusAll();
  if (!m_activeItems.empty()) return;
  PlayParticles(m_completeParticles);
  After(Seconds(1), {this, [this] { FinishTask(); }});
}

ChildsMove GarbageTaskController::NextMove() const {
  return Bring(*m_instrument, FirstUnfinished(m_activeItems));
}

void GarbageTaskController::OnTaskFinished() {
  DentistTaskController::OnTaskFinished();
  m_instrument->released -= {this, &GarbageTaskController::HintLater};
  TakeBack(*m_instrument, Seconds(1));
  m_hint.Clear();
}

// --- SmellInMouthController ---

void SmellInMouthController::OnStarted() {
  m_count = CountInVisit(m_defaultCount);
  for (const Vec2 spot : SomeOf(m_spawnPositions, m_count)) {
    const auto cloud = CopyInactive(m_zonePrefab->object(), &object()).Get<SprayZone>();
    cloud->transform().SetLocalPosition(WithZ(spot));
    cloud->finished += {this, &SmellInMouthController::OnCloudFinished};
    m_zoneInstances.push_back(cloud);
  }
  if (m_zoneInstances.empty()) return Skip();
  m_instrument = MakeInstrument(m_key, m_prefab, m_instrumentHolderSpace->object());
  m_instrument->picked += {this, &SmellInMouthController::OnSprayPicked};
  m_instrument->released += {this, [this] { m_hint.Clear(); }};
  SprayZone::Sprayed += {this, &SmellInMouthController::OnSprayed};
}

void SmellInMouthController::OnTaskStarted() {
  DentistTaskController::OnTaskStarted();
  RunNode(m_showHolderNode, m_hideHolderNode);
  for (const auto& cloud : m_zoneInstances) cloud->object().SetActive(true);
  HandOver(*m_instrument, *m_instrumentHolderSpace);
  RunNode(m_showBarNode);
  m_bar->SetValue(0);
}

void SmellInMouthController::OnSprayPicked() {
  RunNode(m_hideHolderNode, m_showHolderNode);
  m_hint.ShowAfter(m_helperDelay, {this, &SmellInMouthController::MarkClouds});
}

void SmellInMouthController::MarkClouds() {
  for (const auto& cloud : m_zoneInstances) {
    if (cloud->enabled() && !cloud->isFinished()) Hint::Markers().Focus(cloud->transform());
  }
}

void SmellInMouthController::OnSprayed(SprayZone& cloud, float share) {
  if (std::ranges::count(m_zoneInstances, Ref(cloud)) == 0) return;
  Hint::Markers().UnfocusAll();
  _progress += share / m_count;
  m_bar->SetValue(_progress);
}

void SmellInMouthController::OnCloudFinished() {
  std::erase_if(m_zoneInstances,
                [](const auto& cloud) { return !cloud || cloud->object().destroyed(); });
  if (m_zoneInstances.empty()) FinishTask();
}

ChildsMove SmellInMouthController::NextMove() const {
  return Bring(*m_instrument, FirstUnfinished(m_zoneInstances));
}

void SmellInMouthController::OnTaskFinished() {
  DentistTaskController::OnTaskFinished();
  TakeBack(*m_instrument, Seconds(1));
  RunNode(m_hideBarNode, m_showBarNode);
}

// --- SalivaController ---

void SalivaController::SalivaControllerEntry::SetDelegate(
    std::optional<Action<ReceivableItem&>> handler) {
  if (m_delegate) m_zone->itemReceived -= *m_delegate;
  m_delegate = std::move(handler);
  if (m_delegate) m_zone->itemReceived += *m_delegate;
}

int SalivaController::ChooseZone() const {
  const int zones = std::ssize(m_zones);
  if (!DentistTask::Selected()) return std::min(m_defaultCollectIndex, zones - 1);
  return IsInVisit() && zones > 0 ? Random::Range(0, zones) : -1;
}

void SalivaController::OnStarted() {
  m_currentIndex = ChooseZone();
  m_salivaTube = MakeInstrument(m_key, m_prefab, m_tubeHolderSpace->object());
  for (int i = 0; i < std::ssize(m_zones); ++i) {
    m_zones[i]->object().SetActive(i == m_currentIndex);
    m_zones[i]->SetItem(0, m_salivaTube->GetInChildren<ReceivableItem>(Inactive::Include));
  }
  if (m_currentIndex < 0) return Skip();
  RunNode(m_showNode);
  for (const auto& zone : m_zones) zone->itemReceived += {this, &SalivaController::OnTubeReceived};
}

void SalivaController::OnTaskStarted() {
  m_salivaTube->picked += {this, &SalivaController::OnTubePicked};
  m_salivaTube->released += {this, &SalivaController::EndHint};
  RunNode(m_showHolderNode, m_hideHolderNode);
  for (const auto& zone : m_zones) zone->object().SetActive(true);
  HandOver(*m_salivaTube, *m_tubeHolderSpace);
  DentistTaskController::OnTaskStarted();
}

void SalivaController::OnTubePicked() {
  const auto mark = [this] {
    m_focusIndex = Hint::Markers().Focus(m_zones[m_currentIndex]->transform().position(), Vec3(2));
  };
  m_hint.ShowAfter(m_helperDelay, {this, mark});
}

void SalivaController::EndHint() {
  m_hint.Cancel();
  Hint::Markers().Unfocus(std::exchange(m_focusIndex, -1));
}

void SalivaController::OnTubeReceived() {
  if (!isActive()) return;
  m_sound = PlayEffect(m_clip);
  RunNode(m_hideNode, m_showNode);
  RunNode(m_hideHolderNode, m_showHolderNode);
  EndHint();
  FinishTask();
}

ChildsMove SalivaController::NextMove() const {
  return Bring(*m_salivaTube, m_zones[m_currentIndex]);
}

void SalivaController::OnTaskFinished() {
  m_salivaTube->picked -= {this, &SalivaController::OnTubePicked};
  m_salivaTube->released -= {this, &SalivaController::EndHint};
  m_salivaTube->collider()->SetEnabled(false);
  DentistTaskController::OnTaskFinished();
}

void SalivaController::HideSalivaTube() {
  Transform& tube = m_salivaTube->transform();
  tube.SetParent(m_tubeHolderSpace->transform());  // the mouth that held it will close
  LocalMoveTo(tube, Vec3(0), 0.5f).Eased(Ease::Linear);
  LocalTurnTo(tube, 0, 0.5f).Eased(Ease::Linear);  // else it reaches into view
}

}  // namespace Dravellis::DentistCabinet
