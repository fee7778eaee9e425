#pragma once

#include "tests/support/RoomPlay.h"

namespace Tavimor {

// A child who watches the hand and then does just what that has done, a little off. It is trouble
// if the hand presses where nothing takes the finger, shows a way again that has been copied, or
// shows a way in pieces.
class HandPlay : public RoomPlay {
 public:
  using RoomPlay::RoomPlay;

  void DoAsTheHandDoes();  // waits for it, and copies one gesture
  // The same until `done`. Whenever no hand comes, the next of the steps is taken in its place.
  // HANDS_PICTURES in the environment names a folder for pictures of both ends of each gesture.
  void FollowTheHand(const std::function<bool()>& done,
                     const std::vector<std::function<void(RoomPlay&)>>& withoutHand = {});
  // Whenever no hand comes, the child helps itself, if it can.
  void FollowTheHand(const std::function<bool()>& done, const std::function<bool()>& helpItself);

 protected:
  // True if the child has done something else with what the hand presses on, and so looks again.
  virtual bool Meddles(SceneObject&) { return false; }

 private:
  void Copy(const Gesture& gesture);
  void Picture(const char* moment) override;

  int _copied = 0;
  Gesture _last;
  Ref<SceneObject> _lastTaken;  // the next thing may well go the same way
};

}  // namespace Tavimor
