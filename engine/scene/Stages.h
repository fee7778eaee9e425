#pragma once

// The parts of a frame that lie outside the scene's own components. World::Frame calls them in its
// order; each is defined where its subject lives.
namespace engine::stages {

void PointerEvents();  // Pointer.cpp: reads fingers and keys, then tells the receivers
void MoveBodies();     // Physics.cpp: one physics step of bodies, then contacts
void QueuedCalls();    // Routine.cpp
void Routines();       // Routine.cpp
void PhysicsRoutines();
void LastRoutines();
void Tweens();                   // Tween.cpp
void LateTweens();               // Tween.cpp
void Sounds();                   // Sound.cpp: clocks and ends of sources
void LeadBodies(float seconds);  // Physics.cpp: to where they are so long after their last step
void Draw();                     // Drawing.cpp: each camera, then the after-draw calls

}  // namespace engine::stages
