#include <benchmark/benchmark.h>

#include "engine/Launch.h"
#include "engine/base/ScratchStore.h"

// All is measured in a program that has started as the game does, with an empty store.
int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  if (benchmark::ReportUnrecognizedArguments(count, words)) return 2;
  const ScratchStore store;
  if (!Launch("MainMenu")) return 1;
  benchmark::RunSpecifiedBenchmarks();
  benchmark::Shutdown();
}
