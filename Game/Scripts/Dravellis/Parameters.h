#pragma once

namespace Dravellis {

// How a tween runs, as one field of scene data.
struct TweenParams {
  RECORD(TweenParams, delay, ease, independentUpdate, loops, loopType)

  float delay = 0;  // seconds
  Ease ease = kDefaultEase;
  bool independentUpdate = false;  // goes on while game time stands still
  int loops = 0;                   // legs, 0 is one; kEndless
  Loop loopType = Loop::Restart;

  Clock clock() const { return independentUpdate ? Clock::Real : Clock::Game; }
  // Settles a tween that was made in this frame; one that moves already stays as it is.
  Tween Fill(const Tween& tween) const;
};

enum class Relative { World, Self };

// Where, how turned and how large a thing is put; what is left out stays as it is.
struct TransformParams {
  RECORD(TransformParams, position, rotation, scale)

  std::optional<Vec3> position, rotation, scale;  // rotation in degrees

  static TransformParams Of(const Transform& transform);  // its local pose
  void Fill(Transform& transform, Relative to) const;     // the scale is always the local one
};

// On which sorting layer something is drawn, and where in it.
struct SortingOrderParams {
  RECORD(SortingOrderParams, layer, order)

  std::string layer = "Default";
  int order = 0;

  // A sprite, a canvas or a sorting group.
  template <class T>
  static SortingOrderParams Of(const T& drawn) {
    return {drawn.sorting(), drawn.order()};
  }
  template <class T>
  void Fill(T& drawn) const {
    drawn.SetSorting(layer);
    drawn.SetOrder(order);
  }
};

}  // namespace Dravellis
