// The ground floor of the hall, as it ships.

#include <benchmark/benchmark.h>

#include "Game/Scripts/NeedController.h"
#include "engine/scene/World.h"

namespace {

constexpr const char* kFloor = "HospitalHallZeroFloor";

// With a discharge, the first visit's gift, the ill patients, the walker and the fish.
void GroundFloorFrame(benchmark::State& state) {
  Tavimor::NeedController::CureAPatient(Tavimor::Character::Ronna, Tavimor::Need::None);
  World::Get().OpenScene(kFloor);
  for (auto _ : state) World::Get().Frame(1 / 60.0f);
}
BENCHMARK(GroundFloorFrame)->Unit(benchmark::kMicrosecond)->Iterations(30 * 60);

void LoadGroundFloor(benchmark::State& state) {
  World::Get().OpenScene(kFloor);
  for (auto _ : state) {
    World::Get().OpenScene(kFloor);
    World::Get().Frame(1 / 60.0f);
  }
}
BENCHMARK(LoadGroundFloor)->Unit(benchmark::kMillisecond);

}  // namespace
