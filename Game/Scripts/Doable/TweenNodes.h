#pragma once

#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/Dravellis/Parameters.h"

// Nodes that move, turn, scale and colour the object they lie on.

namespace Doable {

// What becomes of the present value.
enum class OperationType { Add, Multiply, Set };

// The components that a node changes; the others are free for other moves.
enum class Axis { X = 1, Y = 2, XY = 3, Z = 4, XZ = 5, YZ = 6, All = 7 };
enum class ColorChannel { Red, Green, Blue, Alpha };

// `changed` where the axis says so, else `now`.
Vec3 Along(Axis axis, Vec3 changed, Vec3 now);

// Completes when its tween does; switched off, it stops where it is.
class DoableTweenNode : public DoableNode {
  SCENE(DoableTweenNode, DoableNode, m_operationType, m_params, Flip)

 public:
  Dravellis::TweenParams& tweenParams() { return m_params; }  // of the next start
  OperationType operationType() const { return m_operationType; }
  float totalTime() const override { return m_time + m_params.delay; }
  bool isUsed() const override { return m_tween.running(); }
  bool Cancel() override;
  void Flip() { m_tween.Reverse(); }

 protected:
  void OnDisabled() override { Cancel(); }
  void OnComplete() override;

  using GetVec = std::function<Vec3()>;
  using SetVec = std::function<void(Vec3)>;
  // Starts the node's tween; `of` is what it moves. A sequence gets only the clock of the node's
  // parameters: whoever builds it gives them to its parts.
  void Run(const Tween& tween);
  void Run(const Object& of, Axis axis, const GetVec& get, const SetVec& set, Vec3 target);
  template <class T>
  T Target(T now, T value) const {
    if (m_operationType == OperationType::Add) return now + value;
    return m_operationType == OperationType::Multiply ? now * value : value;
  }
  // For what can't be multiplied: tells it, and sets.
  template <class T>
  T SumOrValue(T now, T value) const {
    if (m_operationType == OperationType::Multiply) TellUnexpected();
    return m_operationType == OperationType::Add ? now + value : value;
  }

 private:
  void TellUnexpected() const;

  OperationType m_operationType = OperationType::Set;
  Dravellis::TweenParams m_params{.ease = Ease::InOutSine};
  Tween m_tween;
};

// Changes a value in space, or some of its components.
class SpaceNode : public DoableTweenNode {
  SCENE(SpaceNode, DoableTweenNode, m_axis, m_value)

 protected:
  Axis m_axis = Axis::All;
  Vec3 m_value{0};
};
// The same in the plane.
class PlaneNode : public DoableTweenNode {
  SCENE(PlaneNode, DoableTweenNode, m_axis, m_value)

 protected:
  Axis m_axis = Axis::XY;
  Vec2 m_value{0};
};
// The same for a colour.
class ColorNode : public DoableTweenNode {
  SCENE(ColorNode, DoableTweenNode, m_channel, m_color)

 protected:
  std::vector<ColorChannel> m_channel;  // none: all
  Colour m_color;
};

class MoveNode : public SpaceNode {
  SCENE(MoveNode, SpaceNode, m_space)

 public:
  void Do() override;

 private:
  Dravellis::Relative m_space = Dravellis::Relative::World;
};

// The shortest way, in degrees. Adds to the angles that are seen, or sets.
class RotateNode : public SpaceNode {
  SCENE(RotateNode, SpaceNode, m_space)

 public:
  void Do() override;

 private:
  Dravellis::Relative m_space = Dravellis::Relative::World;
};

class ScaleNode : public SpaceNode {
  SCENE(ScaleNode, SpaceNode)

 public:
  void Do() override;
};

// An interface rectangle, from its anchor.
class RectMoveNode : public PlaneNode {
  SCENE(RectMoveNode, PlaneNode)

 public:
  void Do() override;
};

// Always sets. No room uses it yet.
class RectSizeNode : public PlaneNode {
  SCENE(RectSizeNode, PlaneNode)

 public:
  void Do() override;
};

// Of a sprite that is tiled or sliced. No room uses it yet.
class SpriteSizeNode : public PlaneNode {
  SCENE(SpriteSizeNode, PlaneNode)

 public:
  void Do() override;
};

// An image or a text of the interface. Adds or sets. No room uses it yet.
class GraphicColorNode : public ColorNode {
  SCENE(GraphicColorNode, ColorNode)

 public:
  void Do() override;
};

class SpriteColorNode : public ColorNode {
  SCENE(SpriteColorNode, ColorNode)

 public:
  void Do() override;
};

class CameraOrthoNode : public DoableTweenNode {
  SCENE(CameraOrthoNode, DoableTweenNode, m_value)

 public:
  void Do() override;

 private:
  float m_value = 0;
};

}  // namespace Doable
