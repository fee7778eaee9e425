#include "Game/Scripts/Welcome.h"

#include "core/Runtime/GUI/PointerClickHandler.h"
#include "core/Runtime/Utils/RandomList.h"

void Welcome::OnStarted() {
  for (const auto& each : GetAllInChildren<Animator>()) {
    JXT::PointerClickHandler::On(each->object()).OnClick({this, [this, each] {
                                                            StartRoutine(Wave(each));
                                                          }});
  }
  StartRoutine(WaveInTurn());
}

Routine Welcome::WaveInTurn() {
  JXT::Utility::RandomList<Ref<Animator>> cast;
  for (const auto& each : GetAllInChildren<Animator>()) cast.push_back(each);
  while (!cast.empty()) {
    co_yield Seconds(_pause);
    co_yield Wave(cast.Get());
  }
}

Routine Welcome::Wave(Ref<Animator> who) {
  constexpr float kTwice = 3.2f;
  const std::string greeting = who->GetBool("Sitting") ? "SittingJoy" : "Hello";
  who->SetBool(greeting, true);
  co_yield Seconds(kTwice);
  who->SetBool(greeting, false);
}
