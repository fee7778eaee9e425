#pragma once

namespace Tavimor::HospitalHall {

// Asks the child to help, as long as the yellow button of somebody who waits is in view: soon after
// the floor has opened, and again as every task is. It keeps silent while somebody speaks, comes
// in, is on the way, or is being sent home, and while the hand shows a way out.
class Invitation : public Component {
  SCENE(Invitation, Component)

 private:
  void OnFrame() override;
  static bool SomebodyWaits();

  float _calm = 0;         // seconds in which it would not have disturbed
  bool _isDue = false;     // the child has been asked, and nothing has come up since
  bool _hasAsked = false;  // aloud
};

}  // namespace Tavimor::HospitalHall
