#include "Game/Scripts/Dravellis/Patient/PatientTooth.h"

#include "Game/Scripts/Dravellis/Extensions.h"

namespace Dravellis {

namespace {

template <class Pair, class State>
std::shared_ptr<Picture> PictureFor(const std::vector<Pair>& pairs, State state,
                                    const std::string& owner, bool needed) {
  const auto pair = std::ranges::find(pairs, state, &Pair::state);
  if (pair != pairs.end()) return pair->sprite;
  if (needed) {
    LogWarning("Probably missed adding tooth state pair for state ", EnumName(state), " on ", owner,
               "?");
  }
  return nullptr;
}

// The outermost visible point in each of some directions from the middle, 0..1 in the picture.
std::vector<Vec2> OutlineOf(const Picture& picture) {
  constexpr int kDirections = 16;
  std::vector<Vec2> outline;
  for (int i = 0; i < kDirections; ++i) {
    const Vec2 edge = Vector2Extensions::NormalizeBox(Turned({1, 0}, 360.0f * i / kDirections));
    float reach = 0.5f;
    while (reach > 0.05f && picture.AlphaAt(0.5f + edge * reach) == 0) reach -= 0.02f;
    outline.push_back(0.5f + edge * reach);
  }
  return outline;
}

}  // namespace

std::shared_ptr<Picture> ToothData::GetToothSprite(ToothState state) const {
  return PictureFor(m_pairs, state, name(), state != ToothState::Empty);
}

std::shared_ptr<Picture> ToothData::GetGumSprite(GumState state) const {
  return PictureFor(m_gumPairs, state, name(), true);
}

// --- PatientTooth ---

void PatientTooth::OnStarted() {
  m_toothZone->itemReceived +=
      {this, [this](ReceivableItem&) { SetToothState(ToothState::Normal); }};
  m_gumZone->itemReceived += {this, [this](ReceivableItem&) { SetGumState(GumState::Injected); }};
}

void PatientTooth::SetToothState(ToothState state) {
  if (state == m_toothState) return;
  toothStateChanged(std::exchange(m_toothState, state), state);
  m_toothRenderer->SetPicture(m_data->GetToothSprite(m_toothState));
  m_toothCollider->SetEnabled(m_toothState != ToothState::Normal);
}

void PatientTooth::SetGumState(GumState state) {
  if (state == m_gumState) return;
  gumStateChanged(std::exchange(m_gumState, state), state);
  m_gumRenderer->SetPicture(m_data->GetGumSprite(m_gumState));
  if (m_gumRenderer->picture() && m_additionalGumRenderer) m_additionalGumRenderer->SetActive(true);
  m_gumCollider->SetEnabled(m_gumState != GumState::Normal);
}

void PatientTooth::GumPulsationEffect() {
  const auto pulse = [this] {
    PunchScale(m_gumRenderer->transform(), {0.25f, 0.25f, 0}, 0.65f).Eased(Ease::Linear);
  };
  After(RealSeconds(Random::Range(0.0f, 1.2f)), {this, pulse});
}

void PatientTooth::FitCollider() {
  if (!m_toothCollider) return LogError(Describe(), ": Collider is not assigned!");
  if (!m_toothRenderer) return LogError(Describe(), ": Renderer is not assigned!");
  const auto& picture = m_toothRenderer->picture();
  if (!picture) return LogError(Describe(), ": Sprite is not assigned!");

  const Vec2 size = picture->size() / kPictureUnits * Vec2(isLeft() ? -1 : 1, 1);
  std::vector<Vec2> points = OutlineOf(*picture);
  for (Vec2& point : points) point = (point - m_toothRenderer->pivot()) * size;
  m_toothCollider->SetPoints(std::move(points));
}

Vec3 PatientTooth::GetPlaceholderPosition() const {
  if (!m_data) return Vec3(0);
  return transform().ToWorld(m_data->placeholderOffset * Vec3(isLeft() ? -1 : 1, 1, 1));
}

Vec3 PatientTooth::GetNippersPosition() const {
  return m_data ? transform().ToWorld(m_data->nippersOffset) : Vec3(0);
}

Vec3 PatientTooth::GetGumPosition() const {
  if (!m_data) return Vec3(0);
  return m_gumRenderer->transform().position() + m_data->gumOffset * Vec3(isLeft() ? 1 : -1, 1, 0);
}

// --- TeethLoader ---

void TeethLoader::OnEnabled() {
  for (const int id : GetIds(ToothState::Unset)) m_teeth[id]->SetToothState(m_defaultToothState);
}

int TeethLoader::IndexOf(const PatientTooth& tooth) const {
  const auto at = std::ranges::find(m_teeth, &tooth, &Ref<PatientTooth>::get);
  return at == m_teeth.end() ? -1 : static_cast<int>(at - m_teeth.begin());
}

Qova::UnorderedList<int> TeethLoader::GetFreeIds() const {
  return IdsIn({ToothState::Unset, ToothState::Empty, ToothState::Normal});
}

Qova::UnorderedList<int> TeethLoader::IdsIn(std::initializer_list<ToothState> states) const {
  Qova::UnorderedList<int> ids;
  for (int id = 0; id < length(); ++id) {
    if (m_teeth[id] && std::ranges::count(states, m_teeth[id]->toothState()) > 0) ids.Add(id);
  }
  return ids;
}

}  // namespace Dravellis
