#pragma once

#include "Game/Scripts/Dravellis/Drag/ReceiveZone2D.h"
#include "Game/Scripts/Dravellis/Utils/UnorderedList.h"
#include "engine/scene/RecordRef.h"

namespace Dravellis {

enum class ToothState { Unset = -1, Empty, Normal, Broken_Root, Broken_End, Black, Yellow, Caries };
enum class GumState { Unset = -1, Normal, Injected, Swollen };

struct ToothStatePair {
  RECORD(ToothStatePair, state, sprite)
  ToothState state = ToothState::Empty;
  std::shared_ptr<Picture> sprite;
};

struct GumStatePair {
  RECORD(GumStatePair, state, sprite)
  GumState state = GumState::Normal;
  std::shared_ptr<Picture> sprite;
};

// How a kind of tooth looks in each state. Offsets are local to the tooth.
class ToothData : public SharedRecord {
 public:
  RECORD(ToothData, m_pairs, m_gumPairs, placeholderOffset, nippersOffset, gumOffset,
         nippersCaptureAngle)

  // None, with a warning, for a state without a picture; a gap needs none.
  std::shared_ptr<Picture> GetToothSprite(ToothState state) const;
  std::shared_ptr<Picture> GetGumSprite(GumState state) const;

  Vec3 placeholderOffset{0};  // where a thing is put on it
  Vec3 nippersOffset{0};      // where the nippers grip it
  Vec3 gumOffset{0};
  float nippersCaptureAngle = 5;

 private:
  std::vector<ToothStatePair> m_pairs;
  std::vector<GumStatePair> m_gumPairs;
};

// One tooth with its gum. Either can be touched by instruments only while something is wrong with
// it; what its zone takes mends the tooth, or numbs the gum.
class PatientTooth : public Component {
  SCENE(PatientTooth, Component, m_data, m_toothRenderer, m_gumRenderer, m_additionalGumRenderer,
        m_toothCollider, m_gumCollider, m_toothZone, m_gumZone, FitCollider)

 public:
  // The old state and the new one, before the picture changes.
  Event<ToothState, ToothState> toothStateChanged;
  Event<GumState, GumState> gumStateChanged;

  void SetToothState(ToothState state);
  void SetGumState(GumState state);
  void GumPulsationEffect();
  void FitCollider();  // to the outline of the picture

  // In the world.
  Vec3 GetPlaceholderPosition() const;
  Vec3 GetNippersPosition() const;
  Vec3 GetGumPosition() const;

  ToothState toothState() const { return m_toothState; }
  GumState gumState() const { return m_gumState; }
  bool isLeft() const { return m_toothRenderer->flipX(); }
  const ToothData& data() const { return *m_data; }
  SpriteRenderer& toothRenderer() const { return *m_toothRenderer; }
  SpriteRenderer& gumRenderer() const { return *m_gumRenderer; }
  PolygonCollider& toothCollider() const { return *m_toothCollider; }
  BoxCollider& gumCollider() const { return *m_gumCollider; }
  ReceiveZone2D& toothZone() const { return *m_toothZone; }
  ReceiveZone2D& gumZone() const { return *m_gumZone; }

 private:
  void OnStarted() override;

  RecordRef<ToothData> m_data;
  Ref<SpriteRenderer> m_toothRenderer, m_gumRenderer;
  Maybe<SceneObject> m_additionalGumRenderer;  // shown once the gum has a picture
  Ref<PolygonCollider> m_toothCollider;
  Ref<BoxCollider> m_gumCollider;
  Ref<ReceiveZone2D> m_toothZone, m_gumZone;
  ToothState m_toothState = ToothState::Unset;
  GumState m_gumState = GumState::Unset;
};

// All teeth of the mouth. A tooth's id is its place in the list, which may have holes.
class TeethLoader : public Component {
  SCENE(TeethLoader, Component, m_defaultToothState, m_teeth)

 public:
  int length() const { return static_cast<int>(m_teeth.size()); }
  PatientTooth& operator[](int id) const { return *m_teeth.at(id); }
  int IndexOf(const PatientTooth& tooth) const;  // -1 if it is none of them

  // Ascending.
  Qova::UnorderedList<int> GetFreeIds() const;  // that no step has marked
  Qova::UnorderedList<int> GetIds(ToothState state) const { return IdsIn({state}); }
  int GetCount(ToothState state) const { return GetIds(state).Count(); }

 private:
  void OnEnabled() override;
  Qova::UnorderedList<int> IdsIn(std::initializer_list<ToothState> states) const;

  ToothState m_defaultToothState = ToothState::Normal;
  std::vector<Ref<PatientTooth>> m_teeth;
};

}  // namespace Dravellis
