#pragma once

namespace Tavimor::HospitalHall {

// A place in a net of ways through the hall.
class Point : public Component {
  SCENE(Point, Component, nearestPoints, _type, isBuisy)

 public:
  Vec3 position() const { return transform().position(); }
  void ChangeType(int kind) { _type = kind; }
  void SetBuisy(bool busy) { isBuisy = busy; }
  void AddNeighbor(Ref<Point> point);  // once
  void RemoveNeighbor(Ref<Point> point) { std::erase(nearestPoints, point); }
  void ClearNearesrPoints(const std::vector<Ref<Point>>& points);

  std::vector<Ref<Point>> nearestPoints;  // its neighbours
  int _type = 0;
  bool isBuisy = false;
};

struct Pathfinder {
  // The points after the start, up to the target; empty if there is no way. At each fork it tries
  // first the neighbour over which the target is nearest.
  static std::vector<Ref<Point>> CalculatePath(Ref<Point> start, Ref<Point> target);
};

// The points that somebody may want to go to. All answer none if there is none.
// No room uses it yet.
class PointsContainer : public Component {
  SCENE(PointsContainer, Component, targetPoints)

 public:
  static inline Ref<PointsContainer> s_instance;  // the scene's first

  Ref<Point> GetRandomPoint() const { return GetRandonPointExept({}); }
  Ref<Point> GetRandonPointExept(const std::vector<Ref<Point>>& points) const;  // unless all are
  Ref<Point> GetNearestPoint(Vec3 position) const;

  std::vector<Ref<Point>> targetPoints;

 private:
  void OnCreated() override {
    if (!s_instance) s_instance = this;
  }
};

}  // namespace Tavimor::HospitalHall
