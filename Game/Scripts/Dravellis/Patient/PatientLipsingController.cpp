#include "Game/Scripts/Dravellis/Patient/PatientLipsingController.h"

LipsingData LipsingData::Parse(std::string_view text) {
  try {
    const Json json = Json::parse(text);
    const Json& about = json.at("metadata");
    LipsingData data{{about.value("soundFile", ""), about.at("duration").get<double>()}, {}};
    for (const Json& cue : json.at("mouthCues")) {
      data.mouthCues.push_back(
          {cue.value("start", 0.0), cue.at("end").get<double>(), cue.value("value", "")});
    }
    return data;
  } catch (const Json::exception&) {
    return {};
  }
}

void PatientLipsingController::Play(std::string_view text, float pitch) {
  playCor.Stop();
  LipsingData data = LipsingData::Parse(text);
  if (data.mouthCues.empty()) return;
  skelet->SetAttachment(mouthMaskSlot, mouthMask);
  playCor = StartRoutine(Tall(std::move(data), pitch));
}

void PatientLipsingController::ReturnToDefaultAttachment() {
  playCor.Stop();
  skelet->SetAttachment(mouthSlot, nullptr);
  skelet->SetAttachment(mouthMaskSlot, nullptr);
}

Routine PatientLipsingController::Tall(LipsingData data, float pitch) {
  auto cue = data.mouthCues.begin();
  Show(*cue);
  double timer = 0;
  do {
    if (cue->end < timer && cue + 1 != data.mouthCues.end()) Show(*++cue);
    timer += pitch * Time::Delta();
    co_yield NextFrame();
  } while (timer < data.metadata.duration);
}

void PatientLipsingController::Show(const LipsingData::MouthCue& cue) {
  const auto shape = std::ranges::find(skinDatas, cue.value, &SkinData::KeyStr);
  if (shape != skinDatas.end()) skelet->SetAttachment(mouthSlot, shape->attach);
}
