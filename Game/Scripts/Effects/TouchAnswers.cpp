#include "Game/Scripts/Effects/TouchAnswers.h"

#include "Game/Scripts/Effects/Wiggle.h"
#include "audio/AudioController.h"

namespace Tavimor {

namespace {

constexpr float kSolid = 0.5f;       // a thinner veil or shadow is seen through
constexpr Vec2 kLargestThing{7, 5};  // what is larger is a place, and stands still

// The topmost picture there.
Ref<SceneObject> SeenAt(Vec2 point) {
  std::vector<std::pair<DrawingRank, Ref<SpriteRenderer>>> there;
  for (const auto& sprite : FindAllInScenes<SpriteRenderer>()) {
    if (!sprite->live() || !sprite->bounds().Contains(point)) continue;
    there.emplace_back(DrawingRank(sprite->object()), sprite);
  }
  std::ranges::sort(there, std::greater(), [](const auto& each) { return each.first; });
  for (const auto& [_, sprite] : there) {
    const float solid = sprite->colour().a * sprite->tint().a * sprite->AlphaAt(point);
    if (solid >= kSolid) return sprite->object();
  }
  return nullptr;
}

bool IsGrip(const Component* part) {
  return dynamic_cast<const IPointerDown*>(part) || dynamic_cast<const IPointerClick*>(part) ||
         dynamic_cast<const IDrag*>(part);
}

bool IsThing(const SceneObject& object) {
  const auto pictures = object.GetAllInChildren<SpriteRenderer>();
  if (pictures.empty()) return false;
  return std::ranges::all_of(pictures, [](const auto& picture) {
    const Vec2 size = picture->bounds().size();
    return size.x <= kLargestThing.x && size.y <= kLargestThing.y;
  });
}

void Refuse(SceneObject& thing) {
  if (!thing.activeInScene() || !IsThing(thing)) return;
  AudioController::PlaySound("NotNow");
  Wiggle::Start(thing);
}

// A step of the room has taken the tap, and may have had no use for it.
void AnswerFor(SceneObject& taker) {
  const bool heard = AudioController::GetGroup(StreamGroup::FX)->IsSoundPlayingAny();
  if (!heard && !IsTweening(taker.transform())) Refuse(taker);
}

}  // namespace

void TouchAnswers::Answer(const PointerEvent& finger) {
  if (finger.taken) {
    if (finger.pressedBy) AnswerFor(*finger.pressedBy);
    return;
  }
  const auto seen = SeenAt(finger.world());
  for (SceneObject* at = seen.get(); at; at = at->parent()) {
    if (const auto answer = at->Get<IAnswersTouch>()) return answer->AnswerTouch();
    if (std::ranges::any_of(at->components(), IsGrip)) return Refuse(*at);
  }
}

}  // namespace Tavimor
