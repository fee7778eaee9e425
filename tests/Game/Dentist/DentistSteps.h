#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Brackets.h"
#include "Game/Scripts/DentistCabinet/Tasks/MicrobesTaskController.h"
#include "Game/Scripts/Dravellis/DentistCabinet/DentistTasksController.h"
#include "tests/support/Play.h"

// The steps of a visit to the dentist, as a child does them. Each begins once its step has started.
namespace Dravellis::DentistCabinet {

inline std::vector<Ref<PatientTooth>> TeethThatAre(ToothState state) {
  auto teeth = FindAllInScenes<PatientTooth>(Inactive::Include);
  std::erase_if(teeth, [&](const auto& tooth) { return tooth->toothState() != state; });
  return teeth;
}

inline DentistTaskController& StepOf(DentistTaskType type) {
  for (const auto& step : FindAllInScenes<DentistTaskController>()) {
    if (step->taskType() == type) return *step;
  }
  throw std::runtime_error("no step " + EnumName(type));
}

inline Vec2 PointOf(const Component& thing) { return thing.transform().position(); }

// Takes an instrument out of its holder, and keeps it in the hand.
inline void Take(Play& play, const std::string& instrument) {
  play.WaitFor(instrument);
  play.Wait(2.2f);
  play.Press(instrument);
  play.MoveTo(play.MiddleOf(instrument) - Vec2(0.6f, 0), 0.2f);
  play.Wait(0.5f);
}

inline void BrushTeeth(Play& play) {
  Take(play, "Toothbrush");
  for (const auto& tooth : TeethThatAre(ToothState::Yellow)) {
    play.Bring("Toothbrush/Tip", PointOf(*tooth));
    for (int i = 0; i < 20 && tooth->toothState() == ToothState::Yellow; ++i) {
      play.MoveOver(tooth->object(), 0.5f);
    }
  }
  play.Lift();
}

// Holds the instrument's tip on one thing after the other, until that is worn away.
inline void WearDown(Play& play, const std::string& instrument,
                     const std::vector<Ref<SceneObject>>& things) {
  for (const auto& thing : things) {
    if (!thing) continue;
    play.Bring(instrument + "/Tip", Vec2(thing->transform().position()));
    play.WaitFor("it to go", [&] { return !thing || !thing->Get<Health>()->isAlive(); }, 5);
  }
}

inline void DrillCaries(Play& play) {
  Take(play, "Drill");
  const auto pieces = play.Thing("Decayed").children();
  WearDown(play, "Drill", {pieces.begin(), pieces.end()});
  play.Lift();
}

inline void PaintHole(Play& play, const std::string& tool, const std::string& picture) {
  Take(play, tool);
  play.Bring(tool + "/Tip", picture);
  play.MoveOver(picture, 3);
  play.Lift();
}

inline void Numb(Play& play, PatientTooth& tooth) {
  Take(play, "Holder/Injector");
  play.Bring("Injector/Tip", PointOf(tooth.gumZone()));
  play.Wait(0.3f);
  play.Lift();
  play.Wait(1);
}

inline void NumbGums(Play& play) {
  for (const auto& tooth : TeethThatAre(ToothState::Black)) Numb(play, *tooth);
}

inline void PullTeeth(Play& play) {
  Take(play, "Nippers");
  for (auto black = TeethThatAre(ToothState::Black); !black.empty(); black.erase(black.begin())) {
    play.Bring("Nippers/Tip", Vec2(-4.5f, -1.5f));
    play.Bring("Nippers/Tip", Vec2(PointOf(*black[0]).x, -1.55f));
    play.MoveTo(Vec2(black[0]->GetNippersPosition()) + Vec2(0.3f, 0), 0.3f);
    play.Wait(1);
    play.MoveTo(Vec2(-4.5f, -1.5f), 1);
    play.Wait(0.3f);
  }
  play.Lift();
}

inline void PlacePieces(Play& play) {
  play.Wait(1.6f);
  for (auto pieces = play.All("Piece"); !pieces.empty(); pieces = play.All("Piece")) {
    const auto ghostsTooth = play.Thing("Ghost").GetInParents<PatientTooth>();
    const auto piece = std::ranges::find_if(pieces, [&](const auto& each) {
      return ghostsTooth->toothZone().ContainsItem(each->template Get<ReceivableItem>());
    });
    ASSERT_NE(piece, pieces.end()) << "the ghost shows a tooth that has its piece";
    play.Carry(*piece, PointOf(*ghostsTooth), 0.8f);
    play.Wait(1);
  }
}

inline void FixBrackets(Play& play) {
  play.Wait(0.7f);
  for (const auto& outline : FindAllInScenes<BracketPlaceholder>()) {
    for (const auto& view : FindAllInScenes<BracketView>()) {
      if (view->bracketId() != outline->bracketId()) continue;
      play.Press(view->object());
      play.MoveTo(PointOf(*outline) - Vec2(0, 0.45f));
      play.Wait(0.2f);
      play.Lift();
    }
    play.Wait(0.5f);
  }
}

inline void ScrubBits(Play& play) {
  Take(play, "Probe");
  for (int i = 0; i < 10; ++i) {
    const std::string bit = Join("Bit", i);
    if (play.Has(bit)) play.Bring("Probe/Tip", play.MiddleOf(bit));  // it may go on the way
    for (int rubs = 0; rubs < 20 && play.Has(bit); ++rubs)
      play.MoveOver(play.Thing(Join("Tooth", i)), 0.5f);
  }
  play.Lift();
}

inline void SprayClouds(Play& play) {
  Take(play, "Spray");
  WearDown(play, "Spray", play.All("Cloud"));
  play.Lift();
}

inline void HangTube(Play& play) {
  Take(play, "SalivaTube");
  play.Bring("SalivaTube/Tip", "LeftCheek");
  play.Lift();
}

inline void HealGums(Play& play) {
  Take(play, "Gel");
  for (int i = 0; i < 4 && play.Has("Sore"); ++i) {
    const Vec2 place = play.All("Sore")[0]->transform().position();
    play.Bring("Gel/Tip", place);
    play.Wait(1.8f);
  }
  play.Lift();
}

inline void ChaseMicrobes(Play& play) {
  play.Wait(0.7f);
  play.Tap(FindObject("Strip")->Get<UI::ScrollRectContentFiller>()->GetItem(0).object());
  const std::string instrument = FindInScenes<AntiMicrobeInstrument>()->name();
  Take(play, instrument);
  for (int i = 0; i < 300 && StepOf(DentistTaskType::Bacteries).isActive(); ++i) {
    auto alive = FindAllInScenes<Microbe>();
    std::erase_if(alive, [](const auto& each) { return !each->template Get<Health>()->isAlive(); });
    if (alive.empty()) {
      play.Wait(0.2f);
    } else {
      play.MoveTo(PointOf(*alive[0]) - Turned({0, 0.4f}, 50), 0.2f);
    }
  }
  play.Lift();
}

inline bool PlayStep(Play& play, DentistTaskType type) {
  using enum DentistTaskType;
  const DentistTaskController& step = StepOf(type);
  if (!play.WaitFor("the start of " + EnumName(type), [&] { return step.isActive(); }))
    return false;
  const std::map<DentistTaskType, void (*)(Play&)> ways{
      {YellowTeeth, BrushTeeth},
      {Caries, DrillCaries},
      {SealingTool, [](Play& play) { PaintHole(play, "SealingTool", "Filling"); }},
      {UFLight, [](Play& play) { PaintHole(play, "UFLight", "Seal"); }},
      {AnalgesicInjection, NumbGums},
      {BlackTeeth, PullTeeth},
      {InsertPlombs, PlacePieces},
      {BrokenTeeth, PlacePieces},
      {Brackets, FixBrackets},
      {Garbage, ScrubBits},
      {SmellInMouth, SprayClouds},
      {Saliva, HangTube},
      {Gingivitis, HealGums},
      {Bacteries, ChaseMicrobes},
  };
  ways.at(type)(play);
  return play.WaitFor("the end of " + EnumName(type), [&] { return step.isCompleted(); }, 5);
}

// All steps of the scene's visit; in the cabinet the final panel comes next.
inline void PlayThroughDentist(Play& play) {
  const auto visit = DentistTasksController::Instance()->dentistTask();
  for (int row = 0; row < visit->taskCount(); ++row) {
    if (!PlayStep(play, visit->GetTask(row).type)) return;
  }
}

}  // namespace Dravellis::DentistCabinet
