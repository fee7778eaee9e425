#pragma once

namespace Tavimor::HospitalHall {

class Patient;

// Asks the child to help, as long as the yellow button of somebody who waits is in view: soon after
// the floor has opened, and twice again if nothing is touched; each time the hand presses that
// button. Who has found it or the doors by itself some times is asked only if it does nothing for
// long. If the child has scrolled away from all who wait, the view comes back to one of them then.
class Invitation : public Component {
  SCENE(Invitation, Component)

 public:
  // The child has pressed a yellow button, or by itself has sent somebody through a door.
  static void Accept(bool byItself = false);
  // Whom the hand shows next: the nearest to the lift, where whoever is in the tutorial stands; who
  // only wants to play if nobody is ill.
  static Ref<Patient> WhoIsNext(const Box& view);

 private:
  void OnCreated() override { s_instance = this; }
  void OnFrame() override;
  bool MustSpeak() const;
  void PointAt(const Patient& patient);
  void StopPointing();
  void BringIntoView();
  static Ref<Patient> WhoWaits(const Box& view);  // the same; none while somebody comes or eats

  static inline Ref<Invitation> s_instance;

  int _times = 0;     // that it has asked aloud; after a touch it is as if it had done so once
  float _ago = 0;     // seconds since then
  float _waited = 0;  // seconds for which there has been somebody to help
};

}  // namespace Tavimor::HospitalHall
