#include "Game/Scripts/PatientVoice.h"

#include "Game/Scripts/CharacterSelector.h"
#include "core/Runtime/Localisation/Languages.h"

namespace Tavimor {

namespace {

std::vector<Ref<PatientVoice>> guides;  // that are there

// For each line of the present language, a sign for each step; scripts/make-sounds writes them.
const std::string& SignsOf(const std::string& line) {
  using Signs = std::map<std::string, std::string>;
  static std::map<std::string, Signs> known;
  const std::string language = Languages::GetLanguageName();
  if (!known.contains(language)) {
    known[language] = Resources::ReadJson("Lips/" + language).value_or(Json::object()).get<Signs>();
  }
  return known[language][line];
}

}  // namespace

PatientVoice& PatientVoice::OnStage() {
  return Of(CharacterSelector::s_instance->selectedCharacter()->object());
}

Ref<SceneObject> PatientVoice::Speaker() {
  if (_line) return _speaker;
  const auto camera = Camera::Main();
  if (guides.empty() || !camera) return nullptr;
  if (!AudioController::GetGroup(StreamGroup::VOICE)->IsSoundPlayingAny()) return nullptr;
  for (const auto& guide : guides) {
    if (camera->view().Contains(guide->_mouth->transform().position())) return guide->object();
  }
  return nullptr;
}

PlayingSound PatientVoice::Say(const std::string& line) const {
  return Speak(AudioController::Play(line));
}

PlayingSound PatientVoice::GoOn(const std::string& line) const {
  return Speak(AudioController::Play(line).Intervals({0}));
}

PlayingSound PatientVoice::Thank() const {
  static const std::vector<std::string> kThanks{"qm_hosp-119", "qm_hosp-120", "qm_hosp-121"};
  return Speak(AudioController::PlayRandom(kThanks));
}

PlayingSound PatientVoice::Speak(AudioHandler line) const {
  _speaker = object();
  return _line = _heard = line.LikeVoice().Pitch(_pitch).Start();
}

PlayingSound PatientVoice::Call(const std::string& call) const {
  const char* size = _pitch > 1.04f ? " - small" : _pitch < 0.96f ? " - big" : " - middle";
  const PlayingSound heard = AudioController::PlaySound(call + size);
  if (!_heard) _heard = heard;  // else its lips go on with the line
  return heard;
}

void PatientVoice::OnEnabled() {
  if (_guides) guides.push_back(this);
}

void PatientVoice::OnDisabled() { std::erase(guides, this); }

void PatientVoice::OnFrame() {
  static const auto kShapes = Clip::Load("Patients/Lips");  // one a second
  const Lips lips = LipsNow();
  if (lips == Lips::Free) return Get<Animator>()->Overlay(nullptr);
  Get<Animator>()->Overlay(kShapes, static_cast<float>(lips));
}

PatientVoice::Lips PatientVoice::LipsNow() const {
  if (_heard) return LipsTo(_heard);
  if (!_guides) return Lips::Free;
  if (_line) return Lips::Shut;  // it listens
  if (Speaker() != &object()) return Lips::Free;
  // Of two lines, one waits for the other's last word.
  const auto lines = AudioController::GetGroup(StreamGroup::VOICE)->GetAllPlaying();
  const auto isHeard = [](const PlayingSound& line) { return line.Time() > 0; };
  const auto heard = std::ranges::find_if(lines, isHeard);
  return heard == lines.end() ? Lips::Free : LipsTo(*heard);
}

PatientVoice::Lips PatientVoice::LipsTo(const PlayingSound& heard) {
  constexpr float kStep = 0.08f;  // seconds
  const auto line = heard.Clip();
  if (!line || heard.Time() == 0) return Lips::Free;  // it is about to begin
  const std::string& signs = SignsOf(line->name());
  const auto at = static_cast<size_t>(heard.Time() / kStep);
  const char sign = at < signs.size() ? signs[at] : '.';
  return sign == 'O' ? Lips::Open : sign == 'o' ? Lips::Round : Lips::Shut;
}

}  // namespace Tavimor
