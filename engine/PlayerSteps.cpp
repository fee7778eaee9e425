// The player's steps as they are written on a command line.

#include <iterator>
#include <sstream>

#include "engine/Player.h"
#include "engine/base/Enum.h"
#include "engine/base/Trace.h"

namespace engine {
namespace {

// What follows a step's first word.
struct StepWords {
  // "_" stands for a blank where no name is written with it.
  std::string Name(size_t place) const {
    std::string name = words[place];
    if (!player.Has(name)) std::replace(name.begin(), name.end(), '_', ' ');
    return name;
  }
  // "3,-1.5" is a point of the world.
  Target Thing(size_t place) const {
    Vec2 point(0);
    char comma = 0;
    std::istringstream in(words[place]);
    if (in >> point.x >> comma >> point.y && comma == ',') return point;
    return Name(place);
  }
  float Time(size_t place, float otherwise = 0) const {
    return place < words.size() ? *ReadSeconds(words[place]) : otherwise;
  }

  Player& player;
  std::vector<std::string> words;
};

struct StepKind {
  const char* form;  // what is in brackets may be left out
  void (*perform)(Player&, const StepWords&);
};

using In = const StepWords&;
const StepKind kStepKinds[] = {
    {"tap NAME", [](Player& p, In w) { p.Tap(w.Thing(1)); }},
    {"hold NAME SECONDS", [](Player& p, In w) { p.Hold(w.Thing(1), w.Time(2)); }},
    {"drag NAME NAME [SECONDS]",
     [](Player& p, In w) { p.Drag(w.Thing(1), w.Thing(2), w.Time(3, 0.5f)); }},
    {"carry NAME NAME [SECONDS]",
     [](Player& p, In w) { p.Carry(w.Thing(1), w.Thing(2), w.Time(3, 0.5f)); }},
    {"rub NAME [SECONDS]", [](Player& p, In w) { p.Rub(w.Thing(1), w.Time(2, 1)); }},
    {"rubwith NAME NAME [SECONDS]",
     [](Player& p, In w) { p.RubWith(w.Thing(1), w.Thing(2), w.Time(3, 1)); }},
    {"press NAME", [](Player& p, In w) { p.Press(w.Thing(1)); }},
    {"move NAME [SECONDS]", [](Player& p, In w) { p.MoveTo(w.Thing(1), w.Time(2, 0.5f)); }},
    {"bring NAME NAME [SECONDS]",
     [](Player& p, In w) { p.Bring(w.Thing(1), w.Thing(2), w.Time(3, 0.5f)); }},
    {"over NAME [SECONDS]", [](Player& p, In w) { p.MoveOver(w.Thing(1), w.Time(2, 1)); }},
    {"lift", [](Player& p, In) { p.Lift(); }},
    {"key KEY", [](Player& p, In w) { p.Press(*EnumFromName<Key>(w.words[1])); }},
    {"wait SECONDS", [](Player& p, In w) { p.Wait(w.Time(1)); }},
    {"until NAME [SECONDS]",
     [](Player& p, In w) {
       p.WaitFor(w.words[1], [&] { return p.Has(w.Name(1)); }, w.Time(2, 30));
     }},
    {"scene NAME [SECONDS]", [](Player& p, In w) { p.WaitForScene(w.words[1], w.Time(2, 30)); }},
    {"picture FILE", [](Player& p, In w) { p.Photograph(w.words[1]); }},
};

std::vector<std::string> WordsOfStep(const std::string& text) {
  std::istringstream in(text);
  return {std::istream_iterator<std::string>(in), {}};
}

const StepKind* KindOfStep(const std::string& deed) {
  for (const StepKind& kind : kStepKinds) {
    if (WordsOfStep(kind.form)[0] == deed) return &kind;
  }
  return nullptr;
}

}  // namespace

std::optional<float> ReadSeconds(const std::string& text) {
  constexpr float kWeek = 7 * 24 * 3600;
  std::istringstream in(text);
  float seconds = 0;
  if (in >> seconds && in.eof() && seconds >= 0 && seconds <= kWeek) return seconds;
  return std::nullopt;
}

std::string Player::Refusal(const std::string& step) {
  const auto words = WordsOfStep(step);
  if (words.empty()) return {};  // what follows a last ";"
  const StepKind* kind = KindOfStep(words[0]);
  if (!kind) return words[0] + " is no step; --help tells which there are.";

  const auto form = WordsOfStep(kind->form);
  const size_t needed = form.size() - form.back().starts_with('[');
  if (words.size() < needed || words.size() > form.size()) {
    return Join("The step ", words[0], " is written as \"", kind->form, "\".");
  }
  for (size_t i = 1; i < words.size(); ++i) {
    if (form[i].find("SECONDS") != std::string::npos && !ReadSeconds(words[i])) {
      return words[i] + " is no number of seconds; 1.5 is one.";
    }
    if (form[i] == "KEY" && !EnumFromName<Key>(words[i])) {
      return words[i] + " is no key; Escape, Left, Num1 and A are.";
    }
  }
  return {};
}

void Player::Do(const std::string& step) {
  Trace("step", step);
  if (const std::string refusal = Refusal(step); !refusal.empty()) return Trouble(refusal);
  const StepWords words{*this, WordsOfStep(step)};
  if (!words.words.empty()) KindOfStep(words.words[0])->perform(*this, words);
}

}  // namespace engine
