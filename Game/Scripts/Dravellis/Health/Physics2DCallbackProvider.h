#pragma once

#include "engine/physics/Physics.h"

namespace Dravellis {

// Passes on what its object touches and hits: an instrument listens to its own tip by it.
class Physics2DCallbackProvider : public Component, public ITouch, public IHit {
  SCENE(Physics2DCallbackProvider, Component, triggerEnter, triggerStay, triggerExit)

 public:
  Event<Collider&> triggerEnter, triggerStay, triggerExit;
  Event<const Hit&> collisionEnter, collisionStay, collisionExit;  // each with the first hit

  Ref<Collider> collider() const { return Get<Collider>(); }

 private:
  void OnTouchBegan(Collider& other) override { triggerEnter(other); }
  void OnTouching(Collider& other) override { triggerStay(other); }
  void OnTouchEnded(Collider& other) override { triggerExit(other); }
  void OnHit(const Hit& hit) override;
  void OnPhysicsStep() override;
  void OnHitEnded(Collider& other) override;
  void OnDisabled() override { m_hits.clear(); }

  std::vector<Hit> m_hits;  // that last
};

}  // namespace Dravellis
