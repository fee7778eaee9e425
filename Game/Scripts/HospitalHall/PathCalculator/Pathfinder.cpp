#include "Game/Scripts/HospitalHall/PathCalculator/Pathfinder.h"

#include "Game/Scripts/Extensions/Extensions.h"

namespace Tavimor::HospitalHall {

void Point::AddNeighbor(Ref<Point> point) {
  if (std::ranges::count(nearestPoints, point) == 0) nearestPoints.push_back(point);
}

void Point::ClearNearesrPoints(const std::vector<Ref<Point>>& points) {
  nearestPoints = Extensions::Except(nearestPoints, points);
}

std::vector<Ref<Point>> Pathfinder::CalculatePath(Ref<Point> start, Ref<Point> target) {
  std::vector<Ref<Point>> path{start}, visited{start};
  while (!path.empty() && path.back() != target) {
    const Ref<Point> here = path.back();
    const auto open = Extensions::Except(here->nearestPoints, visited);
    if (open.empty()) {
      path.pop_back();
      continue;
    }
    path.push_back(*std::ranges::min_element(open, {}, [&](const Ref<Point>& next) {
      return Distance(here->position(), next->position()) +
             Distance(next->position(), target->position());
    }));
    visited.push_back(path.back());
  }
  if (!path.empty()) path.erase(path.begin());
  return path;
}

Ref<Point> PointsContainer::GetRandonPointExept(const std::vector<Ref<Point>>& points) const {
  const auto order = Fennik::Randomize(targetPoints, points);
  return order.empty() ? nullptr : order.front();
}

Ref<Point> PointsContainer::GetNearestPoint(Vec3 position) const {
  const auto nearest = std::ranges::min_element(targetPoints, {}, [&](const Ref<Point>& point) {
    return Distance(point->position(), position);
  });
  return nearest == targetPoints.end() ? nullptr : *nearest;
}

}  // namespace Tavimor::HospitalHall
