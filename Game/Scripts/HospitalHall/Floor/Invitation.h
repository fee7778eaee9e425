#pragma once

namespace Tavimor::HospitalHall {

class Patient;

// Asks the child to help, as long as the yellow button of somebody who waits is in view: soon after
// the floor has opened, and again as every task is; each time the hand presses that button. It
// keeps silent while somebody speaks, comes in, is on the way, or is being sent home, while the
// telephone rings, and while the hand shows a way out.
class Invitation : public Component {
  SCENE(Invitation, Component)

 public:
  static bool isComing() { return s_instance && s_instance->_isComing; }

 private:
  void OnCreated() override { s_instance = this; }
  void OnFrame() override;
  static bool SomebodyComes();     // or is being sent home, or eats
  static Ref<Patient> WhoWaits();  // whom the hand shows already, else the nearest to the lift

  static inline Ref<Invitation> s_instance;

  bool _isComing = false;  // in a moment
  float _calm = 0;         // seconds in which it would not have disturbed
  bool _isDue = false;     // the child has been asked, and nothing has come up since
  bool _hasAsked = false;  // aloud
  bool _isSaid = false;    // now
};

}  // namespace Tavimor::HospitalHall
